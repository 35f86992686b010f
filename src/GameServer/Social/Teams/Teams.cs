using Bistro.GameServer.Opponents;
using Bistro.GameServer.Rewards;
using Bistro.GameServer.Ui;
using Bistro.Wire;

namespace Bistro.GameServer.Social;

/// <summary>The requests that search for, create, change and describe teams.</summary>
public static class Teams
{
    private const int LongestList = 50;
    private const double PriceInSpins = 20;

    public static void Register(Rulebook rules)
    {
        rules.Get("team", 1, Visit);
        rules.Get("team/search?q={text}", 1, Search);
        rules.Get("team/leaderboard", 1, Leaderboards);
        rules.Get("team/{teamId}", 1, (turn, id) =>
            Find(turn, id) is { } team ? new GetTeamDataResponse(true, Describe(turn.World, team)) : new(false));
        rules.Post<RequestTeamCreate>("team/create", 1, Create);
        rules.Post<RequestTeamEdit>("team/edit", 1, Edit);
        rules.OnInit += (turn, init) => init.Player.Teams = Fill(new TeamInitDto(), turn);
        rules.OnState += (turn, state) => state.TeamId = turn.Player.Team.TeamId ?? "";
    }

    /// <summary>Whether the player can use teams. One who is in a team always can.</summary>
    public static bool AreOpenTo(Turn turn) =>
        turn.World.Scenario.HasTeams && (turn.HasOpened(OpensAt.Teams) || turn.Player.Team.TeamId != null);

    /// <summary>Returns the player's team at this moment, or null if he is in none.</summary>
    public static Clubhouse? Of(Turn turn) => turn.Player.Team.TeamId is { } id ? Enter(turn.World, id) : null;

    /// <summary>Returns a team at this moment, or null if it doesn't exist any more.</summary>
    public static Clubhouse? Enter(GameWorld world, string teamId) =>
        world.Records.Find<TeamRecord>(teamId) is { } team ? new(world, team, world.Now) : null;

    public static TeamRecord? Find(Turn turn, string teamId)
    {
        if (AreOpenTo(turn)) SimulatedTeams.FoundOnce(turn.World);
        return turn.Shared.Find<TeamRecord>(teamId);
    }

    public static List<TeamRecord> All(Turn turn)
    {
        if (turn.World.Scenario.HasTeams) SimulatedTeams.FoundOnce(turn.World);
        return turn.Shared.All<TeamRecord>();
    }

    public static long PriceFor(Turn turn) => Prizes.Coins(turn, PriceInSpins).Value;

    public static GetPlayerTeamConfigResponse Describe(Turn turn)
    {
        var own = turn.Player.Team;
        return Fill(new GetPlayerTeamConfigResponse
        {
            Messages = Of(turn)?.ShowChat() ?? [],
            ClaimedChatPromotions = turn.Player.TeamTournament.ClaimedPromotions.ConvertAll(id => new ClaimedChatPromotion(id)),
            EmotesConfig = TeamChat.DescribeEmotes(turn),
            JoinRequests = own.Applications,
        }, turn);
    }

    /// <summary>
    /// Describes the team, with the news about members who have helped the player. News of a card waits until the game is told of that
    /// card.
    /// </summary>
    private static GetPlayerTeamConfigResponse Visit(Turn turn)
    {
        var reply = Describe(turn);
        var news = turn.Player.Team.News.ToLookup(item =>
            item.NewsType == NewsItemType.TeamCardHelp && WelcomeBack.Withholds(turn, Trigger.TeamCardHelp));
        (reply.News, turn.Player.Team.News) = ([.. news[false].Select(NameHelper)], [.. news[true]]);
        return reply;

        TeamNewsDto NameHelper(TeamNewsDto item) => item with { Player = Rivals.Identify(turn.World, item.PlayerId ?? "", item.Player) };
    }

    private static T Fill<T>(T section, Turn turn) where T : TeamInitDto
    {
        var (own, team) = (turn.Player.Team, Of(turn)?.Team);
        (section.IsAvailable, section.IsInTeam, section.FloatingIconOrder) = (AreOpenTo(turn), team != null, IconOrders.Team);
        (section.WasRemoved, own.WasRemoved) = (own.WasRemoved, false);
        section.JoinedAt = team?.Find(turn.Player.Id)!.JoinedAt ?? 0;
        section.TeamCreationPrice = PriceFor(turn);
        section.Team = team == null ? null : Describe(turn.World, team);
        section.EnergyRequest = TeamHelp.Describe(turn, own.NextEnergyRequest);
        section.CardRequest = TeamHelp.Describe(turn, own.NextCardRequest);
        section.TeamTournamentConfig = TeamTournaments.Describe(turn);
        section.TeamOffers = TeamOffers.Describe(turn);
        return section;
    }

