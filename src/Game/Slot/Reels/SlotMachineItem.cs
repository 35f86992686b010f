using Bistro.Engine;

namespace Bistro.Game.Slot;

/// <summary>One of the three symbols that a reel shows at the same time.</summary>
public sealed class SlotMachineItem : Picture
{
    /// <summary>The distance between two symbols, and the height below which a symbol is out of sight.</summary>
    public const float Distance = (SlotMachineColumnConfig.TopHeight - SlotMachineColumnConfig.BottomHeight) / 2, Bottom = -1.4f;

    private const int PerReel = 3;

    private ReelData[] strip = [];
    private float height;
    private int seenIndex;
    private bool isBlurred;

    /// <summary>The symbol's place in the heights of SlotMachineColumnConfig.</summary>
    public int PositionIdx { get; private set; }

    /// <summary>The number of the symbol that this item stands for, counted from the beginning of the reel.</summary>
    public int RowItemIndex { get; private set; }

    /// <summary>
    /// Whether the symbol passes once for every symbol of the reel in a near miss, whatever the reel's setting says. It then moves at
    /// Slowmotion, a part of the reel's speed.
    /// </summary>
    public bool NearMissControlledByItems { get; set; }
    public float Slowmotion { get; set; } = 1;

    /// <summary>The picture that this item shows now.</summary>
    public Drawing? Sprite { get; private set => Set(ref field, value); }

    public float Height
    {
        get => height;
        set
        {
            height = value;
            Position = YUp.World(0, value - SlotMachineColumnConfig.ResultRowHeight);
        }
    }

    public void SetReelItemData(ReelData[] reelItemData)
    {
        strip = reelItemData;
        RowItemIndex %= strip.Length;
        seenIndex %= strip.Length;
        SetSprite();
    }

    /// <summary>Shows the symbol with this number. After the last symbol of the reel, the first one follows.</summary>
    public void Show(int rowItemIndex)
    {
        RowItemIndex = seenIndex = rowItemIndex % strip.Length;
        isBlurred = false;
        SetSprite();
    }

    /// <summary>Shows the present picture of the symbol, as pictures change with the level and with events.</summary>
    public void SetSprite() => Sprite = isBlurred ? strip[seenIndex].IconBlurred : strip[seenIndex].Icon;

    public void SetPosition(int position, SlotMachineColumnConfig config)
    {
        PositionIdx = position;
        Height = config.HeightAt(position);
    }

    /// <summary>
    /// Moves on by one place and one symbol without showing it, to find where the reel stops. Places to skip are passed without changing
    /// the symbol, so that the wanted one can be made to arrive.
    /// </summary>
    public void QuadIteration(int placesToSkip, SlotMachineColumnConfig config)
    {
        int position = PositionIdx + placesToSkip + 1;
        bool hasWrapped = position >= config.MaxItemPositionCount;
        PositionIdx = hasWrapped ? position - config.MaxItemPositionCount : position;
        // At the top again, the symbol is now the one above the other two.
        RowItemIndex = (RowItemIndex + 1 + (hasWrapped ? PerReel : 0)) % strip.Length;
    }

    /// <summary>Moves the visible symbol down. Below the window it comes back at the top, as the third symbol after it.</summary>
    public void Roll(float way)
    {
        Height -= way;
        if (Height < Bottom)
        {
            Height += PerReel * Distance;
            seenIndex = (seenIndex + PerReel) % strip.Length;
        }
        isBlurred = true;
        SetSprite();
    }

    protected override Drawing? CreateDrawing() => Sprite;
}
