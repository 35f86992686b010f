using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.Rewards;

/// <summary>
/// Lets tokens of won rewards fly to their counters, and raises an event when they are there. It changes no amounts, and the number of
/// tokens has nothing to do with the amount.
/// </summary>
public sealed partial class RewardParticleHandler : Component
{
    /// <summary>The layer of the flights. It is above the popups, because many rewards are collected in one.</summary>
    private const int FlightLayer = Layers.Popups + 6;
    private const float SmallTokenScale = 0.6f;

    public RewardFlights RewardFlights = null!;
    public RewardLooks RewardLooks = null!;
    public LockStateController LockStateController = null!;
    public StringArrayVariable PendingRewardTypeListToPlayAnimation = null!;
    public IntVariable TriggeredPendingRewardAnimationType = null!;
    public GameObjectLocator ChefExpPopupTarget = null!, ChefFoodPopupTarget = null!;
    public BoolVariable AreRewardsFlying = null!;
    public GameEvent AnimationEndPendingRewardParticles = null!, AnimationEndEnergyOutcome = null!;
    public GameEvent AnimationEndChefScreenExpParticle = null!, AnimationEndChefScreenFoodParticle = null!;
    public GameEvent SpecialTriggerChefScreenExpParticle = null!;

    private readonly TokenFlights tokens = new();

    /// <summary>How many flights are under way. The player can't tap anything until the last one has ended.</summary>
    private int flightsInTheAir;

    /// <summary>Whether a reward's tokens appear beside their counter, instead of crossing the screen. Those of mini-games do.</summary>
    public static bool UseNewAnimation(string rewardType) =>
        rewardType is "wheel_token" or "egypt_key" or "trident" or "trail_item" or "arcade_token";

    [Hears("PlayRewardParticleAnimationOnPendingRewardsCollected")]
    public void PlayPendingRewardParticleAnimation() => PlayPendingRewardParticleAnimation(PendingRewardTypeListToPlayAnimation.Value);

    public void PlayPendingRewardParticleAnimation(Wire.RewardData bundle) =>
        PlayPendingRewardParticleAnimation(bundle.ContainedRewards.ConvertAll(static item => item.Name ?? ""));

    /// <summary>Flies small pictures of these rewards (tokens), each in its own direction. If nothing flies, it ends at once.</summary>
    public void PlayPendingRewardParticleAnimation(List<string> names)
    {
        BeginFlight();
        for (int i = 0; i < names.Count; i++)
            if (RewardFlights.Targets.ContainsKey(names[i])) FlyPendingReward(names[i], i * (360 / names.Count), 360 / names.Count);
        EndOfParticleAnimations();
    }

    public void PlayEnergyAnimation() => FlyOutcome("energy", count: 6, scale: 1);

    public void PlayCoinAnimation() => FlyOutcome("coin", count: 15, scale: 0.6f);

    [Hears("PlayChefScreenExpParticleAnimation")]
    public void PlayChefScreenExpParticleAnimation() => FlyToChef("chef_exp", ChefExpPopupTarget, AnimationEndChefScreenExpParticle,
        RewardFlights.StringAnimationDataHolder["chef_exp"] with
        {
            SpecialTriggerEvent = SpecialTriggerChefScreenExpParticle,
            ParticleIndexToTriggerSpecialEvent = 5,
        });

    [Hears("PlayChefScreenFreeFoodParticleAnimation")]
    public void PlayChefScreenFreeFoodParticleAnimation() => FlyFood("Free");

    [Hears("PlayChefScreenWalletFoodParticleAnimation")]
    public void PlayChefScreenWalletFoodParticleAnimation() => FlyFood("Food");

    /// <summary>Flies small pictures of a reward from a point of the canvas through the middle of the screen to the target.</summary>
    public void StartParticleAnimationWithStartAndEndPoint(
        ParticleHandler flight, Vector2 start, SceneObject? target, GameEvent? end = null) =>
        Follow(tokens.FlyFromTo(flight, start, target), end);

