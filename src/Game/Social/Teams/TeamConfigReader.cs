using Bistro.Engine;
using Bistro.Game.Localization;
using Bistro.Game.Raids;
using Bistro.Game.Shop;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.Social;

/// <summary>Writes what the server says of teams into the TeamConfig and the lists of teams.</summary>
public sealed class TeamConfigReader : Asset
{
    private const string UnknownName = "Chef", UnknownImage = "a:0";
    private const int RankOfUnlistedTeam = 1000;

    public TeamConfig TeamConfig = null!;
    public TeamTournamentConfig TeamTournamentConfig = null!;
    public LeaderboardTeamDatabase LeaderboardTeamDatabaseSearch = null!;
    public ProductBonusGift TeamOfferBonusGift = null!;
    public LocalizationManager LocalizationManager = null!;
    public InGameNotification InGameNotification = null!;
    public GameEvent UpdateFloatingIconNotifications = null!;

    private bool hasCountedUnseenMessages;

    /// <summary>Reads the first reply's section about teams.</summary>
    public void ParseTeamConfig(TeamInitDto section)
    {
        ParseMembership(section);
        if (section.TeamOffers == null) TeamOfferBonusGift.BonusRewards = null;
    }

    public void ParseTeamConfig(GetPlayerTeamConfigResponse reply)
    {
        if (reply.EmotesConfig != null) ParseEmotesConfig(reply.EmotesConfig);
        if (reply.JoinRequests != null) Refill(TeamConfig.TeamIdsWithPendingApplication, reply.JoinRequests);
        ParseMembership(reply);
        Refill(TeamConfig.ClaimedChatPromotions, reply.ClaimedChatPromotions?.Select(promotion => promotion.Id) ?? []);
        if (reply.Messages != null) ParseTeamChatMessages(reply.Messages);
        if (reply.News != null) ParseTeamNews(reply.News);
        if (reply.Search != null) ParseTeamRows(reply.Search, LeaderboardTeamDatabaseSearch, hasInfoButtons: true);
        else if (reply.Team != null) AddToSearchMap(TeamConfig.Team);
        if (reply.TeamOffers == null) TeamConfig.TeamOffers = [];
    }

    public void ParseEmotesConfig(EmotesConfig section)
    {
        if (section.Emotes != null) Refill(TeamConfig.EmotesList, section.Emotes.Select(emote => new Emote(emote.Id, emote.Name ?? "")));
        if (section.PlayerEmotes != null) Refill(TeamConfig.PlayerEmotesList, section.PlayerEmotes.Select(emote => new Emote(emote.Id)));
    }

    public Team ParseTeam(TeamDto dto)
    {
        var team = new Team
        {
            Id = dto.Id, Name = dto.Name ?? "", Badge = dto.Badge, Population = dto.Population,
            Description = LocalizationManager.TeamTalk(dto.DescriptionKey, dto.Description),
            MaxPopulation = dto.MaxPopulation, TotalStars = dto.TotalStars, IsOpen = dto.IsOpen, RequiredStars = dto.RequiredStars,
        };
        foreach (var entry in dto.Members ?? [])
        {
            var member = new TeamPlayer
            {
                Id = entry.Id, Star = entry.Star, Role = entry.Role, Name = entry.Name ?? "", Image = entry.Image ?? "",
            };
            team.Members.Add(team.DictionaryMembers[member.Id] = member);
            if (member.Role == TeamRole.Leader) team.Owner = member;
        }
        team.SortTeamMembers();
        return TeamConfig.AllTeams[team.Id] = team;
    }

    /// <summary>Fills the list of teams in "target" with the server's entries, the best team first.</summary>
    public static void ParseTeamRows(List<TeamLeaderboardEntry>? entries, LeaderboardTeamDatabase target, bool hasInfoButtons)
    {
        var rows = target.LeaderboardTeamList;
        rows.Clear();
        foreach (var entry in entries ?? [])
        {
            rows.Add(target.LeaderboardTeamMap[entry.Id] = new()
            {
                Id = entry.Id, Rank = rows.Count + 1, Star = entry.Star, Name = entry.Name ?? "", Badge = entry.Badge,
                Population = entry.Population, IsInfoButtonEnabled = hasInfoButtons,
            });
        }
    }

    public void ParseEnergyRequest(TeamRequestConfig request)
    {
        TeamConfig.IsAvailableEnergyRequest = request.IsAvailable;
        TeamConfig.CountdownDataEnergyRequest.SetEndTime(request.AvailableAt);
    }

    public void ParseCardRequest(TeamRequestConfig request)
    {
        TeamConfig.IsAvailableCardRequest = request.IsAvailable;
        TeamConfig.CountdownDataCardRequest.SetEndTime(request.AvailableAt);
    }

    /// <summary>Reads the chat's messages. At the first chat of a team, also counts those that the player has missed.</summary>
    public void ParseTeamChatMessages(List<MessageDto?> messages)
    {
        // A message from the socket can arrive before a reply that was written earlier.
        long newest = messages.Max(dto => dto?.CreatedAt) ?? 0;
        var overtakers = TeamConfig.TeamChatMessages.Values.Where(message => message.IsPushed && message.CreatedAt > newest).ToList();
        TeamConfig.TeamChatMessages.Clear();
        foreach (var dto in messages)
        {
            if (dto?.MessageId is { } id) TeamConfig.TeamChatMessages[id] = ParseMessage(dto);
            else Log.Write("A chat message that can't be read, or has no id, is skipped.", "JSON");
        }
        foreach (var message in overtakers) TeamConfig.TeamChatMessages.TryAdd(message.MessageId, message);
        if (hasCountedUnseenMessages || !TeamConfig.IsInTeam) return;
        hasCountedUnseenMessages = true;
        long lastSeen = Game.Preferences.Get(TeamConfig.LastSeenMessageKey, 0L);
        TeamConfig.UnseenNotificationCount.Value = TeamConfig.TeamChatMessages.Values.Count(message => message.CreatedAt > lastSeen);
        UpdateFloatingIconNotifications.Raise();
    }

