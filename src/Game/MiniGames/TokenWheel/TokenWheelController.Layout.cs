/*
 * Builds the token wheel's scene out of fields that the rest of the controller later animates. The
 * field initialisers create the objects, and CreateScene joins them to a tree, wires the buttons
 * and calls CreateWheel for the wheel with its slices, lamps and pointer. What belongs to the
 * wheel hangs under baseTransform, so that it can sink and rise as a whole. The flying token, the
 * coin and the notices start inactive and are switched on when they are needed.
 */
using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;
using Bistro.Game.World;

namespace Bistro.Game.MiniGames;

/// <summary>Creates the scene: a beach in the evening, and the wheel behind a counter with the bar, the tokens and the button.</summary>
public sealed partial class TokenWheelController
{
    internal const float WheelSize = 620;
    private const int MonkeyInHisOwnClothes = 3001;
    private const string TokenPicture = "Rewards_wheel_token";

    /// <summary>
    /// y grows downwards: the wheel sinks by 700, from -80 to 620, when it is replaced. Static
    /// fields are initialised in the order of the text, so these positions must stay above the
    /// positions and paths that use them.
    /// </summary>
    private static readonly Vector2 WheelTopPosition = new(0, -80), WheelDownPosition = new(0, 620), BarPosition = new(0, 328);
    private static readonly Vector2 TokenCountPosition = new(-78, 440), CoinInitialPosition = WheelTopPosition;
    private static readonly Vector2 CoinBarPosition = BarPosition + TokenWheelProgressBarController.CoinPlace;
    private static readonly PointPath TokenPath = new BezierPath(TokenCountPosition, new(-260, 300), new(-200, -40), WheelTopPosition);
    private static readonly PointPath TokenPathJackpot = PointPath.Smooth(TokenCountPosition, new(-150, 240), new(-60, 150), BarPosition);

    private readonly Picture backgroundSpriteRenderer = new() { Size = GameHost.CanvasSize };
    private readonly Picture foregroundSpriteRenderer = new() { Size = new(640, 480), Anchor = Place.Bottom, Pivot = Place.Bottom };
    private readonly Picture haloSpriteRenderer = new() { Size = new(900) };
    private readonly SceneObject baseTransform = new() { Position = WheelTopPosition };
    private readonly PrizeWheel wheel = new(TotalIndex, [PanelColor.Plum], countsClockwise: true)
    {
        Name = "Wheel", Size = new(WheelSize), IsSmeared = true,
    };
    private readonly TokenWheelSlice[] wheelSlices = [.. Enumerable.Range(0, TotalIndex).Select(index => new TokenWheelSlice(index))];
    private readonly Picture lightSpriteRenderer = new() { Source = "wheel/TokenWheelLamps", Size = new(WheelSize), Alpha = 0 };
    /// <summary>
    /// The ring is 620 * 1.15 = 713 wide, so it surrounds the wheel. It starts transparent, and
    /// FlashFrame fades it in and out again.
    /// </summary>
    private readonly Picture lightedFrameSpriteRenderer = new() { Source = "wheel/TokenWheelRing", Size = new(WheelSize * 1.15f), Alpha = 0 };
    private readonly Picture lightedCoinSpriteRenderer = new() { Source = "wheel/TokenWheelCoin", Size = new(96) };
    /// <summary>
    /// The trigger must have the same name as in PlayUpgradeAnimation. A strike goes back to Calm
    /// by itself, ready for the next one.
    /// </summary>
    private readonly Animator lightningAnimator = new()
    {
        Controller = new() { new("Calm"), new("Strike") { On = "Lightning-Single", Next = "Calm", Mix = 0 } },
    };

    private readonly Picture foregroundTokenHolderSpriteRenderer = new() { Position = new(0, 440), Size = new(300, 100) };
    /// <summary>
    /// The holder is at (0, 440) and the icon at (-78, 0) in it, so the icon is at
    /// TokenCountPosition, where both token paths begin.
    /// </summary>
    private readonly Picture tokenIcon = new() { Source = TokenPicture, Position = new(TokenCountPosition.X, 0), Size = new(76) };
    private readonly Text tokenCountText = new()
    {
        Name = "TokenCount", Position = new(6, -2), Size = new(96, 56), FontSize = 40, MaxLines = 1, Style = PanelColor.Night.TextStyle,
    };
    private readonly PushButton moreTokensButton = new() { Name = "MoreTokens", Icon = "Plus", Position = new(88, 0), Size = new(54, 56) };
    private readonly Picture tokenObject = new() { Source = TokenPicture, Size = new(104), IsActive = false };
    private readonly Picture coinObject = new() { Source = "wheel/TokenWheelCoin", Size = new(110), IsActive = false };
    private readonly Particles tokenExplosionParticle = Bursts.Sparkles(), tokenCountParticle = Bursts.Sparkles();
    private readonly Particles confetti = Confetti.New();