    /// <summary>Flies small pictures of a reward, which first gather around a point of the canvas.</summary>
    public void StartParticleAnimationCustom(ParticleHandler flight, Vector2 start, SceneObject? target, GameEvent? end = null) =>
        Follow(tokens.FlyCustom(flight, start, target), end);

    protected override void Layout()
    {
        (Object.RelativeSize, Object.Layer) = (Vector2.One, FlightLayer);
        Object.Children.Add(tokens);
    }

    private void FlyPendingReward(string name, int firstAngle, int slice)
    {
        var target = RewardFlights.RewardTriggerToGameObjectLocatorDictionary
            .TryGetValue(TriggeredPendingRewardAnimationType.Value, out var locator)
            ? RewardFlights.Shown(locator)
            : RewardFlights.TargetOf(name);
        var flight = RewardFlights.StringAnimationDataHolder[name] with { MinAngle = firstAngle, MaxAngle = firstAngle + slice };
        if (name == "trail_item") flight = flight with { Views = [RewardPictures.Of(name, RewardLooks.TrailItemSkin)] };
        if (UseNewAnimation(name)) StartParticleAnimationCustom(BesideItsCounter(flight), TokenFlights.PlaceOf(target), target);
        else StartParticleAnimationWithStartAndEndPoint(flight, TokenFlights.Middle, target);
    }

    private static ParticleHandler BesideItsCounter(ParticleHandler flight) => flight with
    {
        ParticleScale = flight.ParticleScale * SmallTokenScale,
        ScaleDownValue = flight.ScaleDownValue * SmallTokenScale,
        ParticleAppearDuration = 0.1f,
        ParticleAppearDelay = 0.05f,
        RandomOffsetRange = 0.25f,
        StartOffset = new(-0.6f, 0.1f),
        HasExplosionAnimation = false,
    };

    private void FlyOutcome(string key, int count, float scale) => StartParticleAnimationWithStartAndEndPoint(
        RewardFlights.StringAnimationDataHolder[key] with
        {
            ParticleCount = count,
            ParticleScale = scale,
            HasTrailAnimation = false,
            ScaleDownValue = null,
        },
        TokenFlights.Middle, RewardFlights.TargetOf(key), AnimationEndEnergyOutcome);

    private void FlyFood(string skin) => FlyToChef("chef_food", ChefFoodPopupTarget, AnimationEndChefScreenFoodParticle,
        RewardFlights.StringAnimationDataHolder["chef_food"] with
        {
            Views = [RewardPictures.Of("chef_food", skin)],
            ParticleCount = 1,
            HasSound = false,
        });

    /// <summary>Flies small pictures of a reward from their counter to the chef.</summary>
    private void FlyToChef(string key, GameObjectLocator target, GameEvent end, ParticleHandler flight) =>
        StartParticleAnimationWithStartAndEndPoint(
            flight with { ParticleScale = 1, HasExplosionAnimation = false, HasFadeAwayAnimation = true, ScaleDownValue = null },
            TokenFlights.PlaceOf(RewardFlights.TargetOf(key)), target.ObjectHeld, end);

    private void Follow(Sequence flight, GameEvent? end)
    {
        BeginFlight();
        flight.AppendCall(() =>
        {
            EndOfParticleAnimations();
            end?.Raise();
        });
    }

    private void BeginFlight()
    {
        flightsInTheAir++;
        AreRewardsFlying.Value = true;
        LockStateController.Lock(this, LockTypes.Animation);
    }

    private void EndOfParticleAnimations()
    {
        if (--flightsInTheAir > 0) return;
        AreRewardsFlying.Value = false;
        PendingRewardTypeListToPlayAnimation.Value.Clear();
        LockStateController.Unlock(this);
        AnimationEndPendingRewardParticles.Raise();
    }
}
