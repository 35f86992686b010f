/*
 * Keeps three panels as children of one object and slides from one to another. Awake registers the
 * instance in UIControllerLocator and shows the login panel without a slide. Later changes go
 * through Show, which animates, and ShowOnly, which brings a panel to rest. They share
 * screenSwitchingOngoing, which makes ShowMainScreen do nothing during a slide, while the other
 * two requests cut the slide short.
 */
using System.Numerics;
using Bistro.Engine;

namespace Bistro.Game.DevTools;

/// <summary>Slides between three screens: login, main menu and game. There can be only one of these; a second one removes itself.</summary>
public sealed class UIController : Component
{
    private const float TransitionTime = 0.5f, Outside = 650;

    public UIControllerLocator UIControllerLocator = null!;

    private bool screenSwitchingOngoing;

    /// <summary>The screens, from left to right.</summary>
    public enum ScreenState
    {
        LoginScreen, MainScreen, GameScreen,
    }

    public required SceneObject PanelLogin { get; init; }
    public required SceneObject PanelMainMenu { get; init; }
    public required SceneObject PanelGame { get; init; }

    public ScreenState CurrentScreen { get; private set; }

    public bool IsCurrentlyOnGameScreen => CurrentScreen == ScreenState.GameScreen;

    public void ShowMainScreen()
    {
        if (!screenSwitchingOngoing) Show(ScreenState.MainScreen);
    }

    public void ShowGameScreen() => Show(ScreenState.GameScreen);

    public void ShowLoginScreen() => Show(ScreenState.LoginScreen);

    public void ShowLoginScreenAtStart()
    {
        CurrentScreen = ScreenState.LoginScreen;
        ShowOnly(PanelLogin);
    }

    protected override void Layout()
    {
        Object.RelativeSize = Vector2.One;
        Object.Children.Add(PanelLogin, PanelMainMenu, PanelGame);
    }

    protected override void Awake()
    {
        // An instance that has been destroyed doesn't count, so a new one can take its place.
        if (UIControllerLocator.Instance is { IsDestroyed: false }) Object.Destroy();
        else (UIControllerLocator.Instance = this).ShowLoginScreenAtStart();
    }

    private SceneObject PanelOf(ScreenState screen) =>
        screen switch { ScreenState.LoginScreen => PanelLogin, ScreenState.MainScreen => PanelMainMenu, _ => PanelGame };

    private void Show(ScreenState screen)
    {
        if (screen == CurrentScreen) return;
        // The order of the enum gives the direction. From LoginScreen to MainScreen, side is 650,
        // so the new panel moves from 650 to 0 and the old one from 0 to -650.
        var (leaving, coming, side) =
            (PanelOf(CurrentScreen), PanelOf(screen), new Vector2(screen > CurrentScreen ? Outside : -Outside, 0));
        // Ends an unfinished slide by putting its target panel in place. This must come first,
        // because ShowOnly also clears the flag and hides the coming panel, and both are set
        // below.
        ShowOnly(leaving);
        CurrentScreen = screen;
        screenSwitchingOngoing = true;
        coming.IsActive = true;
        coming.Position = side;
        Object.NewSequence()
            .Insert(0, leaving.MoveTo(-side, TransitionTime)).Insert(0, coming.MoveTo(Vector2.Zero, TransitionTime))
            .AppendCall(() => ShowOnly(coming));
    }

    private void ShowOnly(SceneObject shown)
    {
        Object.KillTweens();
        foreach (var panel in Object.Children) panel.IsActive = panel == shown;
        (shown.Position, screenSwitchingOngoing) = (Vector2.Zero, false);
    }
}

public sealed class UIControllerLocator : Asset
{
    public UIController? Instance { get; internal set; }
}