    private static TeamDto Describe(GameWorld world, TeamRecord team)
    {
        List<TeamMemberDto> members = [.. team.Members.Select(DescribeMember).OrderByDescending(member => member.Star)];
        return new()
        {
            Id = team.Id, Name = team.Name, Badge = team.Badge, IsOpen = team.IsOpen,
            Description = team.Description, DescriptionKey = TeamTalk.KeyOfMotto(team.Description),
            RequiredStars = team.RequiredStars, Members = members, Population = members.Count, MaxPopulation = TeamLimits.MostMembers,
            TotalStars = members.Sum(member => member.Star),
        };

        TeamMemberDto DescribeMember(TeamMember member)
        {
            var (name, image) = Rivals.Identify(world, member.Id);
            return new(member.Id, name, member.Role, image, Clubhouse.StarsOf(world, member.Id));
        }
    }

    private static TeamLeaderboardEntry RowOf(Turn turn, TeamRecord team) =>
        new(team.Members.Sum(member => Clubhouse.StarsOf(turn.World, member.Id)), team.Id, team.Name, team.Badge, team.Members.Count);

    /// <summary>Searches for teams by name. Those that the player can join at once come first.</summary>
    private static List<TeamLeaderboardEntry> Search(Turn turn, string text) =>
    [
        .. All(turn).Where(team => PlayerText.Has(team.Name, text.Trim()))
            .Select(team =>
                (Row: RowOf(turn, team), Hurdle: !TeamMembers.HasPlaceFor(team, turn.Player.Wallet.Star) ? 2 : team.IsOpen ? 0 : 1))
            .OrderBy(found => found.Hurdle).ThenByDescending(found => found.Row.Star).Select(found => found.Row).Take(LongestList),
    ];

    private static FullTeamsLeaderboardResponse Leaderboards(Turn turn)
    {
        // The player's own team counts as one of his country.
        var ranking = All(turn)
            .Select(team => (Row: RowOf(turn, team), IsNear: team.Country == People.HomeCountry || team.Id == turn.Player.Team.TeamId))
            .OrderByDescending(team => team.Row.Star).ToList();
        return new(
            [.. ranking.Where(team => team.IsNear).Select(team => team.Row).Take(LongestList)],
            [.. ranking.Select(team => team.Row).Take(LongestList)]);
    }

    private static TeamChangeResponse Create(Turn turn, RequestTeamCreate request)
    {
        var team = new TeamRecord { Id = $"team{Guid.NewGuid():N}" };
        if (!AreOpenTo(turn) || Of(turn) != null || turn.Player.Wallet.Coin < PriceFor(turn)
            || PlayerText.CheckedName(request.Name, TeamLimits.LongestName, TeamLimits.ShortestName) is not { } name
            || !TrySet(turn, team, new(request.Description, request.Badge, request.IsOpen, request.RequiredStars)))
            return new(false);
        team.Name = name;
        turn.Player.Wallet.Coin -= PriceFor(turn);
        var house = new Clubhouse(turn.World, turn.Shared.Put(team.Id, team), turn.Now);
        TeamMembers.Admit(house, turn.Player.Id, TeamRole.Leader);
        TeamLife.Wake(house);
        return new(true, Describe(turn), States.Of(turn));
    }

    private static TeamChangeResponse Edit(Turn turn, RequestTeamEdit request) =>
        Of(turn)?.Team is { } team && team.Leader?.Id == turn.Player.Id && TrySet(turn, team, request)
            ? new(true, Describe(turn), States.Of(turn))
            : new(false);

    /// <summary>Changes a team's settings. The limit of stars can't exceed the leader's own, unless it was set before.</summary>
    private static bool TrySet(Turn turn, TeamRecord team, RequestTeamEdit values)
    {
        string? description = PlayerText.Checked(values.Description?.ReplaceLineEndings(" "), TeamLimits.LongestDescription, shortest: 0);
        if (description == null || values.Badge is < 0 or >= TeamLimits.BadgeCount
            || values.RequiredStars < 0 || values.RequiredStars > Math.Max(team.RequiredStars, turn.Player.Wallet.Star))
            return false;
        (team.Description, team.Badge, team.IsOpen, team.RequiredStars) = (description, values.Badge, values.IsOpen, values.RequiredStars);
        return true;
    }
}
