using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Shop;
using Bistro.Wire;

namespace Bistro.Game.Connection;

/// <summary>
/// Fetches all that the server sets for this player and hands each section to the feature it belongs to, in the order of InitStep.
/// A new level and a new day change much of it at once, so it comes anew: what the game shows is what it would show after a start.
/// </summary>
public sealed class WebConfigManager : HttpClientBase
{
    private const string InitApiPath = "init";
    private const int InitApiVersion = 5;

    /// <summary>A raid or a prize that is about to begin has begun by then.</summary>
    private const float SecondsOfCalm = 0.3f, SecondsAfterFailure = 60;

    public PlayerStateHandler PlayerStateHandler = null!;
    public ShopConfigReader ShopConfigReader = null!;
    public IdleScreen IdleScreen = null!;
    public BoolVariable IsRefreshDue = null!;
    public IntVariable BetMultiplier = null!;
    public GameEvent ResponseInitialConfig = null!, CheckEndedEventsPendingRewards = null!;

    private Routine? waiting;

    /// <summary>He went on before the last reply was here. Never twice in a row, so that he can always play.</summary>
    private bool mustPlayerWait;

    /// <summary>A mini-game and the first play go on with what they began with.</summary>
    private bool IsAtRest => IdleScreen.IsAtRest && !PlayerStateHandler.IgnoresStates;

    private bool IsCalm => IdleScreen.IsFree && !PlayerStateHandler.IgnoresStates;

    protected override void Awake() => IsRefreshDue.Value = false;

    protected override void Start() => RequestInitialConfig();

    public void RequestInitialConfig() => SendGetRequest(InitApiPath, InitApiVersion, isSequential: true,
        reply => TakeEssential<InitV5Dto>(reply, ResponseHandlerInitialConfig));

    /// <summary>The ceremony of the new level goes on meanwhile, and finds there what the level has brought.</summary>
    [Hears("StartLevelUpPendingRewardsQueue")]
    public void RequestAllConfigs()
    {
        // Its reply brings the new day too.
        IsRefreshDue.Value = false;
        RequestAllConfigs(mayRead: () => IsAtRest, isSequential: false);
    }

    /// <summary>
    /// A new day waits until the player is between two things, and is asked for again if its reply finds him busy.
    /// On a slow line that could go on for ever, so then he waits for the next one.
    /// The first play has led to a new level, but its own ceremony is over.
    /// </summary>
    [Hears("DayEnded"), Hears("TutorialCompleted")]
    public void RefreshWhenCalm()
    {
        IsRefreshDue.Value = true;
        if (waiting is not { IsRunning: true }) waiting = StartRoutine(AskWhenCalm());
    }

    private IEnumerator<Wait> AskWhenCalm()
    {
        for (float calm = 0; calm < SecondsOfCalm; calm = IsCalm ? calm + Game.Time.Delta : 0) yield return Wait.Frame;
        if (!IsRefreshDue.Value) yield break;
        if (mustPlayerWait) LockStateController.Lock(this, LockTypes.WebRequest, requestWaitingCircle: true);
        RequestAllConfigs(mayRead: mustPlayerWait ? () => IsAtRest : () => IsCalm, isSequential: mustPlayerWait);
    }

    private void RequestAllConfigs(Func<bool> mayRead, bool isSequential) =>
        SendGetRequest(InitApiPath, InitApiVersion, isSequential,
            reply =>
            {
                if (reply.IsSuccess) this.RunBeside(reply.Read<InitV5Dto>, init => Refresh(init, mayRead), failed: RefreshLater);
                else RefreshLater();
            }, isDispensable: true);

    /// <summary>The server has said no, or something without sense. The player goes on with yesterday's events meanwhile.</summary>
    private void RefreshLater()
    {
        EndRefresh();
        Invoke(RefreshWhenCalm, SecondsAfterFailure);
    }

    private void EndRefresh()
    {
        IsRefreshDue.Value = mustPlayerWait = false;
        LockStateController.Unlock(this);
    }

    /// <summary>What was written before the player's last spin, or comes in the middle of the next, is asked for once more.</summary>
    private void Refresh(InitV5Dto init, Func<bool> mayRead)
    {
        LockStateController.Unlock(this);
        if (!mayRead() || PlayerStateHandler.IsOvertaken(init.State))
        {
            PlayerStateHandler.Apply(init.State);
            // From now on the server charges what it has told here.
            ShopConfigReader.ParseCoinShopConfig(init.Config.CoinShop);
            mustPlayerWait = !mustPlayerWait;
            RefreshWhenCalm();
            return;
        }
        EndRefresh();
        // The server knows the bet of the last spin only.
        int bet = BetMultiplier.Value;
        Features.Of(Game).Read(init);
        BetMultiplier.Value = bet;
        ResponseInitialConfig.Raise();
        CheckEndedEventsPendingRewards.Raise();
    }

    private void ResponseHandlerInitialConfig(InitV5Dto init)
    {
        Features.Of(Game).Read(init);
        ResponseInitialConfig.Raise();
    }
}
