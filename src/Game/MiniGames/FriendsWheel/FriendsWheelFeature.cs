using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.Social;
using Bistro.Game.Ui;

namespace Bistro.Game.MiniGames;

public sealed class FriendsWheelFeature : Feature
{
    public FriendsWheelConfig FriendsWheelConfig = null!;
    public DesignConfigFriendsWheel DesignConfigFriendsWheel = null!;
    public DesignConfigGenericInfoPopup DesignConfigGenericInfoPopupFriendsWheel = null!;
    public IDToInstantiatorDictionary IDToInstantiatorDictionary = null!;
    public FriendshipDatabase FriendshipDatabase = null!;
    public GameEvent RequestConfigFriendsWheel = null!, DetermineEnabledFloatingIcons = null!;

    private int friendsAtLastReply;

    [Hears("ShowFriendsWheelInfoPopup")]
    public void ShowInfo() =>
        IDToInstantiatorDictionary.Get<PanelHandlerGenericInfoPopup>().ShowFriendsWheelInfo(isObserveCloseEvent: true);

    [Hears("ResponseInitialConfig"), Hears("ResponseConfigFriendsWheel")]
    public void NoteFriends()
    {
        friendsAtLastReply = FriendshipDatabase.GetFriendCount();
        DetermineEnabledFloatingIcons.Raise();
    }

    /// <summary>Asks the server for the friends wheel when the number of friends has changed, as the wheel needs enough of them.</summary>
    [Hears("ResponseFriendshipList"), Hears("ResponseAcceptFriend"), Hears("ResponseAddFriend"), Hears("ResponseRemoveFriend")]
    public void AskAgainIfOutdated()
    {
        int before = friendsAtLastReply, now = friendsAtLastReply = FriendshipDatabase.GetFriendCount();
        bool mayHaveFlipped = FriendsWheelConfig.HasEnoughFriends ? now < before : now > before;
        if (FriendsWheelConfig.IsAvailable && mayHaveFlipped) RequestConfigFriendsWheel.Raise();
    }

    protected override void Declare()
    {
        InMainScene<WebFriendsWheelManager>();
        OnInit<WebFriendsWheelManager>(InitStep.CommunityWheel, static (manager, init) =>
        {
            if (init.Config.CommunityWheel is { } wheel) manager.ParseFriendsWheelConfig(wheel);
        });
        FriendsWheelConfig.CountdownData.CountdownEndEvents.Add(RequestConfigFriendsWheel);
        MiniGame<FriendsWheelController>(TransitionType.GoingFromMetaToFriendsWheelScreen)
            .StartsOn("OpenFriendsWheelGame")
            .ConfirmedBy("FriendsWheelSceneInitializeCompleted")
            .ReturnsOn("CloseFriendsWheelGame");
        DesignConfigFriendsWheel.SeasonalDesignConfigs["Winter"] = new() { BackgroundLayers = "winter" };
        DesignConfigGenericInfoPopupFriendsWheel.Icons = ["FriendsInvited", "FriendsWheelIcon", "FriendsPot"];

        foreach (var page in (GamePage[])[GamePage.Slot, GamePage.Restaurant])
        {
            Icon("FriendsWheel", FriendsWheelConfig,
                new() { AlignmentType = Alignment.TopRight, SpriteBackground = "FriendsWheelIcon" }, page);
            InMainScene(() => new FriendsWheelIcon(page));
        }
    }
}
