using Bistro.GameServer.Cards;
using Bistro.GameServer.Opponents;
using Bistro.GameServer.Rewards;
using Bistro.GameServer.Slot;
using Bistro.Wire;
using static Bistro.Wire.TeamChatMessageType;

namespace Bistro.GameServer.Social;

/// <summary>The requests for energy and cards in the team chat. Energy costs the helper nothing, a card one of his spare copies.</summary>
public static class TeamHelp
{
    public const long EnergyEvery = 4 * Millis.Hour, CardEvery = 8 * Millis.Hour;

    /// <summary>How long a fulfilled request stays in the team chat. It is short, as the game still shows a help button on it.</summary>
    private const long FulfilledStaysFor = 10 * Millis.Second;
    private const int NewsKept = 20;

    public static void Register(Rulebook rules)
    {
        rules.Get("team/request-energy", 1, AskForEnergy);
        rules.Get("team/request-card/{cardName}", 1, AskForCard);
        rules.Get("team/help-energy/{requesterId}", 1, (turn, id) => Help(turn, EnergyRequest, id));
        rules.Get("team/help-card/{requesterId}", 1, (turn, id) => Help(turn, CardRequest, id));
    }

    public static TeamRequestConfig Describe(Turn turn, long availableAt) => new(availableAt <= turn.Now, availableAt);

    /// <summary>Posts a request for a card, or for energy if card is null. It stays until the player may ask again.</summary>
    public static void Ask(Clubhouse house, string playerId, CardId? card = null)
    {
        var type = card == null ? EnergyRequest : CardRequest;
        house.Delete(house.FindRequest(type, playerId));
        var request = house.Post(type, playerId, new() { CardName = card?.Name, CurrentHelpers = [] });
        house.Plan(card == null ? EnergyEvery : CardEvery, Deed.Delete, request.MessageId);
        TeamLife.React(house, request);
    }

    public static bool CanHelp(MessageDto request, string helperId) =>
        request.PlayerId != helperId && !request.CurrentHelpers!.Contains(helperId) && !IsFulfilled(request);

    /// <summary>
    /// Adds a member's help to a request. This sends exactly one update of the request, because the game adds energy at each update.
    /// </summary>
    public static void Give(Clubhouse house, MessageDto request, string helperId)
    {
        request.CurrentHelpers!.Add(helperId);
        if (request.MessageType == EnergyRequest) request.CurrentFillAmount += TeamLimits.EnergyPerHelp;
        house.Update(request);
        if (IsFulfilled(request)) house.Plan(FulfilledStaysFor, Deed.Delete, request.MessageId);
        if (house.World.TurnOf(request.PlayerId!) is { } requester) Pay(requester, request, helperId, house.Now);
    }

    /// <summary>Whether there is a card that the player lacks and his team mates may give him.</summary>
    public static bool CanAskForCard(Turn turn) =>
        turn.Player.Team.TeamId != null && CardCatalogue.Decks.Any(deck => Array.Exists(deck.Cards, card => IsWorthAsking(turn, card)));

    private static bool IsWorthAsking(Turn turn, Card card) =>
        CardCatalogue.IsTradable(card) && CardCatalogue.IsUnlocked(turn, card) && CardCollections.CopiesOf(turn, card.Id) == 0;

    private static bool IsFulfilled(MessageDto request) =>
        request.MessageType == EnergyRequest ? request.CurrentFillAmount >= TeamLimits.EnergyPerRequest : request.CurrentHelpers!.Count > 0;

    private static void Pay(Turn requester, MessageDto request, string helperId, long time)
    {
        bool isEnergy = request.MessageType == EnergyRequest;
        if (isEnergy)
        {
            // The refills come first, because they stop at a full bar, while help can exceed it.
            Energy.CatchUp(requester);
            requester.Player.Wallet.Energy += TeamLimits.EnergyPerHelp;
        }
        else PendingRewards.Grant(requester, Trigger.TeamCardHelp,
            new RewardDataObject("card", CardId.Parse(request.CardName).RewardValue));

        var news = requester.Player.Team.News;
        news.Insert(0, new(isEnergy ? NewsItemType.TeamEnergyHelp : NewsItemType.TeamCardHelp, helperId,
            isEnergy ? TeamLimits.EnergyPerHelp : 0, request.CardName, time, Rivals.Identify(requester.World, helperId)));
        if (news.Count > NewsKept) news.RemoveAt(NewsKept);
    }

    private static TeamRequestEnergyResponse AskForEnergy(Turn turn)
    {
        var own = turn.Player.Team;
        if (Teams.Of(turn) is not { } house || turn.Now < own.NextEnergyRequest) return new(false);
        own.NextEnergyRequest = turn.Now + EnergyEvery;
        Ask(house, turn.Player.Id);
        turn.Count(PlayerAction.AskTeamForEnergy);
        return new(true, Describe(turn, own.NextEnergyRequest));
    }

    private static TeamRequestCardResponse AskForCard(Turn turn, string cardName)
    {
        var own = turn.Player.Team;
        if (Teams.Of(turn) is not { } house || turn.Now < own.NextCardRequest
            || CardCatalogue.Find(turn, CardId.Parse(cardName)) is not { } card || !IsWorthAsking(turn, card))
            return new(false);
        own.NextCardRequest = turn.Now + CardEvery;
        Ask(house, turn.Player.Id, card.Id);
        turn.Count(PlayerAction.AskTeamForCard);
        return new(true, Describe(turn, own.NextCardRequest));
    }

    private static TeamActionResponse Help(Turn turn, TeamChatMessageType type, string requesterId)
    {
        if (Teams.Of(turn) is not { } house || house.FindRequest(type, requesterId) is not { } request || !CanHelp(request, turn.Player.Id)
            || type == CardRequest && !CardCollections.TakeSpare(turn, CardId.Parse(request.CardName)))
            return new(false);
        Give(house, request, turn.Player.Id);
        TeamLife.Thank(house, requesterId);
        return new(true);
    }
}
