/*
 * Slides a small victim card in from the right edge and out again, as the floating icons are shown
 * or hidden. The card is filled just before it slides in, and it is deactivated once it has slid
 * out. A tap opens the panel with the large card.
 */
using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Ui;

namespace Bistro.Game.Raids;

/// <summary>The small card of the next heist's victim, above the icons on the right. A tap shows it large.</summary>
public sealed class NextVictimIcon : FloatingIconsUpdateHandler
{
    private const float SlideSeconds = 0.3f;
    /// <summary>
    /// Only the horizontal value differs, so the card moves sideways at a constant height.
    /// </summary>
    private static readonly Vector2 Inside = new(-66, 186), Outside = new(90, 186);

    public IDToInstantiatorDictionary IDToInstantiatorDictionary = null!;
    public AwaitedTap AwaitedTap = null!;

    public StringVariable NextVictimName = null!;

    private readonly VictimCard card = new();

    public override void ShowSpecificIcons()
    {
        // Without a stored victim name the card stays where it is.
        if (NextVictimName.Value == "") return;
        card.Object.IsActive = true;
        card.Fill();
        SlideTo(Inside);
    }

    public override void HideSpecificIcons() => SlideTo(Outside).OnComplete(() => card.Object.IsActive = false);

    protected override void Layout()
    {
        Object.Anchor = Place.TopRight;
        Object.Position = Outside;
        card.Object.IsActive = false;
        Object.Children.Add(new Button { Name = "NextVictim", Size = new(112, 160), Clicked = ShowLarge, Children = { card } });
    }

    private Tween SlideTo(Vector2 place)
    {
        // Stops a slide in the other direction, so that a quick change between show and hide does
        // not leave two moves competing.
        Object.KillTweens();
        return Object.MoveTo(place, SlideSeconds).Ease(Ease.OutQuad);
    }

    private void ShowLarge()
    {
        if (AwaitedTap.IsDue(this, ShowLarge))
            IDToInstantiatorDictionary.Get<PanelHandlerHeistOutcomeInfo>().ObserveOnButtonClickHeistOutcomeInfoPanel();
    }
}
