using Bistro.Engine;

namespace Bistro.Game.Framework;

/// <summary>The current state of the game, or the current page, and the states before it.</summary>
public sealed class StateVariableHolder : Asset
{
    public EnumVariable GameStateCore = null!, GameStateMetaBuilding = null!, GameStateChefScreen = null!;
    public EnumVariable GameStateShellGame = null!, GameStateEagleGame = null!, GameStateDefaultEmpty = null!;

    /// <summary>Raised when the state changes. Its name is "&lt;Name>.GameStateChanged", unless the feature sets another event.</summary>
    [Own]
    public GameEvent GameStateChanged = null!;

    public EnumVariable? PreviousValue;

    private EnumVariable? value;

    /// <summary>All states in a fixed order. ReturnToPreviousState leads to the first one if there is no earlier state.</summary>
    public EnumVariable[] Enums { get; set; } = [];

    public List<EnumVariable> StateHistory { get; } = [];

    /// <summary>The event that is raised when a state begins. ReturnToPreviousState doesn't raise it.</summary>
    public Dictionary<EnumVariable, GameEvent> Enabled { get; } = [];
    public Dictionary<EnumVariable, GameEvent> Disabled { get; } = [];

    /// <summary>
    /// The current state. Setting it raises the events of leaving the old state and entering the new one, and GameStateChanged.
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

    /// <summary>The index of the state in Enums, or -1.</summary>
    public int GetNumericValue(EnumVariable? state) => Array.IndexOf(Enums, state);

    public string GetCurrentStateName() => value?.Name ?? "";

    public bool IsCurrentStateShellGame() => value == GameStateShellGame;

    public bool IsCurrentStateEagleGame() => value == GameStateEagleGame;

    /// <summary>Goes back to the last state, leaving out those that can't be returned to, such as the shell game.</summary>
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

    /// <summary>Raises the state's event. A listener that fails is only reported, as the game must not stop between two states.</summary>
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
