/*
 * Builds the scene of the daily wheel and draws the state that the rest of the class keeps.
 * CreateScene wires up the objects once; SetSprites then loads the season's design, which SetWheel
 * reads on each change of offer. SetWheel chooses between the basic and the gold look and fills
 * the slices with prizes, while SetSpinButton works out the button from shownOffer, phase and
 * CanBeTaken. Neither of them changes the offer or the phase. SetOffer and Enter do that and then
 * call SetSpinButton, so the button follows both.
 */
using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Rewards;
using Bistro.Game.Slot;
using Bistro.Game.Ui;
using Bistro.Game.World;

namespace Bistro.Game.MiniGames;

public sealed partial class DailySpinController
{
    /// <summary>
    /// The number of slices. The prize holders, the loops over them and the wrapping of the
    /// server's index in PlaySpin all depend on it.
    /// </summary>
    private const int TotalIndex = 8;

    private readonly Picture backgroundBack = new() { Size = GameHost.CanvasSize }, backgroundFront = new() { Size = new(640, 400) };
    private readonly SceneObject wheelBase = new() { Position = BaseUp };
    private readonly PrizeWheel wheel = new(TotalIndex, [PanelColor.Cream]) { Name = "DailyWheel", Size = new(570) };
    private readonly WorldRewardHolder[] worldRewardHolders = new WorldRewardHolder[TotalIndex];
    private readonly Picture bonusPlatform = new() { Name = "BonusPlatform", Size = new(440, 130) };
    private readonly Title bonusPlatformText = new() { Size = new(300, 60), FontSize = 38 };
    private readonly ChefView chef = ChefView.Animated();

    private readonly Particles coinFountainAnimation = Fountain(CoinBurstAnimationController.TurningCoin);
    /// <summary>
    /// A single picture leaves Tumble at its default in Fountain; two or more give it the range 1
    /// to 2. The fountain stays inactive until Celebrate starts it for an energy prize.
    /// </summary>
    private readonly Particles energyFountainAnimation = Fountain("Energy");

    private readonly SceneObject dailySpinCanvas = new() { RelativeSize = Vector2.One };
    private readonly DailySpinButtonController dailySpinButton = new() { Object = { Name = "DailySpinButton", Position = ButtonPlace } };
    /// <summary>
    /// Starts at scale zero. PlaySpin makes it grow after the wheel has stopped, and
    /// CollectButtonClicked shrinks it again for the next round.
    /// </summary>
    private readonly PushButton buttonCollect = new()
    {
        Name = "CollectSpin", Position = CollectPlace, Size = new(340, 120), Scale = Vector2.Zero,
        Components = { new SpaceTap(), new BackTap() },
    };
    private readonly CrossButton closeButton = new() { Name = "CloseWheel", Anchor = Place.TopRight, Position = CloseButtonDown };
    private readonly Panel remainingTimeHolder = new()
    {
        Name = "RemainingTime", Color = PanelColor.Night, Position = new(0, 585), Size = new(460, 60), EdgeDepth = 4, Radius = 28,
    };
    private readonly Text remainingTimeText = new()
    {
        RelativeSize = Vector2.One, Size = new(-36, -6), FontSize = 28, MaxLines = 1, Style = PanelColor.Night.TextStyle,
    };
    /// <summary>
    /// Shares its place with remainingTimeHolder, so the two must not be active together. SetWheel
    /// shows this one for the free offer and the countdown for the others, and PlaySpin hides both.
    /// </summary>
    private readonly Text info = new() { Position = new(0, 585), Size = new(560, 80), FontSize = 32, Style = PanelColor.Night.TextStyle };

    /// <summary>Sparkles around the price of a spin of the golden wheel.</summary>
    private readonly Particles goldenWheelPriceHolder = new()
    {
        Sources = ["Sparkle"], Position = ButtonPlace, Size = new(380, 170), Rate = 8, PictureSize = new(24, 46), Lifetime = 0.9f,
        SizeOverLife = static life => MathF.Sin(life * MathF.PI), Palette = [PaletteColors.GoldLight],
    };

    /// <summary>
    /// Null until SetSprites has run. Start therefore calls SetSprites before SetAndShowDailySpin,
    /// which gets to SetWheel and would fail on a null design.
    /// </summary>
    private DesignConfigDailySpin design = null!;

    protected override void CreateScene()
    {
        for (int i = 0; i < TotalIndex; i++)
        {
            worldRewardHolders[i] = new() { Size = new(104), Anchor = Place.Top, Position = new(0, 88), SkinTier = 3 };
            // Holder i belongs to slice i, and BySlice puts the prize with Index i at the same
            // place. A prize with Index 3 is thus shown on slice 3, which is also where PlaySpin
            // stops the wheel for it.
            wheel.Slices[i].Children.Add(worldRewardHolders[i]);
        }
        (chef.Position, chef.Size) = (new(-238, 228), new(160, 194));
        (dailySpinButton.ButtonActions, buttonCollect.Clicked) = (SpinButtonClicked, CollectButtonClicked);
        closeButton.Clicked = CloseSpinWheel;
        (buttonCollect.Text, info.Value) = (LocalizationManager.CollectibleCardsCollect(), LocalizationManager.DailySpinInfo());
        bonusPlatformText.Value = LocalizationManager.DailySpinBonus();
        bonusPlatform.Children.Add(bonusPlatformText);
        remainingTimeHolder.Children.Add(remainingTimeText);
        var stand = new Picture { Source = "dailyspin/FairStand", Position = new(0, 330), Size = new(340, 420) };
        var title = new Title { Value = LocalizationManager.MapFeatureDailySpin(), Position = new(0, -545), Size = new(440, 90) };
        // Stand, ribbon and wheel are children of wheelBase, so SwapWheel and PlaySpin move or
        // scale them as one by animating only wheelBase.
        wheelBase.Children.Add(stand, bonusPlatform, wheel);
        dailySpinCanvas.Children.Add(info, remainingTimeHolder, dailySpinButton, goldenWheelPriceHolder, buttonCollect, closeButton);
        Object.Children.Add(backgroundBack, wheelBase, title, backgroundFront, chef);
        Object.Children.Add(coinFountainAnimation, energyFountainAnimation, dailySpinCanvas);
    }

