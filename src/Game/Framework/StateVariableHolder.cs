using Bistro.Engine;

namespace Bistro.Game.Framework;

/// <summary>Where the player is: the current state of the game (or the current page), and the way that led there.</summary>
public sealed class StateVariableHolder : Asset
{
    public EnumVariable GameStateCore = null!, GameStateMetaBuilding = null!, GameStateChefScreen = null!;
    public EnumVariable GameStateShellGame = null!, GameStateEagleGame = null!, GameStateDefaultEmpty = null!;

    /// <summary>Each holder has its own: "&lt;Name>.GameStateChanged", unless its feature gives it another.</summary>
    [Own]
    public GameEvent GameStateChanged = null!;

    public EnumVariable? PreviousValue;

    private EnumVariable? value;

    /// <summary>All states in a fixed order. The first is the one that a return without history leads to.</summary>
    public EnumVariable[] Enums { get; set; } = [];

    public List<EnumVariable> StateHistory { get; } = [];

    /// <summary>The events of entering and of leaving a state. A return raises neither.</summary>
    public Dictionary<EnumVariable, GameEvent> Enabled { get; } = [];
    public Dictionary<EnumVariable, GameEvent> Disabled { get; } = [];

    /// <summary>
    /// Raises the old state's exit, the new one's enter and GameStateChanged, also when the current state is written again.
    /// </summary>
    public EnumVariable? Value
    {
        get => value;
        set
        {
            if (this.value != null)
            {
                PreviousValue = this.value;
                StateHistory.Add(this.value);
            }
            RaiseEventOf(PreviousValue, Disabled);
            this.value = value;
            RaiseEventOf(value, Enabled);
            GameStateChanged.Raise();
        }
    }

    public int NumValue => GetNumericValue(value);

    public bool IsOnAPage => value == GameStateCore || value == GameStateMetaBuilding || value == GameStateChefScreen;

    /// <summary>The state's place in Enums, or -1.</summary>
    public int GetNumericValue(EnumVariable? state) => Array.IndexOf(Enums, state);

    public string GetCurrentStateName() => value?.Name ?? "";

    public bool IsCurrentStateShellGame() => value == GameStateShellGame;

    public bool IsCurrentStateEagleGame() => value == GameStateEagleGame;

    /// <summary>Goes back to the last state that can be returned to.</summary>
    public void ReturnToPreviousState()
    {
        while (StateHistory.Count > 0 && !CanReturnTo(StateHistory[^1]))
        {
            Log.Write($"Removing {StateHistory[^1].Name}", "GameState");
            StateHistory.RemoveAt(StateHistory.Count - 1);
        }
        if (StateHistory.Count == 0) value = PreviousValue = Enums[0];
        else
        {
            value = StateHistory[^1];
            StateHistory.RemoveAt(StateHistory.Count - 1);
            if (StateHistory.Count > 0) PreviousValue = StateHistory[^1];
        }
        GameStateChanged.Raise();
    }

    private bool CanReturnTo(EnumVariable state) => state != GameStateShellGame && state != GameStateDefaultEmpty;

    /// <summary>A listener that fails must not leave the game between two states.</summary>
    private void RaiseEventOf(EnumVariable? state, Dictionary<EnumVariable, GameEvent> events)
    {
        try
        {
            if (state != null) events.GetValueOrDefault(state)?.Raise();
        }
        catch (Exception exception)
        {
            Game.Report(exception);
        }
    }
}
