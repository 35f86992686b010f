using Bistro.GameServer.Cards;
using Bistro.GameServer.Opponents;
using Bistro.GameServer.Players;
using Bistro.Wire;
using static Bistro.GameServer.Millis;

namespace Bistro.GameServer.Social;

public enum Deed
{
    /// <summary>It is time for a simulated member to do something by himself, and for planning when the next one does.</summary>
    Stir,

    /// <summary>A simulated player joins the team, or applies to it.</summary>
    Knock,
    Say, SendEmote, Help, TakeGift, Decide, Delete,

    /// <summary>A simulated member writes or asks for something by himself.</summary>
    Act,
}

/// <summary>
/// A planned action. About is the text to say (null for small talk), or the id of the applicant or the message. By is a member's id, or null
/// for any.
/// </summary>
public sealed record PlannedDeed(long At, Deed Deed, string? About, string? By = null);

/// <summary>
/// The actions of the simulated team members. They are planned ahead, and carried out with their planned time when a player next looks.
/// </summary>
public static class TeamLife
{
    /// <summary>How far back the planned actions of simulated members are carried out. The chat wouldn't show older ones.</summary>
    private const long Memory = 2 * Day;
    private const long FirstGlimpse = 2 * Hour;

    /// <summary>
    /// Simulated players join a team until it has StrangersUpTo members, as the last places are for real players. MostWaiting is how many
    /// applications may wait for an answer.
    /// </summary>
    private const int StrangersUpTo = 40, MostWaiting = 3;

    /// <summary>
    /// How long simulated members leave a real one's message alone. Whatever they wrote below it would look like an answer, though they don't
    /// know what he has written.
    /// </summary>
    private const long Respect = Hour;

    /// <summary>
    /// How many actions can wait because of that, about as many as come in a day. Otherwise, they would pile up where friends write day and
    /// night.
    /// </summary>
    private const int MostPostponed = 100;

    /// <summary>
    /// How long simulated members write no small talk below a real one's words, unless he has only greeted them. It is as long as from the
    /// evening to the next morning, so that he finds no joke there when he comes back. Their requests for help don't wait that long.
    /// </summary>
    private const long Tact = 15 * Hour;

    /// <summary>
    /// How long below such words they don't even smile at a greeting or thank for help. It is as long as an evening, so that nobody smiles at
    /// the "Good night" after sad news, but at the next "Good morning".
    /// </summary>
    private const long Evening = 6 * Hour;

    /// <summary>Among how many lines a simulated member chooses when he writes something by himself.</summary>
    private const int LinesToChooseFrom = 10;

    public static void Register(Rulebook rules) => rules.OnCatchUp += turn =>
    {
        foreach (string teamId in turn.Player.Team.Applications.ToArray()) CatchUp(Teams.Enter(turn.World, teamId));
        if (Teams.Of(turn) is not { } house) return;
        CatchUp(house);
        Introduce(house, turn.Player.Team);
    };

    /// <summary>
    /// Starts the actions of the simulated members when a real player joins or applies. If he is the team's first one, the actions begin
    /// two hours back, so that the chat isn't empty.
    /// </summary>
    public static void Wake(Clubhouse house)
    {
        if (house.Team.Agenda.Count == 0)
        {
            house.Plan(-FirstGlimpse, Deed.Stir);
            house.Plan(45 * Second, Deed.Knock);
        }
        CatchUp(house);
    }

    public static void CatchUp(Clubhouse? present)
    {
        if (present is not { Team: { IsCatchingUp: false } team }) return;
        team.IsCatchingUp = true;
        while (team.Agenda.MinBy(planned => planned.At) is { } next && next.At <= present.Now)
        {
            team.Agenda.Remove(next);
            if (next.Deed == Deed.Stir && next.At < present.Now - Memory) present.Plan(-Memory, Deed.Stir);
            else Do(new Clubhouse(present.World, team, next.At), next);
        }
        team.IsCatchingUp = false;
    }

    public static void Welcome(Clubhouse house)
    {
        var dice = house.World.Chance;
        house.Plan(dice.NextInt64(4 * Second, 10 * Second), Deed.Say, Any(TeamTalk.Welcomes, dice));
        house.Plan(dice.NextInt64(12 * Second, 40 * Second), Deed.SendEmote);
    }

