using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.Slot;

/// <summary>
/// The base of every slot machine: three reels with the same symbols, which stop from left to right. Each machine decides where its reels
/// are, what a spin costs, where the reels stop, and what happens then.
/// </summary>
public abstract class ReelDriver : Component
{
    /// <summary>Seconds after which the reels stop, even if the server hasn't answered.</summary>
    private const float CountdownThreshold = 10;

    /// <summary>Whether the reels turn. A machine other than the main one sets a variable of its own here before Awake.</summary>
    public BoolVariable IsSlotSpinning = null!;
    public GameEvent ColumnSpinEnd = null!, PlayBoardInAnimation = null!;

    /// <summary>The reels from left to right.</summary>
    public readonly SlotMachineColumn[] ColumnsBase = [new(), new(), new()];

    private readonly Dictionary<int, int> positionsBySymbol = [];
    private float secondsWaited;

    /// <summary>The symbols of the reels, from top to bottom.</summary>
    protected ReelData[] ReelItemData { get; private set; } = [];

    /// <summary>Whether the spin still waits for the server's answer. After ten seconds, the reels stop without it.</summary>
    protected bool IsWaitingForAnswer { get; private set; }

    public void ChangeSlotMachineSpinSpeedConfigToNormal() => SetSpeed(ReelFeel.NormalSpeed);
    public void ChangeSlotMachineSpinSpeedConfigToFast() => SetSpeed(ReelFeel.FastSpeed);

    public void StartTimeoutCountdown()
    {
        if (!IsWaitingForAnswer) (IsWaitingForAnswer, secondsWaited) = (true, 0);
    }

    public void StopTimeCountdown() => IsWaitingForAnswer = false;

    /// <summary>Shows the new pictures of the symbols.</summary>
    public void RefreshSymbols()
    {
        foreach (var column in ColumnsBase) column.RefreshItemSpritesAtColumn();
        PrepareSymbols();
    }

    /// <summary>Ends the spin. Called when the last reel stands still.</summary>
    protected abstract void SpinEnd();

    /// <summary>Must stop the reels, because the server hasn't answered in time.</summary>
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

    /// <summary>Puts the reels side by side at the top of the parent.</summary>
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

    /// <summary>The places of these symbols on the reels. For a symbol that isn't on the reels, the first place.</summary>
    protected int[] PositionsOnStrip(int[] symbols) => Array.ConvertAll(symbols, symbol => positionsBySymbol.GetValueOrDefault(symbol));

    /// <summary>Random symbols, for developers who spin without a server.</summary>
    protected int[] RandomSymbols() => Array.ConvertAll(ColumnsBase, _ => ReelItemData[Game.Random.Next(ReelItemData.Length)].ResultIndex);

    /// <summary>Stops all reels and shows the first symbols.</summary>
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

    /// <summary>Lets the reels turn until StopAt is called. Raises "started" just before they start.</summary>
    protected void StartReels(GameEvent? started = null)
    {
        IsSlotSpinning.Value = true;
        for (int i = 0; i < ColumnsBase.Length; i++) ColumnsBase[i].ResetValues(i);
        started?.Raise();
        foreach (var column in ColumnsBase) column.TriggerSpinning();
    }

    /// <summary>Lets the reels stop at these places of their symbols. With isNearMiss, the last reel first slows down.</summary>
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

    /// <summary>Prepares the pictures of all symbols, so that the first spin doesn't have to wait for them.</summary>
    private void PrepareSymbols()
    {
        foreach (var symbol in ReelItemData)
        {
            Game.Pictures.Prepare(symbol.Icon, SlotMachineColumn.SymbolSize);
            Game.Pictures.Prepare(symbol.IconBlurred, SlotMachineColumn.SymbolSize);
        }
    }
}
