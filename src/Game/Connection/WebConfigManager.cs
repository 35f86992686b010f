using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Shop;
using Bistro.Wire;

namespace Bistro.Game.Connection;

/// <summary>
/// Requests everything that the server sets for this player, and gives each section to its feature, in the order of InitStep. After a new
/// level or a new day it does so again, because much changes then.
/// </summary>
public sealed class WebConfigManager : HttpClientBase
{
    private const string InitApiPath = "init";
    private const int InitApiVersion = 5;

    /// <summary>Seconds for which the player must be idle before data is requested, and until a failed request is repeated.</summary>
    private const float SecondsOfCalm = 0.3f, SecondsAfterFailure = 60;

    public PlayerStateHandler PlayerStateHandler = null!;
    public ShopConfigReader ShopConfigReader = null!;
    public IdleScreen IdleScreen = null!;
    public BoolVariable IsRefreshDue = null!;
    public IntVariable BetMultiplier = null!;
    public GameEvent ResponseInitialConfig = null!, CheckEndedEventsPendingRewards = null!;

    private Routine? waiting;

    /// <summary>Whether the player must wait for the next reply, as he was busy when the last one came. Never twice in a row.</summary>
    private bool mustPlayerWait;

    /// <summary>Whether the server's data may be read now. Mini-games and the main tutorial go on with the data from their start.</summary>
    private bool IsAtRest => IdleScreen.IsAtRest && !PlayerStateHandler.IgnoresStates;

    private bool IsCalm => IdleScreen.IsFree && !PlayerStateHandler.IgnoresStates;

    protected override void Awake() => IsRefreshDue.Value = false;

    protected override void Start() => RequestInitialConfig();

    public void RequestInitialConfig() => SendGetRequest(InitApiPath, InitApiVersion, isSequential: true,
        reply => TakeEssential<InitV5Dto>(reply, ResponseHandlerInitialConfig));

    /// <summary>Requests all data of the features after a new level. The animation of the new level goes on meanwhile.</summary>
    [Hears("StartLevelUpPendingRewardsQueue")]
    public void RequestAllConfigs()
    {
        // This reply also contains the new day.
        IsRefreshDue.Value = false;
        RequestAllConfigs(mayRead: () => IsAtRest, isSequential: false);
    }

    /// <summary>
    /// Requests all data after a new day or the tutorial, as soon as the player is idle. If he is busy again when the reply arrives, it is
    /// requested once more, and then he has to wait for it.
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

    /// <summary>Requests the data again later, as the server has refused or its reply made no sense. The old data stays in use.</summary>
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

    /// <summary>Reads the new data. If the player is busy or a newer state has arrived, the data is requested again.</summary>
    private void Refresh(InitV5Dto init, Func<bool> mayRead)
    {
        LockStateController.Unlock(this);
        if (!mayRead() || PlayerStateHandler.IsOvertaken(init.State))
        {
            PlayerStateHandler.Apply(init.State);
            // From now on the server uses these prices.
            ShopConfigReader.ParseCoinShopConfig(init.Config.CoinShop);
            mustPlayerWait = !mustPlayerWait;
            RefreshWhenCalm();
            return;
        }
        EndRefresh();
        // The server only knows the bet of the last spin.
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
