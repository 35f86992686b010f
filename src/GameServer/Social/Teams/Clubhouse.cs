using System.Text.Json.Serialization;
using Bistro.GameServer.Opponents;
using Bistro.Wire;

namespace Bistro.GameServer.Social;

public sealed class TeamChatRecord : IJsonOnDeserialized
{
    public long Posted { get; set; }

    /// <summary>The messages of the team's chat, the oldest first.</summary>
    public List<MessageDto> Messages { get; set; } = [];

    /// <summary>
    /// Adds the keys of the translations, which older versions didn't save with the messages of simulated players, and removes answers that
    /// those versions gave.
    /// </summary>
    void IJsonOnDeserialized.OnDeserialized()
    {
        foreach (var message in Messages) message.TextKey ??= TeamTalk.KeyOf(message.MessageText, message.PlayerId);
        TeamLife.RemoveFormerAnswers(Messages);
    }
}

/// <summary>
/// A team at a certain moment. It may be in the past, while planned actions of simulated members are carried out. Real and simulated
/// members change the team by the same methods. Each change is sent to the listening members once it is saved.
/// </summary>
public sealed class Clubhouse(GameWorld world, TeamRecord team, long now)
{
    /// <summary>How many messages the team's chat keeps, apart from those that a member can still answer or take a gift from.</summary>
    public const int MessagesKept = 200;

    /// <summary>For how many days after his last spin a real member still counts as one who plays.</summary>
    private const int LongestAbsence = 14;

    public GameWorld World => world;
    public TeamRecord Team => team;
    public long Now => now;

    public List<MessageDto> Messages => Chat.Messages;

    public List<string> Applicants =>
        [.. Messages.Where(message => message.MessageType == TeamChatMessageType.JoinRequest).Select(message => message.PlayerId!)];

    private TeamChatRecord Chat => world.Records.FindOrAdd<TeamChatRecord>(team.Id);

    public static int StarsOf(GameWorld world, string playerId) => SimulatedPlayers.IndexOf(playerId) is { } index
        ? new SimulatedPlayers(world).StarsOf(index)
        : world.Records.Sketch(playerId)?.Looks.Stars ?? 0;

    /// <summary>Whether a member is a real player who hasn't given up the game. One who hasn't spun yet counts from his joining.</summary>
    public bool Plays(TeamMember member)
    {
        int lastDay = world.Records.Sketch(member.Id)?.LastSpinDay ?? world.DayOf(member.JoinedAt);
        return !member.IsSimulated && world.DayOf(now) - lastDay < LongestAbsence;
    }

    /// <summary>Returns the chat for a member's game.</summary>
    public List<MessageDto?> ShowChat()
    {
        Messages.ForEach(NameSender);
        return [.. Messages];
    }

    /// <summary>Finds a player's request of a kind. He has no more than one of each in the chat.</summary>
    public MessageDto? FindRequest(TeamChatMessageType type, string playerId) =>
        Messages.FindLast(message => message.MessageType == type && message.PlayerId == playerId);

    /// <summary>Adds a message to the chat. If it comes from the game itself, playerId is null.</summary>
    public MessageDto Post(TeamChatMessageType type, string? playerId, MessageDto? content = null)
    {
        var message = content ?? new();
        (message.MessageId, message.MessageType, message.CreatedAt) = ($"{team.Id}-{++Chat.Posted}", type, now);
        message.PlayerId = playerId;
        NameSender(message);
        message.TextKey = TeamTalk.KeyOf(message.MessageText, playerId);
        Messages.Insert(Messages.FindLastIndex(older => older.CreatedAt <= now) + 1, message);
        Push(TeamChatEvents.NewMessage, message);
        // The game isn't told about old messages that are removed here. It may go on showing them.
        int surplus = Messages.Count(IsSettled) - MessagesKept;
        Messages.RemoveAll(old => IsSettled(old) && surplus-- > 0);
        return message;
    }

    public void Update(MessageDto message)
    {
        NameSender(message);
        Push(TeamChatEvents.UpdateMessage, message);
    }

    public void Delete(MessageDto? message)
    {
        if (message != null && Messages.Remove(message)) Push(TeamChatEvents.DeleteMessage, new { message.MessageId });
    }

    public void SetRole(TeamMember member, int role)
    {
        member.Role = role;
        Push(TeamChatEvents.UpdateMember, new UpdateMemberResponse(member.Id, role));
    }

    public void Plan(long delay, Deed deed, string? about = null, string? by = null) => team.Agenda.Add(new(now + delay, deed, about, by));

    /// <summary>Ends the player's connections to the chat, after everything that was sent to them so far.</summary>
    public void ShowOut(string playerId) => world.Records.AfterSaving += () => world.ChatRooms.ShowOut(playerId);

    private void NameSender(MessageDto message)
    {
        if (message.PlayerId is { } id) message.Player = Rivals.Identify(world, id, message.Player);
    }

    /// <summary>Whether nobody can do anything with a message any more, so that it may be removed when the chat gets too long.</summary>
    private bool IsSettled(MessageDto message) => message.MessageType switch
    {
        TeamChatMessageType.JoinRequest or TeamChatMessageType.EnergyRequest or TeamChatMessageType.CardRequest => false,
        TeamChatMessageType.TeamOfferPurchase => !TeamOffers.HasGiftLeft(this, message),
        _ => message.Promotion == null,
    };

    private void Push<T>(string eventName, T payload)
    {
        if (!world.ChatRooms.HasListeners(team.Id)) return;
        // The message is written at once, as the same request may change it again before it is sent.
        string json = WireJson.WriteAnswer(payload);
        world.Records.AfterSaving += () => world.ChatRooms.Push(team.Id, eventName, json);
    }
}
