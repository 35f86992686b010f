using Bistro.Engine;

namespace Bistro.Game.Framework;

/// Where the player is: the current state of the game (or the current page), and the way that led there.
public sealed class StateVariableHolder : Asset
{
    private const int ShellGame = 9, NeverReturnedTo = 12;

    public GameEvent GameStateChanged = null!;
    public EnumVariable? PreviousValue;

    private EnumVariable? value;

    /// All states in a fixed order. The first is the one that a return without history leads to.
    public EnumVariable[] Enums { get; set; } = [];

    public List<EnumVariable> StateHistory { get; } = [];

    /// Raises GameStateChanged, also when the current state is written again.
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
            this.value = value;
            GameStateChanged.Raise();
        }
    }

    public int NumValue => GetNumericValue(value);

    /// The state's place in Enums, or -1.
    public int GetNumericValue(EnumVariable? state) => Array.IndexOf(Enums, state);

    public string GetCurrentStateName() => value?.Name ?? "";

    /// Goes back to the last state that can be returned to.
    public void ReturnToPreviousState()
    {
        while (StateHistory.Count > 0 && !CanReturnTo(GetNumericValue(StateHistory[^1])))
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

    private static bool CanReturnTo(int state) => state is not (ShellGame or NeverReturnedTo);
}
