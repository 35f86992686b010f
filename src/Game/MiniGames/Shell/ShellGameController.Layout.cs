using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Localization;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;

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

    /// <summary>The shell game's ring of numbered steps. It is so small that two steps on each side of the current one are seen.</summary>
    private readonly ShellGameRing ring = new() { Position = new(0, 302), Scale = new(0.8f) };

    private readonly Animator stewardAnimator = new() { Controller = StewardStates };
    private readonly Skeleton steward = new("Steward") { Name = "Steward", Size = new(230, 253), IsActive = false };
    private readonly SpeechBubble dialogBubbleHolder = new()
    {
        Position = new(76, -270), Tail = new(0, 0.7f), MaxWidth = 172, FontSize = 24, IsActive = false,
    };
    private readonly Particles stewardRunningSmokeParticle = Bursts.Dust(), topPrizeParticleSystem = Bursts.Sparkles();
    private readonly Particles fireballCardSparkle = Bursts.Sparkles(), confetti = Confetti.New();

    private readonly Picture jackpotCardHolder = LooseCard(1.3f), fireballCardHolder = LooseCard(1);
    private readonly WorldRewardHolder jackpotRewardHolder = new() { Size = new(146) };
    private readonly Picture fireball = new() { Source = "shell/TourFireball", Size = new(150), IsActive = false };

    private readonly PrizePlate currentTopPrizeHolder = new() { Position = new(-205, -590) };
    private readonly PrizePlate grandPrizeHolder = new() { Position = new(205, -590) };
    private readonly Picture nextBigPrizeHolder = new()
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
        Name = "LeaveGame", Color = ButtonColor.Blue, Position = new(90, 570), Size = new(340, 92), Components = { new BackTap() },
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
        jackpotCardHolder.Children.Add(jackpotRewardHolder);
        fireballCardHolder.Children.Add(fireballCardSparkle);
        currentTopPrizeHolder.Children.Add(topPrizeParticleSystem);
        nextBigPrizeHolder.Children.Add(nextBigPrizeText);
        stewardRunningSmokeParticle.Position = StewardHome + new Vector2(-30, 115);
        currentTopPrizeHolder.Caption.Value = LocalizationManager.ShellGameBestCard();
        grandPrizeHolder.Caption.Value = LocalizationManager.MiniGameJackpot();
        leaveWithRewardsButton.Clicked = () => PopupOpener.Open(ID_Popup_MiniGameQuit);
        canvas.Children.Add(currentTopPrizeHolder, grandPrizeHolder, progressBar, nextBigPrizeHolder, leaveWithRewardsButton, inventory);
        Object.Children.Add(background, ring, stewardRunningSmokeParticle, steward, table, cards, jackpotCardHolder, fireballCardHolder);
        Object.Children.Add(dialogBubbleHolder, canvas, fireball, confetti);
    }

    private static Picture LooseCard(float scale) =>
        new() { Source = "shell/TourCard", Position = ShellObject.Middle, Size = scale * ShellObject.CardSize, IsActive = false };

    private void SetAssets()
    {
        var design = DesignConfigShellGame.GetCurrentDesignConfig();
        ring.World.Source = design.World;
        background.Source = design.Background;
        table.Source = design.Table;
        ring.World.ShownLayers = background.ShownLayers = design.ShownLayers;
    }

    private void SetStewardSkin() => steward.Skin = DesignConfigShellGame.GetSeasonalSkinName();
}
