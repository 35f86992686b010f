/*
 * Presents the rules of the wheel that ZuvoWheelConfig describes, with its own events for the
 * buttons and with texts from the CocosWheel methods of LocalizationManager. Opening raises the
 * two NotClickable events before the base class shows the popup. HidePanel, which the frame also
 * calls when it is closed, raises their Clickable counterparts before the base class hides it.
 */
using Bistro.Engine;
using Bistro.Game.Localization;
using Bistro.Game.Ui;

namespace Bistro.Game.MiniGames;

/// <summary>Explains the token wheel in three steps. The wheel's buttons rest while it is open.</summary>
public sealed class PanelHandlerZuvoWheel : PanelHandler
{
    private const float AutoHideSeconds = 3;

    public ZuvoWheelConfig ZuvoWheelConfig = null!;
    public LocalizationManager LocalizationManager = null!;
    public GameEvent ZuvoWheelSetButtonsClickable = null!, ZuvoWheelSetButtonsNotClickable = null!;
    public GameEvent ZuvoWheelSetSpinButtonClickable = null!, ZuvoWheelSetSpinButtonNotClickable = null!;

    public override void ShowPanel()
    {
        if (IsVisible) return;
        ZuvoWheelSetButtonsNotClickable.Raise();
        ZuvoWheelSetSpinButtonNotClickable.Raise();
        base.ShowPanel();
    }

    public override void HidePanel()
    {
        ZuvoWheelSetButtonsClickable.Raise();
        ZuvoWheelSetSpinButtonClickable.Raise();
        base.HidePanel();
    }

    public void AutoHide()
    {
        // Without the check, a call while the panel is hidden would still start a delayed hide,
        // which could close a panel opened within those 3 seconds.
        if (IsVisible) HideWithDelay(AutoHideSeconds);
    }

    [Hears("ZuvoWheelCloseInfoInstant")]
    public void CloseInstantly() => HidePanelInstant();

    protected override SceneObject CreatePanel()
    {
        bool hasJackpot = ZuvoWheelConfig.HasJackpot;
        var frame = new PopupFrame { Size = new(560, 680), Title = LocalizationManager.CocosWheelTitle(), Closed = HidePanel };
        // The steps are built from the value of HasJackpot read just above, so the third one
        // doesn't follow a later change of the config.
        frame.Content.Children.Add(
            Step(0, "Rewards_wheel_token", LocalizationManager.CocosWheelInfoSpin()),
            Step(1, "wheel/CocoUpgrade", LocalizationManager.CocosWheelInfoGrandPrize()),
            hasJackpot
                ? Step(2, "Rewards_crown", LocalizationManager.CocosWheelInfoJackpot())
                : Step(2, "wheel/CocoCoin", LocalizationManager.CocosWheelInfoMissions()));
        return frame;
    }

    private Panel Step(int row, string picture, string rule) => new()
    {
        Color = PanelColor.Plum, Position = new(0, 200 * (row - 1)), Size = new(490, 180), Radius = 30, EdgeDepth = 8, HasShadow = false,
        Children =
        {
            new Picture { Source = picture, Position = new(-162, -4), Size = new(136) },
            new Text
            {
                Value = rule, Position = new(72, -4), Size = new(310, 156), FontSize = 28,
                Style = PanelColor.Plum.TextStyle,
            },
        },
    };
}
