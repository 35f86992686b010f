using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Platform;
using Bistro.Game.Ui;
using Bistro.Game.World;

namespace Bistro.Game.Raids;

/// <summary>
/// What is shown over another player's restaurant: his name and coins, the steward with his hammers, the buttons to choose another victim,
/// and the win at the end of a raid.
/// </summary>
public sealed partial class PanelHandlerHeistSabotageInfo : Component
{
    private const float ShiftDuration = 0.5f, CountDownSeconds = 0.3f;
    private const int HammerCount = 2;

    public LocalizationManager LocalizationManager = null!;

    public StringVariable HeistVictimName = null!, HeistPlayerImage = null!, HeistPlayerId = null!;
    public StringVariable SabotagePlayerFullname = null!, SabotagePlayerImage = null!, SabotagePlayerId = null!;
    public StringVariable VisitPlayerFullName = null!, VisitPlayerImage = null!, VisitPlayerId = null!;
    public LongVariable HeistCoinAmount = null!, HeistPlayerTotalStolenCoinAmount = null!, HeistStolenCoinAmount = null!;
    public LongVariable VisitPlayerCoin = null!;
    public IntVariable SabotageAvailableNumberOfAttacks = null!, PlayerLevel = null!;
    public BoolVariable IsSabotageInfoPanelButtonsLocked = null!, IsUIBlockingWorldObjects = null!, IsPerfectHeist = null!;
    public BoolVariable IsSabotageSuccessful = null!;
    public MetaData SabotagePlayerMeta = null!;
    public PlayerProfileData PlayerProfileData = null!;
    public AudioSourceHolder AudioSourceHolder = null!;
    public HapticController HapticController = null!;
    public AudioClip WinPopupSFX = null!, ConfettiSFX = null!, DrumRollSFX = null!;
    public GameEvent HeistCompleted = null!, SabotageCompleted = null!, OnButtonClickedCloseMetaObservation = null!;
    public GameEvent OnButtonClickedRevenge = null!, OnButtonClickedSabotageFriends = null!;
    public GameEvent TransitionHeistProfilePicturePlacedPosition = null!, TransitionSabotageProfilePicturePlacedPosition = null!;

    private (string Id, string Name, string Image) currentPlayer = ("", "", "");
    private string? imageOnCard;
    private CountingQueue enemyCoins = null!;
    private long baseHeistTargetCoinAmount;
    private int hammersLeft, retrievedSabotageAnimationEvent;

    private Sequence? reckoning;

    /// <summary>The event that is raised when the player leaves the popup with the raid's win. Null until the popup has opened.</summary>
    private GameEvent? currentEvent;

    /// <summary>Shows the victim of a heist. His coins are those of his card, and count down to what is left in the cases.</summary>
    public void ShowHeistPlayerData()
    {
        ShowHeader(HeistPlayerId, HeistVictimName, HeistPlayerImage, HeistCoinAmount);
        (enemyHeistCoinAmountText.Icon, enemyHeistCoinAmountText.IconLayers) = ("raids/HeistCaseFigure", "lidOpen coins box");
        rewardPopup.Prepare("Reel_Heist", HeistSabotageRewardPopup.EmptyCase);
    }

    public void ShowSabotagePlayerData()
    {
        ShowHeader(SabotagePlayerId, SabotagePlayerFullname, SabotagePlayerImage, coins: null);
        ToggleButtonsVisibility(PlayerLevel.Value > 1);
        (IsSabotageInfoPanelButtonsLocked.Value, retrievedSabotageAnimationEvent) = (false, 0);
        rewardPopup.Prepare("Reel_Attack", "Reel_Shield");
    }

    public void ShowSabotagePlayerDataWithDelay(float delay) => Invoke(ShowSabotagePlayerData, delay);

    public void ShowVisitedPlayerData()
    {
        ShowHeader(VisitPlayerId, VisitPlayerFullName, VisitPlayerImage, VisitPlayerCoin);
        (enemyHeistCoinAmountText.Icon, enemyHeistCoinAmountText.IconLayers) = ("Coin", "");
        closeButton.IsActive = infoPanelPicture.IsActive = true;
    }

    public void HidePanelEnemyData()
    {
        panelEnemyData.KillTweens();
        (panelEnemyData.IsActive, panelEnemyData.Position) = (false, HeaderOutside);
    }

    public void EnemyDataShiftDownwards() => ShiftHeader(HeaderInside);

    public void EnemyDataShiftUpwards() => ShiftHeader(HeaderOutside);

    public void EnemyDataShiftDownwardsWithDelay(float delay) => Invoke(EnemyDataShiftDownwards, delay);

    public void EnemyDataShiftUpwardsWithDelay(float delay) => Invoke(EnemyDataShiftUpwards, delay);

    public void ToggleButtonsVisibility(bool isShown) => revengeButton.IsActive = friendsButton.IsActive = isShown;

