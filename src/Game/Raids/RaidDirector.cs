using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Ui;
using Bistro.Game.World;

namespace Bistro.Game.Raids;

/// <summary>
/// Leads the player from the spin to the victim's restaurant and back, and starts each step of a raid. The parts of a raid are created when
/// one first needs them.
/// </summary>
public sealed class RaidDirector : Component
{
    private const float HeaderDelay = 0.5f, StewardDelay = 1.2f, CoinsFallDelay = 0.5f, PerfectHeistSeconds = 1.7f;
    private const float SmokeClearsAfter = 0.5f, ShieldIsGoneAfter = 0.5f;

    public RaidLocator RaidLocator = null!;
    public RestaurantViewLocator RestaurantViewLocator = null!;
    public IDToInstantiatorDictionary IDToInstantiatorDictionary = null!;
    public BoolVariable IsPerfectHeist = null!, IsSabotageSuccessful = null!, IsSabotageInfoPanelButtonsLocked = null!;
    public FloatVariable HeistEndingDelayDuration = null!;
    public GameEvent SetGameStateToHeist = null!, SetGameStateToSabotage = null!, ChangeToMetaForContest = null!;
    public GameEvent CheckAndDownloadHeistPlayerData = null!, CheckAndDownloadSabotagePlayerData = null!;
    public GameEvent CheckAndDownloadPlayerVisitingData = null!;

    private PanelHandlerHeistSabotageInfo? overlay;
    private HeistController? heist;
    private SabotageController? sabotage;
    private HeistSabotageOutcomeAnimationController? heistOutcome, sabotageOutcome;

    public PanelHandlerHeistSabotageInfo Overlay => overlay ??= Put(new PanelHandlerHeistSabotageInfo(), Object);
    public HeistController Heist => heist ??= Put(new HeistController { MetaSkinController = Restaurant.Skin }, Restaurant.Stage);
    public SabotageController Sabotage =>
        sabotage ??= Put(new SabotageController { MetaSkinController = Restaurant.Skin }, Restaurant.Stage);

    private RestaurantScreen Restaurant => RestaurantViewLocator.ObjectHeld!;

    [Hears("SpinResultHeist.ResultEvent")]
    public void ShowHeistVictim()
    {
        IDToInstantiatorDictionary.Get<PanelHandlerHeistOutcomeInfo>().ObserveHeistOutcomeSlotResult();
        Overlay.PrepareCard(isSabotage: false);
    }

    [Hears("HeistOutcomeInfoPanelClosed")]
    public void AnnounceHeist() =>
        (heistOutcome ??= Put(new HeistSabotageOutcomeAnimationController(PanelType.Heist), Object)).PlayTransitionAnimation();

    [Hears("SpinResultSabotage.ResultEvent"), Hears("SpinResultMegaSabotage.ResultEvent")]
    public void AnnounceSabotage()
    {
        (sabotageOutcome ??= Put(new HeistSabotageOutcomeAnimationController(PanelType.Sabotage), Object)).PlayTransitionAnimation();
        Overlay.PrepareCard(isSabotage: true);
    }

    [Hears("DownloadAddressableHeistMeta")]
    public void FetchHeistRestaurant()
    {
        Restaurant.Skin.CheckPlayerAddressableSizeHeist();
        CheckAndDownloadHeistPlayerData.Raise();
    }

    [Hears("DownloadAddressableSabotageMeta")]
    public void FetchSabotageRestaurant()
    {
        Restaurant.Skin.CheckPlayerAddressableSizeSabotage();
        CheckAndDownloadSabotagePlayerData.Raise();
    }

    [Hears("ResponseVisit")]
    public void FetchVisitedRestaurant() => CheckAndDownloadPlayerVisitingData.Raise();

    [Hears("PlayHeistProfileTransitionClosingAnimation")]
    public void BringHeistCard() => Overlay.PlayHeistSabotageProfileTransitionClosingAnimation(isSabotage: false);

    [Hears("PlaySabotageProfileTransitionClosingAnimation")]
    public void BringSabotageCard() => Overlay.PlayHeistSabotageProfileTransitionClosingAnimation(isSabotage: true);

    [Hears("PlayHeistProfileTransitionOpeningAnimation")]
    public void PlaceHeistCard() => Overlay.PlayHeistSabotageProfileTransitionOpeningAnimation(isSabotage: false);

