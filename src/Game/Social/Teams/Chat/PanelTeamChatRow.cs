/*
 * Turns one ChatMessage into a visible row and its clicks into requests. UpdateChatPanel stores
 * the message, hides all parts, sets the base height and hands over to the Show method for the
 * kind. Those for requests and gifts also set isDonateEnabled, which OnButtonClickedDonate reads
 * to choose between a request and a notification. A request has no arguments: the ids go into
 * shared variables before the event is raised.
 */
using Bistro.Engine;
using Bistro.Game.Cards;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Raids;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;
using Bistro.Wire;
using Kind = Bistro.Wire.TeamChatMessageType;

namespace Bistro.Game.Social;

/// <summary>One message of the team's chat, of any kind. Its buttons only send requests: the new state comes over the socket.</summary>
public sealed partial class PanelTeamChatRow : Component, ICell
{
    private const int MostLines = 8;
    private const float LineHeight = 30, OneLineHeight = 90;

    public LocalizationManager LocalizationManager = null!;
    public NotificationControllerLocator NotificationControllerLocator = null!;
    public TeamConfig TeamConfig = null!;
    public TeamTournamentConfig TeamTournamentConfig = null!;
    public TeamAudioManager TeamAudioManager = null!;
    public CollectibleCardsPlayerConfig CollectibleCardsPlayerConfig = null!;
    public PendingRewardsStateMachine PendingRewardsStateMachine = null!;
    public StringVariable PlayerId = null!, OtherTeamMemberId = null!, PromotionId = null!, SelectedCardId = null!, TeamOfferPtoId = null!;
    public LongVariable ServerTime = null!;
    public BoolVariable IsAnyAnimationPlaying = null!;
    public GameEvent RequestTeamAcceptJoinRequest = null!, RequestTeamRejectJoinRequest = null!, RequestTeamTournamentClaim = null!;
    public GameEvent RequestTeamHelpCardRequest = null!, RequestTeamHelpEnergyRequest = null!, RequestTeamOfferClaim = null!;

    /// <summary>
    /// The empty message and the Unknown shape let MessageId and the layout be read before the
    /// first update.
    /// </summary>
    private ChatMessage message = new();
    private Kind type;
    private ChatRowShape shape = ChatRowShape.Of(Kind.Unknown);
    /// <summary>
    /// Set when a request or gift is drawn and cleared by a click, so it holds for the message as
    /// last drawn.
    /// </summary>
    private bool isDonateEnabled;

    public float PanelHeight { get; private set; }
    public string MessageId => message.MessageId;

    private bool IsOwn => message.PlayerId == PlayerId.Value;
    /// <summary>
    /// A sender who has since left the team is no mate, so his requests can't be helped and his
    /// gifts can't be claimed.
    /// </summary>
    private bool IsFromMate => !IsOwn && TeamConfig.Team.DictionaryMembers.ContainsKey(message.PlayerId);
    private bool CanHelp => IsFromMate && !message.CurrentHelpers.Contains(PlayerId.Value);
    /// <summary>
    /// Matters for gifts alone: their button is then grey, and a click explains that the offer is
    /// too old.
    /// </summary>
    private bool IsFromBeforeJoining => message.CreatedAt < TeamConfig.JoinedAt;
    /// <summary>
    /// Can be null while no controller is held, hence the ?. at each use.
    /// </summary>
    private NotificationController? Toasts => NotificationControllerLocator.ObjectHeld;

    /// <summary>
    /// A gift without its data is treated as Unknown, which is what makes the uses of message.Data!
    /// below valid. Branch on type rather than message.MessageType, which keeps the kind as it was
    /// sent.
    /// </summary>
    public void SetChatMessage(ChatMessage shown)
    {
        (message, type) = (shown, shown is { MessageType: Kind.TeamOfferPurchase, Data: null } ? Kind.Unknown : shown.MessageType);
        shape = ChatRowShape.Of(type);
    }

