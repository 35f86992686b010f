/*
 * Connects the wheel to the rest of the game: it parses the wheel's part of the init data, places
 * the icon, opens the offer when tokens run out and registers the mini game. Event names link
 * these steps, so the event that the icon raises is also the one that starts the game.
 * DesignConfigCocosWheel builds the picture addresses.
 */
using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.Ui;

namespace Bistro.Game.MiniGames;

/// <summary>The addresses of the scene's large pictures.</summary>
public sealed class DesignConfigCocosWheel : DesignConfig
{
    public string Background = At("Background"), Foreground = At("Foreground"), ForegroundTokenHolder = At("TokenHolder");
    public string Halo = At("Halo"), WheelFrame = At("Frame"), WheelFrameJackpot = At("FrameJackpot");
    public string WheelFrameInsideBlur = At("Blur"), WheelFrameInsideBlurJackpot = At("BlurJackpot");

    /// <summary>
    /// At("Halo") gives bundles/CocosWheel/Halo.svg, so a name must match its picture there.
    /// </summary>
    private static string At(string name) => $"bundles/CocosWheel/{name}.svg";
}

public sealed class ZuvoWheelFeature : Feature
{
    public ZuvoWheelConfig ZuvoWheelConfig = null!;
    public IntVariable PlayerWheelToken = null!;
    public PopupOpener PopupOpener = null!;
    public StringVariable ID_Offer_OutOfZuvoWheelToken = null!;

    [Hears("OutOfZuvoWheelToken")]
    public void ShowOffer() => PopupOpener.Open(ID_Offer_OutOfZuvoWheelToken);

    protected override void Declare()
    {
        InMainScene<WebZuvoWheelManager>();
        OnInit(InitStep.ZuvoWheel, init => ZuvoWheelConfig.CheckAndParseZuvoWheelConfig(init.Config.ZuvoWheel, init.Player.ZuvoWheel));
        // The token count and the alternative skin are lambdas, so they can follow later changes.
        Icon("ZuvoWheel", ZuvoWheelConfig, new()
        {
            AlignmentType = Alignment.TopRight, HasTimer = true, NotificationVariable = () => PlayerWheelToken.Value,
            GameObjectLocator = "WheelTokenTarget", SkeletalData = "IconZuvoWheel", SkeletalSkinName = "Wheel",
            SkeletalSkinNameAlternative = () => ZuvoWheelConfig.HasJackpot ? "Jackpot" : null,
        }).Raises = "OnButtonClickedZuvoWheel";
        // ZuvoWheelTopBarHandler shows its bar on the confirming event and raises the returning
        // one when the wheel is closed.
        MiniGame<ZuvoWheelController>(TransitionType.GoingFromAnyPlaceZuvoWheelGame)
            .StartsOn("OnButtonClickedZuvoWheel")
            .ConfirmedBy("CocosWheelSceneInitializeCompleted")
            .ReturnsOn("OnButtonClickedCloseZuvoWheel");
    }
}