    public static void Thank(Clubhouse house, string requesterId)
    {
        var dice = house.World.Chance;
        if (SimulatedPlayers.Include(requesterId) && dice.Next(3) == 0)
            house.Plan(dice.NextInt64(3 * Second, 15 * Second), Deed.Say, Any(TeamTalk.Thanks, dice), by: requesterId);
    }

    /// <summary>Plans how the team answers an application. If a real player leads the team, he decides himself.</summary>
    public static void Consider(Clubhouse house, string applicantId)
    {
        if (house.Team.Leader!.IsSimulated) house.Plan(house.World.Chance.NextInt64(30 * Second, 2 * Minute), Deed.Decide, applicantId);
    }

    /// <summary>
    /// Lets no other simulated player come for a day, because the leaders have rejected or removed one. To a small team, the next would come
    /// within minutes, again and again.
    /// </summary>
    public static void KeepStrangersAway(Clubhouse house)
    {
        house.Team.Agenda.RemoveAll(planned => planned.Deed == Deed.Knock);
        house.Plan(Day, Deed.Knock);
    }

    /// <summary>Plans how simulated members react to a message. For a real player they are quick, for each other slower.</summary>
    public static void React(Clubhouse house, MessageDto message)
    {
        var dice = house.World.Chance;
        bool isReal = !SimulatedPlayers.Include(message.PlayerId!);
        switch (message.MessageType)
        {
            case TeamChatMessageType.Chat or TeamChatMessageType.Emote when isReal:
                // Nobody here can tell a joke from a sorrow, and a wrong answer hurts more than none.
                if (IsGreeting(message)) Plan(1, Deed.SendEmote, 4 * Second, 25 * Second);
                break;
            case TeamChatMessageType.EnergyRequest when isReal:
                // The first help comes while the player is still looking.
                Plan(1, Deed.Help, 10 * Second, 20 * Second);
                Plan(TeamLimits.EnergyPerRequest / TeamLimits.EnergyPerHelp - 1, Deed.Help, 20 * Second, 4 * Minute);
                break;
            case TeamChatMessageType.EnergyRequest: Plan(dice.Next(2, 6), Deed.Help, 2 * Minute, 2 * Hour); break;
            case TeamChatMessageType.CardRequest when isReal: Plan(1, Deed.Help, 30 * Second, 6 * Minute); break;
            case TeamChatMessageType.CardRequest: Plan(1, Deed.Help, 30 * Minute, 4 * Hour); break;
            case TeamChatMessageType.TeamOfferPurchase:
                int others = house.Team.Members.Count(member => !member.IsSimulated && member.Id != message.PlayerId);
                int taken = Math.Min(dice.Next(5, TeamOffers.GiftQuota + 1), TeamOffers.GiftQuota - others);
                Plan(taken, Deed.TakeGift, 20 * Second, isReal ? 20 * Minute : 16 * Hour);
                break;
        }

        void Plan(int times, Deed deed, long earliest, long latest)
        {
            for (int i = 0; i < times; i++) house.Plan(dice.NextInt64(earliest, latest), deed, message.MessageId);
        }
    }

    /// <summary>
    /// Removes from a chat what simulated members wrote below a real one's message in older versions. They answered everybody with jokes and
    /// laughter, even who was sad. How they introduce themselves stays.
    /// </summary>
    public static void RemoveFormerAnswers(List<MessageDto> messages)
    {
        MessageDto? news = null;
        messages.RemoveAll(message =>
        {
            if (IsByReal(message) && !IsGreeting(message)) news = message;
            return IsWord(message) && !IsByReal(message) && message.CreatedAt < news?.CreatedAt + Respect
                && message.TextKey?.StartsWith(nameof(TeamTalk.Introduction)) != true;
        });
    }

    /// <summary>
    /// Lets a simulated member say in the chat that members like him are invented, after a real player has come to the team. If the chat
    /// has said so within a day, that is enough. The message bears the present time, so what the player writes next stands below it.
    /// </summary>
    private static void Introduce(Clubhouse house, MembershipRecord player)
    {
        if (player.IntroducedIn == house.Team.Id || AnyMate(house) is not { } mate) return;
        player.IntroducedIn = house.Team.Id;
        string words = house.World.IsShared ? TeamTalk.IntroductionAmongFriends : TeamTalk.Introduction;
        // Several friends may join on one evening. The others read what the first was told.
        if (!house.Messages.Exists(message => message.CreatedAt > house.Now - Day && message.MessageText == words)) Say(house, mate, words);
    }

