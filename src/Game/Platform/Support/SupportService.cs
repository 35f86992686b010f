using Bistro.Game.Localization;

namespace Bistro.Game.Platform;

/// <summary>The player who asks for support.</summary>
public sealed record SupportUser(string UserId, string UserName, string UserEmail, string DeviceId, string ClientPlayerId);

/// <summary>What support gets when a conversation begins, so that whoever answers can look the player up.</summary>
public sealed record SupportIssue(string[] Tags, (string Name, string Type, string Value)[] Fields, string InitialUserMessage);

public sealed record SupportMessage(bool IsFromPlayer, string Text);

/// <summary>
/// Stands in for customer support. It greets the player, says that nobody reads what he writes, and names the one remedy that it knows. To
/// all that he writes, it gives the same answer some seconds later, since it can't tell a fault of the game from a sorrow. It keeps each
/// player's conversation, and nothing else.
/// </summary>
public sealed class SupportService : StandIn
{
    private const string MemoryFile = "support.json";
    private const int AnswerSeconds = 6;

    public LocalizationManager LocalizationManager = null!;

    private Dictionary<string, Conversation> conversations = [];
    private Conversation? conversation;
    private SupportSheet? sheet;

    public Action<int>? UnreadCountReceived { get; set; }
    public Action<string>? AuthenticationFailed { get; set; }

    public void Login(SupportUser user) => Later(() =>
    {
        if (Fails(ServiceFault.SupportLogin))
        {
            AuthenticationFailed?.Invoke("The support service can't be reached");
            return;
        }
        conversations = Recall<Dictionary<string, Conversation>>(MemoryFile);
        conversation = conversations[user.UserId] = conversations.GetValueOrDefault(user.UserId) ?? new Conversation();
        UnreadCountReceived?.Invoke(conversation.Unread);
        if (conversation.AnswerDue is { } due) Later(Answer, (float)(due - Game.Time.Calendar.GetUtcNow()).TotalSeconds);
    });

    /// <summary>Opens the conversation with support. Without a login, what the player writes isn't kept.</summary>
    public void ShowConversation(SupportIssue issue) => Later(() =>
    {
        if (sheet != null) return;
        conversation ??= new Conversation();
        string playerId = issue.Fields.First(field => field.Name == "player_id").Value;
        sheet = ServiceSheet.Show(Game, new SupportSheet(playerId, conversation.Messages, Write) { Closed = () => sheet = null });
        conversation.Unread = 0;
        if (conversation.Messages.Count == 0)
        {
            Add(new(IsFromPlayer: true, LocalizationManager.SupportHello()));
            Add(new(IsFromPlayer: false, LocalizationManager.SupportGreeting()));
        }
        else Keep();
    });

    private void Write(string text)
    {
        if (conversation!.AnswerDue == null)
        {
            conversation.AnswerDue = Game.Time.Calendar.GetUtcNow().AddSeconds(AnswerSeconds);
            Later(Answer, AnswerSeconds);
        }
        Add(new(IsFromPlayer: true, text));
    }

    private void Answer()
    {
        conversation!.AnswerDue = null;
        if (sheet == null) conversation.Unread++;
        Add(new(IsFromPlayer: false, LocalizationManager.SupportAnswer()));
    }

    private void Add(SupportMessage message)
    {
        conversation!.Messages.Add(message);
        sheet?.Add(message);
        Keep();
    }

    private void Keep()
    {
        if (conversations.ContainsValue(conversation!)) Remember(MemoryFile, conversations);
        UnreadCountReceived?.Invoke(conversation!.Unread);
    }

    private sealed class Conversation
    {
        public List<SupportMessage> Messages { get; set; } = [];
        public int Unread { get; set; }
        public DateTimeOffset? AnswerDue { get; set; }
    }
}
