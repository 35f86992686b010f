namespace Bistro.Game.Localization;

/// <summary>Texts of the card that starts a mini-game, and of the banners.</summary>
public sealed partial class LocalizationManager
{
    private StringTable TableFrame => Tables[nameof(TableFrame)];

    public string SplashStart() => TableFrame["Splash_Start"];
    public string SplashPutOff() => TableFrame["Splash_PutOff"];
    public string SplashWildTitle() => TableFrame["Splash_WildTitle"];
    public string BannerMissionDone() => TableFrame["Banner_MissionDone"];
}
