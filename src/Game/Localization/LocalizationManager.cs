using System.Globalization;
using System.Text.Json;
using Bistro.Engine;

namespace Bistro.Game.Localization;

/// The one text service of the game: every screen asks it for its words and gets them in the player's language,
/// with values, colours and inline pictures in place.
public sealed partial class LocalizationManager : Asset
{
    private StringTables? tables;

    /// The languages of the game, by code, in the order in which the player sees them.
    public static IReadOnlyList<string> AvailableLocales { get; } = ["en", "fr", "de", "it", "pl", "pt", "es", "tr", "ro"];

    public string SelectedLocale { get; private set; } = AvailableLocales[0];

    private StringTables Tables => tables ??= ReadTables();
    private StringTable TableGeneral => Tables[nameof(TableGeneral)];
    private StringTable TablePopupGeneral => Tables[nameof(TablePopupGeneral)];

    protected override void OnLoaded()
    {
        string system = CultureInfo.CurrentUICulture.TwoLetterISOLanguageName;
        if (AvailableLocales.Contains(system)) SelectedLocale = system;
    }

    public void SelectLocale(string locale)
    {
        SelectedLocale = locale;
        tables = null;
    }

    private StringTables ReadTables()
    {
        try
        {
            using var file = File.OpenRead(Path.Combine(Game.Options.ContentFolder, "texts", $"{SelectedLocale}.json"));
            return StringTables.Read(file);
        }
        catch (Exception exception) when (exception is IOException or JsonException)
        {
            Log.Error(exception, "Localization");
            return new StringTables();
        }
    }

    /// Markup for a picture within a text.
    private static string Sprite(string name) => $"<sprite name=\"{name}\">";
}
