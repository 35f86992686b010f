/*
 * Shows a popup about the trail once for each event, and otherwise raises the transition into the
 * game directly. What it remembers is the event's id, so a later event with another id brings the
 * popup back. On showing, the current design supplies the title, the positions and the palette,
 * and the panel waits for its background. From there the player either enters with the green
 * button or closes the popup and stays outside.
 */
using Bistro.Engine;
using Bistro.Game.Localization;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.MiniGames;

/// <summary>Presents a trail before the player enters it for the first time. After that it leads straight in.</summary>
public sealed class PanelHandlerVizivUrizGameEntry : PanelHandler
{
    /// <summary>
    /// The preference under this key holds an event id rather than a yes or no, so it never has to
    /// be reset between events.
    /// </summary>
    private const string ShownEventKey = "EntryPopupShownVizivUrizEventId";

    public VizivUrizConfig VizivUrizConfig = null!;
    public DesignConfigVizivUriz DesignConfigVizivUriz = null!;
    public LocalizationManager LocalizationManager = null!;
    public GameEvent OnButtonClickedVizivUrizTransition = null!;

    private readonly Picture backgroundImage = new() { Size = new(580, 800) };
    private readonly Text textTitle = new() { Name = "TrailTitle", MaxLines = 1 }, textInfo = new() { MaxLines = 1 };
    private readonly PushButton greenButton = new() { Name = "EnterTrail", Size = new(320, 104) };
    private readonly CrossButton closeButton = new();
    private readonly TimeLeft timer = new();

    protected override byte BackgroundImageMaxAlphaValue => Dark;

    public override void ShowPanel()
    {
        // Equal ids mean that this event has already been presented, and the method ends without
        // touching the panel.
        if (Game.Preferences.Get(ShownEventKey, "") == VizivUrizConfig.EventId)
        {
            OnButtonClickedVizivUrizTransition.Raise();
            return;
        }
        Game.Preferences.Set(ShownEventKey, VizivUrizConfig.EventId);
        // Saved right away, so that the popup doesn't come back if the game is closed while it is
        // open.
        Game.Preferences.Save();

        // The design is fetched at each showing and not kept, because another one may apply by the
        // next time.
        var design = DesignConfigVizivUriz.GetCurrentDesignConfig();
        design.Title.ApplyTo(textTitle, LocalizationManager.VizivUrizGameTitle(VizivUrizConfig.CurrentTrailType));
        design.Info.ApplyTo(textInfo, LocalizationManager.VizivUrizGameFromLevelX($"{OpensAt.Trail}"));
        (closeButton.Position, greenButton.Position) = (design.CloseButtonPosition, design.GreenButtonPosition);
        (timer.Position, backgroundImage.ShownLayers) = (design.TimerPosition, design.LevelDesignConfigVizivUrizBase.Palette);
        ShowWhenReady(wait => wait.For(backgroundImage, design.EntryPopup));
    }

    public void OnButtonClickedOpenVizivUriz()
    {
        // The panel is hidden in either case. The check after it matters when the countdown runs
        // out with the popup still open, since an ended trail must not be entered.
        HidePanel();
        if (!VizivUrizConfig.HasEnded) OnButtonClickedVizivUrizTransition.Raise();
    }

    /// <summary>
    /// Connects the buttons and the countdown, which don't depend on the design. Both buttons hide
    /// the panel, but only the green one can lead into the game. The steward stands above the
    /// background and below the texts, as the order of the children says.
    /// </summary>
    protected override SceneObject CreatePanel()
    {
        (greenButton.Text, greenButton.Clicked) = (LocalizationManager.MenuPlay(), OnButtonClickedOpenVizivUriz);
        (closeButton.Clicked, timer.Countdown) = (HidePanel, VizivUrizConfig.CountdownData);
        var steward = new Skeleton("Steward") { Size = new(230, 253), Position = new(-130, 90), Animation = "Idle" };
        return new()
        {
            Size = backgroundImage.Size, Children = { backgroundImage, steward, textTitle, textInfo, timer, greenButton, closeButton },
        };
    }
}
