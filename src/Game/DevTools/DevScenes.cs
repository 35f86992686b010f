using Bistro.Engine;

namespace Bistro.Game.DevTools;

/// <summary>All developer scenes. "--scene Dev" lists them, and each opens by its name.</summary>
public sealed class DevScenes : Feature
{
    public const string List = "Dev";

    public static readonly (string Name, Func<SceneObject> Build)[] All =
    [
        ("Style", static () => new StyleScene()),
        ("Frame", static () => new FrameScene()),
        ("Pages", static () => new PagesShowcase()),
        ("Tabs", static () => new TabBarShowcase()),
        ("Rewards", static () => new RewardStyleScene()),
        ("Pinata", static () => new PinataScene()),
        ("Leaderboards", static () => new LeaderboardsScene()),
        ("Tournament", static () => new TournamentScene()),
        ("Offers", static () => new OffersScene()),
        ("Popup", static () => new PopupScene()),
        ("WorldObjects", static () => new WorldObjectsScene()),
        ("PendingRewards", static () => new PendingRewardsScene()),
        ("Chest", static () => new ChestScene()),
        ("Cards", static () => new CardsScene()),
        ("Restaurant", static () => new RestaurantScene()),
        ("Levels", static () => new LevelsScene()),
        ("Arena", static () => new ArenaScene()),
        ("Icons", static () => new IconsScene()),
        ("EnergyBar", static () => new EnergyBarScene()),
        ("AutoPlay", static () => new AutoPlayScene()),
        ("FakeLoading", static () => new FakeLoadingScene()),
        ("Tweens", static () => new TweensScene()),
        ("Pictures", static () => new PicturesScene()),
        ("Haptics", static () => new HapticsScene()),
        ("ShellsInstant", static () => new ShellsScene { AnswersAtOnce = true }),
        ("ShellsDelayed", static () => new ShellsScene()),
        ("DailyWheel", static () => new DailyWheelScene()),
        ("Calendar", static () => new CalendarScene()),
        ("CoinSpins", static () => new CoinSpinsScene()),
        ("TrailReset", static () => new TrailResetScene()),
        ("RaidNotices", static () => new RaidNoticesScene()),
        ("Services", static () => new ServicesScene()),
        ("Tutorials", static () => new TutorialsScene()),
        ("Debug", static () => new DebugScene()),
    ];

    public DevOptions DevOptions = null!;

    protected override void Declare()
    {
        Scene(List, static () => new SceneList());
        foreach (var (name, build) in All) Scene(name, () => new() { Components = { new BackToList() }, Children = { build() } });
        if (DevOptions.ShowsDebugPanels) InEveryScene<DebugPanels>();
    }
}

/// <summary>What the developer has chosen. It outlives the restarts that lie between the scenes.</summary>
[Lasting]
public sealed class DevOptions : Asset
{
    /// <summary>Off, a feature's scene logs in as a guest and has the real managers ask the server.</summary>
    public bool EnableTestResponse { get; set; } = true;

    public bool ShowsDebugPanels { get; set; }

    /// <summary>Which restaurant the scene of that name begins with.</summary>
    public int Level { get; set; } = 2;
}
