/*
 * Draws one day of a premium calendar and changes its look with the day's state. Show puts the row
 * back to a neutral state, so SetAsClaimable, SetAsLocked and TickRewards have to come after it.
 * The tab's colour and the dark layer change separately: usualColor keeps the colour given to
 * Show, so that AnimateShadows can take back the green of a claimable day while it fades the
 * layer.
 */
using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.LiveOps;

/// <summary>One day of a premium calendar: a row with its tab and its gifts.</summary>
public sealed class PremiumCalendarCell : Button
{
    private const float ShadowAlpha = 0.45f, ShadowSeconds = 0.8f;

    private readonly Panel dayIndicatorImage = new()
    {
        Position = new(-178, 0), Size = new(156, 100), Radius = 22, EdgeDepth = 7, HasShadow = false,
    };
    private readonly Text dayText = new() { Position = new(0, -4), Size = new(136, 60), FontSize = 34, MaxLines = 1 };
    private readonly UIRewardBackground uiRewardBackground = new()
    {
        Position = new(78, -12), CellSize = new(72), CellSpacing = new(40, 0), ShouldEnableHalo = false,
    };
    private readonly Panel rowShadow = new()
    {
        Color = PanelColor.Night, RelativeSize = Vector2.One, Radius = 22, EdgeDepth = 3, HasShadow = false, HasHighlight = false,
    };

    private SurfaceColor usualColor = ButtonColor.Blue;

    public PremiumCalendarCell()
    {
        Size = new(512, 100);
        dayIndicatorImage.Children.Add(dayText);
        Children.Add(
            new Panel { RelativeSize = Vector2.One, Radius = 22, EdgeDepth = 7 }, dayIndicatorImage, uiRewardBackground, rowShadow);
    }

    public List<UIRewardObject> GetRewards() => uiRewardBackground.Items;

    /// <summary>Shows a day of the premium calendar and its gift in their usual colours, neither dark nor ticked.</summary>
    public void Show(string day, RewardData gift, SurfaceColor color)
    {
        // A fade that still runs would write over the alpha set below, and its callback would
        // repaint the tab, so it is stopped first.
        rowShadow.KillTweens();
        dayText.Value = day;
        usualColor = color;
        rowShadow.Alpha = 0;
        Paint(color);
        uiRewardBackground.DisableAllRewards();
        uiRewardBackground.SetRewards(gift);
    }

    public void SetAsClaimable() => Paint(ButtonColor.Green);

    public void SetAsLocked() => rowShadow.Alpha = ShadowAlpha;

    public void TickRewards() => uiRewardBackground.EnableTickObjects();

    /// <summary>
    /// The repaint comes after 0.4 of the 0.8 seconds, half way through the fade in either
    /// direction. It uses usualColor, so a green tab loses its green here.
    /// </summary>
    public void AnimateShadows(bool isFadeIn) => rowShadow.NewSequence()
        .Insert(0, rowShadow.FadeTo(isFadeIn ? ShadowAlpha : 0, ShadowSeconds))
        .Call(ShadowSeconds / 2, () => Paint(usualColor));

    private void Paint(SurfaceColor color) => (dayIndicatorImage.Color, dayText.Style) = (color, color.TextStyle);
}
