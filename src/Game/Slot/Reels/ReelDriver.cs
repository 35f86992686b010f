using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.Slot;

/// Base of every slot machine: three reels with one strip, which start one after the other and stop from left to right.
/// A machine lays its reels out, says what a spin costs and where the reels stop, and presents the end.
public abstract class ReelDriver : Component
{
    /// Seconds after which the reels stop without an answer.
    private const float CountdownThreshold = 10;

    /// These are the main machine's, unless a machine puts its own in their place before it wakes.
    public BoolVariable IsSlotSpinning = null!;
    public GameEvent ColumnSpinEnd = null!, PlayBoardInAnimation = null!;

    /// The reels from left to right.
    public readonly SlotMachineColumn[] ColumnsBase = [new(), new(), new()];

    private readonly Dictionary<int, int> positionsBySymbol = [];
    private float secondsWaited;

    /// The strip.
    protected ReelData[] ReelItemData { get; private set; } = [];

    /// The time for the answer is running.
    protected bool IsWaitingForAnswer { get; private set; }

    public void ChangeSlotMachineSpinSpeedConfigToNormal() => SetSpeed(ReelFeel.NormalSpeed);
    public void ChangeSlotMachineSpinSpeedConfigToFast() => SetSpeed(ReelFeel.FastSpeed);

    public void StartTimeoutCountdown()
    {
        if (!IsWaitingForAnswer) (IsWaitingForAnswer, secondsWaited) = (true, 0);
    }

    public void StopTimeCountdown() => IsWaitingForAnswer = false;

    /// The symbols got other pictures.
    public void RefreshSymbols()
    {
        foreach (var column in ColumnsBase) column.RefreshItemSpritesAtColumn();
        PrepareSymbols();
    }

    /// The last reel stands.
    protected abstract void SpinEnd();

    /// No answer came in time. The machine says where its reels stop then.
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

    /// Puts the reels side by side into the parent, around its upper middle.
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

    /// From the server's symbols to places on the strip. A symbol that isn't there becomes the strip's first.
    protected int[] PositionsOnStrip(int[] symbols) => Array.ConvertAll(symbols, symbol => positionsBySymbol.GetValueOrDefault(symbol));

    /// For developers who spin without a server.
    protected int[] RandomSymbols() => Array.ConvertAll(ColumnsBase, _ => ReelItemData[Game.Random.Next(ReelItemData.Length)].ResultIndex);

    /// Standing reels that show the beginning of the strip.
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

    /// The reels run until StopAt. The event comes just before they do.
    protected void StartReels(GameEvent? started = null)
    {
        IsSlotSpinning.Value = true;
        for (int i = 0; i < ColumnsBase.Length; i++) ColumnsBase[i].ResetValues(i);
        started?.Raise();
        foreach (var column in ColumnsBase) column.TriggerSpinning();
    }

    /// Lets the reels stop on these places of the strip.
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

    /// The first spin must not wait for pictures.
    private void PrepareSymbols()
    {
        foreach (var symbol in ReelItemData)
        {
            Game.Pictures.Prepare(symbol.Icon, SlotMachineColumn.SymbolSize);
            Game.Pictures.Prepare(symbol.IconBlurred, SlotMachineColumn.SymbolSize);
        }
    }
}
