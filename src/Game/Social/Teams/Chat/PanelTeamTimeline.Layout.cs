using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Raids;
using Bistro.Game.Ui;

namespace Bistro.Game.Social;

public sealed partial class PanelTeamTimeline
{
    private const float ListTop = 362, CurtainHeight = 96, FooterHeight = 230;

    /// <summary>A player who is further than this from the end of the chat is reading older messages.</summary>
    private const float ReadingDistance = 200;

    private readonly LeaderboardTeamRowObject LeaderboardTeamRowObject = new()
    {
        Object = { Name = "OwnTeam", Anchor = Place.Top, Position = new(0, 300) },
    };
    private readonly RecyclableScrollRect list = new()
    {
        Name = "Chat", Direction = DirectionType.UnevenVertical, PrototypeCell = static () => new PanelTeamChatRow(),
        Anchor = Place.Bottom, Pivot = Place.Bottom, Position = new(0, -FooterHeight - 4),
    };
    private readonly UnsentLines unsentLines = new()
    {
        Anchor = Place.Bottom, Pivot = Place.Bottom, Position = new(0, -FooterHeight - 8), Size = new(PanelTeamChatRow.Width, 0),
    };
    private readonly PushButton energyButton = RequestButton("AskEnergy", "Energy", -150);
    private readonly PushButton cardButton = RequestButton("AskCard", "MenuCards", 150);
    private readonly TextInput inputBox = new("ChatInput") { Position = new(-50, 54), Size = new(484, 80) };
    private readonly PushButton emoteButton = InputButton("Emotes", ButtonColor.Blue);
    private readonly PushButton sendButton = InputButton("SendMessage", ButtonColor.Green);

    public TeamTournamentCurtain Curtain { get; } = new() { Object = { Anchor = Place.Top, Position = new(0, ListTop + 40) } };
    public Picture TeamBackgroundFooter { get; } = new() { Anchor = Place.Bottom, Pivot = Place.Bottom, Size = new(640, FooterHeight) };

    private TextField input => inputBox.Field;

    protected override void Layout()
    {
        Object.RelativeSize = Vector2.One;
        (input.Placeholder, input.MaxLength, input.IsMultiline) = (LocalizationManager.TeamChatHint(), ChatCharacterLimit, true);
        input.Done = CheckShouldSendChatMessage;
        input.Cancelled = CloseKeyboard;
        inputBox.Clicked = OnButtonClickedChat;
        (energyButton.Clicked, cardButton.Clicked) = (OnButtonClickedSendResourceRequest, OnButtonClickedOpenPopupTeamRequestCard);
        emoteButton.Clicked = screen.ShowEmotePopup;
        sendButton.Clicked = CheckShouldSendChatMessage;
        input.Changed = OfferToSend;
        emoteButton.Children.Add(new Skeleton("Dumpling") { Position = new(0, -7), Size = new(70) });
        sendButton.Icon = "ArrowRight";
        OfferToSend();
        Curtain.Clicked = OnButtonClickedTeamTournamentCurtain;
        TeamBackgroundFooter.Children.Add(energyButton, cardButton, inputBox, emoteButton, sendButton);
        Object.Children.Add(list, unsentLines, Curtain, LeaderboardTeamRowObject, TeamBackgroundFooter);
    }

    private static PushButton RequestButton(string name, string icon, float x) =>
        new() { Name = name, Icon = icon, Position = new(x, -48), Size = new(284, 88), FontSize = 28 };

    /// <summary>Makes the button for emotes, or the one for sending. Both stand at the same place beside the input.</summary>
    private static PushButton InputButton(string name, SurfaceColor color) =>
        new() { Name = name, Color = color, Position = new(250, 54), Size = new(88, 84) };

    /// <summary>Shows the button for sending if there is text in the input, and the button for emotes if not.</summary>
    private void OfferToSend() => (emoteButton.IsActive, sendButton.IsActive) = (input.Value == "", input.Value != "");

    private void FitListUnderCurtain()
    {
        float top = ListTop + (Curtain.Object.IsActive ? CurtainHeight : 0);
        list.Size = new(PanelTeamChatRow.Width + 20, GameHost.CanvasSize.Y - FooterHeight - 4 - top);
    }
}