    private static T Any<T>(IReadOnlyList<T> choices, Random dice) => choices[dice.Next(choices.Count)];

    private static TeamMember? AnyMate(Clubhouse house, Predicate<TeamMember>? fits = null) =>
        house.Team.Members.FindAll(member => member.IsSimulated && fits?.Invoke(member) != false) is { Count: > 0 } mates
            ? Any(mates, house.World.Chance)
            : null;

    private static bool IsWord(MessageDto message) => message.MessageType is TeamChatMessageType.Chat or TeamChatMessageType.Emote;

    /// <summary>Whether a message is a text or an emote of a real player.</summary>
    private static bool IsByReal(MessageDto message) => IsWord(message) && message.PlayerId is { } id && !SimulatedPlayers.Include(id);

    /// <summary>Whether a smile suits a message: a greeting, or any emote but the one that cries.</summary>
    private static bool IsGreeting(MessageDto message) =>
        message.MessageText is { } text ? TeamTalk.IsGreeting(text) : message.EmoteId != TeamChat.CryEmote;

    private static void Do(Clubhouse house, PlannedDeed planned)
    {
        var dice = house.World.Chance;
        switch (planned.Deed)
        {
            case Deed.Stir: Stir(house, dice); break;
            case Deed.Knock: Knock(house, dice); break;
            case Deed.Act: Act(house, dice); break;
            case Deed.Say or Deed.SendEmote when HasFriends(house) || WouldHurt(house, planned): break;
            case Deed.Say when AnyMate(house, mate => planned.By == null || mate.Id == planned.By) is { } mate:
                Say(house, mate, planned.About ?? FreshLine(house, dice));
                break;
            case Deed.SendEmote when AnyMate(house) is { } mate: Smile(house, mate); break;
            case Deed.Help when Message() is { } request && AnyMate(house, mate => TeamHelp.CanHelp(request, mate.Id)) is { } mate:
                TeamHelp.Give(house, request, mate.Id);
                break;
            case Deed.TakeGift when Message() is { } purchase
                && AnyMate(house, mate => TeamOffers.CanTake(house, purchase, mate)) is { } mate:
                TeamOffers.Take(house, purchase, mate.Id);
                break;
            case Deed.Decide: TeamMembers.Answer(house, planned.About!, isAccepted: !house.Team.IsFull && dice.Next(6) > 0); break;
            case Deed.Delete: house.Delete(Message()); break;
        }

        MessageDto? Message() => house.Messages.FindLast(message => message.MessageId == planned.About);
    }

    /// <summary>Whether several real members play. Simulated ones then leave the chat to them.</summary>
    private static bool HasFriends(Clubhouse house) => house.Team.Members.Count(house.Plays) > 1;

    /// <summary>Whether a real member has just written something.</summary>
    private static bool HasHeard(Clubhouse house) =>
        house.Messages.Exists(message => message.CreatedAt > house.Now - Respect && IsByReal(message));

    /// <summary>Whether a real member has written more than a greeting within this time.</summary>
    private static bool HasHeardNews(Clubhouse house, long time) =>
        house.Messages.Exists(message => message.CreatedAt > house.Now - time && IsByReal(message) && !IsGreeting(message));

    /// <summary>
    /// Whether planned words or a smile would look like a wrong answer to what a real member has written. Only a smile at his greeting, and
    /// thanks for his help, are answers.
    /// </summary>
    private static bool WouldHurt(Clubhouse house, PlannedDeed planned) =>
        planned is { Deed: Deed.SendEmote, About: not null } or { Deed: Deed.Say, By: not null }
            ? HasHeardNews(house, Evening)
            : HasHeard(house) || HasHeardNews(house, Tact);

    private static void Say(Clubhouse house, TeamMember mate, string text) =>
        house.Post(TeamChatMessageType.Chat, mate.Id, new() { MessageText = text });

    private static void Smile(Clubhouse house, TeamMember mate) =>
        house.Post(TeamChatMessageType.Emote, mate.Id, new() { EmoteId = TeamChat.SmileEmote });

