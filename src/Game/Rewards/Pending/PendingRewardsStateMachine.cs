using Bistro.Engine;
using Bistro.Game.Cards;
using Bistro.Game.Framework;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.Rewards;

/// <summary>The steps in which won rewards are collected, such as flying tokens, opening chests or starting a mini-game.</summary>
[Flags]
public enum RewardSteps
{
    None = 0,
    Collect = 1 << 0,
    RewardParticles = 1 << 1,
    StarParticles = 1 << 2,
    Chest = 1 << 3,
    CardOpening = 1 << 4,
    ChefSkin = 1 << 5,
    CardPopup = 1 << 6,
    JokerPopup = 1 << 7,
    RestaurantConfig = 1 << 8,
    VillageMania = 1 << 9,
    UltraAttack = 1 << 10,
    CoinCraze = 1 << 11,
    CoinCrazeAnimation = 1 << 12,
    CardsBoom = 1 << 13,
    BetBlast = 1 << 14,
    ShellGame = 1 << 15,
    EagleGame = 1 << 16,
    Merchant = 1 << 17,

    /// <summary>The two mini-games that begin with a start card. Only one of them can show its card at a time.</summary>
    StartCards = ShellGame | EagleGame,

    /// <summary>The steps in which the player leaves for something else, where he can win more rewards.</summary>
    Excursions = StartCards | Merchant,
}

/// <summary>
/// Collects a batch of rewards after the player's tap. Tokens fly, chests open, popups show what is new, boosters start, and mini-games
/// begin. Each step raises an event and waits for the answer. A step is left out if nobody hears its event.
/// </summary>
public sealed partial class PendingRewardsStateMachine : Asset
{
    public PendingRewards PlayerPendingRewards = null!, PlayerPendingRewardsToBeCollected = null!;
    public ChestRewards PendingChestRewards = null!;
    public CardRewards PendingCardRewardsToBeCollected = null!;
    public PendingMerchantRewards PendingMerchantRewards = null!;
    public IntVariable TriggeredPendingRewardAnimationType = null!, ParticleCountToAnimate = null!, SelectedSkinId = null!;
    public StringVariable SelectedCardId = null!, ID_Popup_Merchant = null!;
    public StringArrayVariable PendingRewardTypeListToPlayAnimation = null!;
    public BoolVariable PendingRewardsShouldDisplayJokerPopup = null!;
    public IDToInstantiatorDictionary IDToInstantiatorDictionary = null!;
    public PopupOpener PopupOpener = null!;

    public GameEvent RequestCollectPendingRewardsAllSelectedIds = null!, PlayRewardParticleAnimationOnPendingRewardsCollected = null!;
    public GameEvent PlayStarParticleAnimation = null!, RequestChestAsPendingReward = null!, StartCardOpeningPhase = null!;
    public GameEvent DisplayChefSkinWonPanel = null!, DisplayCollectibleCardWon = null!, DisplayCollectibleCardsJokerWon = null!;
    public GameEvent RequestRestaurantConfig = null!, RequestBoosterConfig = null!, TurnOffAutoSpin = null!;
    public GameEvent StartAnimationCoinCraze = null!;
    public GameEvent RequestShellGameAsPendingReward = null!, RequestEagleGameAsPendingReward = null!;
    public GameEvent RequestPendingRewardsForShellGame = null!, RequestPendingRewardsForEagleGame = null!;
    public GameEvent RequestPendingRewardsForMerchant = null!, CheckCollectibleCardDeckCompletePendingReward = null!;

    /// <summary>Raised when rewards that were collected together have all been handled.</summary>
    public GameEvent RewardBatchEnded = null!;
    public GameEvent NoPendingRewardsToCollectEvent = null!;

    private static readonly Dictionary<string, RewardSteps> StepsByName = new()
    {
        ["skin"] = RewardSteps.ChefSkin, ["card"] = RewardSteps.CardPopup, ["joker"] = RewardSteps.JokerPopup,
        ["village_mania"] = RewardSteps.VillageMania, ["ultra_attack"] = RewardSteps.UltraAttack, ["coin_craze"] = RewardSteps.CoinCraze,
        ["cards_boom"] = RewardSteps.CardsBoom, ["bet_blast"] = RewardSteps.BetBlast, ["shell_game"] = RewardSteps.ShellGame,
        ["eagle_game"] = RewardSteps.EagleGame, ["merchant"] = RewardSteps.Merchant,
    };

