using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Ui;
using Bistro.Game.World;

namespace Bistro.Game.Framework;

public sealed partial class MiniGameSplashAnimationController
{
    private const byte Darkness = 200;

    private static readonly SurfaceColor Bronze = new(new(0xFFE8A465), new(0xFFA85A22), new(0xFF5A2A08));
    private static readonly SurfaceColor Silver = new(new(0xFFF4F2FA), new(0xFFA7A2BA), PaletteColors.GreyEdge);
    private static readonly SurfaceColor Diamond = new(new(0xFFD9FBFF), new(0xFF45C4F0), PaletteColors.BlueEdge);

    private readonly Backdrop background = new() { Name = "StartCard", IsActive = false };
    private readonly Panel card = new() { Name = "Card", Size = new(480, 640), Position = new(0, -60), Radius = 56, EdgeDepth = 22 };
    private readonly Skeleton character = new() { Size = new(400, 420), Position = new(0, 10) };
    private readonly Picture leftPrize = new() { Size = new(150, 150), Position = new(-190, 240), Rotation = -12 };
    private readonly Picture rightPrize = new() { Size = new(150, 150), Position = new(190, 240), Rotation = 12 };

    /// <summary>The dishes that the player collects in the wild game. On its card, the chef juggles them.</summary>
    private readonly Picture[] dishes =
    [
        .. Enumerable.Range(-2, 5)
            .Select(i => new Picture { Position = new(i * 88, -232 + i * i * 35), Size = new(96), Rotation = i * 16 }),
    ];
    private readonly Title titleText = new() { Size = new(520, 110), Position = new(0, -372), Arch = 24 };
    private readonly Text task = new()
    {
        Name = "Task", Size = new(390, 92), Position = new(0, -232), FontSize = 32, MaxLines = 2, Style = ButtonColor.Blue.TextStyle,
    };
    private readonly PushButton startButton = new()
    {
        Name = "Start", Size = new(340, 112), Position = new(0, 370), Components = { new SpaceTap() },
    };
    private readonly CrossButton closeButton = new()
    {
        Name = "CloseCard", Position = new(256, -540), Components = { new BackTap() },
    };

    protected override void Layout()
    {
        // The card lies below the curtain, which closes over it.
        (Object.RelativeSize, Object.Layer) = (Vector2.One, Layers.Banners);
        var window = new Mask { Size = new(432, 572), Position = new(0, -11), Radius = 38, Children = { new RayBackground() } };
        var sparkles = new Particles
        {
            Sources = ["Sparkle"], Rate = 7, Speed = new(90, 200), PictureSize = new(20, 44), Lifetime = new(1, 1.4f),
            SizeOverLife = static life => MathF.Sin(life * MathF.PI), Palette = [PaletteColors.GoldLight],
        };
        card.Children.Add(window, sparkles);
        card.Children.Add(dishes);
        card.Children.Add(character, leftPrize, rightPrize, titleText, task);
        background.Children.Add(card, startButton, closeButton);
        Object.Children.Add(background);
        startButton.Clicked = OnButtonClickedStart;
    }

    private void Dress()
    {
        (string host, card.Color, leftPrize.Source, rightPrize.Source) = currentSplashType switch
        {
            SplashType.EagleGame => ("Eagle", ButtonColor.Blue, "Coin", "GiftBox"),
            SplashType.ShellGame => ("Steward", ShellSkin, "GiftBox", "Energy"),
            _ => (ChefFigure.Of(ChefSkinPlayer.CurrentChefId).SkeletonName, PanelColor.Orange, "", ""),
        };
        foreach (var dish in dishes) dish.Source = currentSplashType == SplashType.WildGame ? CurrentCoreSpriteData.WildFoodIcon : "";
        character.Data = Game.Assets.Get<SkeletonData>(host);
        character.Skin = currentSplashType != SplashType.WildGame ? ""
            : ChefSkinConfig.Skins.GetValueOrDefault(ChefSkinPlayer.CurrentSkinId)?.SkinName ?? "";
        character.Animation = "Idle";
        (titleText.IsActive, titleText.Value) = (currentSplashType == SplashType.ShellGame, LocalizationManager.ShellGameSplashTitle());
        // Only the shell game's card has a title. The wild game's button says what begins; the other cards tell of the risk.
        task.IsActive = currentSplashType != SplashType.WildGame;
        task.Value = LocalizationManager.RewardInfo(currentSplashType == SplashType.EagleGame ? "eagle_game" : "shell_game");
        startButton.Text = currentSplashType == SplashType.WildGame
            ? LocalizationManager.SplashWildTitle() : LocalizationManager.SplashStart();
    }

    private SurfaceColor ShellSkin => ShellGameType.Value switch { 2 => Silver, 3 => ButtonColor.Gold, 4 => Diamond, _ => Bronze };
}
