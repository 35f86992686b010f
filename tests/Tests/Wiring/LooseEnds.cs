namespace Bistro.Tests.Wiring;

/// <summary>
/// Lists connections between the game's parts that lack one end on purpose, each with its reason. This may be an event that nobody raises,
/// for instance. Whatever gets its other end, or is removed from the game, must also leave the list.
/// </summary>
public static class LooseEnds
{
    public static readonly string[] NeverRaised =
    [
        // Nobody asks for these: pending rewards come with every state, emotes with the login and the team, and the event blast with all
        // boosters. The team screen asks for the team itself.
        "RequestGetAllPendingRewards", "RequestEmotesConfig", "RequestEventBlastConfig",
        "RequestTeamConfigIfInTeam", "OnButtonClickedOpenTeamPanel",

        // The shop asks for a single chest by the event for several, with an amount.
        "RequestIAPCoinShopPurchase",

        // The arcade shows all its prizes in one popup when it closes, and needs no queue.
        "StartArcadePendingRewardQueue",

        // These make the queue of rewards wait. Only mini-games have to do so, and they use events of their own.
        "RewardRelatedPopupDisplayed", "ReturnFromRewardRelatedPopup",

        // Pages and curtains set the game's state and move the strip of pages without these. The shop is a popup, and leaves both alone.
        "SetGameStateMeta", "SetGameStateToMap", "SetGameStateToPreviousState", "SetGameStateToDefaultCameraPositionState",
        "SetGameStateToDefaultCameraPositionOnShop", "RepositionSwipePanelToCoreOrMeta",

        // Nobody asks for the top bar's look on the chefs' page, where it slides out of sight.
        "SetTopBarToChef",

        // Missions can ask for plant tokens, but no game is played with them.
        "PlantTokenAchievementTrack",

        // Events for developers. The server resets trails only for test accounts.
        "RequestTrailReset", "UpdateMetaButtonsForPlayer",
    ];

    public static readonly string[] NeverHeard =
    [
        // Replies that only fill a config or a list. Icons and screens read those whenever they draw.
        "ResponseConfigIAPLadder", "ResponseConfigWildPayTable", "ResponseTreasureTombConfig",
        "ResponseEmotesConfig", "ResponseGetAllPendingRewards", "ResponseNewsFeed",

        // Replies that nobody waits for. What they change in a team's chat comes over the socket.
        "ResponseNewsFeedRead",
        "ResponseTeamRejectJoinRequest", "ResponseTeamRequestHelpCard", "ResponseTeamRequestHelpEnergy",

        // The end of each kind of purchase. Screens hear PurchaseAnswered, which follows all of them.
        "ResponseIAPPurchase", "ResponseIAPPurchaseLadderStep", "ResponseIAPPurchasePiggyBank", "ResponseIAPPurchasePartyGame",

        // Who asks the store for prices is called back, and buttons for ads follow IsRewardedAdReady.
        "StoreProductFetchToShowStart", "StoreProductFetchToPurchaseStart", "StoreProductFetchSuccess", "StoreProductFetchFail",
        "RewardedAdLoadingStarted", "RewardedAdLoadingFinished", "RewardedAdRewarded",

        // News of outside services. A failed login shows the login panel again, a lost socket is opened again by its manager,
        // the chat hears each kind of message by itself, and the two notification switches are only kept.
        "FailureAppleLogin", "FailureFacebookLogin", "SocketDisconnected", "SocketError", "SocketMessageReceived",
        "PushNotificationReceived", "PushNotificationTokenReceived", "RefreshNotificationSettings",

        // Whoever needs a picture waits for it, and hears none of these.
        "AddressablePopupSetOperationCompleted", "PopupArtworkLoadCompleted", "TreasureTombSceneInitializeCompleted",
        "MetaSkinControllerDetectedAddressablesToDownload",

        // Cues within an animation, for sounds or effects that it now plays itself. What follows it waits for a later event.
        "AnimationEndEnergyOutcome", "AnimationEndEventProgressBar", "AnimationEndMapAdvanceToNewLocation", "HeistBoostAnimationStarted",
        "PlayHeistTransitionAnimation", "PlayEnergyParticleAnimation", "PlayCoinAnimation", "SlotOutcomeAnimationCompleted",
        "SpecialTriggerChefScreenExpParticle", "LadderStepShift", "LadderStepLock", "LadderStepScale",
        "LadderMissionCompleted", "LadderCompleted",

        // Every slot machine raises these under names of its own. Its button and board show the change anyway.
        "AutoSpinEnabled", "AutoSpinDisabled", "PlayBoardInAnimation",
        "CoinSlotAutoSpinEnabled", "CoinSlotAutoSpinDisabled", "CoinSlotPlayBoardInAnimation",
        "WildAutoSpinEnabled", "WildAutoSpinDisabled", "WildPlayBoardInAnimation", "WildSpinPhaseEnd",

        // What was tapped answers the tap itself. The tutorial watches the game's state, not its buttons.
        "ChestContentClicked", "OnButtonClickedLadderStepIAP", "UIDisabledButtonClick", "RatePanelClosed",
        "OnButtonClickedPlayButtonTutorial", "OnButtonClickedSkinCollection",

        // Queues, the tutorial and panels keep others away by locks and flags, so nobody hears these.
        "PendingRewardCollectionQueueStarted", "PopupPriorityQueueManagerStarted",
        "UIPanelWithDefaultLocationOpened", "UIPanelWithDefaultLocationAboutToClose",

        // Only a developer scene hears this. All other progress bars are handed an event of their own.
        "RequestRewardCollectionForProgressCompletion",

        // The curtain covers the way into the pearl game, and waits for no splash screen.
        "PearlGameSplashScreenShowed",
    ];

