using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.Slot;

/// <summary>
/// Base of every slot machine: three reels with one strip, which start one after the other and stop from left to right.
/// A machine lays its reels out, says what a spin costs and where the reels stop, and presents the end.
/// </summary>
public abstract class ReelDriver : Component
{
    /// <summary>Seconds after which the reels stop without an answer.</summary>
    private const float CountdownThreshold = 10;

    /// <summary>These are the main machine's, unless a machine puts its own in their place before it wakes.</summary>
    public BoolVariable IsSlotSpinning = null!;
    public GameEvent ColumnSpinEnd = null!, PlayBoardInAnimation = null!;

    /// <summary>The reels from left to right.</summary>
    public readonly SlotMachineColumn[] ColumnsBase = [new(), new(), new()];

    private readonly Dictionary<int, int> positionsBySymbol = [];
    private float secondsWaited;

    /// <summary>The strip.</summary>
    protected ReelData[] ReelItemData { get; private set; } = [];

    /// <summary>The time for the answer is running.</summary>
    protected bool IsWaitingForAnswer { get; private set; }

    public void ChangeSlotMachineSpinSpeedConfigToNormal() => SetSpeed(ReelFeel.NormalSpeed);
    public void ChangeSlotMachineSpinSpeedConfigToFast() => SetSpeed(ReelFeel.FastSpeed);

    public void StartTimeoutCountdown()
    {
        if (!IsWaitingForAnswer) (IsWaitingForAnswer, secondsWaited) = (true, 0);
    }

    public void StopTimeCountdown() => IsWaitingForAnswer = false;

    /// <summary>The symbols got other pictures.</summary>
    public void RefreshSymbols()
    {
        foreach (var column in ColumnsBase) column.RefreshItemSpritesAtColumn();
        PrepareSymbols();
    }

    /// <summary>The last reel stands.</summary>
    protected abstract void SpinEnd();

    /// <summary>No answer came in time. The machine says where its reels stop then.</summary>
    protected virtual void OnTimeout()
    {
    }

    protected override void Awake()
    {
        foreach (var column in ColumnsBase)
        {
            (column.ColumnSpinEnd, column.PlayBoardInAnimation) = (ColumnSpinEnd, PlayBoardInAnimation);
            column.ActionDelegateSpinEnd = EndSpinning;
            column.ActionDelegateSetNextColumnEligibleToShowResult = index => ColumnsBase[index + 1].EligibleToShowResult = true;
        }
        Invoke(PrepareSymbols, 0.1f);
    }

    protected override void Update()
    {
        if (!IsWaitingForAnswer || (secondsWaited += Game.Time.Delta) <= CountdownThreshold) return;
        StopTimeCountdown();
        OnTimeout();
    }

    /// <summary>Puts the reels side by side into the parent, around its upper middle.</summary>
    protected void LayOutReels(SceneObject parent, Vector2 reelSize, float top, float gap = 6)
    {
        for (int i = 0; i < ColumnsBase.Length; i++)
        {
            var reel = ColumnsBase[i].Object;
            (reel.Name, reel.Size, reel.Anchor, reel.Pivot) = ($"Reel{i}", reelSize, Place.Top, Place.Top);
            reel.Position = new((i - 1) * (reelSize.X + gap), top);
            parent.Children.Add(reel);
        }
    }

    protected void SetStrip(ReelData[] strip)
    {
        ReelItemData = strip;
        positionsBySymbol.Clear();
        for (int i = 0; i < strip.Length; i++) positionsBySymbol[strip[i].ResultIndex] = i;
        foreach (var column in ColumnsBase) column.SetReelItemData(strip);
        SetWaitingForReconfiguration(false);
    }

    protected bool IsOnStrip(int symbol) => positionsBySymbol.ContainsKey(symbol);

    /// <summary>From the server's symbols to places on the strip. A symbol that isn't there becomes the strip's first.</summary>
    protected int[] PositionsOnStrip(int[] symbols) => Array.ConvertAll(symbols, symbol => positionsBySymbol.GetValueOrDefault(symbol));

    /// <summary>For developers who spin without a server.</summary>
    protected int[] RandomSymbols() => Array.ConvertAll(ColumnsBase, _ => ReelItemData[Game.Random.Next(ReelItemData.Length)].ResultIndex);

    /// <summary>Standing reels that show the beginning of the strip.</summary>
    protected void ResetReels()
    {
        IsSlotSpinning.Value = IsWaitingForAnswer = false;
        ChangeSlotMachineSpinSpeedConfigToNormal();
        for (int i = 0; i < ColumnsBase.Length; i++)
        {
            ColumnsBase[i].ResetValues(i);
            ColumnsBase[i].ResetItemsPositionalValues();
        }
    }

    /// <summary>The reels run until StopAt. The event comes just before they do.</summary>
    protected void StartReels(GameEvent? started = null)
    {
        IsSlotSpinning.Value = true;
        for (int i = 0; i < ColumnsBase.Length; i++) ColumnsBase[i].ResetValues(i);
        started?.Raise();
        foreach (var column in ColumnsBase) column.TriggerSpinning();
    }

    /// <summary>Lets the reels stop on these places of the strip.</summary>
    protected void StopAt(int[] positions, bool isNearMiss = false)
    {
        StopTimeCountdown();
        SetWaitingForReconfiguration(false);
        for (int i = 0; i < ColumnsBase.Length; i++) ColumnsBase[i].ColumnSpinResultItemIndex = positions[i];
        ColumnsBase[^1].ShouldPlayNearMissAnimation = isNearMiss;
    }

    protected void SetWaitingForReconfiguration(bool isWaiting)
    {
        foreach (var column in ColumnsBase) column.WaitingForReconfiguration = isWaiting;
    }

    private void SetSpeed(SlotMachineColumnConfig speed)
    {
        foreach (var column in ColumnsBase) column.CurrentSlotMachineColumnConfig = speed;
    }

    private void EndSpinning()
    {
        IsSlotSpinning.Value = false;
        SpinEnd();
    }

    /// <summary>The first spin must not wait for pictures.</summary>
    private void PrepareSymbols()
    {
        foreach (var symbol in ReelItemData)
        {
            Game.Pictures.Prepare(symbol.Icon, SlotMachineColumn.SymbolSize);
            Game.Pictures.Prepare(symbol.IconBlurred, SlotMachineColumn.SymbolSize);
        }
    }
}