    public void UpdateChatPanel(ChatMessage shown)
    {
        // Otherwise a double click on the answer to an applicant would also answer the next one.
        if (shown.MessageId != MessageId) Game.Input.Pointer.ForgetFirstMet(Object);
        // Must come after the comparison above, since MessageId reads the stored message.
        SetChatMessage(shown);
        HideAll();
        // A first height from the shape. ShowChat sets it again once it has counted its lines.
        SetHeight(shape.Size.Y);
        // Unknown kinds match no case and leave an empty row, 10 high, with all parts hidden.
        switch (type)
        {
            case Kind.Chat: ShowChat(); break;
            case Kind.EnergyRequest: ShowEnergyRequest(); break;
            case Kind.CardRequest: ShowCardRequest(); break;
            case Kind.Emote: ShowEmote(); break;
            case Kind.JoinRequest: ShowJoinRequest(); break;
            case Kind.Join: ShowNotice(LocalizationManager.TeamChatJoinInfo(message.PlayerName)); break;
            case Kind.Leave: ShowNotice(LocalizationManager.TeamChatLeaveInfo(message.PlayerName)); break;
            case Kind.TeamMissionStart or Kind.TeamMissionChange: ShowMission(LocalizationManager.TeamChatTournamentStartInfo()); break;
            case Kind.TeamMissionEnd: ShowMission(LocalizationManager.TeamChatTournamentEndInfo()); break;
            case Kind.TeamOfferPurchase: ShowGift(message.Data!); break;
        }
    }

    /// <summary>Shows how long ago the message was written. It is called each second, as the chat can stay open for hours.</summary>
    [Hears("CountdownTimerTicked")]
    public void ShowAge() => date.Value = LocalizationManager.ElapsedTime(ServerTime.Value - message.CreatedAt);

    public void OnButtonClickedDonate()
    {
        if (IsOwn) Toasts?.DisplayNotificationCantDonateYourself();
        if (IsOwn || IsAnyAnimationPlaying.Value || !PendingRewardsStateMachine.IsIdle) return;
        // The flag is copied and then cleared, so a second click can't send the request again
        // before the row is redrawn.
        bool isEnabled = isDonateEnabled;
        // Must be set before the switch, as the requests raised there carry no id themselves.
        OtherTeamMemberId.Value = message.PlayerId;
        isDonateEnabled = false;
        donateButton.Color = ButtonColor.Grey;
        switch (type)
        {
            // This case stands first because isDonateEnabled can also be true for a gift from
            // before the player joined. Below the next case, such a gift would be claimed.
            case Kind.TeamOfferPurchase when IsFromBeforeJoining: Toasts?.DisplayNotificationOldOffer(); break;
            case Kind.TeamOfferPurchase when isEnabled: ClaimGift(message.Data!); break;
            case Kind.CardRequest when isEnabled: GiveCard(); break;
            case Kind.CardRequest: Toasts?.DisplayNotificationCardMissing(); break;
            case Kind.EnergyRequest when isEnabled: GiveEnergy(); break;
            case Kind.EnergyRequest: Toasts?.DisplayNotificationEnergyMissing(); break;
        }
    }

    public void OnButtonClickedAccept()
    {
        // The count is read at the click, not when the row was drawn. In a full team the applicant
        // stays unanswered and can still be rejected.
        if (TeamConfig.Team.Members.Count >= TeamLimits.MostMembers) Toasts?.DisplayNotificationReachedMaxTeamMemberCount();
        else AnswerApplicant(RequestTeamAcceptJoinRequest);
    }

    public void OnButtonClickedReject() => AnswerApplicant(RequestTeamRejectJoinRequest);

    public void OnButtonClickedTournamentClaim()
    {
        if (message.Promotion.Id is not { Length: > 0 } id) return;
        // Remembered at once, so that ShowMission doesn't offer the reward again if the row is
        // redrawn before the claim is answered.
        TeamConfig.ClaimedChatPromotions.Add(id);
        TournamentGetButton.IsActive = false;
        UIRewardBackground.IsActive = false;
        PromotionId.Value = id;
        RequestTeamTournamentClaim.Raise();
    }

