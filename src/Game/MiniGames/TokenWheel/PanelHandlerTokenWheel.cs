/*
 * Shows the rules of the token wheel as a popup and keeps the wheel's buttons switched off while
 * it is up. ShowPanel raises the two NotClickable events and then lets the base class show the
 * popup; HidePanel raises the two Clickable events and then lets it hide. The popup's own close
 * button calls HidePanel too, so closing it there also gives the buttons back.
 */
using Bistro.Engine;
using Bistro.Game.Localization;
using Bistro.Game.Ui;

namespace Bistro.Game.MiniGames;

/// <summary>Explains the token wheel in three steps. While it is open, the buttons of the wheel don't work.</summary>
public sealed class PanelHandlerTokenWheel : PanelHandler
{
    private const float AutoHideSeconds = 3;

    public TokenWheelConfig TokenWheelConfig = null!;
    public LocalizationManager LocalizationManager = null!;
    public GameEvent TokenWheelSetButtonsClickable = null!, TokenWheelSetButtonsNotClickable = null!;
    public GameEvent TokenWheelSetSpinButtonClickable = null!, TokenWheelSetSpinButtonNotClickable = null!;

    public override void ShowPanel()
    {
        // A call while the panel is visible does nothing, so the events aren't raised again.
        if (IsVisible) return;
        TokenWheelSetButtonsNotClickable.Raise();
        TokenWheelSetSpinButtonNotClickable.Raise();
        base.ShowPanel();
    }

    public override void HidePanel()
    {
        TokenWheelSetButtonsClickable.Raise();
        TokenWheelSetSpinButtonClickable.Raise();
        base.HidePanel();
    }

    public void AutoHide()
    {
        if (IsVisible) HideWithDelay(AutoHideSeconds);
    }

    [Hears("TokenWheelCloseInfoInstant")]
    public void CloseInstantly() => HidePanelInstant();

    protected override SceneObject CreatePanel()
    {
        bool hasJackpot = TokenWheelConfig.HasJackpot;
        var frame = new PopupFrame { Size = new(560, 680), Title = LocalizationManager.TokenWheelTitle(), Closed = HidePanel };
        frame.Content.Children.Add(
            Step(0, "Rewards_wheel_token", LocalizationManager.TokenWheelInfoSpin()),
            Step(1, "wheel/TokenWheelSliceGrand", LocalizationManager.TokenWheelInfoGrandPrize()),
            hasJackpot
                ? Step(2, "Rewards_crown", LocalizationManager.TokenWheelInfoJackpot())
                : Step(2, "wheel/TokenWheelCoin", LocalizationManager.TokenWheelInfoMissions()));
        return frame;
    }

    /// <summary>
    /// Rows 0, 1 and 2 get y = -200, 0 and 200, so the middle one is in the centre, and the height
    /// of 180 leaves a gap of 20 between two steps.
    /// </summary>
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
