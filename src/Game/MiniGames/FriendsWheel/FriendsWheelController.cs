using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Rewards;
using static Bistro.Game.MiniGames.FriendsWheelConfig;

namespace Bistro.Game.MiniGames;

/// <summary>
/// The scene of the friends wheel. A light runs to the cell that the server chose. A friend there multiplies the coins in the piggy bank. A
/// hammer breaks the piggy bank: the player gets its coins, and the game ends.
/// </summary>
public sealed partial class FriendsWheelController : MiniGameScene
{
    private const int LoopCount = 2;
    private const float CellObjectTime = 0.1f, SlowerEachLoop = 0.05f, CellObjectTimeEnd = 0.2f;
    private const float CoinAnimationTime = 1, HammerAnimationTime = 1.067f, HammerHitsAfter = 0.275f, EntryDelay = 0.6f;

    public LocalizationManager LocalizationManager = null!;
    public FriendsWheelConfig FriendsWheelConfig = null!;
    public DesignConfigFriendsWheel DesignConfigFriendsWheel = null!;
    public FriendsWheelAudioManager FriendsWheelAudioManager = null!;
    public FriendsWheelAnalytics FriendsWheelAnalytics = null!;
    public GameEvent RequestConfigFriendsWheel = null!, FriendsWheelSceneInitializeCompleted = null!;
    public GameEvent RequestSpinFriendsWheel = null!, CloseFriendsWheelGame = null!;
    public GameEvent CheckPendingRewardsFriendsWheel = null!, TopBarShiftDownwards = null!;

    private bool isInitialized, isWaitingPendingRewardCollectionForClosing;
    private long currentCoin;

    private FriendsWheelConfig Config => FriendsWheelConfig;

    /// <summary>Whether the game ignores taps, because its light runs or it is opening or closing. Its buttons are grey then.</summary>
    private bool IsBusy
    {
        get;
        set
        {
            field = value;
            spinButton.IsInteractable = closeButton.IsInteractable = !value;
        }
    } = true;

    [Hears("ResponseConfigFriendsWheel")]
    public void InitializeScene()
    {
        if (isInitialized) return;
        isInitialized = true;
        SetMultipliers(current: 0);
        ShowCoins(Config.CurrentCoin);
        worldRewardHolder.SetRewards(Config.MultiplierRewardData);
        worldRewardHolder.ToggleClickableComponentOfWorldRewardObjects(true, RewardClicked);

        var entry = NewSequence().Call(EntryDelay + 0.1 * CellCount + 0.1, AwaitSpin);
        foreach (var (i, cell) in cellObjects.Index())
        {
            cell.SetCell(Config.Cells.ElementAtOrDefault(i));
            entry.Insert(EntryDelay + 0.1 * i, cell.ScaleTo(1, 0.2f).Ease(Ease.OutBack));
        }
        FriendsWheelAnalytics.FriendsWheelStart();
        FriendsWheelSceneInitializeCompleted.Raise();
    }

    public void RewardClicked()
    {
        if (!IsBusy && Config.MultiplierRewardData.ContainedRewards is [{ Name: { } name } prize, ..])
            UIRewardContentPanel.Of(Game)?.OnRewardClicked(name, prize.Value, worldRewardHolder, isOnWorld: true);
    }

    public void OnButtonClickedSpin()
    {
        if (IsBusy) return;
        IsBusy = true;
        RequestSpinFriendsWheel.Raise();
    }

    [Hears("ResponseSpinFriendsWheel")]
    public void OnSpinResponseReceived()
    {
        if (!Config.IsSpinSuccess || Config.SelectedCellIndex >= CellCount)
        {
            AwaitSpin();
            return;
        }
        FriendsWheelAnalytics.FriendsWheelStep();
        var spin = NewSequence();
        double flashedAt = RunLight(spin, Config.SelectedCellIndex) + FriendsWheelCellObject.GetSelectAnimationTime();
        if (Config.IsFriendSelected) TakeFriend(spin, flashedAt);
        else BreakPiggy(spin, flashedAt);
    }

    [Hears("OnButtonClickedTopBarBack")]
    public void OnButtonClickedClose()
    {
        if (IsBusy) return;
        if (Config.CurrentSpin != 0) panelHandlerExit.ShowPanel();
        else Leave();
    }

