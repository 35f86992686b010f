using Bistro.Engine;

namespace Bistro.Game.DevTools;

/// <summary>All developer scenes. Start the game with "--scene Dev" to list them, or with the name of one.</summary>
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

/// <summary>What the developer has chosen for these scenes. It stays when the game restarts, as it does between two scenes.</summary>
[Lasting]
public sealed class DevOptions : Asset
{
    /// <summary>Whether made-up answers replace the server. If not, a feature's scene logs in as a guest and asks the server.</summary>
    public bool EnableTestResponse { get; set; } = true;

    public bool ShowsDebugPanels { get; set; }

    /// <summary>The level with which the scene "Restaurant" begins.</summary>
    public int Level { get; set; } = 2;
}
