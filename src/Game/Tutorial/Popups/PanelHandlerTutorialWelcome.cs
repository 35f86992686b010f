using Bistro.Engine;
using Bistro.Game.Localization;
using Bistro.Game.Ui;

namespace Bistro.Game.Tutorial;

/// <summary>The first popup that a new player sees. The chef welcomes him.</summary>
public sealed class PanelHandlerTutorialWelcome : PanelHandler
{
    public LocalizationManager LocalizationManager = null!;

    protected override SceneObject CreatePanel() => new PopupFrame
    {
        Title = LocalizationManager.AssetTutorialStep("Tutorial_Step00_T"), Size = new(560, 720),
        Content =
        {
            Children =
            {
                new Picture { Source = "Glow", Tint = PaletteColors.Gold, Position = new(0, -100), Size = new(560) },
                new Picture { Source = "Reel_CoinSack", Position = new(-175, 30), Size = new(150), Rotation = -10 },
                new Picture { Source = "Reel_Food", Position = new(180, 30), Size = new(150), Rotation = 10 },
                new Skeleton("Corgi") { Animation = "Talk", Position = new(0, -95), Size = new(340, 410) },
                new Text
                {
                    Value = LocalizationManager.AssetTutorialStep(0), Position = new(0, 170), Size = new(490, 100), FontSize = 32,
                    Style = TextStyle.Plain(PaletteColors.Night),
                },
                new PushButton
                {
                    Name = "StartTutorial", Text = LocalizationManager.MenuPlay(), Position = new(0, 278), Size = new(320, 100),
                    Clicked = HidePanel,
                },
            },
        },
    };
}
