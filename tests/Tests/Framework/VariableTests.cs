using Bistro.Game.Framework;

namespace Bistro.Tests.Framework;

public class VariableTests
{
    [Fact]
    public void NumbersRememberTheValueBeforeTheLastChange()
    {
        var energy = new IntVariable { CurrentValue = 5 };
        energy.ApplyChange(3);
        Assert.Equal((8, 5), (energy.Value, energy.PreviousValue));
        energy.SetValue(8);
        Assert.Equal((8, 8), (energy.Value, energy.PreviousValue));

        var coins = new LongVariable { CurrentValue = 1_000 };
        coins.ApplyChange(-250);
        Assert.Equal((750, 1_000), (coins.Value, coins.PreviousValue));
        coins.SetValue(new LongVariable { CurrentValue = 42 });
        Assert.Equal((42, 750), (coins.Value, coins.PreviousValue));
    }

    [Fact]
    public void ListsTakenFromAnotherVariableAreShared()
    {
        IntListVariable mine = new(), other = new();
        mine.SetValue(other);
        other.Value.Add(7);
        Assert.Equal([7], mine.Value);
    }
}
