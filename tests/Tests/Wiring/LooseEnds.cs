namespace Bistro.Tests.Wiring;

/// <summary>
/// Lists connections between the game's parts that lack one end on purpose, each with its reason. This may be an event that nobody raises,
/// for instance. Whatever gets its other end, or is removed from the game, must also leave the list.
/// </summary>
public static class LooseEnds
{
    public static readonly string[] NeverRaised =
    [
        // Ways to ask for what comes anyway: pending rewards with every state, emotes with the login and the team,
        // the event blast with all boosters. The team screen asks for the team itself.
        "RequestGetAllPendingRewards", "RequestEmotesConfig", "RequestEventBlastConfig",
        "RequestTeamConfigIfInTeam", "OnButtonClickedOpenTeamPanel",

        // The shop buys a single chest as it buys several, with an amount.
        "RequestIAPCoinShopPurchase",

        // The arcade shows all its prizes in one popup when it closes, and needs no queue.
        "StartArcadePendingRewardQueue",

        // Only mini-games make the queue of rewards wait, and those say so by events of their own.
        "RewardRelatedPopupDisplayed", "ReturnFromRewardRelatedPopup",

        // Pages and curtains set the state of the game and place the strip. The shop is a popup, and leaves both alone.
        "SetGameStateMeta", "SetGameStateToMap", "SetGameStateToPreviousState", "SetGameStateToDefaultCameraPositionState",
        "SetGameStateToDefaultCameraPositionOnShop", "RepositionSwipePanelToCoreOrMeta",

        // On the chefs' page the top bar slides out of sight.
        "SetTopBarToChef",

        // Missions can ask for plant tokens, but no game is played with them.
        "PlantTokenAchievementTrack",

        // For developers' scenes. The server resets a trail only for test accounts.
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

        // Pictures have come or are on their way. Who needs them waits for them itself.
        "AddressablePopupSetOperationCompleted", "PopupArtworkLoadCompleted", "TreasureTombSceneInitializeCompleted",
        "MetaSkinControllerDetectedAddressablesToDownload",

        // Cues within an animation, for sounds or effects that it now plays itself. What follows it waits for a later event.
        "AnimationEndEnergyOutcome", "AnimationEndEventProgressBar", "AnimationEndMapAdvanceToNewLocation", "HeistBoostAnimationStarted",
        "PlayHeistTransitionAnimation", "PlayEnergyParticleAnimation", "PlayCoinAnimation", "SlotOutcomeAnimationCompleted",
        "SpecialTriggerChefScreenExpParticle", "LadderStepShift", "LadderStepLock", "LadderStepScale",
        "LadderMissionCompleted", "LadderCompleted",

        // Every slot machine says these under its own name. Its button and its board show the change without being told.
        "AutoSpinEnabled", "AutoSpinDisabled", "PlayBoardInAnimation",
        "CoinSlotAutoSpinEnabled", "CoinSlotAutoSpinDisabled", "CoinSlotPlayBoardInAnimation",
        "WildAutoSpinEnabled", "WildAutoSpinDisabled", "WildPlayBoardInAnimation", "WildSpinPhaseEnd",

        // Taps that the one who takes them also answers. The tutorial watches the game's state, not its buttons.
        "ChestContentClicked", "OnButtonClickedLadderStepIAP", "UIDisabledButtonClick", "RatePanelClosed",
        "OnButtonClickedPlayButtonTutorial", "OnButtonClickedSkinCollection",

        // Queues, the tutorial and panels that cover the screen keep others away with locks and flags.
        "PendingRewardCollectionQueueStarted", "PopupPriorityQueueManagerStarted",
        "UIPanelWithDefaultLocationOpened", "UIPanelWithDefaultLocationAboutToClose",

        // Only a developer scene answers this: a bar that hasn't been handed its feature's own event.
        "RequestRewardCollectionForProgressCompletion",

        // The curtain covers the way into the pearl game by itself.
        "PearlGameSplashScreenShowed",
    ];

    public static readonly string[] NeverWritten =
    [
        // RaidAmounts writes these under names that it puts together.
        "BaseBonusHeistRewardAmount", "FinalTotalHeistRewardAmount",

        // Switches for developers and testers, which are off.
        "DebugToggleTrailStepNumbers", "IsPlayerTester", "ShouldSkipEagleAd", "ShouldSkipStoreCache",

        // No login tells the player's address, so support gets an empty one.
        "PlayerEmail",

        // The map finds its place by the player's level, so the index that this would hold back has no reader.
        "IsMetaLevelCompleted",

        // The coin slot, whose burst grows with win over bet, puts its own bet in the place of this one.
        "SpinBetAmount",
    ];

    /// <summary>
    /// Names that belong to two assets of different types, because two places in the shop are called like the
    /// moments at which their products are offered.
    /// </summary>
    public static readonly string[] OfTwoTypes = ["OutOfEnergy", "OutOfTrailItem"];

    /// <summary>
    /// Popups that the real game never opens. When the player runs out of items on the trail, it offers packs of its own, so only the
    /// developer scene "Offers" shows this one.
    /// </summary>
    public static readonly string[] PopupsNeverOpened = ["ID_OfferMini_TrailItem"];

    public static readonly string[] TransitionsNeverStarted =
    [
        // The map opens for a look without a curtain. After an advance it is left by the way back that waits for the new level.
        "SceneTransitionToDisplayMapForOldMetaObservationClosed", "SceneTransitionToReturnFromMapLevelAdvancementToCoreClosed",

        // Every side screen has a way back of its own.
        "SceneTransitionToReturnFromVariousPlacesToCoreScreenClosed",

        // These load no scene. A shell game that a level pays starts from its card, like any other.
        "SceneTransitionToDisplayShellGameAfterLevelAdvancementClosed", "SceneTransitionToDisplayShellGameAfterArenaLevelAdvancementClosed",
    ];
}
