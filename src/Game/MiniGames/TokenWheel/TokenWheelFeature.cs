/*
 * Ties the token wheel into the game through events, while the play itself runs in
 * TokenWheelController. In the init step, the wheel's config is parsed from the game's
 * configuration and the player's own data. The icon raises the event that starts the scene, and
 * two more events confirm the scene and lead back out of it. OutOfWheelTokens, which the
 * controller raises, opens the offer popup.
 */
using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.Ui;

namespace Bistro.Game.MiniGames;

/// <summary>The addresses of the large pictures of the token wheel.</summary>
public sealed class DesignConfigTokenWheel : DesignConfig
{
    public string Background = At("Background"), Foreground = At("Foreground"), ForegroundTokenHolder = At("TokenHolder");
    public string Halo = At("Halo"), WheelFrame = At("Frame"), WheelFrameJackpot = At("FrameJackpot");
    public string WheelFrameInsideBlur = At("Blur"), WheelFrameInsideBlurJackpot = At("BlurJackpot");

    /// <summary>
    /// At("Halo") gives "bundles/TokenWheel/Halo.svg", so the names passed above must match the
    /// picture files.
    /// </summary>
    private static string At(string name) => $"bundles/TokenWheel/{name}.svg";
}

public sealed class TokenWheelFeature : Feature
{
    public TokenWheelConfig TokenWheelConfig = null!;
    public IntVariable PlayerWheelToken = null!;
    public PopupOpener PopupOpener = null!;
    public StringVariable ID_Offer_OutOfWheelTokens = null!;

    [Hears("OutOfWheelTokens")]
    public void ShowOffer() => PopupOpener.Open(ID_Offer_OutOfWheelTokens);

    protected override void Declare()
    {
        InMainScene<WebTokenWheelManager>();
        OnInit(InitStep.TokenWheel, init => TokenWheelConfig.CheckAndParseTokenWheelConfig(init.Config.TokenWheel, init.Player.TokenWheel));
        Icon("TokenWheel", TokenWheelConfig, new()
        {
            AlignmentType = Alignment.TopRight, HasTimer = true, NotificationVariable = () => PlayerWheelToken.Value,
            GameObjectLocator = "WheelTokenTarget", SkeletalData = "IconTokenWheel", SkeletalSkinName = "Wheel",
            SkeletalSkinNameAlternative = () => TokenWheelConfig.HasJackpot ? "Jackpot" : null,
        }).Raises = "OnButtonClickedTokenWheel";
        // The controller raises the confirming event when the last of its pictures has arrived, so
        // a single missing picture holds it back.
        MiniGame<TokenWheelController>(TransitionType.GoingFromAnyPlaceTokenWheelGame)
            .StartsOn("OnButtonClickedTokenWheel")
            .ConfirmedBy("TokenWheelSceneInitializeCompleted")
            .ReturnsOn("OnButtonClickedCloseTokenWheel");
    }
}