    [Hears("RewardBatchEnded")]
    public void ReceivedPendingRewardCollection()
    {
        if (isWaitingPendingRewardCollectionForClosing) Leave();
    }

    /// <summary>Asks the server for the friends wheel, because friends and coins may have changed since its icon was shown.</summary>
    protected override void Start() => RequestConfigFriendsWheel.Raise();

    private void AwaitSpin() => IsBusy = false;

    private void Leave()
    {
        (IsBusy, isWaitingPendingRewardCollectionForClosing) = (true, false);
        FriendsWheelAnalytics.FriendsWheelEnd();
        CloseFriendsWheelGame.Raise();
    }

    /// <summary>Adds the light that runs around the wheel to the sequence. Returns the second at which it's at the chosen cell.</summary>
    private double RunLight(Sequence spin, int chosen)
    {
        double at = 0;
        for (int step = 0; step < chosen + CellCount * LoopCount; step++)
        {
            Light(cellObjects[step % CellCount].PlayHighlightAnimation);
            at += CellObjectTime + step / CellCount * SlowerEachLoop;
        }
        Light(cellObjects[chosen].PlaySelectedCellAnimation);
        return at;

        void Light(Action glow) => spin.Call(at, () => FriendsWheelAudioManager.PlaySpinSfx()).Call(at, glow);
    }

    private void TakeFriend(Sequence spin, double at)
    {
        var (chosen, pot) = (Config.SelectedCellIndex, Config.CurrentCoin);
        int slot = Math.Clamp(Config.CurrentSpin - 1, 0, MultiplierCount - 1);
        var cell = cellObjects[chosen];
        spin.Call(at, () =>
            {
                cell.BringToFront();
                cell.OpenEmptyContent();
                piggyAnimator.SetTrigger("Coin");
            })
            .Insert(at, cell.GetFriendBase().MoveToCanvas(multiplierTexts[slot].CanvasPosition, 0.5f).Ease(Ease.InQuad))
            .Insert(at, cell.GetFriendBase().ScaleTo(0.5f, 0.5f).Ease(Ease.InExpo))
            .Insert(at, greenSlices[slot].FadeTo(1, 0.6f).Ease(Ease.InExpo))
            .Call(at + 0.5, cell.ShowHammer)
            .Call(at + 0.6, () => RaisePot(slot, pot));

        // After the last friend the piggy bank breaks, when its coins have been counted up.
        if (Config.IsBarFull)
        {
            BreakPiggy(spin, at + CoinAnimationTime);
            return;
        }
        double end = CellObjectTime * CellCount * LoopCount + CellObjectTimeEnd * chosen
            + FriendsWheelCellObject.GetSelectAnimationTime() + CoinAnimationTime;
        spin.Call(end, () => Config.Cells[chosen] = new(CellType.Empty, null)).Call(end, AwaitSpin);
    }

    private void RaisePot(int multiplier, long pot)
    {
        SetMultipliers(multiplier);
        FriendsWheelAudioManager.PlayCoinIncrementSfx();
        coinText.Count(currentCoin, pot, 0.5f, ShowCoins).Ease(Ease.OutCirc);
        coinText.PunchScale(1, 0.5f, swings: 1).Ease(Ease.OutQuad);
    }

    private void BreakPiggy(Sequence spin, double at) => spin
        .Call(at, () =>
        {
            FriendsWheelAudioManager.PlayPiggyHitSfx(HammerHitsAfter);
            piggyAnimator.SetTrigger("Break");
            hammer.Scale = Vector2.One;
        })
        .Insert(at, hammer.RotateTo(-50, HammerHitsAfter).Ease(Ease.InBack))
        .Insert(at + 0.5, hammer.ScaleTo(0, 0.25f).Ease(Ease.InBack))
        .Call(at + HammerHitsAfter, coinBurst.Play)
        .Call(at + HammerAnimationTime, PayPot);

    /// <summary>Gives the player the coins of the piggy bank. They fly to the top bar, whose buttons are locked meanwhile.</summary>
    private void PayPot()
    {
        isWaitingPendingRewardCollectionForClosing = true;
        LockStateController.Lock(this, LockTypes.Minigame);
        TopBarShiftDownwards.Raise();
        CheckPendingRewardsFriendsWheel.Raise();
    }
}