    private readonly UIInventory inventory = new() { Object = { Position = new(-245, 575) } };
    private readonly ChefView chef = ChefView.Animated();
    private readonly TimeLeft timer = new() { Position = new(0, -560) };
    /// <summary>
    /// The progress bar and the jackpot area have the same place and start inactive; showing both
    /// would make them overlap.
    /// </summary>
    private readonly TokenWheelProgressBarController progressBar = new() { Object = { Position = BarPosition, IsActive = false } };
    private readonly TokenWheelJackpotArea jackpotArea = new() { Object = { Position = BarPosition, IsActive = false } };
    private readonly Picture jackpotRewardArea = new()
    {
        Source = "wheel/TokenWheelJackpotSign", Position = new(-222, -440), Size = new(190, 230), IsActive = false,
    };
    /// <summary>
    /// The initial scale is also the one to which the sequences bring the prize back after a win or
    /// a change.
    /// </summary>
    private readonly WorldRewardHolder jackpotRewardHolder = new()
    {
        Name = "JackpotReward", Size = new(TokenWheelSlice.RewardSize), Scale = new(JackpotRewardInitialScale),
        SmallestFont = TokenWheelSlice.RewardFont,
    };
    private readonly Title rewardUpgradeText = NoticeText(), jackpotUpgradeText = NoticeText();
    private readonly Picture upgradeNotificationTransform = Notice("UpgradeNotice"), jackpotUpgradeTransform = Notice("JackpotNotice");

    protected override void CreateScene()
    {
        var info = new PanelHandlerTokenWheel();
        var playButton = new PlayButtonControllerTokenWheel
        {
            Object = { Name = "WheelSpinButton", Position = new(0, 585) }, ButtonActions = SpinButtonClicked,
        };
        progressBar.UIInventory = inventory;
        moreTokensButton.Clicked = ShowOfferPopup;
        (chef.Position, chef.Size) = (new Vector2(242, 540), new Vector2(190, 240));
        tokenIcon.Children.Add(tokenCountParticle);
        foregroundTokenHolderSpriteRenderer.Children.Add(tokenIcon, tokenCountText, moreTokensButton);
        // The extra object holds the offset of 22, so the holder's own home is (0, 0), to which
        // PutBack returns it after a jackpot.
        jackpotRewardArea.Children.Add(new SceneObject { Position = new(0, 22), Children = { jackpotRewardHolder } });
        upgradeNotificationTransform.Children.Add(rewardUpgradeText);
        jackpotUpgradeTransform.Children.Add(jackpotUpgradeText);
        CreateWheel();
        Object.Children.Add(
            backgroundSpriteRenderer, baseTransform, jackpotRewardArea, foregroundSpriteRenderer, progressBar, jackpotArea,
            foregroundTokenHolderSpriteRenderer, chef, inventory, playButton,
            new TokenWheelTopBarHandler { InfoClicked = info.ShowPanel }, timer, tokenObject, coinObject,
            new Skeleton("TokenWheelLightning") { Position = new(0, -330), Size = new(640, 720), Components = { lightningAnimator } },
            upgradeNotificationTransform, jackpotUpgradeTransform, confetti, info);
    }

    private void CreateWheel()
    {
        // Slice i of the controller becomes a child of place i of the wheel and so turns with it.
        // Zip silently leaves out entries without a partner, so both sides need the same count.
        foreach (var (place, slice) in wheel.Slices.Zip(wheelSlices)) place.Children.Add(slice);
        (wheel.Pointer.RelativeSize, wheel.Pointer.Pivot) = (new Vector2(0.15f), new Vector2(0.5f, 0.42f));
        wheel.Children.Add(lightSpriteRenderer, lightedCoinSpriteRenderer);
        // The lamps and the coin have just been added, so the pointer has to come to the front
        // again to stay above them.
        wheel.Pointer.BringToFront();
        baseTransform.Children.Add(haloSpriteRenderer, wheel, lightedFrameSpriteRenderer, tokenExplosionParticle);
    }

    /// <summary>
    /// The notices wait inactive over the wheel until ShowNotice scales them up.
    /// </summary>
    private static Picture Notice(string name) =>
        new() { Name = name, Source = "wheel/TokenWheelBanner", Position = WheelTopPosition, Size = new(600, 300), IsActive = false };

    private static Title NoticeText() => new() { Size = new(430, 180), FontSize = 62, MaxLines = 2 };
}
