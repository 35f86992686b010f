using System.Globalization;
using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;

namespace Bistro.Game.Localization;

/// <summary>
/// Holds all texts of the game. Every screen asks it for its words, and gets them in the player's language with values, colours and small
/// pictures in place.
/// </summary>
public sealed partial class LocalizationManager : Asset
{
    private const string ChoiceKey = "SelectedLocale";

    public SceneLoader SceneLoader = null!;
    public StartAnalytics StartAnalytics = null!;

    private StringTables? tables;

    /// <summary>The languages of the game with their own names, in the order in which the player sees them.</summary>
    public static OrderedDictionary<string, string> Languages { get; } = new()
    {
        ["en"] = "English", ["fr"] = "Français", ["de"] = "Deutsch", ["it"] = "Italiano", ["pl"] = "Polski",
        ["pt"] = "Português", ["es"] = "Español", ["tr"] = "Türkçe", ["ro"] = "Română",
    };

    public static IReadOnlyList<string> AvailableLocales => Languages.Keys;

    /// <summary>
    /// The language that the player chose. Before that it is the language of the device, or English if the game doesn't have that.
    /// </summary>
    public string SelectedLocale { get; private set; } = AvailableLocales[0];

    /// <inheritdoc cref="StringTables.LastMissing"/>
    public string LastMissing => Tables.LastMissing;

    private StringTables Tables => tables ??= ReadTables();
    private StringTable TableGeneral => Tables[nameof(TableGeneral)];
    private StringTable TablePopupGeneral => Tables[nameof(TablePopupGeneral)];

    /// <summary>Changes the language. The game remembers it and restarts, so that every screen reads its texts again.</summary>
    public void SelectLocale(string locale)
    {
        if (locale == SelectedLocale) return;
        Game.Preferences.Set(ChoiceKey, locale);
        Speak(locale);
        tables = null;
        if (SceneLoader.IsActiveSceneMain || SceneLoader.IsActiveScene(SceneNames.Initialization)) SceneLoader.Restart();
    }

    /// <summary>Reads the texts that every screen uses, so that the first screen needn't wait for them.</summary>
    public void InitializeLocalization() => _ = (TableGeneral, TablePopupGeneral);

    /// <summary>Sets how the current thread writes numbers. Needed when another thread than the game's own has loaded the game.</summary>
    public void UseNumberStyle() => Speak(SelectedLocale);

    protected override void OnLoaded()
    {
        string locale = Game.Preferences.Get(ChoiceKey, CultureInfo.CurrentUICulture.TwoLetterISOLanguageName);
        Speak(AvailableLocales.Contains(locale) ? locale : SelectedLocale);
    }

    /// <summary>
    /// Sets the language of texts and how numbers are written. If the device has the same language, numbers are written as in its country.
    /// </summary>
    private void Speak(string locale)
    {
        SelectedLocale = locale;
        var device = CultureInfo.CurrentCulture;
        var culture = (CultureInfo)(device.TwoLetterISOLanguageName == locale ? device : CultureInfo.GetCultureInfo(locale)).Clone();
        // The game's font has no narrow space.
        var numbers = culture.NumberFormat;
        numbers.NumberGroupSeparator = numbers.NumberGroupSeparator.Replace('\u202F', '\u00A0');
        CultureInfo.CurrentCulture = culture;
    }

    private StringTables ReadTables() =>
        new(Path.Combine(Game.Options.ContentFolder, "texts", SelectedLocale), StartAnalytics.LocalizationTableLoaded);

    /// <summary>The markup that puts a picture into a text.</summary>
    private static string Sprite(string name) => $"<sprite name=\"{name}\">";
}
