/*
 * Builds the objects of the eagle game's scene and connects their taps to the controller's
 * methods. Whatever belongs to the mountain is a child of climb and moves with it, while the sky
 * and the canvas stay in place. The canvas is inactive until InitializeScene has data to show.
 */
using Bistro.Engine;
using Bistro.Game.Localization;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;

namespace Bistro.Game.MiniGames;

public sealed partial class EagleGameController
{
    private readonly Picture sky = new() { Size = GameHost.CanvasSize };
    private readonly EagleGameClimb climb = new();
    private readonly EagleGameClouds clouds = new();
    private readonly EagleGameEagle eagle = new() { IsActive = false };
    /// <summary>
    /// The length is the upper limit for a step's ChoiceCount, because ForEachCup takes the first
    /// ChoiceCount cups from here.
    /// </summary>
    private readonly EagleGameCup[] cups = new EagleGameCup[5];

    /// <summary>The cup that is shown instead of all others while they are shuffled.</summary>
    private readonly EagleGameCup shakeCup = new();

    private readonly SceneObject canvas = new() { IsActive = false };
    private readonly PrizePlate currentTopPrizeHolder = new() { Position = new(-205, -590) };
    private readonly PrizePlate grandPrizeHolder = new() { Position = new(205, -590) };
    private readonly ShellGameProgressBarController miniGameProgressBarController = new(isEagleGame: true)
    {
        Object = { Position = new(256, -207) },
    };
    private readonly UIInventory inventory = new() { Object = { Position = new(-220, 590) } };
    private readonly PushButton leaveButton = new()
    {
        Name = "LeaveGame", Color = ButtonColor.Blue, Position = new(90, 590), Size = new(340, 92), Components = { new BackTap() },
    };

    private readonly PushButton infoButton = new()
    {
        Name = "EagleGameInfo", Icon = "Info", Color = ButtonColor.Blue, Position = new(0, -610), Size = new(76, 80),
    };

    protected override void CreateScene()
    {
        // The eagle and the cups are placed in the mountain's coordinates, which is why PerchOf
        // and CupRowOf subtract the view of the step.
        climb.Children.Add(eagle, shakeCup);
        for (int i = 0; i < cups.Length; i++)
        {
            // Each handler needs its own copy. If it captured i, every cup would report 5, the
            // value after the loop, which is outside the array.
            int index = i;
            climb.Children.Add(cups[i] = new EagleGameCup { Name = $"Cup{i}", Clicked = () => CupClickedWithIndex(index) });
        }
        currentTopPrizeHolder.Caption.Value = LocalizationManager.EagleGameBestCup();
        grandPrizeHolder.Caption.Value = LocalizationManager.MiniGameJackpot();
        (leaveButton.Clicked, infoButton.Clicked) = (ButtonCloseEagleGame, ButtonInfoEagleGame);
        canvas.Children.Add(
            currentTopPrizeHolder, grandPrizeHolder, miniGameProgressBarController, infoButton, leaveButton, inventory);
        // The clouds come after the climb so that they cover it, and the canvas comes last so that
        // its plates and buttons stay above the clouds.
        Object.Children.Add(sky, climb, clouds, canvas);
    }
}
