/*
 * Registers what the game needs to show and collect rewards: the popup for pending rewards, the
 * objects of the main scene, and the flights that carry pictures to their counters. Declare does
 * all of this, and DeclareFlights ties each reward name to a target and a ParticleHandler. Later,
 * DisplayQueuedPendingRewards answers its event by fetching the registered popup by type and
 * showing it.
 */
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Slot;
using Bistro.Game.Ui;

namespace Bistro.Game.Rewards;

public sealed class RewardsFeature : Feature
{
    public PendingRewardsController PendingRewardsController = null!;
    public RewardCompletionPopups RewardCompletionPopups = null!;
    public RewardFlights RewardFlights = null!;
    public BoolVariable InitialPendingRewardsQueueActiveFlag = null!;
    public IDToInstantiatorDictionary IDToInstantiatorDictionary = null!;
    public GameEvent SpecialTriggerCoinParticle = null!, SpecialTriggerEnergyParticle = null!;

    /// <summary>Shows the reward popup. It isn't opened by the event OpenPanel, because that would stop automatic spins.</summary>
    [Hears("DisplayQueuedPendingRewardsEvent")]
    public void DisplayQueuedPendingRewards() => IDToInstantiatorDictionary.Get<PanelHandlerRewardPending>().ShowPanel();

    protected override void Declare()
    {
        InitialPendingRewardsQueueActiveFlag.Value = true;
        Popup<PanelHandlerRewardPending>("ID_Popup_RewardPending", "reward_pending");
        RewardCompletionPopups.Add<PanelHandlerTournamentMilestoneCompleted>(RewardDisplayType.WithTournamentMilestoneCompletionPopup);
        InMainScene<WebPendingRewardManager>();
        InMainScene<PendingRewardsQueueManager>();
        InMainScene(static () => new RewardParticleHandler());
        InMainScene(static () => new UIRewardContentPanel());
        DeclareFlights();
    }

    /// <summary>
    /// Every name that RewardRules.IsCurrency accepts has a flight here, so a new currency has to
    /// be added in both places.
    /// </summary>
    private void DeclareFlights()
    {
        // The with expression replaces the single picture "Coin" by the views of the turning coin,
        // and keeps the count, scales and speed that Burst has set.
        RewardFlights.Add("coin", "CoinTarget", Burst("Coin", count: 12, scale: 0.62f) with
        {
            Views = CoinBurstAnimationController.TurningCoin,
            SpecialTriggerEvent = SpecialTriggerCoinParticle,
        });
        RewardFlights.Add("energy", "EnergyTarget", Burst("Energy", 6, 0.85f) with { SpecialTriggerEvent = SpecialTriggerEnergyParticle });
        RewardFlights.Add("diamond", "DiamondTarget", Burst("Diamond", 7, 0.7f));
        // Both chef rewards fly to the same icon, except on the chef screen, where the entries for
        // that state below give each its own target.
        AddCurrency("chef_food", "ChefsIconTarget", 4, 0.8f);
        AddCurrency("chef_exp", "ChefsIconTarget", 6, 0.7f);
        AddCurrency("arcade_token", "ArcadeTokenTarget", 6, 1);
        AddCurrency("trail_item", "TrailItemTarget", 6, 1);
        AddCurrency("trident", "TridentTarget", 6, 1.1f);
        AddCurrency("wheel_token", "WheelTokenTarget", 6, 1);
        AddCurrency("egypt_key", "EgyptKeyTarget", 6, 1.1f);
        // These entries change only where a reward flies during one game state. They bring no
        // ParticleHandler of their own.
        RewardFlights.AddForState("energy", "GameStateTrailGame", "TopBarEnergyTarget");
        RewardFlights.AddForState("energy", "GameStateDailySpinWheel", "TopBarEnergyTarget");
        RewardFlights.AddForState("chef_food", "GameStateChefScreen", "ChefFoodTarget");
        RewardFlights.AddForState("chef_exp", "GameStateChefScreen", "ChefExpTarget");

        // These four don't come from Burst, so they set no count, scale or explosion and keep the
        // defaults of ParticleHandler for them.
        RewardFlights.Add("star", "StarTarget", new() { Views = ["Star"], HasTrailAnimation = true });
        RewardFlights.Add("live_event", "LiveEventTarget", new() { Views = ["Reel_Event"] });
        RewardFlights.Add("tournament", "TournamentTarget", new() { Views = [RewardPictures.Of("crown")] });
        RewardFlights.Add("team_tournament", "TeamTournamentTarget", new() { Views = ["TeamTournament01_Icon"] });
    }

    /// <summary>
    /// Looks up the picture by the reward's name, so the name must be one that RewardPictures
    /// knows.
    /// </summary>
    private void AddCurrency(string name, string target, int count, float scale) =>
        RewardFlights.Add(name, target, Burst(RewardPictures.Of(name), count, scale));

    /// <summary>
    /// ScaleDownValue is three quarters of the scale: 0.8 gives 0.6. Changing ParticleScale
    /// afterwards with a with expression would leave it as it was.
    /// </summary>
    private static ParticleHandler Burst(string picture, int count, float scale) => new()
    {
        Views = [picture], ParticleCount = count, ParticleScale = scale, ScaleDownValue = scale * 0.75f, AnimationSpeed = 1.3f,
        HasExplosionAnimation = true, HasTrailAnimation = true,
    };
}
