using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.LiveOps;

/// <summary>The boosters. Six have an icon and a popup. The other two are shown on the live event's bar and on the piggy bank.</summary>
public sealed class BoostersFeature : Feature
{
    public BoosterConfigs BoosterConfigs = null!;
    public GameEvent BoosterCountdownEnded = null!, ChangeScreenToMeta = null!;

    [Hears("OnButtonClickedCloseVillageMania")]
    public void GoToRestaurant() => ChangeScreenToMeta.Raise();

    protected override void Declare()
    {
        InMainScene<WebBoosterManager>();
        InMainScene<BoosterIconsUpdateHandler>();
        OnInit(InitStep.Boosters, init => BoosterConfigs.CheckAndParseBoosterConfig(init.Player.Boosters));
        foreach (var config in BoosterConfigs.All) config.CountdownData.CountdownEndEvents.Add(BoosterCountdownEnded);

        Add(BoosterKind.BetBlast, "bet_blast", "Energy", "Reel_CoinSack");
        Add(BoosterKind.CoinCraze, "coin_craze", "Reel_CoinSack", "");
        Add(BoosterKind.CardsBoom, "cards_boom", "Chest", "Rewards_card_Gold");
        Add(BoosterKind.VillageMania, "village_mania", "Farm", "Coin");
        Add(BoosterKind.VillageMaster, "village_master", "Star", "GiftBox");
        var (popup, icon) = Add(BoosterKind.UltraAttack, "ultra_attack", "Reel_Attack", "Reel_MegaAttack");
        foreach (var (type, skin) in new[] { (2, "Gold"), (3, "Black") })
        {
            popup.Skins[type] = ($"liveops/BoosterUltraAttack{skin}", $"Rewards_ultra_attack_{skin}");
            icon.AvailableSkins[$"{type}"] = icon with { SpriteBackground = popup.Skins[type].Emblem };
        }
    }

    private (DesignConfigBooster Popup, DesignConfigFloatingIcon Icon) Add(BoosterKind kind, string name, string left, string right)
    {
        var popup = new DesignConfigBooster
        {
            BackgroundAddress = $"liveops/Booster{kind}", Emblem = $"Rewards_{name}", LeftPicture = left, RightPicture = right,
        };
        var icon = new DesignConfigFloatingIcon
        {
            SpriteBackground = popup.Emblem, HasFrame = false, HasTimer = true, HasNotification = false,
            // There are more icons on the left, and the next victim stands on the right.
            AlignmentType = kind == BoosterKind.UltraAttack ? Alignment.TopRight : Alignment.TopLeft,
        };
        Popup<PanelHandlerBoosters>($"ID_Booster_{kind}", name).With(BoosterConfigs[kind], popup);
        Icon($"ID_Booster_{kind}", BoosterConfigs[kind], icon);
        bool helpsBuilding = kind is BoosterKind.VillageMania or BoosterKind.VillageMaster;
        if (helpsBuilding) Icon($"ID_Booster_{kind}", BoosterConfigs[kind], icon, GamePage.Restaurant);
        return (popup, icon);
    }
}
