namespace Bistro.Game.Framework;

/// <summary>
/// The picture behind the first screens. A new season's picture is downloaded during play, and appears at the next start of the game.
/// </summary>
public sealed class DesignConfigSplash : DesignConfig
{
    private const string SeasonKey = "CurrentSplashSeason", IsDownloadedKey = "SeasonSplashDownloadCondition";

    public Seasons Seasons = null!;
    public ContentStore ContentStore = null!;

    public string DefaultSprite { get; set; } = "";

    /// <summary>The address of each season's picture on the content service, by the season's name.</summary>
    public Dictionary<string, string> SeasonalSpritesAssetReferences { get; } = [];

    /// <summary>The picture that was chosen for this start of the game.</summary>
    public string CurrentSprite { get; private set; } = "";

    private string StoredSeason => Game.Preferences.GetProtected(SeasonKey, "");

    public void ChooseSprite()
    {
        if (StoredSeason == "") Game.Preferences.SetProtected(SeasonKey, Seasons.Narrowest);
        bool isDownloaded = Game.Preferences.GetProtected(IsDownloadedKey, false);
        string seasonal = isDownloaded && SeasonalSpritesAssetReferences.TryGetValue(StoredSeason, out string? address)
            ? ContentStore.Find(address)
            : "";
        if (seasonal == "") Game.Preferences.SetProtected(IsDownloadedKey, false);
        CurrentSprite = seasonal == "" ? DefaultSprite : seasonal;
    }

    /// <summary>Downloads the picture of the season that the server has named, unless it is here already.</summary>
    public void SetSplashImage()
    {
        string season = Seasons.Narrowest;
        if (season == StoredSeason && Game.Preferences.GetProtected(IsDownloadedKey, false)) return;
        Game.Preferences.SetProtected(IsDownloadedKey, false);
        Game.Preferences.SetProtected(SeasonKey, season);
        CheckSplashDownloadDependencies(season);
    }

    private void CheckSplashDownloadDependencies(string season)
    {
        if (!SeasonalSpritesAssetReferences.TryGetValue(season, out string? address)) return;
        ContentStore.LoadAssetAsync(address, source =>
        {
            if (source != "" && season == StoredSeason) Game.Preferences.SetProtected(IsDownloadedKey, true);
        });
    }
}