    public static readonly string[] NeverWritten =
    [
        // The class RaidAmounts writes these, by names that it puts together from parts.
        "BaseBonusHeistRewardAmount", "FinalTotalHeistRewardAmount",

        // Switches for developers and testers, which are off.
        "DebugToggleTrailStepNumbers", "IsPlayerTester", "ShouldSkipEagleAd", "ShouldSkipStoreCache",

        // No login tells the player's e-mail address, so support gets an empty one.
        "PlayerEmail",

        // This mark would keep the map's index from changing, but the map goes by the player's level.
        "IsMetaLevelCompleted",

        // A burst of coins depends on the bet only at the coin slot (a mini-game), whose bet has a variable of its own.
        "SpinBetAmount",
    ];

    /// <summary>
    /// Names that an event and a product share. The event says that the player has run out of something, and the product is what he is then
    /// offered.
    /// </summary>
    public static readonly string[] OfTwoTypes = ["OutOfEnergy", "OutOfTrailItem"];

    /// <summary>
    /// Popups that the real game never opens. When the player runs out of items on the trail, it offers packs of its own, so only the
    /// developer scene "Offers" shows this one.
    /// </summary>
    public static readonly string[] PopupsNeverOpened = ["ID_OfferMini_TrailItem"];

    public static readonly string[] TransitionsNeverStarted =
    [
        // The map opens without a curtain when the player only looks at it. After a new level, it is left by a transition that waits for
        // the level.
        "SceneTransitionToDisplayMapForOldMetaObservationClosed", "SceneTransitionToReturnFromMapLevelAdvancementToCoreClosed",

        // Every side screen has a transition of its own for the way back.
        "SceneTransitionToReturnFromVariousPlacesToCoreScreenClosed",

        // After a new level, the shell game (a mini-game) needs no way of its own. It begins by the button on its card, as always.
        "SceneTransitionToDisplayShellGameAfterLevelAdvancementClosed", "SceneTransitionToDisplayShellGameAfterArenaLevelAdvancementClosed",
    ];
}