    /// <summary>The batches of rewards that wait, because the player has won something in a mini-game that is collected first.</summary>
    private readonly Stack<InterruptedBatch> interrupted = new();
    private int newCardStarAnimationParticleCount;
    private string offeredChests = "";

    public RewardSteps Due { get; private set; }
    public RewardSteps Awaited { get; private set; }

    /// <summary>The trigger of the rewards that are being collected, as a number.</summary>
    public int CurrentRewardType { get; set; }

    private PendingRewards Batch => PlayerPendingRewardsToBeCollected;

    /// <summary>Whether rewards are still being collected in a way that other popups must wait for, such as an opening chest.</summary>
    public bool IsAnyPendingRemaining() => ((Due | Awaited) & (RewardSteps.Collect | RewardSteps.RewardParticles | RewardSteps.Chest
        | RewardSteps.ShellGame | RewardSteps.EagleGame)) != 0;

    public void StartPendingRewardsCollection()
    {
        isShowing = false;
        if (Batch.List.Count == 0)
        {
            EndBatch();
            NoPendingRewardsToCollectEvent.Raise();
            return;
        }
        Due = FindSteps();
        Awaited = RewardSteps.None;
        offeredChests = "";
        Evaluate();
    }

    /// <summary>Prepares to collect rewards that the server doesn't know. They fly when ResponseCollectPendingRewards is raised.</summary>
    public void AwaitLocalCollection(Trigger trigger)
    {
        CurrentRewardType = TriggeredPendingRewardAnimationType.Value = (int)trigger;
        (Due, Awaited) = (RewardSteps.RewardParticles, RewardSteps.Collect);
    }

    /// <summary>Starts the next step of collecting rewards, such as opening a chest. If none is left, the batch of rewards ends.</summary>
    public void Evaluate()
    {
        CurrentRewardType = TriggeredPendingRewardAnimationType.Value;
        if (Awaited != RewardSteps.None || StartNextStep()) return;
        if (interrupted.Count > 0 || !PlayerPendingRewards.Has(Trigger.CardDeckComplete))
        {
            EndBatch();
            return;
        }
        // The prize for a completed deck comes at once, as the next batch.
        Batch.List.Clear();
        CheckCollectibleCardDeckCompletePendingReward.Raise();
    }

    /// <summary>Ends these steps of collecting rewards and starts the next. Ignores steps that aren't running.</summary>
    public void Received(RewardSteps steps)
    {
        EndExcursionsOfInterrupted(steps);
        if (!Close(steps)) return;
        if (steps is RewardSteps.RewardParticles or RewardSteps.StarParticles)
            Batch.RemoveItems(static item => RewardRules.IsCurrency(item.Name)
                && item.Name is not ("wheel_token" or "egypt_key" or "diamond"));
        Evaluate();
    }

    /// <summary>Asks the server which boosters run, after a won booster has changed the restaurant's prices.</summary>
    public void ReceivedResponseRestaurantConfig()
    {
        if (Close(RewardSteps.RestaurantConfig) && !Ask(RewardSteps.VillageMania, RequestBoosterConfig)) Evaluate();
    }

    public void ReceivedResponseBoosterConfig()
    {
        if (!Close(RewardSteps.CoinCraze))
            Received(RewardSteps.VillageMania | RewardSteps.UltraAttack | RewardSteps.CardsBoom | RewardSteps.BetBlast);
        else if (!Ask(RewardSteps.CoinCrazeAnimation, StartAnimationCoinCraze)) Evaluate();
    }

    public void ReceivedShellGameEnd() =>
        ReturnFrom(RewardSteps.ShellGame, "shell_game", Trigger.ShellGameReward, RequestPendingRewardsForShellGame);

    public void ReceivedEagleGameEnd() =>
        ReturnFrom(RewardSteps.EagleGame, "eagle_game", Trigger.EagleGameReward, RequestPendingRewardsForEagleGame);

    public void ReceivedOnClosedMerchantPopup() =>
        ReturnFrom(RewardSteps.Merchant, "merchant", Trigger.Merchant, RequestPendingRewardsForMerchant);

