using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.Tutorial;

/// <summary>The numbers are those of the analytics.</summary>
public enum Tutorials
{
    Main = 1, Chef = 2, BetMultiplier = 3, CollectibleChefSkins = 4, CollectibleCards = 5,
}

/// <summary>What a step can wait for.</summary>
public enum ExpectedActionType
{
    StepEvent, Swipe, RandomTap, OkButtonClick, MaskedAreaClick, WorldObjectClick, TutorialSpinResult, GameEvent,
}

public enum InfoPanelType
{
    None, Popup, Panel,
}

/// <summary>One step of a tutorial: what it waits for, what it shows, and what it does at its start and its end.</summary>
public sealed record TutorialStep(string StepEventName)
{
    public ExpectedActionType ExpectedActionToStartStep { get; init; } = ExpectedActionType.StepEvent;

    /// <summary>The state of the game that it also waits for.</summary>
    public Func<bool>? StartsWhen { get; init; }
    public float StartDelay { get; init; }
    public float StepInputDelay { get; init; }
    public ExpectedActionType ExpectedActionToEndStep { get; init; } = ExpectedActionType.GameEvent;

    /// <summary>For a step that the game ends: the state that it waits for, or the name of the event.</summary>
    public Func<bool>? EndsWhen { get; init; }
    public string? EndEvent { get; init; }

    public Action? StartActions { get; init; }
    public Action? EndActions { get; init; }

    /// <summary>The step is noted on the device when the player gets to it.</summary>
    public bool CanContinueFromStep { get; init; } = true;

    /// <summary>The page to which a jump to this step turns.</summary>
    public GamePage TutorialScreenLocationIndex { get; init; } = GamePage.Slot;

    public InfoPanelType InfoPanelType { get; init; }

    /// <summary>The number of the text, unless InfoTextIdentifier names one.</summary>
    public int InfoSpriteIndex { get; init; }
    public string InfoTextIdentifier { get; init; } = "";
    public bool DoesInfoTextHasTitle { get; init; }
    public bool HaveChefOnPopup { get; init; } = true;
    public float InfoPanelDelay { get; init; } = 0.25f;

    /// <summary>From the middle of the screen. Without it the panel keeps to the half in which the target is not.</summary>
    public Vector2? InfoPanelAnchoredPosition { get; init; }

    public Vector2 InfoPanelAnchoredSize { get; init; } = new(580, 150);

    /// <summary>From the middle of the screen. Without it the hint stands below the panel.</summary>
    public Vector2? TapToContinueTextAnchoredPosition { get; init; }

    /// <summary>What the hand follows. It is asked in every frame: targets move, come and go.</summary>
    public Func<SceneObject?>? TargetObject { get; set; }
    public Vector2 PointerOffset { get; init; } = new(20, 14);
    public float PointerDelay { get; init; } = 0.5f;

    /// <summary>The hand shows a drag: -1 to the left, 1 to the right.</summary>
    public int SwipeDirection { get; init; }

    public bool IsBackgroundEnabled { get; init; }

    /// <summary>Dims the screen but for a hole of this size on the target.</summary>
    public Vector2? MaskDeltaSize { get; init; }

    /// <summary>For a hole that isn't where the hand is: an object to follow, or a fixed place from the middle of the screen.</summary>
    public Func<SceneObject?>? MaskAnchoredPositionTarget { get; init; }
    public Vector2? MaskAnchoredPosition { get; init; }

    /// <summary>What the player may really touch. Everything else but popups is out of his reach.</summary>
    public Func<SceneObject?>? Reachable { get; init; }

    public bool IsDimmed => IsBackgroundEnabled || MaskDeltaSize != null;

    public Vector2? PointerPlace => MiddleOf(TargetObject) + PointerOffset;

    public Vector2? HolePlace => GameHost.CanvasSize / 2 + MaskAnchoredPosition ?? MiddleOf(MaskAnchoredPositionTarget ?? TargetObject);

    private static Vector2? MiddleOf(Func<SceneObject?>? target) =>
        target?.Invoke() is { IsLive: true } live ? live.ToCanvas(live.Size / 2) : null;
}
