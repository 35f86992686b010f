using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.MiniGames;

/// <summary>The popup of the reward hunt. The player opens covered plates, and the server decides what is under each.</summary>
public sealed partial class PanelHandlerRewardHunt : PanelHandlerGridGame
{
    public PartyGameConfig RewardHuntConfig = null!;
    public DesignConfigRewardHunt DesignConfigRewardHunt = null!;
    public IntVariable ClickedRewardHuntCell = null!;
    public GameEvent AnimationEndRewardHunt = null!, UpdateTopBar = null!;
    public GameEvent UIPanelWithDefaultLocationOpened = null!, UIPanelWithDefaultLocationAboutToClose = null!;
    public AudioClip PlateUnlockSFX = null!, PlateOpenSFX = null!;

    private DesignConfigRewardHunt design = null!;
    private bool canClaimReward, isWaitingPurchaseResult, isWaitingForClaimResult, isClaimAnimationPlaying;
    private int chosenPlate;

    /// <summary>The id of the event for which the player has watched an ad without claiming his prize yet, or null.</summary>
    private string? eventOfAcceptedAd;

    public ShellSaveData ShellSaveData { get; private set; } = new();

    protected override RouletteGameConfig CurrentConfig => RewardHuntConfig;

    private ShellSaveFile SaveFile => new(Game, PanelHandlerAreYouSureLogOut.RewardHuntFileName);
    private bool IsBusy => isWaitingPurchaseResult || isWaitingForClaimResult || isClaimAnimationPlaying;
    private bool IsRewardedAdAccepted => eventOfAcceptedAd != null && eventOfAcceptedAd == RewardHuntConfig.ConfigId;

    public override bool CheckQueueAvailability() => RewardHuntConfig.IsAvailable;

    public override void ShowPanel()
    {
        design = DesignConfigRewardHunt.GetCurrentDesignConfig();
        ShowWhenReady(wait => wait.For(background, design.Background), SetPanel);
    }

    [Hears("CloseRewardHunt")]
    public override void HidePanel()
    {
        if (!IsBusy) base.HidePanel();
    }

    public void Save() => SaveFile.SaveShellData(ShellSaveData);

    public void Load() => ShellSaveData = SaveFile.LoadShellData();

    [Hears("RewardHuntCellClicked")]
    public void OnRewardHuntCellClicked()
    {
        int plate = ClickedRewardHuntCell.Value;
        if (ShellSaveData.openShells.Contains(plate)) return;
        if (IsBusy || !canClaimReward || !RewardHuntConfig.CanClaim)
        {
            ActivePlates[plate].Refuse();
            return;
        }
        chosenPlate = plate;
        isWaitingForClaimResult = true;
        contentBlocker.IsActive = true;
        bool isForVideo = RewardHuntConfig.ClaimType == ClaimTypes.Video;
        eventOfAcceptedAd = null;
        (isForVideo ? RequestAdPartyGame : RequestPartyGameClaim).Raise();
    }

    /// <summary>Opens the chosen plate and shows its prize. If the server refused the claim, the plate stays closed.</summary>
    [Hears("ResponsePartyGameClaim")]
    public void ResponseRewardHuntClaim()
    {
        if (!isWaitingForClaimResult) return;
        isWaitingForClaimResult = false;
        if (!RewardHuntConfig.IsClaimSuccess)
        {
            Resume();
            RequestConfigPartyGame.Raise();
            return;
        }
        ShellSaveData.openShells.Add(chosenPlate);
        Save();
        NoteWhatWasWon();
        PartyGameAnalytics.PartyGameStep(RewardHuntConfig, "rirodoDodi");
        PlayClaimAnimation();
    }

    [Hears("AnimationEndRewardHunt")]
    public void CollectPrize() => PendingRewardsController.CheckPendingRewardsRewardHunt();

    /// <summary>Shows the reward hunt again after the server has sent its state or prices, unless an animation is playing.</summary>
    [Hears("ResponseConfigPartyGame"), Hears("ResponseConfigShopPrices")]
    public void ObserveConfig()
    {
        if (!contentBlocker.IsActive) Resume();
    }

    [Hears("CountdownTimerTicked")]
    public void UpdateNextClaimCountdown()
    {
        if (!IsPanelActive) return;
        nextClaimText.Value = canClaimReward
            ? LocalizationManager.PopupRewardHuntPickAPlate()
            : LocalizationManager.PopupRewardHuntNextHunt(TimeToNextClaim(RewardHuntConfig));
    }

    public void ObservePostOpenEvent() => UIPanelWithDefaultLocationOpened.Raise();

    public void ObservePreClosingEvent() => UIPanelWithDefaultLocationAboutToClose.Raise();

    protected override void Update() => closeButton.IsInteractable = !IsBusy;

    protected override void OnRewardsCollected(bool wasAway)
    {
        if (wasAway) Resume();
    }

    /// <summary>Collects the prizes that the player has won. If the reward hunt is over, this tells him.</summary>
    protected override void OnPanelPostClose()
    {
        CollectPrize();
        if (!RewardHuntConfig.IsAvailable) OpenCompletedPopup();
    }