    /// <summary>
    /// Loads and draws the victim's face as soon as he is known, so that his card can show it at once. A photograph may take long to load.
    /// </summary>
    public void PrepareCard(bool isSabotage)
    {
        var image = isSabotage ? SabotagePlayerImage : HeistPlayerImage;
        if (imageOnCard == image.Value) return;
        heistSabotageTransitionProfile.Show(imageOnCard = image.Value, DrawCard);
    }

    /// <summary>Makes the victim's picture spring out of the car on the curtain. Before an attack, a crosshair takes aim at it.</summary>
    public void PlayHeistSabotageProfileTransitionClosingAnimation(bool isSabotage)
    {
        infoPanelPicture.IsActive = false;
        (heistSabotageTransitionProfile.IsActive, heistSabotageTransitionProfile.Scale) = (true, Vector2.Zero);
        heistSabotageTransitionProfile.Position = YUp.Canvas(-92, -102);
        (sabotageTransitionIndicator.IsActive, sabotageTransitionIndicator.Scale) = (isSabotage, Vector2.Zero);
        (sabotageTransitionIndicator.Alpha, sabotageTransitionIndicator.Rotation) = (1, 0);
        PrepareCard(isSabotage);
        var steps = NewSequence()
            .Insert(0, heistSabotageTransitionProfile.MoveTo(YUp.Canvas(0, 225), 0.5f).Ease(Ease.OutBack))
            .Insert(0, heistSabotageTransitionProfile.ScaleTo(1, 0.5f).Ease(Ease.OutBack));
        if (!isSabotage)
        {
            steps.Call(0.5, TransitionHeistProfilePicturePlacedPosition.Raise);
            return;
        }
        steps.Append(sabotageTransitionIndicator.ScaleTo(1, 0.3f).Ease(Ease.OutBack))
            .Append(sabotageTransitionIndicator.ScaleTo(0.75f, 0.3f).Ease(Ease.InQuart))
            .Append(sabotageTransitionIndicator.RotateTo(YUp.Angle(360), 0.3f).Ease(Ease.InQuad))
            .AppendCall(TransitionSabotageProfilePicturePlacedPosition.Raise);
    }

    public void PlayHeistSabotageProfileTransitionOpeningAnimation(bool isSabotage)
    {
        if (isSabotage) sabotageTransitionIndicator.FadeTo(0, 0.3f);
        heistSabotageTransitionProfile.ScaleTo(infoPanelPicture.Size.X / heistSabotageTransitionProfile.Size.X, 0.6f).Ease(Ease.OutQuad);
        StartRoutine(HandPictureOver(heistSabotageTransitionProfile.MoveTo(HeaderInside + PicturePlace, 0.6f).Ease(Ease.InQuart)));
    }

    public void ShowPanelHammerData()
    {
        hammersLeft = HammerCount;
        piggySkeletonAnimation.KillTweens();
        (piggySkeletonAnimation.IsActive, piggySkeletonAnimation.Position) = (true, StewardBelow);
        stewardPiggyAnimator.Rebind();
        piggySkeletonAnimation.MoveTo(StewardPlace, ShiftDuration).Ease(Ease.OutBack);
    }

    public void ShowPanelHammerDataWithDelay(float delay) => Invoke(ShowPanelHammerData, delay);

    public void UseHammer()
    {
        if (hammersLeft > 0) stewardPiggyAnimator.SetTrigger($"Hammer{--hammersLeft}");
    }

    public void ShiftStewardPiggyDown() => piggySkeletonAnimation.MoveTo(StewardBelow, ShiftDuration).Ease(Ease.InBack);

    public void HidePanelHammerData() => piggySkeletonAnimation.IsActive = false;

    public void UpdateEnemyTotalCoinWithDelay(float delay)
    {
        if (HeistStolenCoinAmount.Value <= 0) return;
        long left = Math.Max(0, baseHeistTargetCoinAmount - HeistPlayerTotalStolenCoinAmount.Value);
        Invoke(() =>
        {
            enemyCoins.UpdateVar(left, CountDownSeconds);
            HapticController.PlayHeavyHaptic();
        }, delay);
    }

    public void ShowHeistPanel()
    {
        bool hasLoot = new RaidAmounts(Game, PanelType.Heist).Base.Value > 0;
        string title = IsPerfectHeist.Value ? LocalizationManager.RaidPerfect() : LocalizationManager.GameSlotOutcomeHeist();
        if (hasLoot) ShowWin(PanelType.Heist, HeistCompleted, title, "Reel_Heist", isFeast: true);
        else ShowWin(PanelType.Heist, HeistCompleted, LocalizationManager.RaidNoLuck(), HeistSabotageRewardPopup.EmptyCase, isFeast: false);
    }

