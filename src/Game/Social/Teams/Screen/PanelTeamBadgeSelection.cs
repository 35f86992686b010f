using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Localization;
using Bistro.Game.Ui;

namespace Bistro.Game.Social;

/// <summary>The popup in which a leader chooses his team's badge.</summary>
public sealed class PanelTeamBadgeSelection(PanelHandlerTeam PanelHandlerTeam) : Component
{
    public LocalizationManager LocalizationManager = null!;
    public TeamAudioManager TeamAudioManager = null!;

    private readonly RecyclableScrollRect BadgeContent = new()
    {
        Name = "Badges", IsGrid = true, Segments = 4, PrototypeCell = static () => new BadgeButton(), Position = new(0, 14),
        Size = new(520, 780),
    };

    public void PopulateBadges()
    {
        if (BadgeContent.DataSource != null) return;
        BadgeContent.Initialize(new ListSource<BadgeButton>(static () => TeamBadge.Count, (button, index) =>
            (button.Name, button.Picture.Badge, button.Clicked) = ($"Badge{index}", index, () => Choose(index))));
    }

    protected override void Layout() => Object.Children.Add(new PopupFrame
    {
        Title = LocalizationManager.TeamBadge(), Size = new(570, 880), IsTouchable = true, Closed = PanelHandlerTeam.HideBadgePopup,
        Content = { Children = { BadgeContent } },
    });

    private void Choose(int index)
    {
        TeamAudioManager.PlayButtonSfx();
        PanelHandlerTeam.SelectBadge(index);
    }

    private sealed class BadgeButton : Button, ICell
    {
        public BadgeButton()
        {
            Size = new Vector2(130);
            Children.Add(Picture);
        }

        public TeamBadge Picture { get; } = new() { Size = new(116) };
    }
}
