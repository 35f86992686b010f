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

public sealed partial class ShellGameController
{
    private static readonly Vector2 StewardHome = new(0, -218);

    private static readonly AnimatorController StewardStates = new()
    {
        new("Idle") { On = "RunStop" },
        new("Hi") { On = "Hi", Next = "Idle" },
        new("Bye") { On = "Bye", Next = "Idle" },
        new("Happy") { On = "Happy", Next = "Idle" },
        new("Run") { On = "MoveHi" },
        new("Sad") { On = "Sad" },
        new("Jump") { On = "SadOut", Next = "Idle" },
    };

    private readonly ShellObject[] shells = new ShellObject[4];
    private readonly SceneObject cards = new() { IsActive = false }, canvas = new() { IsActive = false };
    private readonly Picture background = new() { Size = GameHost.CanvasSize };
    private readonly Picture table = new() { Position = new(0, 390), Size = new(640, 600) };
    private readonly ShellGameRing ring = new() { Position = new(0, 400) };

    private readonly Animator stewardAnimator = new() { Controller = StewardStates };
    private readonly Skeleton steward = new("Steward") { Name = "Steward", Size = new(230, 253), IsActive = false };
    private readonly SpeechBubble dialogBubble = new()
    {
        Position = new(85, -270), Tail = new(0, 0.7f), MaxWidth = 160, FontSize = 24, IsActive = false,
    };
    private readonly Particles runningSmoke = Bursts.Dust(), topPrizeSparkles = Bursts.Sparkles(), fireballSparkles = Bursts.Sparkles();
    private readonly Particles confetti = Confetti.New();

    private readonly Picture jackpotCard = LooseCard(1.3f), fireballCard = LooseCard(1);
    private readonly WorldRewardHolder jackpotReward = new() { Size = new(146) };
    private readonly Picture fireball = new() { Source = "shell/TourFireball", Size = new(150), IsActive = false };

    private readonly PrizePlate topPrize = new() { Position = new(-205, -590) }, grandPrize = new() { Position = new(205, -590) };
    private readonly Picture nextBigPrize = new()
    {
        Source = "shell/TourFireball", Position = new(-235, -300), Size = new(130), IsActive = false,
    };
    private readonly Text nextBigPrizeText = new()
    {
        Position = new(10, 16), Size = new(70, 50), FontSize = 36, Style = ButtonColor.Red.TextStyle,
    };
    private readonly ShellGameProgressBarController progressBar = new(isEagleGame: false) { Object = { Position = new(-10, -460) } };
    private readonly UIInventory inventory = new() { Object = { Position = new(-220, 570) } };
    private readonly PushButton leaveWithRewardsButton = new()
    {
        Name = "LeaveGame", Color = ButtonColor.Blue, Position = new(90, 570), Size = new(340, 92),
    };

    protected override void CreateScene()
    {
        for (int i = 0; i < shells.Length; i++)
        {
            int index = i;
            var home = ShellObject.Middle + new Vector2((i - 1.5f) * 154, 0);
            shells[i] = new(home) { Name = $"Card{i}", Clicked = () => ClickedIndex(index) };
            cards.Children.Add(shells[i]);
        }
        steward.Components.Add(stewardAnimator);
        jackpotCard.Children.Add(jackpotReward);
        fireballCard.Children.Add(fireballSparkles);
        topPrize.Children.Add(topPrizeSparkles);
        nextBigPrize.Children.Add(nextBigPrizeText);
        runningSmoke.Position = StewardHome + new Vector2(-30, 115);
        topPrize.Caption.Value = LocalizationManager.MiniGameTopPrize();
        grandPrize.Caption.Value = LocalizationManager.MiniGameJackpot();
        leaveWithRewardsButton.Text = LocalizationManager.MiniGameLeave();
        leaveWithRewardsButton.Clicked = () => PopupOpener.Open(ID_Popup_MiniGameQuit);
        canvas.Children.Add(topPrize, grandPrize, progressBar, nextBigPrize, leaveWithRewardsButton, inventory);
        Object.Children.Add(background, ring, runningSmoke, steward, table, cards, jackpotCard, fireballCard);
        Object.Children.Add(dialogBubble, canvas, fireball, confetti);
    }

    private static Picture LooseCard(float scale) =>
        new() { Source = "shell/TourCard", Position = ShellObject.Middle, Size = scale * ShellObject.CardSize, IsActive = false };

    private void SetAssets()
    {
        var design = DesignConfigShellGame.GetCurrentDesignConfig();
        (ring.World.Source, background.Source, table.Source) = (design.World, design.Background, design.Table);
        ring.World.ShownLayers = background.ShownLayers = design.ShownLayers;
    }
}