    /// <summary>Opens the win popup when the last shot of the attack has landed, or when nothing is left to hit.</summary>
    public void ShowSabotagePanel()
    {
        bool isAnythingLeft = Enumerable.Range(0, MetaData.MetaBuildingCount).Any(SabotagePlayerMeta.CanBeHit);
        if (++retrievedSabotageAnimationEvent < SabotageAvailableNumberOfAttacks.Value && isAnythingLeft) return;
        if (IsSabotageSuccessful.Value || retrievedSabotageAnimationEvent > 1)
            ShowWin(PanelType.Sabotage, SabotageCompleted, LocalizationManager.GameSlotOutcomeSabotage(), "Reel_Attack", isFeast: true);
        else ShowWin(PanelType.Sabotage, SabotageCompleted, LocalizationManager.RaidBlocked(), "Reel_Shield", isFeast: false);
    }

    public void EnableTapToContinue(bool isShown) => tapToContinue.IsActive = isShown;

    public void PanelMoveOut()
    {
        winPopupHolder.ScaleTo(0, 0.75f).Ease(Ease.InBack).OnComplete(CloseHeistSabotageContents);
        panelInfo.DimTo(0, 0.75f);
        winTap.IsActive = false;
        currentEvent?.Raise();
    }

    public void CloseHeistSabotageContents() => panelInfo.IsActive = false;

    [Hears("SceneTransitionReturnFromSide")]
    public void ObserveSceneTransitionReturnFromSide()
    {
        HidePanelEnemyData();
        HidePanelHammerData();
        CloseHeistSabotageContents();
    }

    private void DrawCard()
    {
        if (heistSabotageTransitionProfile.IsActive) return;
        (heistSabotageTransitionProfile.IsActive, heistSabotageTransitionProfile.Scale) = (true, Vector2.One);
        heistSabotageTransitionProfile.DrawAhead();
        heistSabotageTransitionProfile.IsActive = false;
    }

    /// <summary>Replaces the victim's large picture, which flies to the header, by the small one there, as soon as that is drawn.</summary>
    private IEnumerator<Wait> HandPictureOver(Tween flight)
    {
        (infoPanelPicture.IsActive, infoPanelPicture.Alpha) = (true, 0);
        while (!infoPanelPicture.IsDrawn() || !flight.IsEnded) yield return Wait.Frame;
        (heistSabotageTransitionProfile.IsActive, infoPanelPicture.Alpha) = (false, 1);
    }

    private void ShowHeader(StringVariable id, StringVariable name, StringVariable image, LongVariable? coins)
    {
        (currentPlayer, currentEvent) = ((id.Value, name.Value, image.Value), null);
        enemyProfilePicture.Show(image.Value);
        topEnemyFullnameText.Value = name.Value;
        topEnemyFullnameText.Position = topEnemyFullnameText.Position with { Y = coins == null ? PicturePlace.Y : NameAboveCoinsY };
        enemyHeistCoinAmountText.IsActive = coins != null;
        enemyCoins.UpdateVariableInstant(baseHeistTargetCoinAmount = coins?.Value ?? 0);
        closeButton.IsActive = false;
        ToggleButtonsVisibility(false);
    }

    private void ShiftHeader(Vector2 place)
    {
        panelEnemyData.IsActive = true;
        panelEnemyData.KillTweens();
        panelEnemyData.MoveTo(place, ShiftDuration).Ease(Ease.OutQuad);
    }

    /// <summary>
    /// Opens the popup with what a raid has won. IsFeast is false for an empty case or a victim's shield: there is no confetti then.
    /// </summary>
    private void ShowWin(PanelType raid, GameEvent completed, string title, string picture, bool isFeast)
    {
        if (currentEvent != null) return;
        currentEvent = completed;
        Confetti_Left.IsActive = Confetti_Right.IsActive = isFeast;
        (panelInfo.IsActive, panelInfo.Dimming, winPopupHolder.Scale) = (true, 0, Vector2.One);
        panelInfo.DimTo(170, 0.25f);
        winTap.IsActive = true;
        EnableTapToContinue(false);
        AudioSourceHolder.PlaySFX(WinPopupSFX);
        AudioSourceHolder.PlaySFX(ConfettiSFX);
        if (raid == PanelType.Heist && IsPerfectHeist.Value) AudioSourceHolder.PlaySFX(DrumRollSFX);
        rewardPopup.Show(raid, currentPlayer.Name, title, picture, isFeast);
        reckoning = rewardPopup.DoRewardAnimation();
        reckoning.OnComplete(() => EnableTapToContinue(true));
    }

    /// <summary>Shows the raid's whole amount at once while it is still being added up. After that, leads the player back.</summary>
    private void HurryOrLeave()
    {
        if (reckoning is { IsEnded: false }) reckoning.Complete(withCalls: true);
        else PanelMoveOut();
    }

    private Action UnlessCovered(Action action) => () =>
    {
        if (!IsUIBlockingWorldObjects.Value) action();
    };
}