    public ChatMessage ParseMessage(MessageDto dto)
    {
        var (name, image) = Identify(dto.PlayerId, dto.Player);
        return new ChatMessage
        {
            MessageId = dto.MessageId ?? "", PlayerId = dto.PlayerId ?? "", MessageType = dto.MessageType, CreatedAt = dto.CreatedAt,
            PlayerName = name, PlayerImage = dto.Image ?? image, Player = new(name, image),
            MessageText = LocalizationManager.TeamTalk(dto.TextKey, dto.MessageText), EmoteId = dto.EmoteId, CardName = dto.CardName ?? "",
            CurrentFillAmount = dto.CurrentFillAmount, CurrentHelpers = dto.CurrentHelpers ?? [],
            Promotion = dto.Promotion ?? new(), Data = dto.Data,
        };
    }

    private static void Refill<T>(List<T> list, IEnumerable<T> items)
    {
        list.Clear();
        list.AddRange(items);
    }

    private void ParseMembership(TeamInitDto section)
    {
        if (section.TeamTournamentConfig != null) TeamTournamentConfig.ParseTeamTournamentConfig(section.TeamTournamentConfig);
        (TeamConfig.IsAvailable, TeamConfig.IsInTeam, TeamConfig.JoinedAt) = (section.IsAvailable, section.IsInTeam, section.JoinedAt);
        TeamConfig.FloatingIconOrder = section.FloatingIconOrder ?? TeamConfig.FloatingIconOrder;
        if (section.TeamCreationPrice is { } price and not 0) TeamConfig.TeamCreationPrice = price;
        if (section.IsInTeam) TeamConfig.TeamIdsWithPendingApplication.Clear();
        else ForgetTeam();
        if (section.WasRemoved)
        {
            InGameNotification.Show(new(NotificationEnums.Notice)
            {
                Words = LocalizationManager.NotificationRemovedFromTeam(), Picture = "MenuFriends",
            });
        }
        if (section.Team != null) TeamConfig.Team = ParseTeam(section.Team);
        if (section.EnergyRequest != null) ParseEnergyRequest(section.EnergyRequest);
        if (section.CardRequest != null) ParseCardRequest(section.CardRequest);
        if (section.TeamOffers != null) TeamConfig.TeamOffers = section.TeamOffers;
        if (section.TeamOffers is [var offer, ..])
            TeamOfferBonusGift.BonusRewards = new() { ContainedRewards = [.. offer.Data.GiftRewards ?? []] };
    }

    private void ForgetTeam()
    {
        hasCountedUnseenMessages = false;
        TeamConfig.TeamNews.NewsFeedList = [];
        TeamConfig.TeamChatMessages.Clear();
        // The record without an id is what the player enters for a new team.
        if (TeamConfig.Team.Id != "") TeamConfig.Team = new Team();
        TeamConfig.UnseenNotificationCount.Value = 0;
        TeamConfig.LastReceivedTeamMessageId = "";
    }

    private void AddToSearchMap(Team team) => LeaderboardTeamDatabaseSearch.LeaderboardTeamMap[team.Id] = new()
    {
        Id = team.Id, Name = team.Name, Population = team.Members.Count, Star = team.TotalStars, Badge = team.Badge,
        IsInfoButtonEnabled = true, Rank = RankOfUnlistedTeam,
    };

    private void ParseTeamNews(List<TeamNewsDto> news)
    {
        var told = news.ConvertAll(ParseNews);
        if (TeamConfig.HasUnseenNews)
            told.AddRange(TeamConfig.TeamNews.NewsFeedList.Where(old => !news.Exists(item => item.CreatedAt == old.CreatedAt)));
        TeamConfig.TeamNews.NewsFeedList = TeamConfig.IsInTeam ? told : [];
        TeamConfig.HasUnseenNews = TeamConfig.TeamNews.GetItemCount() > 0;
    }

    private NewsFeedDataObject ParseNews(TeamNewsDto news)
    {
        var (name, image) = Identify(news.PlayerId, news.Player);
        return new(news.NewsType, new OffensivePlayer(name, image))
        {
            PlayerId = news.PlayerId ?? "", EnergyAmount = news.EnergyAmount, CardName = news.CardName ?? "", CreatedAt = news.CreatedAt,
            ElapsedTime = Math.Max(0, TeamConfig.ServerTime.Value - news.CreatedAt),
            Message = news.NewsType switch
            {
                NewsItemType.TeamEnergyHelp =>
                    LocalizationManager.PopupNewsfeedTeamEnergyReceived($"{TeamConfig.TeamEnergyDonationAmount}"),
                NewsItemType.TeamCardHelp => LocalizationManager.PopupNewsfeedTeamCardReceived(),
                _ => "",
            },
        };
    }

    /// <summary>Returns a player's name and picture from the message. If it has none, they come from the team's list of members.</summary>
    private (string Name, string Image) Identify(string? playerId, PlayerInternal? player)
    {
        if (player != null) return (player.Name ?? "", player.Image ?? "");
        var member = TeamConfig.Team.DictionaryMembers.GetValueOrDefault(playerId ?? "");
        return (member?.Name is { Length: > 0 } name ? name : UnknownName, member?.Image is { Length: > 0 } image ? image : UnknownImage);
    }
}
