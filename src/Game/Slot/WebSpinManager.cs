using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.LiveOps;
using Bistro.Game.Localization;
using Bistro.Game.Raids;
using Bistro.Game.Shop;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.Slot;

/// <summary>Asks the server for each spin, and writes the answer into the variables that the reels and the animations read.</summary>
public sealed partial class WebSpinManager : HttpClientBase
{
    private const string SpinApiPath = "spin";
    private const int SpinApiVersion = 6, ReelCount = 3;

    private static readonly string[] SpinItemNames =
        ["coin", "sack", "shield", "energy", "heist", "sabotage", "megaSabotage", "food", "specialItem"];

    public PlayerStateHandler PlayerStateHandler = null!;
    public IntVariable BetMultiplier = null!, MaxMetaCount = null!;

    /// <summary>The symbols that the spin ends on, from left to right, with the server's numbers.</summary>
    public IntArrayVariable SpinResultArray = null!;

    public BoolVariable IsPlayerSpinSuccess = null!, IsShieldFull = null!;
    public SpinResultHolder SpinResultHolder = null!;
    public LongVariable SpinCoinAmount = null!, SpinCoinAmountBeforeChefBoost = null!, SpinCoinAmountBeforeBooster = null!;
    public IntVariable SpinEnergyAmount = null!, SpinShieldAmount = null!, SpinEventItemAmount = null!, SpinResultIndex = null!;
    public StringVariable SpinSymbolsUnconverted = null!;
    public PiggyBankConfig PiggyBankConfig = null!;
    public LiveEventConfig LiveEventConfig = null!;
    public Table<StringVariable, ContestConfig> ContestConfigs = null!;
    public BoosterConfig BoosterConfigUltraAttack = null!, BoosterConfigCoinCraze = null!;
    public LocalizationManager LocalizationManager = null!;
    public NotificationControllerLocator NotificationControllerLocator = null!;
    public IntVariable LateSpinBet = null!;
    public GameEvent ResponseSpin = null!, LateSpinAchievementTrack = null!;
    public GameEvent RequestLiveEventConfig = null!;

    private int lastSpin;

    /// <summary>The number of the spin that waits for an answer; 0 if there is none.</summary>
    private int awaitedSpin;

    /// <summary>The answer to a spin that can be shown only when the live event is known; else null.</summary>
    private SpinPlayResponseV6? waitingSpinResponse;

    [Hears("RequestSpin")]
    public void RequestSpin()
    {
        int spin = awaitedSpin = ++lastSpin, bet = BetMultiplier.Value;
        string body = WireJson.Write(new RequestSpinData { Bet = bet });
        SendPostRequest(SpinApiPath, SpinApiVersion, body, isSequential: true, reply => ResponseSpinHandler(reply, spin, bet));
    }

    /// <summary>
    /// Stops waiting for an answer, as the reels have stopped. If it comes later, only the player's state and missions use it.
    /// </summary>
    [Hears("SpinTimedOut")]
    public void ForgetSpin()
    {
        awaitedSpin = 0;
        waitingSpinResponse = null;
        LockStateController.Unlock(this);
    }

    [Hears("ResponseConfigLiveEvent")]
    public void ObserveResponseLiveEventConfig()
    {
        LockStateController.Unlock(this);
        if (waitingSpinResponse is not { } response) return;
        waitingSpinResponse = null;
        HandleSpinResponse(response);
    }

    private void ResponseSpinHandler(ServerReply reply, int spin, int bet)
    {
        Log.Write($"ResponseSpinHandler: {reply.Text}", "Requests");
        var response = reply.Read<SpinPlayResponseV6>();
        // The match may begin with this spin, whose coins count already.
        if (response.ContestGoal is { } goal) SetContestGoal(goal, response.IsContestLost);
        PlayerStateHandler.Apply(response.State);
        if (spin != awaitedSpin)
        {
            LateSpinBet.Value = bet;
            if (response.IsSuccess) LateSpinAchievementTrack.Raise();
            CatchUp(response);
            return;
        }

        IsPlayerSpinSuccess.Value = response.IsSuccess;
        if (!response.IsSuccess)
        {
            SpinSymbolsUnconverted.Value = "noEnergy-noEnergy-noEnergy";
            EndWait();
        }
        else if (response.Event != null && !LiveEventConfig.IsAvailable)
        {
            LockStateController.Lock(this, LockTypes.WebRequest, requestWaitingCircle: true);
            waitingSpinResponse = response;
            RequestLiveEventConfig.Raise();
        }
        else HandleSpinResponse(response);
    }

