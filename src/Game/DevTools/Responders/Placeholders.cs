/*
 * Declares components that hold references but have no methods of their own, so adding one to a
 * scene answers no request. To make one respond, give it methods marked with Hears, as in
 * TestChestManager, and add it through FeatureScene.Canned, so that it works only while made-up
 * answers replace the server. Such a method writes its data first and raises the response event
 * last, because listeners may read the data at once. Nullable fields may stay empty and need a
 * check before use.
 */
using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.LiveOps;
using Bistro.Game.MiniGames;
using Bistro.Game.Raids;
using Bistro.Game.Rewards;
using Bistro.Game.Shop;
using Bistro.Game.Slot;
using Bistro.Game.World;

namespace Bistro.Game.DevTools;

// Responders that don't answer anything yet. Each lists what it would need, for whoever makes a scene for its feature.

public sealed class TestLeaderboardManager : Component
{
    public Leaderboards Leaderboards = null!;
    /// <summary>
    /// Its Tomorrow can serve as the end of a made-up leaderboard, once MakeUp has set the server
    /// time.
    /// </summary>
    public MockPlayerData MockPlayerData = null!;
}

public sealed class TestLiveEventManager : Component
{
    public LiveEventConfig LiveEventConfig = null!;
}

public sealed class TestNewsFeedManager : Component
{
    public NewsFeedDatabase NewsFeedDatabase = null!;
}

/// <summary>
/// MockPlayerData marks the tutorial as completed, and FeatureScene deactivates the objects of the
/// tutorial controllers when it builds the main scene. A scene that shows a tutorial has to undo
/// both for its own case.
/// </summary>
public sealed class TestTutorialManager : Component
{
    public StringVariable FullName = null!, Image = null!;
    public BoolVariable IsTutorialCompleted = null!;
}

public sealed class TestStateManager : Component
{
    public WebStateManager? WebStateManager;
    public MockPlayerData MockPlayerData = null!;
    public BoolVariable LocalWebResponsesEnabled = null!;
}

public sealed class TestConfigManager : Component
{
    public TestStateManager? TestStateManager;
    public StringVariable PlayerId = null!;
    public ChefSkinConfig ChefSkinConfig = null!;
    public KitchenConfig KitchenConfig = null!;
    public LongArrayVariable WildPayTableArray = null!;
    public PlayerProducts PlayerProducts = null!;
    public GameEvent ResponseConfig = null!, ResponseShopPricesConfigEvent = null!;
}

/// <summary>
/// The outcome is spread over HeistSuccessful, HeistItemIndex and HeistCoinAmount, so a handler
/// must set the three together before it raises ResponseHeist, or listeners could mix old and new
/// results.
/// </summary>
public sealed class TestHeistManager : Component
{
    public TestStateManager? TestStateManager;
    public WebHeistManager? WebHeistManager;
    public MockPlayerData MockPlayerData = null!;
    public BoolVariable LocalWebResponsesEnabled = null!, HeistSuccessful = null!;
    public IntVariable HeistItemIndex = null!;
    public LongVariable HeistCoinAmount = null!;
    public GameEvent ResponseHeist = null!;
}

public sealed class TestLoginManager : Component
{
    public WebLoginManager? WebLoginManager;
    public SceneObject? EventListeners;
    public BoolVariable LocalWebResponsesEnabled = null!;
    public StringVariable PlayerId = null!, Image = null!, FacebookId = null!;

    /// <summary>
    /// The attribute names the asset, because the field is spelled differently. Keep the string
    /// equal to the asset's name when renaming the field.
    /// </summary>
    [Asset("FullName")]
    public StringVariable Fullname = null!;
}

public sealed class TestMetaUpgradeManager : Component
{
    public TestStateManager? TestStateManager;
    public MockPlayerData MockPlayerData = null!;
    /// <summary>
    /// MockPlayerData gives its KitchenConfig prices for Building, Farm, Vehicle and Statue, which
    /// an upgrade can be charged against.
    /// </summary>
    public KitchenConfig KitchenConfig = null!;
    public IntVariable MetaIndexToUpgrade = null!;
    public StringArrayVariable KitchenItems = null!;
    public StringVariable AppCurrentVersion = null!;
    public BoolVariable IsMetaUpgradeSuccess = null!, IsMetaLevelCompleted = null!, IsScreenChangedLocally = null!;
    public StateVariableHolder CurrentGameScreen = null!;
    public EnumVariable GameScreenMeta = null!;
    public GameEvent ResponseMetaUpgrade = null!, ShowNeedToUpdateYourAppPopup = null!;
}

/// <summary>
/// FeatureScene already echoes RequestGetAllPendingRewards with its response event. A handler for
/// the same request here would come on top of that, and listeners would hear the response twice.
/// </summary>
public sealed class TestPendingRewardManager : Component
{
    public WebStateManager? WebStateManager;
    public StringVariable BackendEndpoint = null!, JwtToken = null!, PlayerId = null!, PendingRewardId = null!;
    public PendingRewards PlayerPendingRewards = null!;
    public IntVariable PendingRewardTypeToCollect = null!;
    public GameEvent ResponsePendingReward = null!;
}

public sealed class TestSabotageManager : Component
{
    public TestStateManager? TestStateManager;
    public WebSabotageManager? WebSabotageManager;
    public StringVariable BackendEndpoint = null!, SabotagePlayerId = null!;

    /// <summary>
    /// The field ends in "ID" but the asset in "Id", so the link depends on this string.
    /// </summary>
    [Asset("PlayerId")]
    public StringVariable PlayerID = null!;
    public IntVariable SabotageItemIndex = null!;
    public BoolVariable IsSabotageInfoPanelButtonsLocked = null!;
}

/// <summary>
/// FeatureScene also switches on IsTestResponseEnabled in the main scene's slot machine, so check
/// what that covers before answering spins here as well.
/// </summary>
public sealed class TestSpinManager : Component
{
    public TestStateManager? TestStateManager;
    public WebSpinManager? WebSpinManager;
    public IntVariable BetMultiplier = null!;
}

public sealed class TestInitialConfigManager : Component
{
    public SceneObject? EventListeners;
    public BoolVariable LocalWebResponsesEnabled = null!;
    public PlayerProducts PlayerProducts = null!;
    public MockPlayerData MockPlayerData = null!;
    /// <summary>
    /// The Mock fields have no attribute that points to the assets without the prefix. Don't assume
    /// that they are the objects MockPlayerData fills.
    /// </summary>
    public KitchenConfig MockKitchenConfig = null!;
    public RewardCalendarConfig MockRewardCalendarConfig = null!;
    public LiveEventConfig MockLiveEventConfig = null!;
    public LongArrayVariable MockWildPayTableArray = null!;
    public NewsFeedDatabase MockNewsFeedDatabase = null!;
    public IntVariable MockBetMultiplier = null!;
    public DailySpinData MockDailySpinData = null!;
}