    /// <summary>Creates a fountain of coins or energy from these pictures. It starts below the screen, and coins or cups fly up.</summary>
    private static Particles Fountain(params string[] views) => new()
    {
        Sources = views, IsActive = false, Size = new(420, 10), Rate = 36, PictureSize = new(56, 84), Speed = new(750, 1150), Spread = 30,
        Gravity = new(0, 1300), Lifetime = 1.8f, Angle = new(-30, 30), Spin = new(-120, 120),
        Tumble = views.Length > 1 ? new(1, 2) : default(Between),
    };

    private void SetSprites()
    {
        design = DesignConfigDailySpinDefault.GetCurrentDesignConfig();
        (backgroundBack.Source, backgroundBack.Position) = (design.DailySpin_Background_Back, design.BackgroundBackPosition);
        (backgroundFront.Source, backgroundFront.Position) = (design.DailySpin_Background_Front, design.BackgroundFrontPosition);
        backgroundBack.ShownLayers = backgroundFront.ShownLayers = design.ShownLayers;
        bonusPlatform.Source = design.DailySpin_BonusPlatform;
        (bonusPlatformText.Position, bonusPlatformText.Style) = (design.BonusPlatformTextPosition, design.BonusPlatformTextMaterial);
        // The amount counts only while the flag is set: the defaults, true and 12, give an arch of
        // 12, and false gives 0 whatever the amount is.
        bonusPlatformText.Arch = design.IsBonusPlatformTextHasWarp ? design.BonusPlatformTextHasWarpAmount : 0;
        chef.Show(ChefSkinPlayer.CurrentChefId, ChefSkinPlayer.CurrentSkinId);
    }

    private void SetWheel()
    {
        // Free and Video share the basic wheel and the prizes in Items; only Gold has its own. The
        // two basic offers differ here in the line below the wheel: the info text for Free, the
        // countdown for Video.
        bool isGold = shownOffer == Offer.Gold;
        if (isGold) wheel.SetPictures(design.DailySpin_Wheel_Gold, design.DailySpin_WheelBlurred_Gold);
        else wheel.SetPictures(design.DailySpin_Wheel_Basic, design.DailySpin_WheelBlurred_Basic);
        wheel.Frame.Source = isGold ? design.DailySpin_WheelFrame_Gold : design.DailySpin_WheelFrame_Basic;
        wheel.Frame.Position = isGold ? design.GoldWheelPosition : design.BasicWheelPosition;
        wheel.SetLights(isGold);
        bonusPlatform.Position = isGold ? design.BonusPlatformPosition : default;
        (goldenWheelPriceHolder.IsActive, bonusPlatform.IsActive) = (isGold, isGold);
        (info.IsActive, remainingTimeHolder.IsActive) = (shownOffer == Offer.Free, shownOffer != Offer.Free);
        // Refreshes the text at once instead of waiting for the next tick. It returns early while
        // a free spin is available.
        UpdateCountdown();
        SetDailySpinPrizes(isGold ? DailySpinData.SuperItems : DailySpinData.Items);
    }

    private void SetDailySpinPrizes(Wire.RewardDataObject?[] prizes)
    {
        // Writes all eight holders, so no prize of the other wheel stays behind.
        // ElementAtOrDefault gives null past the end: with six prizes, holders 6 and 7 get a
        // bundle made from null. Prizes beyond the eighth are not shown.
        for (int i = 0; i < TotalIndex; i++) worldRewardHolders[i].SetRewards(Bundles.Of(null, prizes.ElementAtOrDefault(i)));
    }

    private void SetSpinButton()
    {
        // The first arm must stay on top, because it overrides the offer's own text. It catches a
        // video that isn't ready or a gold spin whose PriceText is still empty; a free spin can
        // always be taken and never gets here.
        var (color, text) = shownOffer switch
        {
            _ when !CanBeTaken => (ButtonColor.Grey, LocalizationManager.PopupVideoPackLoading()),
            Offer.Video => (ButtonColor.Blue, $"<sprite name=\"AdClip\"> {LocalizationManager.DailySpinWatch()}"),
            Offer.Gold => (ButtonColor.Green, DailySpinData.PlayerStoreProduct.PriceText),
            _ => (ButtonColor.Green, LocalizationManager.DailySpinSpin()),
        };
        dailySpinButton.AnswersSpaceBar = shownOffer == Offer.Free;
        // While a spin runs, the button keeps its text, even if the next video isn't ready yet.
        if (phase is not (Phase.Asking or Phase.Spinning)) dailySpinButton.Show(color, text);
        // SpinButtonClicked checks the same two conditions again, so keep both places in step. A
        // change of phase comes here through Enter, and a change in the readiness of ads through
        // Update.
        if (phase == Phase.Offering && CanBeTaken) dailySpinButton.SetButtonStateClickable();
        else dailySpinButton.SetButtonStateNotClickable();
    }
}
