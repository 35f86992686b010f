using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Ui;

namespace Bistro.Game.Rewards;

public sealed partial class ChestStage
{
    private readonly Backdrop backdrop = new() { Dimming = 255 };
    private readonly Picture spriteChestBackground = new() { RelativeSize = Vector2.One, Fit = PictureFit.Cover };
    private readonly Picture spritePinataBackground = new() { RelativeSize = Vector2.One, Fit = PictureFit.Cover };
    private readonly Text textTapToContinue = new()
    {
        Name = "TapToContinue", Size = new(560, 56), Position = new(0, 548), FontSize = 36, MaxLines = 1,
        Style = PanelColor.Night.TextStyle, Components = { new SpaceTap() },
    };

    private ChestShow chest = null!, pinata = null!, cardPack = null!;

    public ChestQueue Queue { get; } = new() { Position = new(0, 630) };
    public ChestRewardIcons Icons { get; } = new();
    public ChestCardReveal Cards { get; } = new();

    protected override void Layout()
    {
        (Object.Size, Object.Layer, Object.IsActive) = (GameHost.CanvasSize, Layers.ChestStage, false);
        chest = new DroppingChest(this);
        pinata = new HangingPinata(this);
        cardPack = new TearingCardPack(this);
        var tapArea = new Button { Name = "ChestCollider", RelativeSize = Vector2.One, OnPointerDownAction = Tap };
        Object.Children.Add(
            backdrop, spriteChestBackground, spritePinataBackground, tapArea, chest, pinata, cardPack,
            Icons, Cards, textTapToContinue, Queue);
        Object.Components.Add(new CustomHoldingInteraction
        {
            IsHeld = () => Game.Input.Pointer.IsDown, Started = StartHurry, Performed = GoOn, Canceled = EndHurry,
        });
    }
}