    [Hears("PlaySabotageProfileTransitionOpeningAnimation")]
    public void PlaceSabotageCard() => Overlay.PlayHeistSabotageProfileTransitionOpeningAnimation(isSabotage: true);

    [Hears(nameof(TransitionType.EnemySceneTransitionHeist) + "Covered")]
    public void BeginHeist()
    {
        SetGameStateToHeist.Raise();
        ChangeToMetaForContest.Raise();
        Heist.ResetHeist();
        Overlay.ShowHeistPlayerData();
        Overlay.EnemyDataShiftDownwardsWithDelay(HeaderDelay);
        Overlay.ShowPanelHammerDataWithDelay(StewardDelay);
    }

    [Hears("HeistCaseTapped")]
    public void UseHammer() => Overlay.UseHammer();

    [Hears("HeistCaseOpened")]
    public void CountVictimsCoinsDown() => Overlay.UpdateEnemyTotalCoinWithDelay(CoinsFallDelay);

    [Hears("HeistAnimationCompleted")]
    public void EndHeist()
    {
        float delay = IsPerfectHeist.Value ? PerfectHeistSeconds : HeistEndingDelayDuration.Value;
        if (IsPerfectHeist.Value) Heist.CelebrateLastCase();
        Heist.HidePiggyElementsAfterCompleted();
        Heist.HideCasesWithDelay(delay);
        Heist.ResetCasePositionAndScale(delay + 2 * HeistCaseHolder.FadeSeconds);
        Overlay.ShiftStewardPiggyDown();
        Invoke(Overlay.ShowHeistPanel, delay);
    }

    [Hears(nameof(TransitionType.EnemySceneTransitionSabotage) + "Covered")]
    [Hears(nameof(TransitionType.EnemySceneShortSabotageTransition) + "Covered")]
    public void BeginSabotage()
    {
        SetGameStateToSabotage.Raise();
        ChangeToMetaForContest.Raise();
        Sabotage.ResetSabotage();
        Overlay.ShowSabotagePlayerData();
        Overlay.EnemyDataShiftDownwardsWithDelay(HeaderDelay);
    }

    [Hears("RequestSabotage")]
    public void KeepVictim()
    {
        IsSabotageInfoPanelButtonsLocked.Value = true;
        Overlay.ToggleButtonsVisibility(false);
    }

    /// <summary>Opens the list of other players to attack, unless the player has fired before the list came.</summary>
    [Hears("ResponseRevengeData")]
    public void ShowOtherVictims()
    {
        if (!IsSabotageInfoPanelButtonsLocked.Value) IDToInstantiatorDictionary.Get<PanelHandlerRevenge>().CreateRevenge();
    }

    /// <summary>Prevents shots while another victim is requested. They would reach the server after the change.</summary>
    [Hears("RequestRevengeAttack")]
    public void HoldFire()
    {
        KeepVictim();
        Sabotage.HideCrosshairs();
        Overlay.EnemyDataShiftUpwards();
    }

    [Hears("SabotageAnimationCompleted")]
    public void CountShot() =>
        Invoke(Overlay.ShowSabotagePanel, IsSabotageSuccessful.Value ? SmokeClearsAfter : ShieldIsGoneAfter);

    [Hears(nameof(TransitionType.SceneTransitionToDisplayMetaVisitingClosed) + "Covered")]
    public void BeginVisit()
    {
        ChangeToMetaForContest.Raise();
        Overlay.ShowVisitedPlayerData();
        Overlay.EnemyDataShiftDownwardsWithDelay(HeaderDelay);
    }

    [Hears("SceneTransitionReturnFromSide")]
    public void ClearStage()
    {
        heist?.HideCases();
        sabotage?.Clear();
    }

    protected override void Layout() => (Object.RelativeSize, RaidLocator.ObjectHeld) = (Vector2.One, this);

    private static T Put<T>(T part, SceneObject parent) where T : Component
    {
        parent.Children.Add(part);
        return part;
    }
}

/// <summary>Gives the tutorial access to the cases, the crosshairs and the rest of a raid.</summary>
public sealed class RaidLocator : Asset
{
    public RaidDirector? ObjectHeld { get; set; }
}
