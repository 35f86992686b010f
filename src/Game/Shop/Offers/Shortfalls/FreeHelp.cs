using Bistro.Engine;
using Bistro.Game.Cards;
using Bistro.Game.Framework;
using Bistro.Game.LiveOps;
using Bistro.Game.Localization;
using Bistro.Game.MiniGames;
using Bistro.Game.Platform;
using Bistro.Game.Social;
using Bistro.Game.Ui;

namespace Bistro.Game.Shop;

/// <summary>Finds what the player can have for free now. A player without energy is led there rather than to the shop.</summary>
public sealed class FreeHelp : Asset
{
    public LocalizationManager LocalizationManager = null!;
    public FeatureUnlockController FeatureUnlockController = null!;
    public PopupOpener PopupOpener = null!;
    public FloatingIcons FloatingIcons = null!;
    public DailySpinData DailySpinData = null!;
    public ReceivedGiftDatabase ReceivedGiftDatabase = null!;
    public VideoPackConfig VideoPackConfig = null!;
    public FreePackConfig FreePackConfig = null!;
    public TeamConfig TeamConfig = null!;
    public StringVariable ID_Popup_CardGiftsCollection = null!, ID_Popup_VideoPack = null!, ID_Popup_Team = null!;
    public GameEvent OnButtonClickedDailySpin = null!, OnButtonClickedFreePack = null!;

    /// <summary>
    /// The best thing that is free now: the word for a button, and what the button does. What surely brings energy comes first. Null if
    /// nothing is free.
    /// </summary>
    public (string Word, Action Go)? Find()
    {
        var missions = FloatingIcons.Rows.FindAll(static row => row is { IsAvailable: true, Config: AchievementConfig game }
            && game.GetClaimableAmount() > 0);
        if (missions.Find(HoldsEnergy) is { } withEnergy) return Claim(withEnergy);
        if (VideoPackConfig.IsAvailable) return (LocalizationManager.PopupShopWatch(), () => PopupOpener.Open(ID_Popup_VideoPack));
        if (FreePackConfig is { IsAvailable: true, IsClaimable: true })
            return (LocalizationManager.PopupShopPackFree(), OnButtonClickedFreePack.Raise);
        if (TeamConfig is { IsInTeam: true, IsAvailableEnergyRequest: true, Team.Members.Count: > 1 })
            return (LocalizationManager.CardRequestTitle(), () => PopupOpener.Open(ID_Popup_Team));
        if (DailySpinData.IsAvailable && FeatureUnlockController.IsDailySpinEnabled())
            return (LocalizationManager.MenuFeature(MenuButton.DailySpin), OnButtonClickedDailySpin.Raise);
        if (missions.Count > 0) return Claim(missions[0]);
        if (ReceivedGiftDatabase.HasOneToAccept)
            return (LocalizationManager.MenuFeature(MenuButton.Gifts), () => PopupOpener.Open(ID_Popup_CardGiftsCollection));
        return null;
    }

    private static bool HoldsEnergy(FloatingIconRow missions)
    {
        var game = (AchievementConfig)missions.Config;
        return game.Achievements.Values.Any(mission => game.IsClaimable(mission) && mission.Rewards.GetEnergyReward() > 0);
    }

    private (string Word, Action Go) Claim(FloatingIconRow missions) =>
        (LocalizationManager.AchievementText("Missions"), () => PopupOpener.Open(missions.Id));
}
