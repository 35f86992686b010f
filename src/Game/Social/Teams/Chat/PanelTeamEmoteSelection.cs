using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Ui;

namespace Bistro.Game.Social;

/// <summary>The emotes to choose from. Those that the player doesn't own are grey and locked.</summary>
public sealed class PanelTeamEmoteSelection(PanelHandlerTeam PanelHandlerTeam) : Component
{
    private const int EmotesOffered = 5;

    public TeamConfig TeamConfig = null!;
    public TeamAudioManager TeamAudioManager = null!;
    public NotificationControllerLocator NotificationControllerLocator = null!;
    public StringVariable TeamChatString = null!;
    public GameEvent RequestTeamPostChatEmoji = null!;

    private readonly Grid EmoteContent = new() { Size = new(390, 260), Position = new(0, -6), CellSize = new(124), Spacing = 6 };
    private readonly List<(int Id, PanelChatEmote View)> AllEmotes = [];

    public void Initialize()
    {
        if (AllEmotes.Count == 0) PopulateEmotes();
        foreach (var (id, view) in AllEmotes)
        {
            view.RefreshEmote();
            view.ToggleImageLock(!TeamConfig.IsPlayerOwnEmote(id));
        }
    }

    public void OnButtonClickedEmote(int emoteId)
    {
        if (!TeamConfig.IsPlayerOwnEmote(emoteId))
        {
            NotificationControllerLocator.ObjectHeld?.DisplayNotificationEmoteMissing();
            return;
        }
        TeamChatString.Value = $"{emoteId}";
        RequestTeamPostChatEmoji.Raise();
    }

    public void OnButtonClickedClose() => PanelHandlerTeam.HideEmotePopup();

    protected override void Layout() => Object.Children.Add(new PopupFrame
    {
        Size = new(430, 310), IsTouchable = true, Closed = OnButtonClickedClose, Content = { Children = { EmoteContent } },
    });

    private void PopulateEmotes()
    {
        foreach (var emote in TeamConfig.EmotesList.Take(EmotesOffered))
        {
            var view = new PanelChatEmote { Object = { RelativeSize = Vector2.One } };
            EmoteContent.Children.Add(
                new Button { Name = $"Emote{emote.Id}", Size = new(124), Clicked = () => Choose(emote.Id), Children = { view } });
            view.InitializeEmotePanel($"{emote.Id}");
            AllEmotes.Add((emote.Id, view));
        }
    }

    private void Choose(int emoteId)
    {
        TeamAudioManager.PlayButtonSfx();
        OnButtonClickedEmote(emoteId);
        OnButtonClickedClose();
    }
}
