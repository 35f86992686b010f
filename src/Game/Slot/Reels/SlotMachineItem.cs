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

    /// <summary>The index of the symbol's height in the list of SlotMachineColumnConfig, counted from the top.</summary>
    public int PositionIdx { get; private set; }

    /// <summary>The number of the symbol that this item stands for, counted from the beginning of the reel.</summary>
    public int RowItemIndex { get; private set; }

    /// <summary>
    /// Whether this symbol has its own speed and number of rounds in a near miss, instead of those of the reel's setting. It then makes one
    /// round for every symbol of the reel, at Slowmotion times the reel's speed.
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
    /// Moves the symbol down by one step, without showing this, to find out where the reel will stop. PlacesToSkip are further steps that
    /// it takes at once, so that the wanted symbol reaches the middle sooner.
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
