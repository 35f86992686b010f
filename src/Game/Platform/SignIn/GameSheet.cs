using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.Platform;

/// <summary>Asks the player with which saved game he goes on. He can also begin a new one, unless isAccountTaken is true.</summary>
public sealed class GameSheet(List<GameHere> games, bool isAccountTaken, Action<string?> answered) : ServiceSheet
{
    /// <summary>How many cards of games are in sight. Half a card more shows that the list goes on.</summary>
    private const float MostInSight = 3.5f;
    private const float Gap = 20, ButtonHeight = 92, Edge = 48, InfoEnd = 176, WarningHeight = 116;

    public PlayerPictures PlayerPictures = null!;

    private string? chosen;

    /// <summary>Whether the account's name and picture may replace those of the saved game that the player picks.</summary>
    public bool IsNameAtStake { get; init; }

    protected override Vector2? MoveInStartPosition => null;

    protected override void OnPanelPostClose() => answered(chosen);

    protected override SceneObject CreatePanel()
    {
        float listHeight = Math.Min(games.Count, MostInSight) * (PlayerCard.CardSize.Y + Gap);
        float listStart = InfoEnd + (IsNameAtStake ? WarningHeight : 0);
        var list = new Scroll { Anchor = Place.Top, Pivot = Place.Top, Position = new(0, listStart), Size = new(490, listHeight) };
        ((Column)list.Content).Spacing = Gap;
        list.Content.Children.Add([.. games.Select(Card)]);
        var frame = new PopupFrame
        {
            Title = LocalizationManager.GameChoiceTitle(), Closed = HidePanel,
            Size = new(560, listStart + listHeight + Edge + (isAccountTaken ? 0 : ButtonHeight + Gap)),
            Content =
            {
                Children =
                {
                    new Text
                    {
                        Value = isAccountTaken ? LocalizationManager.GameChoiceTaken() : LocalizationManager.GameChoiceInfo(),
                        Style = Ink, FontSize = 30, Anchor = Place.Top, Position = new(0, 106), Size = new(470, 116),
                    },
                    list,
                },
            },
        };
        if (!isAccountTaken) frame.Children.Add(NewGameButton());
        if (IsNameAtStake) frame.Content.Children.Add(Warning());
        return frame;
    }

    private FlatButton Card(GameHere game) => new()
    {
        Name = $"Game_{game.Level}", Size = PlayerCard.CardSize, Clicked = () => Choose(game.GameId),
        Children =
        {
            new PlayerCard(PlayerPictures, LocalizationManager, (game.FullName.Split(' ')[0], game.Image, game.Level), game.Stars),
        },
    };

    private Text Warning() => new()
    {
        Value = LocalizationManager.GameChoiceReplaces(), Style = Ink, FontSize = 26, Anchor = Place.Top,
        Position = new(0, InfoEnd + WarningHeight / 2 - 10), Size = new(470, WarningHeight - 20),
    };

    private PushButton NewGameButton() => new()
    {
        Name = "NewGame", Text = LocalizationManager.GameChoiceNew(), Color = ButtonColor.Blue, FontSize = 34,
        Anchor = Place.Bottom, Position = new(0, -Edge - ButtonHeight / 2), Size = new(400, ButtonHeight),
        Clicked = () => Choose(GameHere.New),
    };

    private void Choose(string gameId)
    {
        chosen = gameId;
        HidePanel();
    }
}
