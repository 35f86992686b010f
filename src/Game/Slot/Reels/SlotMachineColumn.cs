using Bistro.Engine;

namespace Bistro.Game.Slot;

/// <summary>
/// One reel. Its three symbols run down past the window until the wanted one stands on the result row.
/// While it runs, every frame takes it on by one place and one symbol. The eye couldn't follow that, and sees a reel that turns.
/// </summary>
public sealed partial class SlotMachineColumn : Component
{
    /// <summary>Frames by which each reel starts later than the one before.</summary>
    private const int StartDelay = 9;
    private const float NextColumnDelay = 0.15f;

    /// <summary>
    /// Seconds until a reel that may stop, but doesn't come across its symbol, skips places for it; and until it tries that again.
    /// </summary>
    private const float ForceStopAfter = 0.3f, CorrectAgainAfter = 0.5f;

    /// <summary>How far the reel is pulled up before it runs, and what is left of that a frame later.</summary>
    private const float WindUpHeight = 0.14f, WindUpDecay = 0.8f;

    /// <summary>How far it falls past its place before it springs back.</summary>
    private const float BounceHeight = -0.478f;

    public GameEvent ColumnSpinEnd = null!, PlayBoardInAnimation = null!, NearMissStarted = null!;

    /// <summary>The last reel stands.</summary>
    public Action ActionDelegateSpinEnd = static () => { };

    /// <summary>The reel with that index has found its symbol: the next one may look for its own.</summary>
    public Action<int> ActionDelegateSetNextColumnEligibleToShowResult = static _ => { };

    public SlotMachineColumnConfig CurrentSlotMachineColumnConfig = ReelFeel.NormalSpeed;

    [Asset("SlotMachineNearMissConfig")]
    public SlotMachineNearMissConfig CurrentSlotMachineNearMissConfigs = null!;

    /// <summary>Where on the strip the symbol is that the reel has to stop on; -1 until the result is known.</summary>
    public int ColumnSpinResultItemIndex = -1;

    public bool ShouldPlayNearMissAnimation;
    public bool EligibleToShowResult;

    /// <summary>The strip is about to change: the symbols stand still, the spin goes on.</summary>
    public bool WaitingForReconfiguration;

    private Phase phase;
    private int columnIndex, stripLength, framesWaited;
    private float secondsToCorrection, secondsInPhase, beltHeight;
    private ReelBounce bounce = ReelFeel.NormalBounce;

    private enum Phase { Standing, WaitingToStart, Running, NearMiss, Falling, Rising }

    private bool IsLastColumn => columnIndex == 2;

    /// <summary>The height of the whole reel, beside that of its symbols.</summary>
    private float BeltHeight
    {
        get => beltHeight;
        set
        {
            beltHeight = value;
            belt.Position = YUp.World(0, value);
        }
    }

    public void SetReelItemData(ReelData[] reelItemData)
    {
        stripLength = reelItemData.Length;
        foreach (var item in SlotMachineItems) item.SetReelItemData(reelItemData);
    }

    public void RefreshItemSpritesAtColumn()
    {
        foreach (var item in SlotMachineItems) item.SetSprite();
    }

    /// <summary>Makes the reel ready for the next spin.</summary>
    public void ResetValues(int index)
    {
        columnIndex = index;
        EligibleToShowResult = index == 0;
        ColumnSpinResultItemIndex = -1;
        ShouldPlayNearMissAnimation = false;
        (phase, framesWaited, secondsToCorrection) = (Phase.Standing, 0, ForceStopAfter);
    }

    /// <summary>Shows the beginning of the strip.</summary>
    public void ResetItemsPositionalValues() => ShowAtRest(1);

    public void WildRefreshItemSpritesAtColumn() => ShowAtRest(6);

    /// <summary>Shows the target without a spin, and the strip from top to bottom.</summary>
    public void TutorialRefreshItemSpritesAtColumn() => ShowAtRest(ColumnSpinResultItemIndex, step: 1);

    public void TriggerSpinning()
    {
        HideGlow();
        phase = Phase.WaitingToStart;
        Spinning();
    }

    protected override void LateUpdate() => Spinning();

    private void Spinning()
    {
        secondsInPhase += Game.Time.Delta;
        switch (phase)
        {
            case Phase.WaitingToStart: WaitToStart(); break;
            case Phase.Running: Run(); break;
            case Phase.NearMiss: RunNearMiss(); break;
            case Phase.Falling: Fall(); break;
            case Phase.Rising: Rise(); break;
        }
    }

    private void Enter(Phase next) => (phase, secondsInPhase) = (next, 0);

