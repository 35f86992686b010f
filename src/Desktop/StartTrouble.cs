using System.Globalization;
using System.Text.RegularExpressions;
using Bistro.Game.Localization;
using Microsoft.Data.Sqlite;
using SDL;
using static SDL.SDL3;

namespace Bistro.Desktop;

/// <summary>
/// What keeps the game from starting is told in a box of the system as well: who starts it from an icon sees no console.
/// </summary>
internal static unsafe class StartTrouble
{
    private const long LeastSpace = 1_000_000;

    /// <summary>What fails then says so in many ways.</summary>
    public static bool IsDiskFull(string folder) => Directory.Exists(folder) && new DriveInfo(folder).AvailableFreeSpace < LeastSpace;

    /// <summary>Somebody looks at the save in another program, and has left it open there.</summary>
    public static bool IsSaveInUse(Exception problem)
    {
        const int busy = 5;
        return problem is SqliteException { SqliteErrorCode: busy };
    }

    /// <summary>The details are the file or folder to look at, and the reason.</summary>
    public static void Show(string textKey, params string[] details)
    {
        string language = CultureInfo.CurrentUICulture.TwoLetterISOLanguageName;
        if (!LocalizationManager.AvailableLocales.Contains(language)) language = LocalizationManager.AvailableLocales[0];
        var texts = new StringTables(Path.Combine(AppContext.BaseDirectory, "content", "texts", language), static _ => { });
        string text = string.Join("\n\n", details.Prepend(texts["TablePopupGeneral"][textKey]));
        // Not every system breaks long lines.
        text = Regex.Replace(text, "(.{50,80}) ", "$1\n");
        SDL_ShowSimpleMessageBox(SDL_MessageBoxFlags.SDL_MESSAGEBOX_ERROR, "Bistro", text, null);
    }
}
