using Bistro.Engine;

namespace Bistro.Game.Social;

/// <summary>The messages that the chat's list shows, oldest first.</summary>
public sealed class TeamChatDatabase : Asset, IRecyclableScrollRectDataSource
{
    public List<ChatMessage> TeamChatMessages { get; set; } = [];

    public int GetItemCount() => TeamChatMessages.Count;

    public void SetCell(ICell cell, int index)
    {
        if (cell is PanelTeamChatRow row) row.UpdateChatPanel(TeamChatMessages[index]);
        else Log.Write("Row's somehow null", "Team");
    }

    /// <summary>The index of the message, or -1. The search begins with the newest message.</summary>
    public int IndexOf(string messageId) => TeamChatMessages.FindLastIndex(message => message.MessageId == messageId);
}
