using System.Globalization;
using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.Social;

// The chat, with its requests, helps and gifts. What the player posts or changes there comes back over the socket.
public sealed partial class WebTeamManager
{
    public StringVariable SelectedCardName = null!, SelectedCardId = null!, TeamOfferPtoId = null!, TeamChatString = null!;
    public StringVariable PromotionId = null!;
    public GameEvent ResponseTeamChat = null!, ResponseTeamRequestAskEnergy = null!, ResponseTeamRequestAskCard = null!;
    public GameEvent ResponseTeamRequestHelpEnergy = null!, ResponseTeamRequestHelpCard = null!;
    public GameEvent ResponseTeamOfferClaim = null!, ResponseTeamTournamentPromotionClaim = null!;
    public GameEvent TeamEnergyRequestAchievementTrack = null!, TeamCardRequestAchievementTrack = null!;
    public GameEvent RequestCardCollectionConfig = null!, TeamChatMessageRefused = null!;

    private readonly Queue<Action> unsaid = new();

    private int EnergyFromMates => TeamConfig.TeamChatMessages.Values
        .Where(message => message.IsEnergyRequest && message.PlayerId == PlayerId.Value).Sum(request => request.CurrentFillAmount);

    [Hears("RequestTeamChat")]
    public void RequestTeamChatMessages() => Get<TeamChatResponse>("team/chat", ResponseTeamChat, reply =>
    {
        if (reply is not { IsSuccess: true, Messages: { } messages }) return;
        int known = EnergyFromMates;
        TeamConfigReader.ParseTeamChatMessages(messages);

        // Energy that came while there was no connection is on the server, but perhaps not in the game.
        if (EnergyFromMates > known) RequestPlayerState.Raise();
    });

    /// <summary>Fetches the chat after connecting, because the socket brings only later messages.</summary>
    [Hears("SocketConnected")]
    public void RequestTeamChatMessagesIfInTeam()
    {
        if (TeamConfig.IsInTeam) RequestTeamChatMessages();
    }

    [Hears("RequestTeamPostChatMessage")]
    public void RequestTeamPostChatMessage()
    {
        string line = TeamChatString.Value;
        Say("team/chat/message", new RequestChatMessage(line), refused: () =>
        {
            TeamChatString.Value = line;
            TeamChatMessageRefused.Raise();
        });
    }

    [Hears("RequestTeamPostChatEmoji")]
    public void RequestTeamPostEmoteMessage()
    {
        if (int.TryParse(TeamChatString.Value, CultureInfo.InvariantCulture, out int emote))
            Say("team/chat/emote", new RequestEmote(emote));
    }

    [Hears("RequestTeamAskEnergy")]
    public void RequestTeamAskEnergy() => Get<TeamRequestEnergyResponse>("team/request-energy", ResponseTeamRequestAskEnergy, reply =>
    {
        if (reply is not { IsSuccess: true, EnergyRequest: { } next }) return;
        TeamConfigReader.ParseEnergyRequest(next);
        TeamAnalytics.RequestTeamHelp("energy", TeamConfig.TeamEnergyDonationAmount);
        TeamEnergyRequestAchievementTrack.Raise();
    });

    [Hears("RequestTeamAskCard")]
    public void RequestTeamAskCard()
    {
        string card = SelectedCardName.Value;
        Get<TeamRequestCardResponse>(PathTo("team/request-card/{0}", card), ResponseTeamRequestAskCard, reply =>
        {
            if (reply is not { IsSuccess: true, CardRequest: { } next }) return;
            TeamConfigReader.ParseCardRequest(next);
            TeamAnalytics.RequestTeamHelpCard("card", card);
            TeamCardRequestAchievementTrack.Raise();
        });
    }

    [Hears("RequestTeamHelpEnergyRequest")]
    public void RequestTeamHelpEnergy()
    {
        string requesterId = OtherTeamMemberId.Value;
        Get<TeamActionResponse>(PathTo("team/help-energy/{0}", requesterId), ResponseTeamRequestHelpEnergy, reply =>
        {
            if (reply.IsSuccess) TeamAnalytics.DonateTeamHelp("energy", TeamConfig.TeamEnergyDonationAmount, requesterId);
        });
    }

    [Hears("RequestTeamHelpCardRequest")]
    public void RequestTeamHelpCard()
    {
        var (requesterId, card) = (OtherTeamMemberId.Value, SelectedCardId.Value);
        Get<TeamActionResponse>(PathTo("team/help-card/{0}", requesterId), ResponseTeamRequestHelpCard, reply =>
        {
            if (!reply.IsSuccess) return;
            TeamAnalytics.DonateTeamHelpCard("card", card, requesterId);
            // The player has one spare card less.
            RequestCardCollectionConfig.Raise();
        }, isPlayerWaiting: true);
    }

    [Hears("RequestTeamOfferClaim")]
    public void RequestTeamOfferClaim()
    {
        string buyerId = OtherTeamMemberId.Value;
        Post("team-offers/claim", new RequestTeamOfferClaim(TeamOfferPtoId.Value), answer =>
        {
            if (answer.Read<TeamOfferClaimResponse>() is not { IsSuccess: true } reply) return;
            PlayerStateHandler.Apply(reply.State);
            ResponseTeamOfferClaim.Raise();
            TeamAnalytics.ClaimTeamOffer("team_offer_claim", reply.Reason, buyerId);
        });
    }

    [Hears("RequestTeamTournamentClaim")]
    public void RequestClaimPromotion()
    {
        if (PathTo("promotion/{0}/claim", PromotionId.Value) is not { } path) return;
        SendPostRequest(path, ApiVersion, null, isSequential: true, ThenRaise<ClaimPromotionResponse>(reply =>
        {
            if (reply.IsSuccess) PlayerStateHandler.Apply(reply.State);
        }, ResponseTeamTournamentPromotionClaim));
    }

    /// <summary>Sends a message when the server has answered the one before, so that none can overtake another.</summary>
    private void Say<T>(string path, T body, Action? refused = null)
    {
        unsaid.Enqueue(() => Post(path, body, reply =>
        {
            SayNext();
            if (IsRefusal(reply)) refused?.Invoke();
        }));
        if (unsaid.Count == 1) unsaid.Peek()();
    }

    /// <summary>Whether the server has refused the message. A reply that can't be read is no refusal.</summary>
    private static bool IsRefusal(ServerReply reply) =>
        new ServerCallResult(ServerCallEnd.Reply, reply).ReadOrNull<TeamActionResponse>() is { IsSuccess: false };

    private void SayNext()
    {
        unsaid.Dequeue();
        if (unsaid.TryPeek(out var next)) next();
    }
}
