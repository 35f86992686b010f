using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.LiveOps;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.Slot;

/// <summary>An event with its own slot machine, on which the player bets coins and wins coins. Its missions bring other rewards.</summary>
public sealed class CoinSlotFeature : Feature
{
    public CoinSlotConfig CoinSlotConfig = null!;
    public DesignConfigCoinSlot DesignConfigCoinSlot = null!;
    public CoinSlotAnalytics CoinSlotAnalytics = null!;
    public IntListVariable SpinWheelValues = null!;
    public IDToInstantiatorDictionary IDToInstantiatorDictionary = null!;
    public Transitions Transitions = null!;
    public RewardCalendarConfig RewardCalendarConfig = null!;
    public GameEvent CoinSlotCountdownEnded = null!;

    public DesignConfigFloatingIcon BaseFloatingIconDesignConfig { get; } = new()
    {
        AlignmentType = Alignment.TopRight, HasTimer = true, SpriteBackground = "coinslot/MagicWood/Symbol4",
    };

    [Hears("CoinSlotConfig.OnButtonClickEvent")]
    public void Enter() => IDToInstantiatorDictionary.Get<PanelHandlerGenericEntry>().OnButtonClickedCoinSlot(CoinSlotConfig);

    /// <summary>Ends the coin slot event. This is called a second late: if the next event has already begun, it stays open.</summary>
    [Hears("CoinSlotCountdownEnded")]
    public void EndEvent() => CoinSlotConfig.IsAvailable &= CoinSlotConfig.CountdownData.RemainingTimeCountdown > 0;

    protected override void Declare()
    {
        InMainScene<WebCoinSlotManager>();
        OnInit<WebCoinSlotManager>(InitStep.CoinSlot, static (manager, init) => manager.ParseCoinSlotConfig(init.Player.CoinSlot));
        CoinSlotConfig.CountdownData.CountdownEndEvents.Add(CoinSlotCountdownEnded);
        Icon("ID_Icon_CoinSlot", CoinSlotConfig, BaseFloatingIconDesignConfig);
        MiniGame<CoinSlotScene>(TransitionType.GoingFromAnyPlaceToCoinSlotGame)
            .StartsOn("StartEntryTransition")
            .ConfirmedBy("ResponseConfigCoinSlot", "CoinSlotAddressableDesignUpdateCompleted")
            .ReturnsOn("OnButtonClickedCloseCoinSlotGame");
        DeclareThemes();
        DeclarePayTable();
    }

    private void DeclareThemes()
    {
        foreach (var theme in CoinSlotThemes.All())
        {
            DesignConfigCoinSlot.DesignConfigCoinSlotVariants[theme.Theme] = theme;
            BaseFloatingIconDesignConfig.AvailableSkins[theme.Theme] =
                BaseFloatingIconDesignConfig with { SpriteBackground = theme.Emblem };
        }

        Transitions.Looks[TransitionCurtainType.CurtainCoinSlotGame] = () =>
        {
            var (theme, look) = (DesignConfigCoinSlot.GetCurrentDesignConfig(), CurtainLook.CoinSlot);
            return look with { Cloth = theme.TransitionCloth, Emblem = $"bundles/{look.Label}/{theme.TransitionSkinName}.svg" };
        };
    }

    private void DeclarePayTable()
    {
        SpinWheelValues.SetValue([.. CoinSlotRules.WheelValues]);
        foreach (var (index, row) in CoinSlotRules.Rows.Index())
            CoinSlotConfig.CoinSlotResultMultipliersInfo[index] =
                [.. Enumerable.Range(0, CoinSlotRules.Reels).Select(reel => reel < row.Count ? row.Symbol : -1)];
    }
}
