using Bistro.Engine;

namespace Bistro.Game.Slot;

/// <summary>
/// One reel with three symbols. What the player sees while it turns is only a moving picture. Unseen, the reel moves on by one step in each
/// frame, until the wanted symbol is in the middle, and then stops there.
/// </summary>
public sealed partial class SlotMachineColumn : Component
{
    /// <summary>How many frames each reel starts later than the reel before.</summary>
    private const int StartDelay = 9;
    private const float NextColumnDelay = 0.15f;

    /// <summary>Seconds until a reel that may stop skips some steps to reach its symbol sooner, and until it tries that again.</summary>
    private const float ForceStopAfter = 0.3f, CorrectAgainAfter = 0.5f;

    /// <summary>How far the reel is pulled up before it turns, and which part of that is left after each frame.</summary>
    private const float WindUpHeight = 0.14f, WindUpDecay = 0.8f;

    /// <summary>How far the reel moves past its place before it springs back.</summary>
    private const float BounceHeight = -0.478f;

    public GameEvent ColumnSpinEnd = null!, PlayBoardInAnimation = null!, NearMissStarted = null!;

    /// <summary>Called when the last reel stands still.</summary>
    public Action ActionDelegateSpinEnd = static () => { };

    /// <summary>Called with the index of the reel when it has found its symbol. The next reel may stop then.</summary>
    public Action<int> ActionDelegateSetNextColumnEligibleToShowResult = static _ => { };

    public SlotMachineColumnConfig CurrentSlotMachineColumnConfig = ReelFeel.NormalSpeed;

    [Asset("SlotMachineNearMissConfig")]
    public SlotMachineNearMissConfig CurrentSlotMachineNearMissConfigs = null!;

    /// <summary>The place of the symbol on which the reel must stop; -1 until the result is known.</summary>
    public int ColumnSpinResultItemIndex = -1;

    public bool ShouldPlayNearMissAnimation;
    public bool EligibleToShowResult;

    /// <summary>Whether the reel waits for new symbols. It doesn't move then, but the spin goes on.</summary>
    public bool WaitingForReconfiguration;

    private Phase phase;
    private int columnIndex, stripLength, framesWaited;
    private float secondsToCorrection, secondsInPhase, beltHeight;
    private ReelBounce bounce = ReelFeel.NormalBounce;

    private enum Phase { Standing, WaitingToStart, Running, NearMiss, Falling, Rising }

    private bool IsLastColumn => columnIndex == 2;

    /// <summary>How far the whole reel is moved up, in addition to the height of each symbol.</summary>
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

    /// <summary>Prepares the reel for the next spin.</summary>
    public void ResetValues(int index)
    {
        columnIndex = index;
        EligibleToShowResult = index == 0;
        ColumnSpinResultItemIndex = -1;
        ShouldPlayNearMissAnimation = false;
        phase = Phase.Standing;
        framesWaited = 0;
        secondsToCorrection = ForceStopAfter;
    }

    /// <summary>Shows the first symbols of the reel.</summary>
    public void ResetItemsPositionalValues() => ShowAtRest(1);

    public void WildRefreshItemSpritesAtColumn() => ShowAtRest(6);

    /// <summary>Shows the wanted symbol in the middle without a spin, for the tutorial.</summary>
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
    /// How many places the reel must skip so that the wanted symbol is the next to reach the middle; 0 if it needn't or can't.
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

        // A symbol that is the wanted one already would skip past the middle, again and again.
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

    /// <summary>
    /// Puts the three symbols in their places at rest, with the one of this number in the middle. With a step of -1, the next symbol of the
    /// reel stands above it, otherwise below it.
    /// </summary>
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

    /// <summary>Moves the whole reel for one frame. True when it has arrived at "to".</summary>
    private bool MoveBelt(float seconds, Easing ease, float from, float to)
    {
        bool hasArrived = secondsInPhase >= seconds;
        BeltHeight = hasArrived ? to : from + (to - from) * ease(secondsInPhase / seconds);
        return hasArrived;
    }
}
