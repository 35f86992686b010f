using System.Numerics;
using Bistro.Engine;

namespace Bistro.Game.Slot;

public sealed partial class SlotMachineColumn
{
    /// <summary>The size of a symbol's box. It is higher than the symbol, so that there is room for the blur.</summary>
    public static readonly Vector2 SymbolSize = new(108, 176);

    /// <summary>The three symbols of the reel. While it stands, they are at the top, in the middle and at the bottom.</summary>
    public readonly SlotMachineItem[] SlotMachineItems = [NewItem(), NewItem(), NewItem()];

    private readonly SceneObject belt = new() { Name = "Belt", RelativeSize = Vector2.One };
    private readonly ReelSurface slotMachineGlow = new(ReelDrawing.Glow) { IsActive = false };

    protected override void Layout()
    {
        Object.Children.Add(new Mask
        {
            Radius = 12, RelativeSize = Vector2.One,
            Children = { new ReelSurface(ReelDrawing.Paper), slotMachineGlow, belt, new ReelSurface(ReelDrawing.Shade) },
        });
        foreach (var item in SlotMachineItems) belt.Children.Add(item);
    }

    /// <summary>Lets the reel blink three times and its middle symbol jump, as it is part of something good.</summary>
    public void ShowGlow()
    {
        HideGlow();
        SlotMachineItems[1].PunchScale(0.14f, 0.6f, swings: 2);
        slotMachineGlow.IsActive = true;
        slotMachineGlow.Alpha = 1;
        slotMachineGlow.FadeTo(0, 0.2f).Ease(Ease.InOutCubic).Loop(5, LoopKind.Yoyo).OnComplete(HideGlow);
    }

    public void HideGlow()
    {
        slotMachineGlow.KillTweens();
        slotMachineGlow.IsActive = false;
        SlotMachineItems[1].CompleteTweens();
    }

    private static SlotMachineItem NewItem() => new() { Size = SymbolSize };
}
