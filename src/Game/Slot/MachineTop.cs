using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.World;

namespace Bistro.Game.Slot;

/// <summary>The roof of the slot machine and the board above it, in the colours of the player's restaurant.</summary>
public sealed class MachineTop : Component
{
    public IntVariable PlayerLevel = null!;
    public MetaSpriteDataCollection MetaSpriteDataCollection = null!;

    private readonly Picture board = Layer("board"), awning = Layer("awning");

    [Hears("ResponsePlayerState"), Hears("PlayerMetaDownloadCompleted")]
    public void TakeColors()
    {
        if (PlayerLevel.Value > 0) (awning.Dye, board.Dye) = MetaSpriteDataCollection.GetMappedMetaSpriteData(PlayerLevel.Value).Colors;
    }

    protected override void Start() => TakeColors();

    protected override void Layout()
    {
        // The figures behind it move all the time, so it is drawn only once, as one picture.
        Object.IsOnePicture = true;
        Object.Children.Add(Layer("sign"), board, awning, Layer("stripes"));
    }

    private static Picture Layer(string name) => new() { Source = "MachineTop", ShownLayers = name, RelativeSize = Vector2.One };
}
