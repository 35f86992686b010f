using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Platform;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.Social;

/// <summary>
/// The popup with the prizes for bringing friends into the game. Its main button shares an invitation, or claims the prizes.
/// </summary>
public sealed partial class PanelHandlerInviteFriends : PanelHandler
{
    private const float FillSeconds = 1, ClaimSeconds = 1.5f;

    public LocalizationManager LocalizationManager = null!;
    public FriendsManiaConfig FriendsManiaConfig = null!;
    public ServerConnection ServerConnection = null!;
    public NativeShare NativeShare = null!;
    public SocialNetworkService SocialNetworkService = null!;
    public StringVariable FriendInviteLink = null!, ID_Popup_InviteFriendsOutOfEnergy = null!;
    public GameEvent FriendInviteLinkClicked = null!, RequestCollectPendingRewardFriendsMania = null!;
    public GameEvent RequestFriendsManiaConfig = null!, ResponseConfigFriendsMania = null!;
    public GameEvent RequestFriendsManiaProgress = null!, ResponseFriendsManiaProgress = null!;

    /// <summary>The index of the player's invitation mission before he claimed its prize.</summary>
    private int currentMissionIndex;
    private long totalPoint;

    private bool isRewardClaimed, isProgressAnimationPlaying, isCurrentQueueOutOfEnergy;

    public override void SetPanelConfigByTypeIndex() => SetQueueAvailability(PopupTypeID == ID_Popup_InviteFriendsOutOfEnergy);

    public void SetQueueAvailability(bool isOutOfEnergy) => isCurrentQueueOutOfEnergy = isOutOfEnergy;

    public override bool CheckQueueAvailability() =>
        isCurrentQueueOutOfEnergy ? FriendsManiaConfig.NeedsMoreFriends : FriendsManiaConfig.CanClaimReward;

    /// <summary>Shows the popup after fetching the missions, because a friend may have come since the login.</summary>
    public override void ShowPanel() => ShowWhenReady(wait =>
    {
        wait.For(ResponseConfigFriendsMania, () =>
        {
            SetPanel();
            if (!FriendsManiaConfig.CanClaimReward) return;
            wait.For(ResponseFriendsManiaProgress, ResponseReceived);
            RequestFriendsManiaProgress.Raise();
        });
        RequestFriendsManiaConfig.Raise();
    });

    /// <summary>Closes the popup, or only its explanation while that is open. The other buttons close the explanation, too.</summary>
    public override void HidePanel()
    {
        if (!HasClosedInfo()) base.HidePanel();
    }

    public void OnButtonClickedInviteClaim()
    {
        if (HasClosedInfo()) return;
        if (!FriendsManiaConfig.CanClaimReward) FriendInviteLinkClicked.Raise();
        else if (isRewardClaimed && !IsVisibilityAnimationOngoing) PlayClaim();
    }

    /// <summary>
    /// Copies the invitation, for the player to send. With the built-in server nothing is copied, since no other computer can open its
    /// link; the simulated friends come all the same.
    /// </summary>
    [Hears("FriendInviteLinkCreated")]
    public void ShareFriendInviteLink()
    {
        if (!IsVisible) return;
        bool isForOthers = !ServerConnection.Settings.IsServerWithin;
        if (isForOthers) NativeShare.Share($"{LocalizationManager.PopupInvitePlayWithMe()}\n{FriendInviteLink.Value}");
        message.Value = isForOthers ? LocalizationManager.ShareCopied() : LocalizationManager.ServiceIsLocal();
        message.Bump();
    }

    public void MessengerShare()
    {
        if (!HasClosedInfo()) SocialNetworkService.AppRequest(LocalizationManager.PopupInviteComePlayWithMe());
    }

    /// <summary>Shares a picture of the screen. No button calls this, because its texts are only placeholders.</summary>
    public void ScreenshotShare() => StartRoutine(ShareScreen());

    public void InfoButtonClicked()
    {
        if (!isProgressAnimationPlaying) InfoPanel.Toggle();
    }

    protected override void OnPanelPostClose()
    {
        isCurrentQueueOutOfEnergy = false;
        if (isRewardClaimed) RequestCollectPendingRewardFriendsMania.Raise();
    }

    private bool HasClosedInfo()
    {
        if (!InfoPanel.IsActive) return false;
        InfoPanel.CloseIfVisible();
        return true;
    }

