using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Ui;

namespace Bistro.Game.Connection;

public sealed partial class PanelHandlerLoading
{
    protected override void Layout()
    {
        (Object.Size, Object.IsOpaque) = (GameHost.CanvasSize, true);
        Object.Layer = Layers.LoadingScreen;
        Object.IsTouchable = true;
        Object.Children.Add(
            new SplashView(),
            new Panel
            {
                Color = PanelColor.Night, Anchor = Place.Bottom, Pivot = Place.Bottom, Position = new(0, -42), Size = new(600, 172),
                Radius = 34, EdgeDepth = 8, HasHighlight = false, Alpha = 0.9f,
            },
            loadingText = new Text
            {
                Name = "LoadingText", Anchor = Place.Bottom, Position = new(0, -164), Size = new(552, 76), FontSize = 26,
                Style = TextStyle.Plain(PaletteColors.Cream, isBold: true),
            },
            loadingBar = new ProgressBar { Name = "LoadingBar", Anchor = Place.Bottom, Position = new(0, -88), Size = new(552, 50) });
    }
}
