using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.Tutorial;

/// <summary>The tutorials, with their numbers in analytics.</summary>
public enum Tutorials
{
    Main = 1, Chef = 2, BetMultiplier = 3, CollectibleChefSkins = 4, CollectibleCards = 5,
}

/// <summary>The actions with which a step can start or end.</summary>
public enum ExpectedActionType
{
    StepEvent, Swipe, RandomTap, OkButtonClick, MaskedAreaClick, WorldObjectClick, TutorialSpinResult, GameEvent,
}

public enum InfoPanelType
{
    None, Popup, Panel,
}

/// <summary>One step of a tutorial: when it starts, what it shows, what it does, and when it ends.</summary>
public sealed record TutorialStep(string StepEventName)
{
    public ExpectedActionType ExpectedActionToStartStep { get; init; } = ExpectedActionType.StepEvent;

    /// <summary>A condition for the start of the tutorial step, in addition to its start action; null for none.</summary>
    public Func<bool>? StartsWhen { get; init; }
    public float StartDelay { get; init; }
    public float StepInputDelay { get; init; }
    public ExpectedActionType ExpectedActionToEndStep { get; init; } = ExpectedActionType.GameEvent;

    /// <summary>The condition that ends a tutorial step which the game ends, not the player. EndEvent names an event instead.</summary>
    public Func<bool>? EndsWhen { get; init; }
    public string? EndEvent { get; init; }

    public Action? StartActions { get; init; }
    public Action? EndActions { get; init; }

    /// <summary>Whether the player can continue the tutorial from this step after he has closed the game.</summary>
    public bool CanContinueFromStep { get; init; } = true;

    /// <summary>The page that is shown when the tutorial jumps to this step.</summary>
    public GamePage TutorialScreenLocationIndex { get; init; } = GamePage.Slot;

    public InfoPanelType InfoPanelType { get; init; }

    /// <summary>The number of the tutorial step's text. It isn't used if InfoTextIdentifier names the text.</summary>
    public int InfoSpriteIndex { get; init; }
    public string InfoTextIdentifier { get; init; } = "";
    public bool DoesInfoTextHasTitle { get; init; }
    public bool HaveChefOnPopup { get; init; } = true;
    public float InfoPanelDelay { get; init; } = 0.25f;

    /// <summary>The position of the text panel, from the middle of the screen. Null to keep it away from the target.</summary>
    public Vector2? InfoPanelAnchoredPosition { get; init; }

    public Vector2 InfoPanelAnchoredSize { get; init; } = new(580, 150);

    /// <summary>The position of the words "Tap to continue", from the middle of the screen. Null for below the panel.</summary>
    public Vector2? TapToContinueTextAnchoredPosition { get; init; }

    /// <summary>The object to which the tutorial's hand points. It is asked for in every frame, as targets move and disappear.</summary>
    public Func<SceneObject?>? TargetObject { get; set; }
    public Vector2 PointerOffset { get; init; } = new(20, 14);
    public float PointerDelay { get; init; } = 0.5f;

    /// <summary>The direction in which the hand shows how to swipe: -1 is left, 1 right, 0 none.</summary>
    public int SwipeDirection { get; init; }

    public bool IsBackgroundEnabled { get; init; }

    /// <summary>The size of the hole in the dark screen, which shows the target. Null for no dark screen.</summary>
    public Vector2? MaskDeltaSize { get; init; }

    /// <summary>The object at which the dark screen has its hole. If it is null, the hole is where the hand points.</summary>
    public Func<SceneObject?>? MaskAnchoredPositionTarget { get; init; }
    public Vector2? MaskAnchoredPosition { get; init; }

    /// <summary>The real object that the player can tap during the tutorial step. He can't tap anything else except popups.</summary>
    public Func<SceneObject?>? Reachable { get; init; }

    public bool IsDimmed => IsBackgroundEnabled || MaskDeltaSize != null;

    public Vector2? PointerPlace => MiddleOf(TargetObject) + PointerOffset;

    public Vector2? HolePlace => GameHost.CanvasSize / 2 + MaskAnchoredPosition ?? MiddleOf(MaskAnchoredPositionTarget ?? TargetObject);

    private static Vector2? MiddleOf(Func<SceneObject?>? target) =>
        target?.Invoke() is { IsLive: true } live ? live.ToCanvas(live.Size / 2) : null;
}
