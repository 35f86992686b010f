using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.Shop;
using Bistro.Game.Slot;
using Bistro.Game.Ui;

namespace Bistro.Game.DevTools;

/// <summary>Lists the features that have icons, in groups. It changes their availability, order and countdowns, and the clock.</summary>
public sealed partial class TestFloatingIconDebugController : Component
{
    private const string All = "ALL";

    private static readonly (string Caption, FloatingIconType Type)[] Groups =
    [
        ("OFFERS", FloatingIconType.Offer), ("LADDERS", FloatingIconType.Ladder), ("MINI GAMES", FloatingIconType.MiniGame),
        ("PICK ONES", FloatingIconType.PickOne), ("BASE", FloatingIconType.Base), ("LIVE OPS", FloatingIconType.LiveOps),
    ];

    [Asset("DebugIconConfigs")]
    public StringVariableConfigDictionary VariableConfigDictionary = null!;
    public FloatingIcons FloatingIcons = null!;
    public LongVariable ServerTime = null!;
    public GameEvent DetermineEnabledFloatingIcons = null!;

    private readonly Dictionary<FloatingIconType, List<Config>> configs = [];
    private readonly List<GameEventListener> countdownListeners = [];
    private string selectedID = "";
    private bool isTicking, isTickingSetInitial;

    public enum FloatingIconType { None, PickOne, MiniGame, Offer, Ladder, LiveOps, Base }

    public List<StringVariable> LiveOps { get; } = [];

    public List<StringVariable> Bases { get; } = [];

    public List<TestConfigRow> CreatedRows { get; private set; } = [];

    public List<GameEvent> CountdownEvents { get; private set; } = [];

    private CountdownController CountdownController => Game.Scenes.Persistent.GetAll<CountdownController>().First();

    private WebConfigManager WebConfigManager => Features.Of(Game).InMainScene<WebConfigManager>();

    public void SetIds() => FloatingIcons.AllFloatingIconIds = [.. VariableConfigDictionary.Elements.Keys];

    public void SetConfigs()
    {
        Set(FloatingIconType.Offer, Named("ID_Offer_").Concat(Named("ID_OfferMini_")));
        Set(FloatingIconType.PickOne, Named("ID_OfferPickOne_"));
        Set(FloatingIconType.Ladder, Named("ID_Ladder_"));
        Set(FloatingIconType.MiniGame, Named("ID_MiniGame_"));
        Set(FloatingIconType.Base, Bases);
        Set(FloatingIconType.LiveOps, LiveOps);

        IEnumerable<StringVariable> Named(string part) => FloatingIcons.AllFloatingIconIds.Where(id => id.Name.Contains(part));

        void Set(FloatingIconType type, IEnumerable<StringVariable> ids) =>
            configs[type] = [.. ids.Select(id => VariableConfigDictionary.Elements[id])];
    }

    public void CreateRows()
    {
        ContentParent.Children.Clear();
        CreatedRows = [];
        foreach (var (_, type) in Groups)
            foreach (var config in configs[type])
            {
                CreatedRows.Add(new());
                ContentParent.Children.Add(CreatedRows[^1]);
                CreatedRows[^1].SetRow(config, GetID(config), type);
            }
    }

    public void SetEvents()
    {
        StopListening();
        var grouped = configs.Values.SelectMany(static group => group);
        CountdownEvents = [.. grouped.SelectMany(static config => config.CountdownData.CountdownEndEvents).Distinct()];
        countdownListeners.AddRange(CountdownEvents.Select(ended => new GameEventListener(ended, SetEndTimeConfigs)));
        countdownListeners.ForEach(static listener => listener.Enable());
    }

    public string GetID(Config config) => VariableConfigDictionary.Elements.FirstOrDefault(entry => entry.Value == config).Key?.Name ?? "";

    public void ShowConfigs()
    {
        selectedID = Dropdown.Text;
        var type = Array.Find(Groups, group => group.Caption == selectedID).Type;
        if (selectedID == "") ScrollView.IsActive = false;
        if (selectedID != All && type == FloatingIconType.None) return;
        foreach (var row in CreatedRows) row.Object.IsActive = selectedID == All || row.Type == type;
        (ScrollView.Offset, ScrollView.IsActive) = (0, true);
    }

    public void SetServerTime()
    {
        if (InputField_ServerTime.Number(0, TestConfigRow.LatestTime) is { } time) ServerTime.Value = time;
    }

    public void SetCountdownCondition()
    {
        if (isTicking) CountdownController.StopCountdowns();
        else if (isTickingSetInitial) CountdownController.RestartCountdowns();
        else CountdownController.StartCounters();
        (isTicking, isTickingSetInitial) = (!isTicking, true);
        Text_TickButton.Text = isTicking ? "Stop Tick" : "Start Tick";
    }

    /// <summary>Switches off the features whose countdown has run out. A feature without an end has no countdown.</summary>
    public void SetEndTimeConfigs()
    {
        foreach (var config in VariableConfigDictionary.Elements.Values)
            if (config.CountdownData is { EndTime: not 0, RemainingTimeCountdown: <= 0 }) config.IsAvailable = false;
        DetermineEnabledFloatingIcons.Raise();
    }

    public void GetInit() => WebConfigManager.RequestInitialConfig();

    [Hears("ResponseInitialConfig")]
    public void Fill()
    {
        SetIds();
        SetConfigs();
        CreateRows();
        SetEvents();
        ShowConfigs();
        InputField_ServerTime.Value = $"{ServerTime.Value}";
    }

    protected override void Start()
    {
        ListIcons();
        Fill();
    }

    protected override void OnDestroy() => StopListening();

    private void StopListening()
    {
        countdownListeners.ForEach(static listener => listener.Disable());
        countdownListeners.Clear();
    }

    /// <summary>Lists every feature that has an icon. The beginning of its name tells its group.</summary>
    private void ListIcons()
    {
        foreach (var config in FloatingIcons.Rows.Select(static row => row.Config).Distinct())
        {
            string home = config.GetType().Namespace ?? "";
            string prefix = config switch
            {
                IAPLadderConfig => "ID_Ladder_",
                PlayerProduct { StoreProductLabel: StoreProductLabel.OfferPickOne } => "ID_OfferPickOne_",
                PlayerProduct or PiggyBankConfig => "ID_Offer_",
                _ when config is CoinSlotConfig || home.EndsWith("MiniGames") => "ID_MiniGame_",
                _ => "",
            };
            var id = Game.Assets.Get<StringVariable>(prefix + config.Name);
            VariableConfigDictionary.Elements[id] = config;
            if (prefix == "") (home.EndsWith("LiveOps") || home.EndsWith("Raids") ? LiveOps : Bases).Add(id);
        }
    }
}
