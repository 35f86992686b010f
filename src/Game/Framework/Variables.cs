using System.Numerics;
using Bistro.Engine;

namespace Bistro.Game.Framework;

// The state that the parts of the game share. Writing a variable tells nobody:
// who wants others to react raises a GameEvent afterwards.

/// <summary>A shared whole number, such as the player's energy, that remembers the value before the last change.</summary>
public sealed class IntVariable : Asset
{
    public int CurrentValue;
    public int PreviousValue;

    public int Value
    {
        get => CurrentValue;
        set => (PreviousValue, CurrentValue) = (CurrentValue, value);
    }

    public void SetValue(int value) => Value = value;
    public void SetValue(IntVariable value) => Value = value.CurrentValue;
    public void ApplyChange(int amount) => Value += amount;
    public void ApplyChange(IntVariable amount) => Value += amount.CurrentValue;
}

/// <summary>A shared large number, such as the player's coins or a server time, that remembers the value before the last change.</summary>
public sealed class LongVariable : Asset
{
    public long CurrentValue;
    public long PreviousValue;

    public long Value
    {
        get => CurrentValue;
        set => (PreviousValue, CurrentValue) = (CurrentValue, value);
    }

    public void SetValue(long value) => Value = value;
    public void SetValue(LongVariable value) => Value = value.CurrentValue;
    public void ApplyChange(long amount) => Value += amount;
    public void ApplyChange(LongVariable amount) => Value += amount.CurrentValue;
}

public sealed class FloatVariable : Asset
{
    public float Value;

    public void SetValue(float value) => Value = value;
    public void SetValue(FloatVariable value) => Value = value.Value;
    public void ApplyChange(float amount) => Value += amount;
    public void ApplyChange(FloatVariable amount) => Value += amount.Value;
}

public sealed class BoolVariable : Asset
{
    public bool Value { get; set; }
}

/// <summary>A shared text. It also serves as a key for popups and configs: two keys are equal only if they are the same object.</summary>
public sealed class StringVariable : Asset
{
    public string Value { get; set; } = "";
}

public sealed class RewardDataVariable : Asset
{
    public Wire.RewardData Value { get; set; } = new();
}

public sealed class Vector2Variable : Asset
{
    public Vector2 Value { get; set; }
}

/// <summary>Holds the identifier of a popup or other thing. Write it, then raise the event whose listener uses it.</summary>
public sealed class IDVariableHolder : Asset
{
    public StringVariable? Value { get; set; }
}

/// <summary>Finds the game's StringVariable for an identifier that the server has sent as a text.</summary>
public sealed class StringStringVariable : Asset
{
    public Dictionary<string, StringVariable> Elements { get; } = [];
}

/// <summary>One value of an enumeration, such as a game state. Two values are equal only if they are the same object.</summary>
public sealed class EnumVariable : Asset;

/// <summary>The current value of an enumeration, and the value before.</summary>
public sealed class EnumVariableHolder : Asset
{
    private EnumVariable? value;

    public EnumVariable? PreviousValue;

    public EnumVariable? Value
    {
        get => value;
        set => (PreviousValue, this.value) = (this.value, value);
    }
}

/// <summary>
/// A variable that holds a list or an array. SetValue doesn't copy it: two variables may share a list, and see each other's changes.
/// </summary>
public abstract class SharedCollection<T>(T empty) : Asset
{
    public T Value { get; private set; } = empty;

    public void SetValue(T value) => Value = value;
    public void SetValue(SharedCollection<T> value) => Value = value.Value;
}

public sealed class BoolArrayVariable() : SharedCollection<bool[]>([]);

public sealed class IntArrayVariable() : SharedCollection<int[]>([]);

public sealed class LongArrayVariable() : SharedCollection<long[]>([]);

public sealed class FloatArrayVariable() : SharedCollection<float[]>([]);

public sealed class IntListVariable() : SharedCollection<List<int>>([]);

public sealed class LongListVariable() : SharedCollection<List<long>>([]);

public sealed class StringListVariable() : SharedCollection<List<string>>([]);

public sealed class StringVariableListVariable() : SharedCollection<List<StringVariable>>([]);

/// <summary>A shared list of texts to which texts can be added.</summary>
public sealed class StringArrayVariable : Asset
{
    public List<string> Value { get; set; } = [];

    public void AddValue(string value) => Value.Add(value);
}

public sealed class StringBoolDictionary : Asset
{
    public Dictionary<string, bool> Elements { get; } = [];

    /// <summary>Sets the value of this key, if the dictionary has it. Never adds a key.</summary>
    public void Mark(string? key, bool value = true)
    {
        if (key != null && Elements.ContainsKey(key)) Elements[key] = value;
    }
}

public sealed class StringIntDictionary : Asset
{
    public Dictionary<string, int> Elements { get; } = [];
}

/// <summary>A shared dictionary for which there is no class of its own.</summary>
public class Table<TKey, TValue> : Asset where TKey : notnull
{
    public Dictionary<TKey, TValue> Elements { get; } = [];
}

/// <summary>A shared list for which there is no class of its own.</summary>
public class ListVariable<T>() : SharedCollection<List<T>>([]);
