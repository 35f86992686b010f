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
    public FeatureUnlockController FeatureUnlockController = null!;
    public GameEvent RequestConfigCollectWithFriends = null!, DetermineEnabledFloatingIcons = null!;

    private (int Level, int Friends) standingAtLastReply;

    private (int Level, int Friends) Standing => (FeatureUnlockController.PlayerLevel.Value, FriendshipDatabase.GetFriendCount());

    [Hears("ShowCollectWithFriendsInfoPopup")]
    public void ShowInfo() =>
        IDToInstantiatorDictionary.Get<PanelHandlerGenericInfoPopup>().ShowCollectWithFriendsInfo(isObserveCloseEvent: true);

    [Hears("ResponseInitialConfig"), Hears("ResponseConfigCollectWithFriends")]
    public void NoteStanding()
    {
        standingAtLastReply = Standing;
        DetermineEnabledFloatingIcons.Raise();
    }

    /// <summary>The server doesn't announce that a level or a change among the friends has opened or closed the wheel.</summary>
    [Hears("ScreenStateChanged"), Hears("ResponseFriendshipList")]
    [Hears("ResponseAcceptFriend"), Hears("ResponseAddFriend"), Hears("ResponseRemoveFriend")]
    public void AskAgainIfOutdated()
    {
        var (before, now) = (standingAtLastReply, Standing);
        standingAtLastReply = now;
        bool mayHaveFlipped = CollectWithFriendsConfig.HasEnoughFriends ? now.Friends < before.Friends : now.Friends > before.Friends;
        bool mayHaveOpened = !CollectWithFriendsConfig.IsAvailable && now.Level > before.Level;
        if (FeatureUnlockController.IsFriendsWheelEnabled() && (mayHaveOpened || mayHaveFlipped)) RequestConfigCollectWithFriends.Raise();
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
