using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Ui;

namespace Bistro.Game.Slot;

public sealed partial class SlotMachineControllerWild
{
    private readonly Picture handle = new()
    {
        Source = "WildHandle", Size = new(70, 190), Anchor = Place.Right, Pivot = new(0.5f, 0.88f), Position = new(20, 30),
    };

    /// <summary>Moves the lever of the wild game's machine, to show that it is ready for the next spin.</summary>
    public void PullHandle()
    {
        handle.CompleteTweens();
        handle.ScaleTo(new Vector2(1, 0.45f), 0.16f).Ease(Ease.InOutQuad).Loop(2, LoopKind.Yoyo);
    }

    protected override void Layout()
    {
        IsSlotSpinning = Game.Assets.Get<BoolVariable>("IsWildSlotSpinning");
        ColumnSpinEnd = Game.Assets.Get<GameEvent>("WildColumnSpinEnd");
        PlayBoardInAnimation = Game.Assets.Get<GameEvent>("WildPlayBoardInAnimation");
        Object.Size = new(468, 326);
        Object.Children.Add(
            handle,
            new Panel { Color = ButtonColor.Gold, Radius = 40, EdgeDepth = 18, RelativeSize = Vector2.One },
            new Panel
            {
                Color = PanelColor.Plum, Radius = 22, EdgeDepth = 3, HasShadow = false, Size = new(408, 262),
                Anchor = Place.Top, Pivot = Place.Top, Position = new(0, 24),
            });
        LayOutReels(Object, new(124, 236), top: 36);
        for (int i = 0; i < 12; i++)
            Object.Children.Add(new Picture
            {
                Source = "MachineLampOn", Size = new(24), Position = new(i < 6 ? -217 : 217, i % 6 * 42 - 112),
            });
    }
}
