using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Slot;
using Bistro.Game.Ui;

namespace Bistro.Game.LiveOps;

/// <summary>Explains the booster that the player has tapped. Its green button leads to where the booster is of use.</summary>
public sealed partial class PanelHandlerBoosters : PanelHandler
{
    public LocalizationManager LocalizationManager = null!;
    public IDToInstantiatorDictionary IDToInstantiatorDictionary = null!;
    public CoreSpriteData CurrentCoreSpriteData = null!;
    public BoolVariable IsPriorityQueueActive = null!;
    public StringVariable ID_Booster_CoinCraze = null!, ID_Booster_CardsBoom = null!, ID_Booster_UltraAttack = null!;
    public StringVariable ID_Booster_VillageMania = null!, ID_Booster_VillageMaster = null!;
    public GameEvent OnButtonClickedShop = null!, ResetShopContentPositionToChests = null!, OnButtonClickedCloseVillageMania = null!;

    private BoosterConfig? currentConfig;
    private DesignConfigBooster currentDesignConfig = null!;

    public override void SetPanelConfigByTypeIndex()
    {
        var properties = IDToInstantiatorDictionary.Elements2[PopupTypeID!];
        (currentConfig, currentDesignConfig) = ((BoosterConfig)properties.Config!, (DesignConfigBooster)properties.DesignConfigPanel!);
    }

    public override bool CheckQueueAvailability() => currentConfig is { IsAvailable: true };

    public override void ShowPanel()
    {
        SetPanelConfigByTypeIndex();
        PanelPostCloseEvent = null;
        ShowWhenReady(wait => wait.For(backgroundImage, currentDesignConfig.GetCurrentSkin(currentConfig!.Type).Background), Fill);
    }

    [Hears("ResponseConfigBoosters")]
    public void CloseIfOver()
    {
        if (!CheckQueueAvailability()) HidePanel();
    }

    private void Fill()
    {
        var (config, design, name) = (currentConfig!, currentDesignConfig, PopupTypeID!.Value);
        (frame.Title, greenButton.Text) = (LocalizationManager.BoosterPanelTitle(name), LocalizationManager.BoosterPanelGreenButton(name));
        (description.Value, panelHandlerTimer.Countdown) = (Describe($"{config.BoostAmount}"), config.CountdownData);
        emblem.Show(design.GetCurrentSkin(config.Type).Emblem);
        leftPicture.Show(design.LeftPicture);
        rightPicture.Show(design.RightPicture == "" ? CurrentCoreSpriteData.WildFoodIcon : design.RightPicture);

        attacksLeftPlate.IsActive = PopupTypeID == ID_Booster_UltraAttack;
        attacksLeft.Value = $"{config.RemainingEffectAmount}";
        ShowBundle(PopupTypeID == ID_Booster_VillageMaster ? config.RewardData : null);
    }

    private string Describe(string amount)
    {
        if (PopupTypeID == ID_Booster_CoinCraze) return LocalizationManager.BoosterCoinCrazeDescription(amount);
        if (PopupTypeID == ID_Booster_UltraAttack) return LocalizationManager.BoosterUltraAttackDescription(amount);
        if (PopupTypeID == ID_Booster_VillageMania) return LocalizationManager.BoosterVillageManiaDescription(amount);
        return LocalizationManager.RewardInfo(PopupTypeID!.Value);
    }

    private void OnButtonClickedGreen()
    {
        if (PopupTypeID == ID_Booster_CardsBoom) PanelPostCloseEvent = InvokeShopOpeningToChests;
        if (PopupTypeID == ID_Booster_VillageMania && !IsPriorityQueueActive.Value)
            PanelPostCloseEvent = OnButtonClickedCloseVillageMania.Raise;
        HidePanel();
    }

    private void InvokeShopOpeningToChests()
    {
        OnButtonClickedShop.Raise();
        ResetShopContentPositionToChests.Raise();
    }
}