    /// <summary>Makes a star fly for each new card that was just won.</summary>
    public void CheckIfThereIsStarAnimationToPlayForNewCards()
    {
        newCardStarAnimationParticleCount = PendingCardRewardsToBeCollected.CardRewardsList.Count(static card => card.IsNew);
        if (newCardStarAnimationParticleCount > 0) Due |= RewardSteps.StarParticles;
    }

    /// <summary>
    /// Opens chests that were still closed when the program ended, and opens the merchant's popup if he was there. At the end,
    /// RewardBatchEnded is raised.
    /// </summary>
    public void CheckIsThereAnyRemainingUncollectedPendingChestReward() => WhenFree(() =>
    {
        offeredChests = "";
        if (PendingMerchantRewards.Elements.Count > 0) Due |= RewardSteps.Merchant;
        Evaluate();
    });

    private RewardSteps FindSteps()
    {
        var steps = RewardSteps.Collect;
        var flying = PendingRewardTypeListToPlayAnimation.Value;
        foreach (var item in Batch.Items)
        {
            steps |= StepsByName.GetValueOrDefault(item.Name ?? "");
            if (item.Name == "card") SelectedCardId.Value = CardId.FromRewardValue(item.Value).Name;
            if (!RewardRules.IsCurrency(item.Name)) continue;
            steps |= RewardSteps.RewardParticles;
            if (!flying.Contains(item.Name!)) flying.Add(item.Name!);
        }
        return steps;
    }

    private bool StartNextStep() =>
        Start(RewardSteps.Collect, RequestCollectPendingRewardsAllSelectedIds)
        || Start(RewardSteps.RewardParticles, PlayRewardParticleAnimationOnPendingRewardsCollected)
        || StartStars()
        || StartChests()
        || Start(RewardSteps.CardOpening, StartCardOpeningPhase)
        || StartOutfit()
        || Start(RewardSteps.CardPopup, DisplayCollectibleCardWon)
        || Start(RewardSteps.JokerPopup, DisplayCollectibleCardsJokerWon)
        || StartJokerFromChest()
        || (Take(RewardSteps.VillageMania) && Ask(RewardSteps.RestaurantConfig, RequestRestaurantConfig))
        || StartSlotBooster(RewardSteps.UltraAttack)
        || StartSlotBooster(RewardSteps.CoinCraze)
        || Start(RewardSteps.CardsBoom, RequestBoosterConfig)
        || Start(RewardSteps.BetBlast, RequestBoosterConfig)
        || Start(RewardSteps.ShellGame, RequestShellGameAsPendingReward)
        || Start(RewardSteps.EagleGame, RequestEagleGameAsPendingReward)
        || StartMerchant();

    private bool StartStars()
    {
        if (!Take(RewardSteps.StarParticles)) return false;
        ParticleCountToAnimate.Value = newCardStarAnimationParticleCount;
        return Ask(RewardSteps.StarParticles, PlayStarParticleAnimation);
    }

    /// <summary>
    /// Starts to open all chests that wait. Returns false if there are none, or if the same chests have just failed to open.
    /// </summary>
    private bool StartChests()
    {
        string waiting = string.Join(' ', PendingChestRewards.ChestRewardsList.Keys);
        if (waiting == "" || waiting == offeredChests) return false;
        offeredChests = waiting;
        return Ask(RewardSteps.Chest, RequestChestAsPendingReward);
    }

    /// <summary>Shows the next new outfit in a popup. Returns false if there is none.</summary>
    private bool StartOutfit()
    {
        if ((Due & RewardSteps.ChefSkin) == 0) return false;
        if (Batch.Items.FirstOrDefault(static item => item.Name == "skin") is not { } outfit) return !Take(RewardSteps.ChefSkin);
        SelectedSkinId.Value = (int)outfit.Value;
        Batch.RemoveItems(item => item == outfit);
        return Ask(RewardSteps.ChefSkin, DisplayChefSkinWonPanel);
    }

    private bool StartJokerFromChest()
    {
        if (!PendingRewardsShouldDisplayJokerPopup.Value) return false;
        PendingRewardsShouldDisplayJokerPopup.Value = false;
        return Ask(RewardSteps.JokerPopup, DisplayCollectibleCardsJokerWon);
    }

