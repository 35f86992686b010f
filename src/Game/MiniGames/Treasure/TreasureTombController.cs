/*
 * Builds the tomb scene and times everything that happens around a chest. CreateScene adds the
 * relic bars and fills the locators that the reward popup and key flights aim at, and Begin brings
 * in the chests. Reveal then plays the animation for the picked chest's outcome, and most branches
 * finish with EndReveal. A won phase opens the reward popup instead, whose final event leads to
 * UpdateProgressBar and so to the next room or the end.
 */
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.MiniGames;

/// <summary>The scene of the treasure game, in a tomb.</summary>
public sealed class TreasureTombController()
    : PhaseGameController<TreasureTombShellObject>(PanelHandlerAreYouSureLogOut.TreasureTombFileName)
{
    /// <summary>
    /// Times in seconds from the start of a reveal: the contents show at about 0.87, leave the
    /// chest at 1.17 and land at 1.67. All follow from the opening animation, so a new duration
    /// moves them together.
    /// </summary>
    private const float ChestOpenAnimationDuration = 1.1665f, ShowsAt = 0.75f * ChestOpenAnimationDuration;
    private const float LeavesAt = ShowsAt + 0.3f, LandsAt = ShowsAt + 0.8f;
    private const int Waves = 3;

    public TreasureTombConfig TreasureTombConfig = null!;
    public TreasureTombAnalytics TreasureTombAnalytics = null!;
    public TreasureTombAudioManager TreasureTombAudioManager = null!;
    public DesignConfigTreasureTomb DesignConfigTreasureTomb = null!;
    public IntVariable PlayerEgyptKey = null!;
    public StringVariable ID_Popup_OutOfTreasureTomb = null!;
    public GameEvent TreasureTombSceneInitializeCompleted = null!, GoingFromCoreToTreasureTombScreenCovered = null!;
    public GameEvent RequestTreasureTombStep = null!, ResponseTreasureTombStep = null!, ShowTreasureTombInfoPopup = null!;
    public GameEvent ResponseTreasureTombConfig = null!;
    public GameEvent OnButtonClickedCloseTreasureTomb = null!, OpenTreasureTombRewardPopup = null!;
    public GameEvent TreasureTombSetBagCount = null!, TreasureTombSetBagAnimationBounce = null!;
    public GameObjectLocator GameObjectLocatorTreasureTombProgressBarIdol = null!, GameObjectLocatorTreasureTombBag = null!;
    public GameObjectLocator TargetEgyptKey = null!;

    private readonly TreasureTombSplashAnimationController splash = new();
    private readonly List<TreasureTombRewardBarController> rewardBarControllers = [];
    private readonly Particles idolParticle = Bursts.Sparkles(), keyParticle = Bursts.Sparkles();

    protected override PhaseGameConfig Config => TreasureTombConfig;
    protected override PhaseGameAnalytics Analytics => TreasureTombAnalytics;
    protected override DesignConfigPhaseGame Design => DesignConfigTreasureTomb;

    /// <summary>
    /// Built at the first read and then kept, because the fields it collects are still null while
    /// the object is constructed.
    /// </summary>
    protected override PhaseGameWiring Wiring => field ??= new(
        MiniGameIds.TreasureTomb, PlayerEgyptKey, ID_Popup_OutOfTreasureTomb, TreasureTombSceneInitializeCompleted,
        GoingFromCoreToTreasureTombScreenCovered, RequestTreasureTombStep, ResponseTreasureTombStep,
        ResponseTreasureTombConfig, ShowTreasureTombInfoPopup, OnButtonClickedCloseTreasureTomb);

    /// <summary>Whether analytics gets a report if the player leaves the treasure game early. It gets none if the event is over.</summary>
    protected override bool ReportsEarlyEnd => Config.IsAvailable;

    private TreasureTombAudioManager Audio => TreasureTombAudioManager;

    /// <summary>Shows the next room of the tomb when a found idol has reached the progress bar, or the end after the last idol.</summary>
    [Hears("TreasureTombIdolMovementDone")]
    public void UpdateProgressBar()
    {
        ProgressBar.UpdateProgressBar(AnimationSpeed);
        PlayIdolParticle();
        // After the last idol only the ending follows. Otherwise the old room is swapped at 0.9
        // seconds, between the start of the splash at 0.5 and its way out at 1, and the new chests
        // are laid out at 1.5.
        if (!Config.IsInGame) NewTimeline().Call(0.75, Complete);
        else
            NewTimeline()
                .Call(0.5, () => splash.PlaySplashInAnimation(AnimationSpeed))
                .Call(0.9, ShowPhasePrize).Call(0.9, SetRewardBars).Call(0.9, UpdateBagCount).Call(0.9, HideShells)
                .Call(1, () => splash.PlaySplashOutAnimation(AnimationSpeed))
                .Call(1.5, () => CreateShells(isPhaseCreate: true, OfferKeysIfNoneAreLeft))
                .Call(3.5, splash.DisableSplash);
    }

    public void PlayIdolParticle() => idolParticle.Restart();

    /// <summary>Offers to buy keys when the player taps the top prize, because he needs keys to reach it.</summary>
    public void OnButtonClickedGiftBox() => OnButtonClickedKeyButton();

    protected override void CreateScene()
    {
        base.CreateScene();
        UIInventory_GiftBox.Clicked = OnButtonClickedGiftBox;
        foreach (var (i, name) in TreasureTombConfig.CollectibleNames.Index())
        {
            // Centres the middle bar: the three indexes give x positions of -208, 0 and 208.
            rewardBarControllers.Add(new(name, UIInventory) { Object = { Position = new((i - 1) * 208, -282) } });
            // Reads the bar just added by its index, which is right only if the list was empty
            // before the loop.
            Object.Children.Add(rewardBarControllers[i]);
        }
        Scenery.Children.Add(Flame(-262), Flame(262));
        ProgressBar.Icon.Children.Add(idolParticle);
        TokenCounter.IconObject.Children.Add(keyParticle);
        Object.Children.Add(splash);
        // Lets the reward popup find the progress bar icon, and the line below does the same for
        // the bag and the key counter.
        GameObjectLocatorTreasureTombProgressBarIdol.ObjectHeld = ProgressBar.Icon;
        (GameObjectLocatorTreasureTombBag.ObjectHeld, TargetEgyptKey.ObjectHeld) = (UIInventory, TokenCounter.IconObject);
    }

    protected override void Awake()
    {
        base.Awake();
        // The reward popup hands these two events to its base class, so the bag can react without
        // the popup knowing this scene.
        Hear(TreasureTombSetBagCount, UpdateBagCount);
        Hear(TreasureTombSetBagAnimationBounce, SetBagAnimationBounce);
    }

    protected override void Begin(bool showsInfo)
    {
        // Set before the chests come in, as they need about two seconds until CreateShells calls
        // EndReveal.
        IsBusy = true;
        SetRewardBars();
        CreateShells(isPhaseCreate: false, showsInfo ? ShowTreasureTombInfoPopup.Raise : null);
    }

    /// <summary>
    /// Relies on the outcomes being numbered without foreign values between Empty and
    /// LastCollectible, because Reveal treats whatever it does not name as a relic.
    /// </summary>
    protected override bool IsKnown(int outcome) => outcome is >= ShellOutcome.Empty and <= ShellOutcome.LastCollectible;

    protected override void Reveal(int outcome)
    {
        // Kept in a local, so the delayed steps below stay with this chest whatever Picked becomes
        // later.
        var chest = Picked;
        var reveal = NewTimeline().Call(0.25 * ChestOpenAnimationDuration, () => Audio.PlayChestOpeningSfx());
        if (outcome == ShellOutcome.Empty)
        {
            // Leaves before the full animation and white smoke, which belong to chests with
            // contents.
            PlayClickedShellEmptyAnimation(reveal, chest);
            return;
        }
        chest.PlayShellFullAnimation();
        reveal.Call(0.5 * ChestOpenAnimationDuration, () => Audio.PlayWhiteSmokeSfx());
        if (outcome == ShellOutcome.PhaseWon)
        {
            // Leaves before the reward is shown and does not call EndReveal, since the popup and
            // then UpdateProgressBar carry on from here.
            PlayClickedShellIdolAnimation(reveal, chest);
            return;
        }
        reveal.Call(ShowsAt, chest.ShowRewards).Call(ChestOpenAnimationDuration, chest.PlayShellResetAnimation);
        // In the last branch, subtracting FirstCollectible undoes the addition in OutcomeWith:
        // FirstCollectible + 2 picks the third bar.
        if (outcome == ShellOutcome.Reward) PlayClickedShellRewardAnimation(reveal, chest);
        else if (outcome == ShellOutcome.Token) PlayClickedShellKeyAnimation(reveal, chest);
        else PlayClickedShellCollectibleAnimation(reveal, chest, rewardBarControllers[outcome - ShellOutcome.FirstCollectible]);
    }

    private static Skeleton Flame(float x) => new("Torch") { Position = new(x, -412), Size = new(130), Animation = "Burn" };

    private void SetRewardBars()
    {
        var relics = TreasureTombConfig.Collectibles;
        // With fewer relics than bars, the remaining bars get a null id instead of an exception.
        foreach (var (i, bar) in rewardBarControllers.Index()) bar.InitialProgressBarUpdate(relics.ElementAtOrDefault(i)?.CollectibleId);
    }

    private void CreateShells(bool isPhaseCreate, Action? greet)
    {
        var layout = LayOutShells(isPhaseCreate).Call(1, () => Audio.PlayChestAppearSfx());
        // Chests enter in three waves by index: 0, 3, 6 at 1 second, 1, 4, 7 at 1.25 and 2, 5, 8
        // at 1.5.
        foreach (var chest in createdShells) layout.Call(1 + chest.ShellIndex % Waves * 0.25, chest.PlayShellEntryAnimation);
        // Runs half a second after the last wave starts. The greeting is dropped if the player is
        // already leaving, so no popup opens over the exit.
        layout.Call(2, () =>
        {
            EndReveal();
            if (!IsLeaving) greet?.Invoke();
        });
    }

    /// <summary>
    /// Serves as the greeting of a new phase only; Begin greets with the info popup or with
    /// nothing.
    /// </summary>
    private void OfferKeysIfNoneAreLeft()
    {
        if (PlayerEgyptKey.Value <= 0) OfferTokens();
    }

    private void PlayClickedShellEmptyAnimation(Sequence reveal, TreasureTombShellObject chest)
    {
        const float open = ChestOpenAnimationDuration;
        chest.PlayShellEmptyAnimation();
        // The green smoke and the text come when the chest is fully open, the reset 0.3 seconds
        // later and the end of the reveal 0.8 seconds later.
        reveal.Call(open, () => Audio.PlayGreenSmokeSfx()).Call(open, chest.ShowRewards)
            .Call(open + 0.3, chest.PlayShellResetAnimation).Call(open + 0.3, chest.ScaleDownEmptyText)
            .Call(open + 0.8, EndReveal);
    }

    private void PlayClickedShellIdolAnimation(Sequence reveal, TreasureTombShellObject chest)
    {
        const float open = ChestOpenAnimationDuration;
        // The move to the centre takes 0.75 seconds, and the popup opens 0.8 seconds after the
        // same start, so the idol has arrived by then.
        reveal.Call(open, chest.SetSkinPiggy).Call(open, chest.PlayShellPiggyAnimation)
            .Insert(open, chest.MoveTo(YUp.World(-0.044f, 0.363f), 0.75f).Ease(Ease.InQuad))
            .Call(open + 0.8, OpenTreasureTombRewardPopup.Raise).Call(open + 0.8, chest.PlayShellResetAnimation);
    }

    /// <summary>
    /// The bag bounces and the reveal ends at the landing; the count follows 0.64 seconds later, at
    /// about 2.31.
    /// </summary>
    private void PlayClickedShellRewardAnimation(Sequence reveal, TreasureTombShellObject chest) =>
        chest.FlyReward(reveal, LeavesAt, UIInventory, endScale: 0.2f)
            .Call(LandsAt, SetBagAnimationBounce).Call(LandsAt, EndReveal)
            .Call(ShowsAt + 1.44, UpdateBagCount);

    private void PlayClickedShellKeyAnimation(Sequence reveal, TreasureTombShellObject chest) =>
        chest.FlyReward(reveal, LeavesAt, TokenCounter.IconObject).Call(LandsAt, GreetKey).Call(LandsAt, EndReveal);

    /// <summary>
    /// Runs at the moment the key lands on the counter, so particles, bump and sound coincide.
    /// </summary>
    private void GreetKey()
    {
        keyParticle.Restart();
        TokenCounter.IconObject.Bump();
        TokenCounter.IconObject.PlaySound("RewardPop");
    }

    /// <summary>
    /// The bar starts to fill at the landing, but the reveal ends 0.95 seconds later, which leaves
    /// time to see the progress.
    /// </summary>
    private void PlayClickedShellCollectibleAnimation(
        Sequence reveal, TreasureTombShellObject chest, TreasureTombRewardBarController bar) =>
        chest.FlyReward(reveal, LeavesAt, bar.TransformIcon, endScale: 0.275f)
            .Call(LandsAt, () => bar.UpdateProgressBar(AnimationSpeed))
            .Call(ShowsAt + 1.75, EndReveal);
}
