/*
 * Shows the piggy bank as a button on the slot page and serves as the target of the flights from
 * PiggyBankAnimationController. Config events, the end of a flight and the showing of the icons
 * all lead to Show, which decides from the config and the intro flag whether the button is
 * visible. A tap opens the popup.
 */
using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.LiveOps;
using Bistro.Game.Ui;

namespace Bistro.Game.Shop;

/// <summary>The piggy bank's icon beside the left column. It appears after the piggy's first flight, while it holds energy.</summary>
public sealed class PiggyBankIcon : FloatingIconsUpdateHandler
{
    public PiggyBankConfig PiggyBankConfig = null!;
    public DesignConfigPiggyBank DesignConfigPiggyBankDefault = null!;
    public BoosterConfig BoosterConfigPiggyBank = null!;
    public AwaitedTap AwaitedTap = null!;
    public PopupOpener PopupOpener = null!;
    public StringVariable ID_Popup_PiggyBank = null!;
    public GameObjectLocator PiggyBankTarget = null!;

    private readonly PiggyFigure figure = new() { Size = new(70), Position = new(0, -2) };
    private readonly TimeLeft piggyBankBoosterTimer = new() { Size = new(140, 42), Position = new(0, 36), Scale = new(0.65f) };
    private readonly Button button = new() { Name = "PiggyButton", Size = new(88), IsActive = false };
    /// <summary>
    /// While this is false, Show does nothing, so an event can't bring back a hidden icon.
    /// ShowSpecificIcons catches up on what was missed.
    /// </summary>
    private bool areIconsShown;

    private bool IsIntroShown => Game.Preferences.GetProtected(PiggyBankConfig.IntroShownKey, false);

    public override void ShowSpecificIcons()
    {
        areIconsShown = true;
        Refresh();
    }

    public override void HideSpecificIcons()
    {
        areIconsShown = false;
        button.KillTweens();
        button.ScaleTo(0, PanelHandlerFloatingIcons.SlideDuration).Ease(Ease.InBack).OnComplete(() => button.IsActive = false);
    }

    [Hears("ResponseConfigPiggyBank"), Hears("ResponseConfigBoosters")]
    public void Refresh() => Show(hasBeenFed: false);

    [Hears("AnimationEndPiggyBankParticle")]
    public void PlayPiggyBankAnimation()
    {
        // Must be stored before Show, which reads it. It is stored even while the icons are
        // hidden.
        if (!IsIntroShown) Game.Preferences.SetProtected(PiggyBankConfig.IntroShownKey, true);
        Show(hasBeenFed: true);
    }

    protected override void Layout()
    {
        Object.Anchor = Place.TopLeft;
        Object.Position = new(140, IconColumns.Slot.Left.TopY);
        button.Scale = default;
        button.Clicked = CheckAndShowPanel;
        button.Children.Add(new Picture { Source = "frame/IconPlateBlue", RelativeSize = Vector2.One }, figure, piggyBankBoosterTimer);
        Object.Children.Add(button);
        // The target is the outer object and not the button, which is still inactive during the
        // piggy's first flight.
        PiggyBankTarget.ObjectHeld = Object;
    }

    private void CheckAndShowPanel()
    {
        if (AwaitedTap.IsDue(this, CheckAndShowPanel)) PopupOpener.Open(ID_Popup_PiggyBank);
    }

    private void Show(bool hasBeenFed)
    {
        if (!areIconsShown) return;
        // Stops a shrinking that HideSpecificIcons may have left running, as it would work against
        // the growing below.
        button.KillTweens();
        button.IsActive = PiggyBankConfig is { IsAvailable: true, FillAmount: > 0 } && IsIntroShown;
        if (!button.IsActive)
        {
            // Lets the button grow from nothing when it next appears.
            button.Scale = default;
            return;
        }
        // The feeding makes a difference only when the bank is full: the piggy then bumps.
        figure.Show(PiggyBankConfig, DesignConfigPiggyBankDefault, hasBeenFed);
        (piggyBankBoosterTimer.IsActive, piggyBankBoosterTimer.Countdown) =
            (BoosterConfigPiggyBank.IsAvailable, BoosterConfigPiggyBank.CountdownData);
        button.ScaleTo(1, PanelHandlerFloatingIcons.SlideDuration).Ease(Ease.OutBack);
    }
}