    /// <summary>Starts a booster that changes spins, and stops automatic spins for it. Returns false if no booster was won.</summary>
    private bool StartSlotBooster(RewardSteps step)
    {
        if (!Take(step)) return false;
        TurnOffAutoSpin.Raise();
        return Ask(step, RequestBoosterConfig);
    }

    private bool StartMerchant()
    {
        if (!Take(RewardSteps.Merchant) || !IDToInstantiatorDictionary.Elements.ContainsKey(ID_Popup_Merchant)) return false;
        Awaited |= RewardSteps.Merchant;
        PopupOpener.Open(ID_Popup_Merchant);
        return true;
    }

    private bool Start(RewardSteps step, GameEvent request) => Take(step) && Ask(step, request);

    private bool Take(RewardSteps step)
    {
        bool isDue = (Due & step) != 0;
        Due &= ~step;
        return isDue;
    }

    /// <summary>Raises the event that starts a step of collecting rewards. False if nobody hears the event.</summary>
    private bool Ask(RewardSteps step, GameEvent request)
    {
        if (request.EventListeners.Count == 0) return false;
        if ((step & RewardSteps.StartCards) != 0) AskAgainForInterrupted();
        Awaited |= step;
        request.Raise();
        return true;
    }

    private bool Close(RewardSteps steps)
    {
        bool wasAwaited = (Awaited & steps) != 0;
        Awaited &= ~steps;
        return wasAwaited;
    }

    /// <summary>Goes on with the rewards when the player returns from a mini-game or the merchant. What he won there comes first.</summary>
    private void ReturnFrom(RewardSteps step, string rewardName, Trigger trigger, GameEvent requestWinnings)
    {
        EndExcursionsOfInterrupted(step);
        WhenFree(() =>
        {
            bool hasWinnings = PlayerPendingRewards.Has(trigger);
            if (!Close(step) && !hasWinnings) return;
            TakeOff(step, rewardName);
            if (!hasWinnings)
            {
                Evaluate();
                return;
            }
            Interrupt();
            requestWinnings.Raise();
        });
    }

    /// <summary>Removes the mini-game that was just played, or the merchant, from the rewards that are still to be collected.</summary>
    private void TakeOff(RewardSteps step, string rewardName)
    {
        bool isGame = (step & RewardSteps.StartCards) != 0;
        var played = Batch.Items.LastOrDefault(item => item.Name == rewardName);
        Batch.RemoveItems(item => isGame ? item == played : item.Name == rewardName);
        if (Batch.Items.Any(item => item.Name == rewardName)) Due |= step;
    }

    /// <summary>Notes, for rewards that wait, that the player has come back from a mini-game or the merchant.</summary>
    private void EndExcursionsOfInterrupted(RewardSteps steps)
    {
        foreach (var batch in interrupted) batch.Awaited &= ~(steps & RewardSteps.Excursions);
    }

    /// <summary>Lets waiting rewards show the start card of their mini-game again later, as another card takes its place now.</summary>
    private void AskAgainForInterrupted()
    {
        foreach (var batch in interrupted)
        {
            batch.Due |= batch.Awaited & RewardSteps.StartCards;
            batch.Awaited &= ~RewardSteps.StartCards;
        }
    }

    private void Interrupt()
    {
        interrupted.Push(new([.. Batch.List], TriggeredPendingRewardAnimationType.Value) { Due = Due, Awaited = Awaited });
        Due = Awaited = RewardSteps.None;
        Batch.List.Clear();
    }

    private void EndBatch()
    {
        Batch.List.Clear();
        if (interrupted.TryPop(out var outer))
        {
            Batch.Set(outer.Bundles);
            TriggeredPendingRewardAnimationType.Value = outer.Trigger;
            Due = outer.Due;
            Awaited = outer.Awaited;
            // A batch goes on only when the player is back. Then one end event counts for both batches.
            if (Awaited == RewardSteps.None)
            {
                Evaluate();
                return;
            }
        }
        RewardBatchEnded.Raise();
        RunWhatWaited();
    }

    private sealed record InterruptedBatch(RewardData[] Bundles, int Trigger)
    {
        public RewardSteps Due { get; set; }
        public RewardSteps Awaited { get; set; }
    }
}
