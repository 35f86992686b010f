using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Slot;
using Bistro.Game.Ui;

namespace Bistro.Game.Raids;

/// <summary>
/// Shows the coins that a raid has won after the player's return: their sum stands over the reels, then they fly to the coin counter, which
/// leaves them out until then.
/// </summary>
public sealed class LootArrival : Component
{
    private const int CoinCount = 14;

    /// <summary>How many seconds the sum of the won coins grows, stands and fades. The first coin lands when it has been read.</summary>
    private const float PopSeconds = 0.3f, StandSeconds = 0.55f, LeaveSeconds = 0.3f;

    /// <summary>The place of the sum of the won coins, above the points that the raid has won for an event.</summary>
    private static readonly Vector2 OverReels = new(0, -310);

    public TransitionStateMachine TransitionStateMachine = null!;
    public LongVariable PlayerCoin = null!, LandedCoinAmount = null!;
    public GameObjectLocator CoinTarget = null!;

    /// <summary>
    /// Whether a raid's coins may still arrive: from the raid's start until the first one lands, or a return without any.
    /// </summary>
    public BoolVariable IsLootOnItsWay = null!;
    public GameEvent LootLanding = null!, UpdateTopBarCoin = null!;
    public AudioSourceHolder AudioSourceHolder = null!;
    public AudioClip CoinBurst = null!, CoinLand = null!;

    private readonly Title sum = new() { Name = "Loot", Size = new(560, 120), FontSize = 84, Position = OverReels, IsActive = false };
    private RewardFlight flight = null!;
    private long loot, amountInTheAir;

    [Hears(nameof(TransitionType.EnemySceneTransitionHeist) + "Covered")]
    [Hears(nameof(TransitionType.EnemySceneTransitionSabotage) + "Covered")]
    public void HoldBack() => IsLootOnItsWay.Value = true;

    [Hears("SceneTransitionReturnFromSide")]
    public void Weigh()
    {
        if (!TransitionStateMachine.IsTransitionEnemySceneExit) return;
        bool isHeist = TransitionStateMachine.TransitionTypeIndex == TransitionType.EnemySceneExitTransitionHeist;
        loot = new RaidAmounts(Game, isHeist ? PanelType.Heist : PanelType.Sabotage).FinalTotal.Value;
        if (loot > 0) return;
        IsLootOnItsWay.Value = false;
        UpdateTopBarCoin.Raise();
    }

    [Hears("CurtainExitTransitionAnimationEnd")]
    public void Bring()
    {
        if (loot <= 0) return;
        (sum.Value, sum.IsActive, sum.Scale, sum.Alpha) = ($"+{loot.ToPrice()}", true, Vector2.Zero, 1);
        (loot, amountInTheAir) = (0, PlayerCoin.Value);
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
        if (coin > 0) return;
        (LandedCoinAmount.Value, IsLootOnItsWay.Value) = (amountInTheAir, false);
        LootLanding.Raise();
    }
}
