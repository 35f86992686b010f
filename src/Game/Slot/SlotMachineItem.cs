using System.Numerics;
using Bistro.Engine;

namespace Bistro.Game.Slot;

/// One of the three symbols that a reel shows at a time.
public sealed class SlotMachineItem : Picture
{
    /// Canvas units for one unit of height.
    public const float Unit = 160;

    private ReelData[] strip = [];
    private float height;
    private bool isBlurred;

    /// The symbol's place in the table of the reel's speed.
    public int PositionIdx { get; private set; }

    /// Which symbol of the strip it is.
    public int RowItemIndex { get; private set; }

    /// The picture that it shows now.
    public Drawing? Sprite { get; private set => Set(ref field, value); }

    public float Height
    {
        get => height;
        set
        {
            height = value;
            Position = new Vector2(0, (SlotMachineColumnConfig.ResultRowHeight - value) * Unit);
        }
    }

    public void SetReelItemData(ReelData[] reelItemData)
    {
        strip = reelItemData;
        Show(RowItemIndex, isBlurred);
    }

    /// Shows that symbol of the strip, counted on from its beginning where the strip ends.
    public void Show(int rowItemIndex, bool blurred = false)
    {
        RowItemIndex = rowItemIndex % strip.Length;
        isBlurred = blurred;
        SetSprite();
    }

    /// Takes the picture anew: it changes with the level and with events.
    public void SetSprite() => Sprite = isBlurred ? strip[RowItemIndex].IconBlurred : strip[RowItemIndex].Icon;

    public void SetPosition(int position, SlotMachineColumnConfig config)
    {
        PositionIdx = position;
        Height = config.HeightAt(position);
    }

    /// Goes on by one place and one symbol. The places to skip don't change the symbol; so a wanted one can be made to arrive.
    public void QuadIteration(int placesToSkip, SlotMachineColumnConfig config)
    {
        int position = PositionIdx + placesToSkip + 1;
        bool hasWrapped = position >= config.MaxItemPositionCount;
        SetPosition(hasWrapped ? position - config.MaxItemPositionCount : position, config);
        Show(RowItemIndex + (hasWrapped ? 4 : 1), blurred: true);
    }

    protected override Drawing? CreateDrawing() => Sprite;
}