    private void SetPanel()
    {
        isWaitingPurchaseResult = isWaitingForClaimResult = isClaimAnimationPlaying = contentBlocker.IsActive = HasShownCompletion = false;
        background.ShownLayers = design.BackgroundLayers;
        Load();
        SetShellSave();
        SetIsPopupDisplayedBefore();
        SetRewards();
        SetPlates();
        SetButton();
        SetInitialStatesOfPlates();
        UpdateTopBar.Raise();
    }

    private void Resume()
    {
        if (!IsOpen || IsBusy) return;
        if (!RewardHuntConfig.IsAvailable)
        {
            OpenCompletedPopup();
            return;
        }
        bool couldClaim = canClaimReward;
        contentBlocker.IsActive = false;
        SetShellSave();
        SetRewards();
        SetButton();
        if (canClaimReward) SetUnlockedPlates();
        else SetLockedPlates();
        if (canClaimReward && !couldClaim) AudioSourceHolder.PlaySFX(PlateUnlockSFX);
    }

    /// <summary>Makes as many plates open as the player has won prizes, because he may have won some on another device.</summary>
    private void SetShellSave()
    {
        var (items, id) = (RewardHuntConfig.Items, RewardHuntConfig.ConfigId ?? "");
        var plates = Enumerable.Range(0, items.Count).ToList();
        var known = ShellSaveData.id == id ? ShellSaveData.openShells : [];
        var won = plates.FindAll(i => !items[i].IsAvailable);
        var open = known.Intersect(plates).Union(won).Take(won.Count).ToList();
        if (ShellSaveData.id == id && open.SequenceEqual(known)) return;
        ShellSaveData = new() { id = id, openShells = open };
        Save();
    }

    private void SetButton()
    {
        var config = RewardHuntConfig;
        config.CanClaim |= IsRewardedAdAccepted && config.ClaimType == ClaimTypes.Video;
        canClaimReward = config.ClaimType == ClaimTypes.Free || config.CanClaim;
        (nextClaimText.IsActive, unlockButton.IsOffered) = (true, true);
        UpdateNextClaimCountdown();
        Arrange(unlockButton, nextClaimText, canClaimReward ? ClaimTypes.Free : config.ClaimType);
        unlockButton.IsActive = !canClaimReward && config.ClaimType == ClaimTypes.Video;
        if (unlockButton.IsActive) unlockButton.ShowVideo(AdPlacements.PartyGame);
        else if (IsForSale()) ShowPriceWhenKnown(unlockButton, config.PlayerProduct, IsForSale);

        bool IsForSale() => !canClaimReward && !isClaimAnimationPlaying && config.ClaimType == ClaimTypes.Purchase;
    }

    /// <summary>Lets the player choose a plate after he has paid with a purchase or a video. If he hasn't paid, he can try again.</summary>
    private void ObservePaymentEnded(bool isPaid)
    {
        isWaitingPurchaseResult = false;
        if (isPaid && RewardHuntConfig.ClaimType == ClaimTypes.Video) eventOfAcceptedAd = RewardHuntConfig.ConfigId;
        Resume();
    }

    private void SetInitialStatesOfPlates()
    {
        foreach (var plate in ActivePlates)
        {
            if (ShellSaveData.openShells.Contains(plate.CurrentIndex)) plate.Play(RewardHuntPlateCell.OpenIdle);
            else plate.Play(RewardHuntConfig.CanClaim ? RewardHuntPlateCell.GlowLoop : RewardHuntPlateCell.LockedLoop);
        }
    }

    private void SetUnlockedPlates() => SetStatesOfPlates(isUnlocked: true);

    private void SetLockedPlates() => SetStatesOfPlates(isUnlocked: false);

    private void SetStatesOfPlates(bool isUnlocked)
    {
        foreach (var plate in ActivePlates)
        {
            if (ShellSaveData.openShells.Contains(plate.CurrentIndex)) plate.Play(RewardHuntPlateCell.OpenIdle);
            else plate.ShowClosed(isUnlocked);
        }
    }

    private void PlayClaimAnimation()
    {
        canClaimReward = false;
        isClaimAnimationPlaying = true;
        unlockButton.IsActive = false;
        nextClaimText.IsActive = false;
        int picked = RewardHuntConfig.PickedItemIndex;
        var prize = RewardHuntConfig.Items[picked].Reward;
        var animation = NewSequence();
        AudioSourceHolder.PlaySFX(PlateOpenSFX);
        ActivePlates[chosenPlate].AddOpening(animation, prize);
        ActiveRewards[picked].AddTicking(animation, at: 1);
        animation
            .Call(0.5, () => Greet(prize, celebration, ActivePlates[chosenPlate].Object.Position, SparklePopSFX))
            .Call(1.5, () => isClaimAnimationPlaying = false)
            .Call(1.5, SetLockedPlates)
            .Call(1.75, AnimationEndRewardHunt.Raise);
        if (!IsPrizeShownElsewhere) animation.Call(RewardHuntConfig.IsAvailable ? 2 : 3.5, Resume);
    }
}
