using Bistro.Wire;

namespace Bistro.GameServer.Social;

/// <summary>The messages and emotes that players send in the team chat. The sender too sees them only when they come back.</summary>
public static class TeamChat
{
    /// <summary>The id of the emote that the best team in a tournament wins.</summary>
    public const int RareEmote = 5;

    public const int CryEmote = 1, SmileEmote = 4;

    private const int FreeEmotes = 4;

    private static readonly string[] EmoteNames = ["Cry", "Kiss", "Laugh", "Smile", "Thanks", "Bow", "Cheers", "Bravo"];

    public static void Register(Rulebook rules)
    {
        rules.Get("team/chat", 1, turn => Teams.Of(turn) is { } house ? new TeamChatResponse(true, house.ShowChat()) : new(false));
        rules.Post<RequestChatMessage>("team/chat/message", 1, Say);
        rules.Post<RequestEmote>("team/chat/emote", 1, SendEmote);
        rules.Post("emotes", 1, DescribeEmotes);
        rules.OnInit += (turn, init) => init.Player.Emotes = DescribeEmotes(turn);
        rules.Reward("emote", (turn, id, _) =>
        {
            if (!OwnsEmote(turn, id)) turn.Player.Team.Emotes.Add((int)id);
        });
    }

    public static bool OwnsEmote(Turn turn, long id) => id is >= 1 and <= FreeEmotes || turn.Player.Team.Emotes.Contains((int)id);

    public static EmotesConfig DescribeEmotes(Turn turn)
    {
        List<EmoteDto> all = [.. EmoteNames.Select((name, index) => new EmoteDto(index + 1, name))];
        return new(all, all.FindAll(emote => OwnsEmote(turn, emote.Id)));
    }

    private static TeamActionResponse Say(Turn turn, RequestChatMessage request)
    {
        // A message may have several lines, but they are checked as one.
        string text = (request.Message ?? "").ReplaceLineEndings("\n").Replace('\t', ' ').Trim();
        if (Teams.Of(turn) is not { } house || PlayerText.Checked(text.Replace('\n', ' '), TeamLimits.LongestMessage) == null)
            return new(false);
        TeamLife.React(house, house.Post(TeamChatMessageType.Chat, turn.Player.Id, new() { MessageText = text }));
        return new(true);
    }

    private static TeamActionResponse SendEmote(Turn turn, RequestEmote request)
    {
        if (Teams.Of(turn) is not { } house || !OwnsEmote(turn, request.Emote)) return new(false);
        TeamLife.React(house, house.Post(TeamChatMessageType.Emote, turn.Player.Id, new() { EmoteId = request.Emote }));
        return new(true);
    }
}