    private void ShowChat()
    {
        ShowBubble();
        ShowWords(message.MessageText, Brown, MostLines);
        // An empty text still takes one line, and a longer one than MostLines is cut to 8.
        // ShowWords must run first, as the count depends on its text and font size.
        int lines = Math.Clamp(words.CountLines(shape.TextSize.X), 1, MostLines);
        words.Size = words.Size with { Y = lines * LineHeight };
        // One line gives 90, three give 2 * 30 + 90 = 150, and eight give the greatest height,
        // 300.
        SetHeight((lines - 1) * LineHeight + OneLineHeight);
    }

    private void ShowEnergyRequest()
    {
        ShowRequest(LocalizationManager.TeamChatEnergyRequest(), CanHelp);
        ShowBar(hasIcon: true);
        ShowEnergy(message.CurrentFillAmount);
    }

    private void ShowCardRequest()
    {
        // True when the card is found with no extra copy. If GetCard gives null, the pattern
        // doesn't match and the card doesn't count as lacking.
        bool lacksSpare = CollectibleCardsPlayerConfig.GetCard(CardId.Parse(message.CardName)) is { ExtraCount: 0 };
        ShowRequest(LocalizationManager.TeamChatCardRequest(), CanHelp && !lacksSpare);
        card.Object.IsActive = true;
        card.SetCardData(message.CardName);
        card.ToggleStarPanel(true);
    }

    private void ShowRequest(string text, bool isEnabled)
    {
        isDonateEnabled = isEnabled;
        ShowBubble();
        ShowWords(text, Brown, maxLines: 2);
        // The button stays visible when help isn't possible, grey instead of green. It is hidden
        // on the player's own requests.
        ShowButton(isShown: !IsOwn, LocalizationManager.TeamSend(), isGreen: isEnabled);
    }

    private void ShowEmote()
    {
        ShowBubble();
        emote.Object.IsActive = true;
        emote.InitializeEmotePanel($"{message.EmoteId}");
    }

    private void ShowJoinRequest()
    {
        ShowPlate(BackgroundBase, isDark: false);
        ShowAvatar(-AvatarX, 57);
        ShowWords(LocalizationManager.TeamChatJoinRequest(message.PlayerName), BrownBold, maxLines: 1);
        // ShowPlate has just switched the date on, so this must follow it.
        date.IsActive = false;
        // Other members see the application without buttons.
        acceptButton.IsActive = rejectButton.IsActive = TeamConfig.Team.IsPlayerIdLeaderOrCoLeader(PlayerId.Value);
    }

    private void ShowNotice(string text)
    {
        ShowPlate(BackgroundNotification, isDark: true);
        ShowWords(text, White, maxLines: 1);
        // Keeps the text clear of the date on the same line: with the text at 20, 540 - 20 - 124 -
        // 24 leaves 372 instead of the shape's 445.
        words.Size = words.Size with { X = shape.Size.X - shape.Text.X - date.Size.X - 24 };
    }

    private void ShowMission(string text)
    {
        ShowPlate(BackgroundTeamMission, isDark: true);
        ShowWords(text, WhiteBold, maxLines: 2, fontSize: 25);
        tournamentIcon.IsActive = true;
        // Without a promotion id there is nothing to claim, and the row ends as a plain
        // announcement.
        if (message.Promotion is not { Id.Length: > 0 } promotion) return;
        if (!TeamTournamentConfig.IsPlayerParticipating || TeamConfig.ClaimedChatPromotions.Contains(promotion.Id)) return;
        TournamentGetButton.IsActive = true;
        UIRewardBackground.IsActive = true;
        // Moves the date left to make room for the reward in the corner.
        date.Position = new(-120, 6);
        UIRewardBackground.SetRewards(new RewardData(promotion.Id, (int)Trigger.TeamTournamentPlayerRankReward, [.. promotion.Rewards]));
        UIRewardBackground.SetRewardGridCellSizesAutomatically();
    }

