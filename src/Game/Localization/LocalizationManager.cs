using System.Globalization;
using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;

namespace Bistro.Game.Localization;

/// <summary>
/// The one text service of the game: every screen asks it for its words and gets them in the player's language,
/// with values, colours and inline pictures in place.
/// </summary>
public sealed partial class LocalizationManager : Asset
{
    private const string ChoiceKey = "SelectedLocale";

    public SceneLoader SceneLoader = null!;
    public StartAnalytics StartAnalytics = null!;

    private StringTables? tables;

    /// <summary>The languages of the game under their own names, in the order in which the player sees them.</summary>
    public static OrderedDictionary<string, string> Languages { get; } = new()
    {
        ["en"] = "English", ["fr"] = "Français", ["de"] = "Deutsch", ["it"] = "Italiano", ["pl"] = "Polski",
        ["pt"] = "Português", ["es"] = "Español", ["tr"] = "Türkçe", ["ro"] = "Română",
    };

    public static IReadOnlyList<string> AvailableLocales => Languages.Keys;

    /// <summary>
    /// The player's choice. Without one it is the language of the device, or the first one where the game doesn't speak that.
    /// </summary>
    public string SelectedLocale { get; private set; } = AvailableLocales[0];

    /// <inheritdoc cref="StringTables.LastMissing"/>
    public string LastMissing => Tables.LastMissing;

    private StringTables Tables => tables ??= ReadTables();
    private StringTable TableGeneral => Tables[nameof(TableGeneral)];
    private StringTable TablePopupGeneral => Tables[nameof(TablePopupGeneral)];

    /// <summary>Remembers the choice and starts the game anew, so that every text is read again.</summary>
    public void SelectLocale(string locale)
    {
        if (locale == SelectedLocale) return;
        Game.Preferences.Set(ChoiceKey, locale);
        Speak(locale);
        tables = null;
        if (SceneLoader.IsActiveSceneMain || SceneLoader.IsActiveScene(SceneNames.Initialization)) SceneLoader.Restart();
    }

    /// <summary>Reads the texts that every screen uses now, before the first one needs them.</summary>
    public void InitializeLocalization() => _ = (TableGeneral, TablePopupGeneral);

    /// <summary>Each thread has its own number style: the one that runs the game asks for it, if others got the game ready.</summary>
    public void UseNumberStyle() => Speak(SelectedLocale);

    protected override void OnLoaded()
    {
        string locale = Game.Preferences.Get(ChoiceKey, CultureInfo.CurrentUICulture.TwoLetterISOLanguageName);
        Speak(AvailableLocales.Contains(locale) ? locale : SelectedLocale);
    }

    /// <summary>Numbers read as the words do. A device of the same language keeps the habits of its country.</summary>
    private void Speak(string locale)
    {
        SelectedLocale = locale;
        var device = CultureInfo.CurrentCulture;
        var culture = (CultureInfo)(device.TwoLetterISOLanguageName == locale ? device : CultureInfo.GetCultureInfo(locale)).Clone();
        // The letters of the game have no narrow space.
        var numbers = culture.NumberFormat;
        numbers.NumberGroupSeparator = numbers.NumberGroupSeparator.Replace('\u202F', '\u00A0');
        CultureInfo.CurrentCulture = culture;
    }

    private StringTables ReadTables() =>
        new(Path.Combine(Game.Options.ContentFolder, "texts", SelectedLocale), StartAnalytics.LocalizationTableLoaded);

    /// <summary>Markup for a picture within a text.</summary>
    private static string Sprite(string name) => $"<sprite name=\"{name}\">";
}
