using System.Numerics;
using Bistro.Engine;

namespace Bistro.Game.DevTools;

/// <summary>Shows an item at random and lets it fly to the place where it is collected, together with a row of copies.</summary>
public sealed class SlotOutcomeAnimationController : Component
{
    private const float ItemSize = 80, PathDuration = 3, ScaleDuration = 1, Delay = 0.2f, Power = 2, GuardSeconds = 0.5f;

    /// <summary>Raised when the item that the spin has won has arrived, but only for the first one of Items.</summary>
    public GameEvent SlotOutcomeAnimationCompleted = null!;

    private Sequence? sequence;
    private double lastStart = double.NegativeInfinity;

    public required (string Picture, SceneObject Target)[] Items { get; init; }
    public int Copies { get; init; } = 5;

    /// <summary>Lets the item that was won grow. Then its copies fly, and it follows them.</summary>
    public void SpinEnd()
    {
        if (Begin() is not { } flight) return;
        for (int i = 0; i < Copies; i++) Fly(flight, flight.Copies[i], ScaleDuration + Delay * i);
        float leaves = ScaleDuration + Delay * Copies;
        Fly(flight, flight.Main, leaves);
        sequence!.Insert(leaves, flight.Main.ScaleTo(0.5f, PathDuration).Ease(Ease.OutQuad)).Call(leaves + PathDuration, () => End(flight));
    }

    /// <summary>Lets the item that was won grow and burst into its copies, which then fly.</summary>
    public void SpinEndWithPop()
    {
        if (Begin() is not { } flight) return;
        const float pop = 1.5f * ScaleDuration;
        sequence!.Insert(ScaleDuration, flight.Main.ScaleTo(1, ScaleDuration).Ease(Ease.OutQuad))
            .Call(pop, () => flight.Main.IsActive = false);
        for (int i = 0; i < Copies; i++)
        {
            var (sin, cos) = MathF.SinCos(Game.Random.NextSingle() * MathF.Tau);
            sequence.Insert(pop, flight.Copies[i].MoveToCanvas(YUp.OnCanvas(cos, sin), 0.8f).Ease(Ease.OutQuad));
            Fly(flight, flight.Copies[i], pop + Delay * (i + 5));
        }
        sequence.Call(pop + Delay * (Copies + 5) + PathDuration, () => End(flight));
    }

    /// <summary>Begins a flight, and ends an earlier one. Returns null if the earlier one has only just begun.</summary>
    private Flight? Begin()
    {
        if (Game.Time.Now - lastStart < GuardSeconds) return null;
        lastStart = Game.Time.Now;
        sequence?.Kill();
        Object.Children.Clear();
        int kind = Game.Random.Next(Items.Length);
        var flight = new Flight(kind, [.. Enumerable.Range(0, Copies).Select(_ => AddItem(kind))], AddItem(kind));
        sequence = NewSequence().Insert(0, flight.Main.ScaleTo(2, ScaleDuration).Ease(Ease.OutQuad));
        return flight;
    }

    private Picture AddItem(int kind)
    {
        var item = new Picture { Source = Items[kind].Picture, Size = new(ItemSize) };
        Object.Children.Add(item);
        return item;
    }

    private void Fly(Flight flight, SceneObject item, float at)
    {
        var (origin, end) = (YUp.OnCanvas(0, 0), Items[flight.Kind].Target.CanvasPosition);
        Vector2 third = (Object.CanvasPosition + end - 2 * origin) / 3, side = origin + YUp.World(end.X >= origin.X ? Power : -Power, 0);
        sequence!.Insert(at, item.CurveTo(side + third, side + 2 * third, end, PathDuration).Ease(Ease.OutQuad));
    }

    private void End(Flight flight)
    {
        Object.Children.Clear();
        if (flight.Kind == 0) SlotOutcomeAnimationCompleted.Raise();
    }

    private sealed record Flight(int Kind, Picture[] Copies, Picture Main);
}
