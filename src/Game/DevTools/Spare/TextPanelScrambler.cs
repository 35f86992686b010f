using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Ui;

namespace Bistro.Game.DevTools;

/// <summary>Shows a shared variable in a text. When told to, it counts up or down to the new value.</summary>
public sealed class TextPanelScrambler : Component
{
    private readonly Func<long> read;
    private readonly CountingQueue counting;

    public TextPanelScrambler(Text amountTextField, IntVariable variable) : this(amountTextField, () => variable.Value)
    {
    }

    public TextPanelScrambler(Text amountTextField, LongVariable variable) : this(amountTextField, () => variable.Value)
    {
    }

    private TextPanelScrambler(Text amountTextField, Func<long> read)
    {
        this.read = read;
        counting = new CountingQueue(amountTextField, amount => amountTextField.Value = amount.ToPrice());
    }

    public void UpdateVar() => counting.UpdateVar(read());

    public void UpdateVariableInstant() => counting.UpdateVariableInstant(read());
}