    /// <summary>Lets the simulated members do something every quarter of an hour in a large team, else less often.</summary>
    private static void Stir(Clubhouse house, Random dice)
    {
        long usualPause = 2 * Hour / Math.Clamp(house.Team.Members.Count, 2, 8);
        house.Plan(dice.NextInt64(Minute, 2 * usualPause), Deed.Stir);
        house.Plan(0, Deed.Act);
    }

    /// <summary>
    /// Lets a simulated member write or ask for something. If a real one has just written, that waits until some time in the next day, and
    /// small talk longer. With shorter waits, all that a long talk has held up would come at once after it.
    /// </summary>
    private static void Act(Clubhouse house, Random dice)
    {
        if (AnyMate(house) is not { } mate) return;
        if (HasHeard(house))
        {
            if (house.Team.Agenda.Count(planned => planned.Deed == Deed.Act) < MostPostponed)
                house.Plan(dice.NextInt64(Respect, Day), Deed.Act);
            return;
        }
        switch (dice.Next(100))
        {
            case < 50 when HasFriends(house): break;
            case < 50 when HasHeardNews(house, Tact): house.Plan(dice.NextInt64(Respect, Day), Deed.Say); break;
            case < 40: Say(house, mate, FreshLine(house, dice)); break;
            // Even a day later, a smile alone would answer what stands above it.
            case < 50 when house.Messages.FindLast(IsWord) is { } last && !IsByReal(last): Smile(house, mate); break;
            case < 80 when house.FindRequest(TeamChatMessageType.EnergyRequest, mate.Id) == null: TeamHelp.Ask(house, mate.Id); break;
            case >= 80 and < 98 when house.FindRequest(TeamChatMessageType.CardRequest, mate.Id) == null:
                TeamHelp.Ask(house, mate.Id, WantedCard(house, dice));
                break;
            case >= 98: TeamOffers.LeaveGift(house, mate.Id); break;
        }
    }

    /// <summary>Returns one of the lines that the team hasn't heard for longest, so that nobody says what another has just said.</summary>
    private static string FreshLine(Clubhouse house, Random dice)
    {
        var said = house.Messages.ConvertAll(message => message.MessageText);
        return Any([.. TeamTalk.SmallTalk.OrderBy(line => said.LastIndexOf(line)).Take(LinesToChooseFrom)], dice);
    }

    /// <summary>Picks the card that a simulated member asks for. It is often one that a real member has to spare.</summary>
    private static CardId WantedCard(Clubhouse house, Random dice)
    {
        var player =
            house.Team.Members.Find(member => !member.IsSimulated) is { } real ? house.World.Records.Find<PlayerRecord>(real.Id) : null;
        int level = Math.Max(OpensAt.Cards, player?.Restaurant.Level ?? 0);
        var cards = CardCatalogue.Decks.SelectMany(deck => deck.Cards)
            .Where(card => card.MinLevel <= level && CardCatalogue.IsTradable(card)).ToList();
        var spares = cards.FindAll(card => player?.Cards.Copies.GetValueOrDefault(card.Id.Name) > 1);
        return Any(spares.Count > 0 && dice.Next(2) == 0 ? spares : cards, dice).Id;
    }

    /// <summary>Lets a simulated player join the team or apply to it. To a small team, the first ones come within minutes.</summary>
    private static void Knock(Clubhouse house, Random dice)
    {
        var team = house.Team;
        bool isWanted = !team.Leader!.IsSimulated && team.Members.Count < StrangersUpTo && house.Applicants.Count < MostWaiting;
        house.Plan(isWanted && team.Members.Count < 8 ? dice.NextInt64(Minute, 5 * Minute) : dice.NextInt64(Hour, 7 * Hour), Deed.Knock);
        if (!isWanted) return;
        string stranger = SimulatedTeams.DrawStranger(house, dice);
        if (team.Members.Exists(member => NameOf(member.Id) == NameOf(stranger)) || house.Applicants.Contains(stranger)
            || !TeamMembers.HasPlaceFor(team, Clubhouse.StarsOf(house.World, stranger)))
            return;
        if (team.IsOpen) TeamMembers.Admit(house, stranger);
        else house.Post(TeamChatMessageType.JoinRequest, stranger);

        string? NameOf(string id) => Rivals.Identify(house.World, id).Name;
    }
}
