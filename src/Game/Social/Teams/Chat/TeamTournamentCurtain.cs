using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Localization;
using Bistro.Game.Ui;

namespace Bistro.Game.Social;

/// <summary>A curtain above the chat. It shows that a team tournament runs, or that prizes wait.</summary>
public sealed class TeamTournamentCurtain : Component
{
    public LocalizationManager LocalizationManager = null!;

    private readonly Button button = new() { Name = "Curtain", Size = new(560, 110) };
    private readonly Picture icon = new() { Position = new(-220, -2), Size = new(84) };
    private readonly Text words = new() { Style = PanelColor.Night.TextStyle, FontSize = 28, MaxLines = 2 };
    private readonly Text points = new()
    {
        Name = "Points", Position = new(196, -4), Size = new(130, 50), Style = Title.Golden, FontSize = 38,
    };

    public Picture Cloth { get; } = new() { RelativeSize = Vector2.One };
    public Picture RewardCloth { get; } = new() { RelativeSize = Vector2.One };
    public Action? Clicked { get => button.Clicked; set => button.Clicked = value; }

    public void Hide() => Object.IsActive = false;

    public void ShowRewardCollection() => Show("GiftBox", LocalizationManager.TeamCurtainReward(), isReward: true);

    public void ShowNotParticipating() => Show("Hourglass", LocalizationManager.TeamCurtainNotParticipating());

    public void ShowOngoing(int teamPoints) => Show("Trophy", LocalizationManager.TeamTournamentTitle(), $"{teamPoints}");

    protected override void Layout()
    {
        button.Children.Add(Cloth, RewardCloth, icon, words, points);
        Object.Children.Add(button);
    }

    private void Show(string picture, string text, string score = "", bool isReward = false)
    {
        Object.IsActive = true;
        Cloth.IsActive = !isReward;
        RewardCloth.IsActive = isReward;
        icon.Source = picture;
        words.Value = text;
        points.Value = score;
        (words.Position, words.Size) = score == "" ? (new Vector2(44, -4), new Vector2(420, 62)) : (new(-22, -4), new(290, 62));
    }
}
