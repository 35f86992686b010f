/*
 * Decides whether the player sees an introduction to the trail or goes straight in. The id of the
 * last introduced event is kept in the preferences and compared with the current one, so each new
 * event is introduced again. Both ways end in the same transition event, raised either at once or
 * by the green button. The popup's words, places and pictures come from the design that is current
 * when it is shown.
 */
using Bistro.Engine;
using Bistro.Game.Localization;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.MiniGames;

/// <summary>Introduces a trail when the player opens it for the first time. After that it opens the game at once.</summary>
public sealed class PanelHandlerTrailGameEntry : PanelHandler
{
    /// <summary>
    /// Changing this key would lose the stored id, and the running trail would be introduced once
    /// more.
    /// </summary>
    private const string ShownEventKey = "EntryPopupShownVizivUrizEventId";

    public TrailConfig TrailConfig = null!;
    public DesignConfigTrail DesignConfigTrail = null!;
    public LocalizationManager LocalizationManager = null!;
    public GameEvent OnButtonClickedTrailTransition = null!;

    private readonly Picture backgroundImage = new() { Size = new(580, 800) };
    private readonly Text textTitle = new() { Name = "TrailTitle", MaxLines = 1 }, textInfo = new() { MaxLines = 1 };
    private readonly PushButton greenButton = new() { Name = "EnterTrail", Size = new(320, 104) };
    private readonly CrossButton closeButton = new();
    private readonly TimeLeft timer = new();

    protected override byte BackgroundImageMaxAlphaValue => Dark;

    public override void ShowPanel()
    {
        if (Game.Preferences.Get(ShownEventKey, "") == TrailConfig.EventId)
        {
            // No part of the popup is prepared on this way, because the transition takes over at
            // once.
            OnButtonClickedTrailTransition.Raise();
            return;
        }
        // The event counts as introduced as soon as the popup is asked for, so a player who closes
        // it with the cross doesn't see it again.
        Game.Preferences.Set(ShownEventKey, TrailConfig.EventId);
        Game.Preferences.Save();

        var design = DesignConfigTrail.GetCurrentDesignConfig();
        design.Title.ApplyTo(textTitle, LocalizationManager.TrailGameTitle(TrailConfig.CurrentTrailType));
        design.Info.ApplyTo(textInfo, LocalizationManager.TrailGameFromLevelX($"{OpensAt.Trail}"));
        (closeButton.Position, greenButton.Position) = (design.CloseButtonPosition, design.GreenButtonPosition);
        (timer.Position, backgroundImage.ShownLayers) = (design.TimerPosition, design.LevelDesignConfigTrailBase.Palette);
        // The popup appears only when its background has been dealt with, so the texts and buttons
        // don't stand there without it.
        ShowWhenReady(wait => wait.For(backgroundImage, design.EntryPopup));
    }

    public void OnButtonClickedOpenTrail()
    {
        HidePanel();
        // The trail can end while the popup is open. Then the button only closes it.
        if (!TrailConfig.HasEnded) OnButtonClickedTrailTransition.Raise();
    }

    /// <summary>
    /// Sets up what stays the same for each showing, while ShowPanel fills in what depends on the
    /// design. The cross only hides the panel and raises no transition. The background is the first
    /// child, so the rest lies on top of it.
    /// </summary>
    protected override SceneObject CreatePanel()
    {
        (greenButton.Text, greenButton.Clicked) = (LocalizationManager.MenuPlay(), OnButtonClickedOpenTrail);
        (closeButton.Clicked, timer.Countdown) = (HidePanel, TrailConfig.CountdownData);
        var steward = new Skeleton("Steward") { Size = new(230, 253), Position = new(-130, 90), Animation = "Idle" };
        return new()
        {
            Size = backgroundImage.Size, Children = { backgroundImage, steward, textTitle, textInfo, timer, greenButton, closeButton },
        };
    }
}
