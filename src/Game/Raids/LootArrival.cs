using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Slot;
using Bistro.Game.Ui;

namespace Bistro.Game.Raids;

/// <summary>
/// What a raid has won is seen to arrive: when the clouds are open the sum stands over the reels, and its coins fly to the counter.
/// The counter has run behind the clouds, so it goes back for as long.
/// </summary>
public sealed class LootArrival : Component
{
    private const int CoinCount = 14;

    /// <summary>The counter's own run is over then, and the bar still out of sight.</summary>
    private const float CounterGoesBackAt = 0.41f;

    /// <summary>The first coin lands when the sum has been read.</summary>
    private const float PopSeconds = 0.3f, StandSeconds = 0.55f, LeaveSeconds = 0.3f;
    private static readonly Vector2 OverReels = new(0, -190);

    public TransitionStateMachine TransitionStateMachine = null!;
    public LongVariable PlayerCoin = null!, LandedCoinAmount = null!;
    public GameObjectLocator CoinTarget = null!;
    public GameEvent LootOnItsWay = null!, SpecialTriggerCoinParticle = null!;
    public AudioSourceHolder AudioSourceHolder = null!;
    public AudioClip CoinBurst = null!, CoinLand = null!;

    private readonly Title sum = new() { Name = "Loot", Size = new(560, 120), FontSize = 84, Position = OverReels, IsActive = false };
    private RewardFlight flight = null!;
    private long loot;

    [Hears("SceneTransitionReturnFromSide")]
    public void HoldBack()
    {
        if (!TransitionStateMachine.IsTransitionEnemySceneExit) return;
        bool isHeist = TransitionStateMachine.TransitionTypeIndex == TransitionType.EnemySceneExitTransitionHeist;
        loot = new RaidAmounts(Game, isHeist ? PanelType.Heist : PanelType.Sabotage).FinalTotal.Value;
        if (loot <= 0) return;
        Invoke(() =>
        {
            LandedCoinAmount.Value = Math.Max(0, PlayerCoin.Value - loot);
            LootOnItsWay.Raise();
        }, CounterGoesBackAt);
    }

    [Hears("CurtainExitTransitionAnimationEnd")]
    public void Bring()
    {
        if (loot <= 0) return;
        (sum.Value, sum.IsActive, sum.Scale, sum.Alpha) = ($"+{loot.ToPrice()}", true, Vector2.Zero, 1);
        loot = 0;
        sum.KillTweens();
        sum.NewSequence()
            .Insert(0, sum.ScaleTo(1, PopSeconds).Ease(Ease.OutBack))
            .Insert(PopSeconds + StandSeconds, sum.MoveTo(OverReels - new Vector2(0, 90), LeaveSeconds).Ease(Ease.InQuad))
            .Insert(PopSeconds + StandSeconds, sum.FadeTo(0, LeaveSeconds))
            .AppendCall(() => (sum.IsActive, sum.Position) = (false, OverReels));
        flight.Send(CoinCount, [sum.CanvasPosition]);
        AudioSourceHolder.PlaySFXVaried(CoinBurst);
    }

    protected override void Layout()
    {
        (Object.RelativeSize, Object.Layer) = (Vector2.One, Layers.Flights);
        flight = new()
        {
            Views = CoinBurstAnimationController.TurningCoin, Target = CoinTarget, LandingSound = CoinLand, Landed = Count,
        };
        Object.Children.Add(flight, sum);
    }

    private void Count(int coin)
    {
        if (coin == 0) SpecialTriggerCoinParticle.Raise();
    }
}