    private IEnumerator<Wait> ShareScreen()
    {
        yield return Wait.FrameEnd;
        string path = Path.Combine(StandIn.FolderIn(Game.Options.DataFolder), "shared img.png");
        WholeFile.Write(path, Game.CaptureScreen(), isReplaceable: true);
        NativeShare.ShareFile(path, "Subject goes here", "Hello world!", GameAddress.Write(GameAddress.Open, []));
    }

    private void SetPanel()
    {
        var missions = FriendsManiaConfig.Missions;
        (currentMissionIndex, totalPoint) = (FriendsManiaConfig.CurrentMissionIndex, missions.Sum(mission => mission.PointGoal));
        for (int i = 0; i < slots.Length; i++)
        {
            slots[i].IsActive = i < missions.Count;
            if (slots[i].IsActive) slots[i].Show(SlotRewards(i), isCompleted: i < currentMissionIndex);
        }

        // The last mission has two prizes. The second one stands at the end of the bar.
        ProgressBarController.ToggleProgressBarRewardsInfoButtonVisibilityAndClickability(isVisible: false, isClickable: true);
        ProgressBarController.SetRewards(missions.Count == 0 ? new() : OneOfLastRewards(1));
        ProgressBarController.SetSliderValue(ShareOf(currentMissionIndex));
        ShowCount(currentMissionIndex);
        SetButtons(isClaimWaiting: false);
    }

    private void ResponseReceived()
    {
        foreach (var slot in slots.Take(currentMissionIndex..FriendsManiaConfig.CurrentMissionIndex)) slot.Glow();
        SetButtons(FriendsManiaConfig.IsRewardClaimed);
    }

    /// <summary>Shows the popup's buttons. While the player has a prize to claim, he can only close the popup by claiming it.</summary>
    private void SetButtons(bool isClaimWaiting)
    {
        bool canClaim = FriendsManiaConfig.CanClaimReward;
        isRewardClaimed = isClaimWaiting;
        frame.Closed = isClaimWaiting ? null : HidePanel;
        ToggleBackButtonClickability(!isClaimWaiting);
        ClaimInviteButton.Text = canClaim ? LocalizationManager.PopupClaimButton() : LocalizationManager.PopupInviteButton();
        ClaimInviteButton.Position = new(canClaim ? 0 : -socialButton.Position.X, ButtonsY);
        // Who has run out of energy may still press the space bar to spin, and an invitation replaces what he has copied elsewhere.
        ClaimInviteButton.Costs = !canClaim && PopupTypeID == ID_Popup_InviteFriendsOutOfEnergy;
        (ClaimInviteButton.IsInteractable, socialButton.IsActive) = (true, !canClaim);
        message.Value = canClaim ? LocalizationManager.PopupInviteThanks()
            : FriendsManiaConfig.NeedsMoreFriends ? LocalizationManager.PopupInviteMessage() : "";
    }

    private void PlayClaim()
    {
        (isProgressAnimationPlaying, ClaimInviteButton.IsInteractable) = (true, false);
        int steps = FriendsManiaConfig.CurrentMissionIndex - currentMissionIndex;
        Object.PlaySound("ProgressBar_SFX");
        ProgressBarController.SetSliderValueWithDuration(ShareOf(FriendsManiaConfig.CurrentMissionIndex), FillSeconds);
        var claim = NewSequence();
        for (int step = 0; step < steps; step++)
        {
            int mission = currentMissionIndex + step;
            claim.Call(FillSeconds * step / steps, () =>
            {
                ShowCount(mission + 1);
                slots.ElementAtOrDefault(mission)?.Tick();
            });
        }
        claim.Call(ClaimSeconds, EndClaim);
    }

    private void EndClaim()
    {
        FriendsManiaConfig.CanProgress = FriendsManiaConfig.CanClaimReward = FriendsManiaConfig.IsRewardClaimed = false;
        isProgressAnimationPlaying = false;
        HidePanel();
    }

    private RewardData SlotRewards(int mission) =>
        mission < FriendsManiaConfig.Missions.Count - 1 ? FriendsManiaConfig.GetRewardData(mission, 0) : OneOfLastRewards(0);

    private RewardData OneOfLastRewards(int index) =>
        new() { ContainedRewards = [.. FriendsManiaConfig.Missions[^1].Milestones[0].Rewards.ContainedRewards.Skip(index).Take(1)] };

    private float ShareOf(int missions) => totalPoint == 0 ? 0 : (float)missions / totalPoint;

    private void ShowCount(int missions) => ProgressBarController.SetSliderText($"{missions}/{totalPoint}");
}
