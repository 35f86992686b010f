using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.Social;
using Bistro.Game.Ui;

namespace Bistro.Game.MiniGames;

public sealed class FriendsWheelFeature : Feature
{
    public CollectWithFriendsConfig CollectWithFriendsConfig = null!;
    public DesignConfigCollectWithFriends DesignConfigCollectWithFriends = null!;
    public DesignConfigGenericInfoPopup DesignConfigGenericInfoPopupCollectWithFriends = null!;
    public IDToInstantiatorDictionary IDToInstantiatorDictionary = null!;
    public FriendshipDatabase FriendshipDatabase = null!;
    public GameEvent RequestConfigCollectWithFriends = null!, DetermineEnabledFloatingIcons = null!;

    private int friendsAtLastReply;

    [Hears("ShowCollectWithFriendsInfoPopup")]
    public void ShowInfo() =>
        IDToInstantiatorDictionary.Get<PanelHandlerGenericInfoPopup>().ShowCollectWithFriendsInfo(isObserveCloseEvent: true);

    [Hears("ResponseInitialConfig"), Hears("ResponseConfigCollectWithFriends")]
    public void NoteFriends()
    {
        friendsAtLastReply = FriendshipDatabase.GetFriendCount();
        DetermineEnabledFloatingIcons.Raise();
    }

    /// <summary>The server doesn't announce that a change among the friends has opened or closed the wheel.</summary>
    [Hears("ResponseFriendshipList"), Hears("ResponseAcceptFriend"), Hears("ResponseAddFriend"), Hears("ResponseRemoveFriend")]
    public void AskAgainIfOutdated()
    {
        int before = friendsAtLastReply, now = friendsAtLastReply = FriendshipDatabase.GetFriendCount();
        bool mayHaveFlipped = CollectWithFriendsConfig.HasEnoughFriends ? now < before : now > before;
        if (CollectWithFriendsConfig.IsAvailable && mayHaveFlipped) RequestConfigCollectWithFriends.Raise();
    }

    protected override void Declare()
    {
        InMainScene<WebCollectWithFriendsManager>();
        OnInit<WebCollectWithFriendsManager>(InitStep.CommunityWheel, static (manager, init) =>
        {
            if (init.Config.CommunityWheel is { } wheel) manager.ParseCollectWithFriendsConfig(wheel);
        });
        CollectWithFriendsConfig.CountdownData.CountdownEndEvents.Add(RequestConfigCollectWithFriends);
        MiniGame<CollectWithFriendsController>(TransitionType.GoingFromMetaToCollectWithFriendsScreen)
            .StartsOn("OpenCollectWithFriendsGame")
            .ConfirmedBy("CollectWithFriendsSceneInitializeCompleted")
            .ReturnsOn("CloseCollectWithFriendsGame");
        DesignConfigCollectWithFriends.SeasonalDesignConfigs["Winter"] = new() { BackgroundLayers = "winter" };
        DesignConfigGenericInfoPopupCollectWithFriends.Icons = ["FriendsInvited", "FriendsWheelIcon", "FriendsPot"];

        foreach (var page in (GamePage[])[GamePage.Slot, GamePage.Restaurant])
        {
            Icon("CollectWithFriends", CollectWithFriendsConfig,
                new() { AlignmentType = Alignment.TopRight, SpriteBackground = "FriendsWheelIcon" }, page);
            InMainScene(() => new FriendsWheelIcon(page));
        }
    }
}
