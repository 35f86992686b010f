using System.Text.Json.Serialization;
using Bistro.GameServer.Opponents;
using Bistro.Wire;

namespace Bistro.GameServer.Social;

public sealed class TeamChatRecord : IJsonOnDeserialized
{
    public long Posted { get; set; }

    /// <summary>The oldest first.</summary>
    public List<MessageDto> Messages { get; set; } = [];

    /// <summary>What simulated players said under an earlier version has no key yet.</summary>
    void IJsonOnDeserialized.OnDeserialized()
    {
        foreach (var message in Messages) message.TextKey ??= TeamTalk.KeyOf(message.MessageText, message.PlayerId);
    }
}

/// <summary>
/// One team at one moment, which lies in the past while the team catches up. Real and simulated members change it in the same ways,
/// and what they change is pushed to the team's sockets once it is saved.
/// </summary>
public sealed class Clubhouse(GameWorld world, TeamRecord team, long now)
{
    /// <summary>Beside those that somebody can still answer or take.</summary>
    public const int MessagesKept = 200;

    public GameWorld World => world;
    public TeamRecord Team => team;
    public long Now => now;

    public List<MessageDto> Messages => Chat.Messages;

    public List<string> Applicants =>
        [.. Messages.Where(message => message.MessageType == TeamChatMessageType.JoinRequest).Select(message => message.PlayerId!)];

    private TeamChatRecord Chat => world.Records.FindOrAdd<TeamChatRecord>(team.Id);

    /// <summary>Name and face of anybody, as they are now.</summary>
    public static PlayerInternal Identify(GameWorld world, string playerId)
    {
        if (SimulatedPlayers.IndexOf(playerId) is { } index) return new SimulatedPlayers(world).Identify(index);
        return world.Records.Sketch(playerId) is { Looks: var looks } ? new(looks.Name, looks.Image) : new();
    }

    public static int StarsOf(GameWorld world, string playerId) => SimulatedPlayers.IndexOf(playerId) is { } index
        ? new SimulatedPlayers(world).StarsOf(index)
        : world.Records.Sketch(playerId)?.Looks.Stars ?? 0;

    /// <summary>A player has at most one request of each kind in the chat.</summary>
    public MessageDto? FindRequest(TeamChatMessageType type, string playerId) =>
        Messages.FindLast(message => message.MessageType == type && message.PlayerId == playerId);

    /// <summary>A notice of the game has no sender.</summary>
    public MessageDto Post(TeamChatMessageType type, string? playerId, MessageDto? content = null)
    {
        var message = content ?? new();
        (message.MessageId, message.MessageType, message.CreatedAt) = ($"{team.Id}-{++Chat.Posted}", type, now);
        (message.PlayerId, message.Player) = (playerId, playerId == null ? null : Identify(world, playerId));
        message.TextKey = TeamTalk.KeyOf(message.MessageText, playerId);
        Messages.Insert(Messages.FindLastIndex(older => older.CreatedAt <= now) + 1, message);
        Push(TeamChatEvents.NewMessage, message);
        // The oldest go without a word: a chat on the screen may as well keep them.
        int surplus = Messages.Count(IsSettled) - MessagesKept;
        Messages.RemoveAll(old => IsSettled(old) && surplus-- > 0);
        return message;
    }

    public void Update(MessageDto message) => Push(TeamChatEvents.UpdateMessage, message);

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

    /// <summary>Ends the player's sockets, after what has been pushed so far.</summary>
    public void ShowOut(string playerId) => world.Records.AfterSaving += () => world.ChatRooms.ShowOut(playerId);

    /// <summary>Applications go with their answer, requests with their time, and a tournament's gift when the next one begins.</summary>
    private bool IsSettled(MessageDto message) => message.MessageType switch
    {
        TeamChatMessageType.JoinRequest or TeamChatMessageType.EnergyRequest or TeamChatMessageType.CardRequest => false,
        TeamChatMessageType.TeamOfferPurchase => !TeamOffers.HasGiftLeft(this, message),
        _ => message.Promotion == null,
    };

    private void Push<T>(string eventName, T payload)
    {
        if (!world.ChatRooms.HasListeners(team.Id)) return;
        // Written now: the same request may change the message again.
        string json = WireJson.WriteAnswer(payload);
        world.Records.AfterSaving += () => world.ChatRooms.Push(team.Id, eventName, json);
    }
}
