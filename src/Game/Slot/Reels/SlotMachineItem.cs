using Bistro.Engine;

namespace Bistro.Game.Slot;

/// <summary>One of the three symbols that a reel shows at a time.</summary>
public sealed class SlotMachineItem : Picture
{
    /// <summary>From one symbol to the next, and below what height a symbol is out of sight.</summary>
    public const float Distance = (SlotMachineColumnConfig.TopHeight - SlotMachineColumnConfig.BottomHeight) / 2, Bottom = -1.4f;

    private const int PerReel = 3;

    private ReelData[] strip = [];
    private float height;
    private int seenIndex;
    private bool isBlurred;

    /// <summary>The symbol's place in the table of the reel's speed.</summary>
    public int PositionIdx { get; private set; }

    /// <summary>Which symbol of the strip it is.</summary>
    public int RowItemIndex { get; private set; }

    /// <summary>
    /// In a near miss the symbol then comes by once for every symbol of the strip, whatever the reel's setting says,
    /// at that share of the reel's speed.
    /// </summary>
    public bool NearMissControlledByItems { get; set; }
    public float Slowmotion { get; set; } = 1;

    /// <summary>The picture that it shows now.</summary>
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

    /// <summary>Shows that symbol of the strip, counted on from its beginning where the strip ends.</summary>
    public void Show(int rowItemIndex)
    {
        RowItemIndex = seenIndex = rowItemIndex % strip.Length;
        isBlurred = false;
        SetSprite();
    }

    /// <summary>Takes the picture anew: it changes with the level and with events.</summary>
    public void SetSprite() => Sprite = isBlurred ? strip[seenIndex].IconBlurred : strip[seenIndex].Icon;

    public void SetPosition(int position, SlotMachineColumnConfig config)
    {
        PositionIdx = position;
        Height = config.HeightAt(position);
    }

    /// <summary>
    /// Goes on by one place and one symbol, unseen: so the reel looks for its end.
    /// The places to skip don't change the symbol; so a wanted one can be made to arrive.
    /// </summary>
    public void QuadIteration(int placesToSkip, SlotMachineColumnConfig config)
    {
        int position = PositionIdx + placesToSkip + 1;
        bool hasWrapped = position >= config.MaxItemPositionCount;
        PositionIdx = hasWrapped ? position - config.MaxItemPositionCount : position;
        // Back at the top it is the one above the other two.
        RowItemIndex = (RowItemIndex + 1 + (hasWrapped ? PerReel : 0)) % strip.Length;
    }

    /// <summary>What the eye sees meanwhile: the symbol rushes down, and comes back at the top as the third one after it.</summary>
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