    private void HandleSpinResponse(SpinPlayResponseV6 response)
    {
        if (response.Reels.Length != ReelCount) throw new InvalidDataException($"{response.Reels.Length} symbols for {ReelCount} reels");
        if (response.ResultIndex != -1) SpinResultIndex.Value = response.ResultIndex;
        string[] symbols = Array.ConvertAll(response.Reels, symbol => SpinItemNames[symbol]);
        SpinSymbolsUnconverted.Value = string.Join('-', symbols);
        SpinResultArray.SetValue(response.Reels);
        var outcome = SpinResultHolder.SpinResults[response.Code];
        SpinResultHolder.Value = outcome.PresentedAs ?? outcome;
        SetPiggyBank(response.PiggyBank);
        SetCoinBoosts(response.Boosts);
        SetPrizes(outcome.Prizes, response);
        EndWait();
    }

    /// <summary>
    /// Reads what a late answer says about the piggy bank and the live event, which the player's state doesn't contain. An older state than
    /// the known one is ignored.
    /// </summary>
    private void CatchUp(SpinPlayResponseV6 late)
    {
        if (late.PiggyBank is { } piggyBank) PiggyBankConfig.FillAmount = Math.Max(PiggyBankConfig.FillAmount, piggyBank.TotalFill);
        if (late.Event is not { } progress || !LiveEventConfig.IsAvailable || progress.Name != LiveEventConfig.Code) return;
        var (mission, point) = (LiveEventConfig.CurrentMissionIndex, LiveEventConfig.CurrentPoint);
        if (progress.CurrentMissionIndex > mission || (progress.CurrentMissionIndex == mission && progress.CurrentPoint > point))
            SetEventProgress(late);
    }

    /// <summary>
    /// Sets the goal of the running contest, and ends its match if the rival has won it. If the spin's bet has changed the goal, the player
    /// is told.
    /// </summary>
    private void SetContestGoal(long goal, bool isLost)
    {
        foreach (var contest in ContestConfigs.Elements.Values)
        {
            if (!contest.IsAvailable) continue;
            string announced = contest.CurrentMatch.PointGoal.ToKMB();
            contest.SetPointGoal(goal);
            if (contest.GetMissionText() is var amount && amount != announced)
                NotificationControllerLocator.ObjectHeld?.DisplayNotification(
                    $"{LocalizationManager.ContestTitle(contest.GameType)}\n{LocalizationManager.ContestNewGoal(amount)}");
            if (isLost) contest.EndLostMatch();
        }
    }

    private void EndWait()
    {
        awaitedSpin = 0;
        ResponseSpin.Raise();
    }

    private void SetPiggyBank(SpinPiggyConfig? piggyBank)
    {
        PiggyBankConfig.NewFill = piggyBank?.NewFill ?? 0;
        PiggyBankConfig.Wasted = piggyBank?.Wasted ?? 0;
        if (piggyBank != null) PiggyBankConfig.FillAmount = piggyBank.TotalFill;
    }

    private void SetCoinBoosts(Boosts? boosts)
    {
        SpinCoinAmountBeforeChefBoost.Value = SpinCoinAmountBeforeBooster.Value = 0;
        BoosterConfigCoinCraze.CurrentStatus = false;
        foreach (var boost in boosts?.Coin ?? [])
        {
            if (boost.Trigger == BoostTrigger.ChefBoost) SpinCoinAmountBeforeChefBoost.Value = boost.Before;
            if (boost.Trigger != BoostTrigger.CoinCrazeBoost) continue;
            SpinCoinAmountBeforeBooster.Value = boost.Before;
            BoosterConfigCoinCraze.CurrentStatus = true;
        }
    }
}
