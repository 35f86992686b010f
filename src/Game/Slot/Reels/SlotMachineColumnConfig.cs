namespace Bistro.Game.Slot;

/// <summary>
/// One speed of the reels. It lists the heights that a symbol passes on its way down, one in each frame, from the highest. Two neighbouring
/// symbols are about 1 apart.
/// </summary>
public sealed class SlotMachineColumnConfig
{
    private readonly float[] heights;

    /// <summary>
    /// Creates a speed with "count" heights. The other parameters are the indexes of those at which symbols stand at rest.
    /// </summary>
    public SlotMachineColumnConfig(int top = 8, int middle = 25, int bottom = 42, int count = 52)
    {
        PositionTopItemIdx = top;
        PositionMidItemIdx = middle;
        PositionBottomItemIdx = bottom;
        heights = new float[count];
        float stepAbove = (TopHeight - ResultRowHeight) / (middle - top), stepBelow = (ResultRowHeight - BottomHeight) / (bottom - middle);
        for (int i = 0; i < count; i++)
            heights[i] = i < middle ? TopHeight + stepAbove * (top - i) : ResultRowHeight - stepBelow * (i - middle);
    }

    public const float TopHeight = 0.813f, ResultRowHeight = -0.096f, BottomHeight = -1.017f;

    public int PositionTopItemIdx { get; }
    public int PositionMidItemIdx { get; }
    public int PositionBottomItemIdx { get; }
    public int MaxItemPositionCount => heights.Length;

    public float HeightAt(int position) => heights[position];
}
