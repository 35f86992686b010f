using Bistro.Engine;
using Bistro.Game.Localization;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.Slot;

/// <summary>The popup that shows what is in a mission's gift box before the player has won it.</summary>
public sealed class PanelHandlerCoinSlotGameMissionReward : PanelHandler
{
    public LocalizationManager LocalizationManager = null!;
    public DesignConfigCoinSlot DesignConfigCoinSlot = null!;

    private readonly Panel ImageBackground = new() { Position = new(0, -6), Size = new(480, 430), Radius = 24, HasShadow = false };
    private readonly UIRewardBackground UIRewardBackground = new()
    {
        Name = "MissionReward", Position = new(0, -62), Size = new(460, 180), CellSize = new(120), CellSpacing = new(26, 0),
    };

    public void SetMissionRewardData(RewardData reward)
    {
        UIRewardBackground.ToggleInfoButtonVisibilityAndClickability(isVisible: true, isClickable: true);
        UIRewardBackground.SetRewards(reward);
    }

    public override void ShowPanel()
    {
        ImageBackground.Color = DesignConfigCoinSlot.GetCurrentDesignConfig().MissionRewardPopup;
        base.ShowPanel();
    }

    protected override SceneObject CreatePanel() => new PopupFrame
    {
        Title = LocalizationManager.CoinSlotMissionReward(), Closed = HidePanel, Size = new(540, 510),
        Content =
        {
            Children =
            {
                ImageBackground,
                new Skeleton("RewardGiftBox") { Animation = "Open_Loop", Position = new(0, 24), Size = new(350) },
                UIRewardBackground,
            },
        },
    };
}