    private void WaitToStart()
    {
        int delay = StartDelay * columnIndex;
        framesWaited++;
        BeltHeight = WindUpHeight * Ease.OutQuad(framesWaited / (delay + 1f));
        if (framesWaited <= delay) return;
        Enter(Phase.Running);
        Run();
    }

    private void Run()
    {
        BeltHeight *= WindUpDecay;
        if (!WaitingForReconfiguration)
        {
            IterateToNextItem();
            Roll();
        }
        if (!EligibleToShowResult) return;
        secondsToCorrection -= Game.Time.Delta;
        if (IsTargetOnResultRow()) Arrive();
    }

    private void IterateToNextItem()
    {
        int placesToSkip = secondsToCorrection < 0 ? PlacesToSkipForTarget() : 0;
        if (placesToSkip > 0) secondsToCorrection = CorrectAgainAfter;
        foreach (var item in SlotMachineItems) item.QuadIteration(placesToSkip, CurrentSlotMachineColumnConfig);
    }

    private void Roll()
    {
        float speed = ReelFeel.RollSpeed * Math.Min(1, (secondsInPhase + Game.Time.Delta) / ReelFeel.SpeedUpSeconds);
        foreach (var item in SlotMachineItems) item.Roll(speed * Game.Time.Delta);
    }

    /// <summary>
    /// The next symbol to reach the result row would show something else there, unless it skips some places without changing.
    /// </summary>
    private int PlacesToSkipForTarget()
    {
        int resultRow = CurrentSlotMachineColumnConfig.PositionMidItemIdx;
        SlotMachineItem? top = null;
        foreach (var item in SlotMachineItems)
            if (item.PositionIdx < resultRow && (top == null || item.PositionIdx < top.PositionIdx)) top = item;
        if (top == null || ColumnSpinResultItemIndex < 0) return 0;

        int symbolsToTarget = (ColumnSpinResultItemIndex - top.RowItemIndex + stripLength) % stripLength;
        int placesToSkip = resultRow - top.PositionIdx - symbolsToTarget;

        // A symbol that is the target already would skip past the row, again and again.
        return symbolsToTarget > 0 && placesToSkip > 0 && placesToSkip < resultRow - 1 ? placesToSkip : 0;
    }

    private bool IsTargetOnResultRow()
    {
        foreach (var item in SlotMachineItems)
            if (item.PositionIdx == CurrentSlotMachineColumnConfig.PositionMidItemIdx && item.RowItemIndex == ColumnSpinResultItemIndex)
                return true;
        return false;
    }

    private void Arrive()
    {
        if (!IsLastColumn) Invoke(TriggerEligibleToShowResult, (columnIndex + 1) * NextColumnDelay);
        ShowAtRest(ColumnSpinResultItemIndex);
        if (ShouldPlayNearMissAnimation) BeginNearMiss();
        else Land(ReelFeel.NormalBounce);
    }

    private void TriggerEligibleToShowResult() => ActionDelegateSetNextColumnEligibleToShowResult(columnIndex);

    /// <summary>Puts the symbols to their places, sharp, with that one of the strip on the result row.</summary>
    private void ShowAtRest(int rowItemIndex, int step = -1)
    {
        var config = CurrentSlotMachineColumnConfig;
        BeltHeight = 0;
        SlotMachineItems[0].SetPosition(config.PositionTopItemIdx, config);
        SlotMachineItems[1].SetPosition(config.PositionMidItemIdx, config);
        SlotMachineItems[2].SetPosition(config.PositionBottomItemIdx, config);
        for (int i = 0; i < SlotMachineItems.Length; i++) SlotMachineItems[i].Show(rowItemIndex + stripLength + (i - 1) * step);
    }

    private void Land(ReelBounce wanted)
    {
        bounce = wanted;
        Enter(Phase.Falling);
        Fall();
    }

    private void Fall()
    {
        if (!MoveBelt(bounce.DownSeconds, bounce.Down, from: 0, to: BounceHeight)) return;
        ColumnSpinEnd.Raise();
        if (columnIndex == 0 && ColumnSpinResultItemIndex == 1) PlayBoardInAnimation.Raise();
        Enter(Phase.Rising);
        Rise();
    }

    private void Rise()
    {
        if (!MoveBelt(bounce.UpSeconds, bounce.Up, from: BounceHeight, to: 0)) return;
        Enter(Phase.Standing);
        if (IsLastColumn) ActionDelegateSpinEnd();
    }

    /// <summary>True when the reel has arrived.</summary>
    private bool MoveBelt(float seconds, Easing ease, float from, float to)
    {
        bool hasArrived = secondsInPhase >= seconds;
        BeltHeight = hasArrived ? to : from + (to - from) * ease(secondsInPhase / seconds);
        return hasArrived;
    }
}
