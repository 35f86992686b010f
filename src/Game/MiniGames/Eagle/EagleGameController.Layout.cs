using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Platform;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.MiniGames;

public sealed partial class EagleGameController
{
    private readonly Picture sky = new() { Size = GameHost.CanvasSize };
    private readonly EagleGameClimb climb = new();
    private readonly EagleGameEagle eagle = new() { IsActive = false };
    private readonly EagleGameCup[] cups = new EagleGameCup[5];

    /// Stands in for all cups while they are shuffled.
    private readonly EagleGameCup shakeCup = new();

    private readonly SceneObject canvas = new() { IsActive = false };
    private readonly PrizePlate topPrize = new() { Position = new(-205, -590) }, grandPrize = new() { Position = new(205, -590) };
    private readonly ShellGameProgressBarController progressBar = new(isEagleGame: true) { Object = { Position = new(256, -207) } };
    private readonly UIInventory inventory = new() { Object = { Position = new(-220, 590) } };

    protected override void CreateScene()
    {
        climb.Children.Add(eagle, shakeCup);
        for (int i = 0; i < cups.Length; i++)
        {
            int index = i;
            climb.Children.Add(cups[i] = new EagleGameCup { Name = $"Cup{i}", Clicked = () => CupClickedWithIndex(index) });
        }
        topPrize.Caption.Value = LocalizationManager.MiniGameTopPrize();
        grandPrize.Caption.Value = LocalizationManager.MiniGameJackpot();
        canvas.Children.Add(
            topPrize, grandPrize, progressBar,
            new PushButton
            {
                Name = "EagleGameInfo", Icon = "Info", Color = ButtonColor.Blue, Position = new(0, -610), Size = new(76, 80),
                Clicked = ButtonInfoEagleGame,
            },
            new PushButton
            {
                Name = "LeaveGame", Text = LocalizationManager.MiniGameLeave(), Color = ButtonColor.Blue, Position = new(90, 590),
                Size = new(340, 92), Clicked = ButtonCloseEagleGame,
            },
            inventory);
        Object.Children.Add(sky, climb, canvas);
    }
}
