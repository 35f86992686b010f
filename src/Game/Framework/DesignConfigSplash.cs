namespace Bistro.Game.Framework;

/// <summary>
/// The picture behind the first screens. A new season's picture is fetched while the player plays and shows from the next start on.
/// </summary>
public sealed class DesignConfigSplash : DesignConfig
{
    private const string SeasonKey = "CurrentSplashSeason", IsDownloadedKey = "SeasonSplashDownloadCondition";

    public Seasons Seasons = null!;
    public ContentStore ContentStore = null!;

    public string DefaultSprite { get; set; } = "";

    /// <summary>Addresses on the content service, by season as the server names it.</summary>
    public Dictionary<string, string> SeasonalSpritesAssetReferences { get; } = [];

    /// <summary>The picture of this start.</summary>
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

    /// <summary>The server has named the season. A download that failed or was cut short is tried again.</summary>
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