    private void ShowGift(TeamOfferPurchaseMessageData gift)
    {
        // Times are in milliseconds, and 1000L makes the product a long: 30 days are 2,592,000,000
        // ms, more than an int can hold. The buffer is subtracted from the end, and the exact
        // moment of the end already counts as expired.
        bool isExpired = message.CreatedAt + gift.GiftDurationSeconds * 1000L - Config.UsualCountdownBuffer <= ServerTime.Value;
        bool isCollected = gift.ClaimedBy.Exists(claim => claim.PlayerId == PlayerId.Value);
        bool isGone = gift.ClaimedBy.Count >= gift.GiftQuota;
        // IsFromBeforeJoining is left out on purpose of the display: such a gift keeps its button,
        // but grey.
        isDonateEnabled = IsFromMate && !isExpired && !isCollected && !isGone;
        ShowBubble(isGift: true);
        ShowButton(isShown: isDonateEnabled, LocalizationManager.TeamDonate(), isGreen: !IsFromBeforeJoining);
        if (isExpired)
        {
            ShowRemark(LocalizationManager.TeamChatTeamOfferGiftExpired(), isAlone: true);
            return;
        }
        // The player's own claim is tested first, so whoever took the last share reads that he
        // collected it, not that all are gone.
        if (isCollected) ShowRemark(LocalizationManager.TeamChatTeamOfferYouCollectedInfo(), isAlone: false);
        else if (isGone) ShowRemark(LocalizationManager.TeamChatTeamOfferAllCollectedInfo(), isAlone: false);
        ShowWords(LocalizationManager.TeamChatTeamOfferPurchaseInfo(), Gold, maxLines: 2);
        ShowBar(hasIcon: false);
        bar.GetUIRewardBackground().SetShowRewardAsGiftbox(skinIndex: 1, isShown: true);
        bar.SetRewards(new RewardData(gift.PtoId, (int)Trigger.TeamOfferGift, [.. gift.GiftRewards]));
        ShowClaims(gift.ClaimedBy.Count, gift.GiftQuota);
    }

    private void ShowClaims(int claims, int quota) => FillBar(claims, quota, $"{claims} / {quota}");

    private void ShowEnergy(int energy) =>
        FillBar(energy, TeamConfig.TeamEnergyDonationMaxAmount, $"{energy}/{TeamConfig.TeamEnergyDonationMaxAmount}");

    private void FillBar(int amount, int most, string text)
    {
        // The cast avoids integer division, which would turn 3 of 5 into 0 instead of 0.6.
        // Math.Max keeps a limit of 0 from dividing by zero.
        bar.SetSliderValue((float)amount / Math.Max(1, most));
        bar.SetSliderText(text);
    }

    private void ClaimGift(TeamOfferPurchaseMessageData gift)
    {
        TeamOfferPtoId.Value = gift.PtoId;
        // Counts the claim in advance, so 2 / 5 reads 3 / 5 at once. The message itself isn't
        // changed, and the next update draws its own count.
        ShowClaims(gift.ClaimedBy.Count + 1, gift.GiftQuota);
        Send(RequestTeamOfferClaim);
    }

    private void GiveCard()
    {
        SelectedCardId.Value = message.CardName;
        Send(RequestTeamHelpCardRequest);
    }

    private void GiveEnergy()
    {
        // Shows the gift in advance, capped at the maximum: with 9 filled, a donation of 2 and a
        // maximum of 10, the bar shows 10/10.
        ShowEnergy(Math.Min(TeamConfig.TeamEnergyDonationMaxAmount, message.CurrentFillAmount + TeamConfig.TeamEnergyDonationAmount));
        Send(RequestTeamHelpEnergyRequest);
    }

    /// <summary>
    /// The sound belongs to a request that is really sent. Clicks that end in a notification don't
    /// come through here.
    /// </summary>
    private void Send(GameEvent request)
    {
        TeamAudioManager.PlayDonateSfx();
        request.Raise();
    }

    private void AnswerApplicant(GameEvent answer)
    {
        // The id must be set before the event, which doesn't say whom the answer is for.
        OtherTeamMemberId.Value = message.PlayerId;
        answer.Raise();
    }
}
