using System.Numerics;
using Bistro.Engine;

namespace Bistro.Game.Tutorial;

/// The numbers are those of the analytics.
public enum Tutorials
{
    Main = 1, Chef = 2, BetMultiplier = 3, CollectibleChefSkins = 4, CollectibleCards = 5,
}

/// What a step can wait for.
public enum ExpectedActionType
{
    StepEvent, Swipe, RandomTap, OkButtonClick, MaskedAreaClick, WorldObjectClick, TutorialSpinResult, GameEvent,
}

public enum InfoPanelType
{
    None, Popup, Panel,
}

/// One step of a tutorial: what it waits for, what it shows, and what it does at its start and its end.
public sealed record TutorialStep(string StepEventName)
{
    /// Without it the step follows the one before it at once.
    public Func<bool>? StartsWhen { get; init; }
    public float StartDelay { get; init; }
    public float StepInputDelay { get; init; }
    public ExpectedActionType ExpectedActionToEndStep { get; init; } = ExpectedActionType.GameEvent;

    /// For a step that the game ends: the state that it waits for, or the name of the event.
    public Func<bool>? EndsWhen { get; init; }
    public string? EndEvent { get; init; }

    public Action? StartActions { get; init; }
    public Action? EndActions { get; init; }

    public InfoPanelType InfoPanelType { get; init; }

    /// The number of the text, unless InfoTextIdentifier names one.
    public int InfoSpriteIndex { get; init; }
    public string InfoTextIdentifier { get; init; } = "";
    public bool DoesInfoTextHasTitle { get; init; }
    public bool HaveChefOnPopup { get; init; } = true;
    public float InfoPanelDelay { get; init; } = 0.25f;

    /// From the middle of the screen. Without it the panel keeps to the half in which the target is not.
    public Vector2? InfoPanelAnchoredPosition { get; init; }

    /// What hand and hole follow. It is asked in every frame: targets move, come and go.
    public Func<SceneObject?>? TargetObject { get; init; }
    public float PointerDelay { get; init; } = 0.5f;

    /// The hand shows a drag: -1 to the left, 1 to the right.
    public int SwipeDirection { get; init; }

    public bool IsBackgroundEnabled { get; init; }

    /// Dims the screen but for a hole of this size on the target.
    public Vector2? MaskDeltaSize { get; init; }

    /// What the player may really touch. Everything else but popups is out of his reach.
    public Func<SceneObject?>? Reachable { get; init; }

    public bool IsDimmed => IsBackgroundEnabled || MaskDeltaSize != null;
}
