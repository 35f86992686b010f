using System.Numerics;
using Bistro.Engine;

namespace Bistro.Game.Ui;

public sealed partial class PanelHandlerEnjoyingOurGame
{
    private readonly List<Picture> FullStars = [];

    protected override SceneObject CreatePanel() => new PopupFrame
    {
        Title = LocalizationManager.EnjoyingOurGameTitle(), Closed = HidePanel, Size = new(560, 660),
        Content =
        {
            Children =
            {
                new Picture { Source = "Glow", Tint = PaletteColors.Gold, Position = new(0, -130), Size = new(480) },
                new Skeleton("Corgi") { Animation = "Idle", Position = new(0, -130), Size = new(290, 350) },
                new Text
                {
                    Value = LocalizationManager.EnjoyingOurGameInfo(), Position = new(0, 102), Size = new(470, 90), FontSize = 32,
                    Style = TextStyle.Plain(PaletteColors.Night),
                },
                Stars(),
                new PushButton
                {
                    Name = "NoButton", Text = LocalizationManager.NotNow(), Color = ButtonColor.Purple, Anchor = Place.Bottom,
                    Position = new(0, 70), Size = new(280, 80), Clicked = HidePanel,
                },
            },
        },
    };

    private Row Stars()
    {
        var row = new Row { Position = new(0, 222), Size = new(520, 100), Spacing = 2 };
        foreach (int point in Enumerable.Range(1, StarCount))
        {
            FullStars.Add(new Picture { Source = "Star", RelativeSize = Vector2.One });
            row.Children.Add(new Button
            {
                Name = $"Star{point}", Size = new(100), Clicked = () => OnButtonClickRate(point),
                Children = { new Picture { Source = "StarEmpty", Size = new(92) }, FullStars[^1] },
            });
        }
        return row;
    }
}
