using Bistro.Engine;

namespace Bistro.Game.Framework;

/// The picture behind the first screens. A new season's picture shows from the next start on, so that it never changes in between.
public sealed class DesignConfigSplash : Asset
{
    private const string SeasonKey = "CurrentSplashSeason";

    public string DefaultSprite { get; set; } = "";

    /// By season, as the server names it.
    public Dictionary<string, string> SeasonalSprites { get; } = [];

    /// The picture of this start.
    public string CurrentSprite { get; private set; } = "";

    public void ChooseSprite() =>
        CurrentSprite = SeasonalSprites.GetValueOrDefault(Game.Preferences.GetProtected(SeasonKey, ""), DefaultSprite);

    public void RememberSeason(string season, string subSeason) =>
        Game.Preferences.SetProtected(SeasonKey, subSeason == "Default" ? season : subSeason);
}
