using System.Data.Common;
using System.Globalization;
using System.Net;
using System.Net.Sockets;
using System.Text.Json;
using System.Text.RegularExpressions;
using Bistro.Engine;
using Bistro.Game;
using Bistro.Game.Localization;
using Bistro.GameServer.Players;
using Microsoft.Data.Sqlite;

namespace Bistro.Desktop;

/// <summary>
/// Tells the player in his language why the game can't start or go on. The text goes to the console, to errors.txt and into a message box,
/// because a player who starts the game from its icon sees no console.
/// </summary>
internal static class StartTrouble
{
    private const int CannotRun = 1, WrongSettings = 2;
    private const string WithoutTexts = "The game can't run, and its texts are missing.";

    /// <summary>Held while a box is open, so that a second error waits until the player has read the first.</summary>
    private static readonly Lock Telling = new();

    /// <summary>Tells the player of the problem, and returns the program's exit code.</summary>
    public static int Tell(Exception problem, LaunchOptions options, Complaints complaints)
    {
        var cause = problem.GetBaseException();
        var (key, sentence, place) = Describe(cause, options);
        // Further lines, such as all places where a library was searched, only go to errors.txt.
        string reason = cause.Message.Trim().Split('\n')[0].Trim();
        string text = string.Join("\n\n", new[] { sentence, place, reason }.Where(static part => part != ""));
        lock (Telling)
        {
            Console.Error.WriteLine(text);
            complaints.Keep(problem.ToString());
            // Some systems don't break long lines by themselves.
            if (options.IsPlayed) MessageBox.Show(Regex.Replace(text, "(.{50,80}) ", "$1\n"));
        }
        return key is "Settings" or "Address" ? WrongSettings : CannotRun;
    }

    private static (string Key, string Sentence, string Place) Describe(Exception cause, LaunchOptions options)
    {
        try
        {
            var (key, place) = Explain(cause, options);
            return (key, Sentence(key), place);
        }
        catch (Exception missing) when (IsMissingFile(missing))
        {
            // The part of the program that reads the texts is missing, too.
            return ("Files", WithoutTexts, AppContext.BaseDirectory);
        }
    }

    /// <summary>Whether a file of the program or of one of its libraries is missing.</summary>
    private static bool IsMissingFile(Exception cause) =>
        cause is FileNotFoundException or FileLoadException or BadImageFormatException or TypeLoadException;

    /// <summary>Returns the key of the text for the player, and the file or folder that he should look at.</summary>
    private static (string Key, string Place) Explain(Exception cause, LaunchOptions options)
    {
        const int busy = 5, heldOnWindows = unchecked((int)0x80070020), heldOnLinux = 11, heldOnMac = 35;
        string folder = options.DataFolder;
        return cause switch
        {
            InvalidAddressException invalid => ("Address", invalid.Address),
            JsonException or InvalidSettingException => ("Settings", GameSettings.FileIn(folder)),
            NewerSaveException newer => ("NewerSave", newer.File),
            FrozenWindowException => ("Frozen", ""),
            HiddenWindowException => ("Running", ""),
            NoWindowException => ("Window", ""),
            SocketException => ("Port", $"{new IPEndPoint(options.ListensAt, options.Port)}"),
            _ when IsMissingFile(cause) => ("Files", AppContext.BaseDirectory),
            SqliteException { SqliteErrorCode: busy } or IOException { HResult: heldOnWindows or heldOnLinux or heldOnMac } => ("SaveInUse", folder),
            IOException or UnauthorizedAccessException or DbException => (WholeFile.IsDiskFull(folder) ? "FullDisk" : "Folder", folder),
            _ => ("Unexpected", Complaints.FileIn(folder)),
        };
    }

    private static string Sentence(string key)
    {
        string language = CultureInfo.CurrentUICulture.TwoLetterISOLanguageName;
        if (!LocalizationManager.AvailableLocales.Contains(language)) language = LocalizationManager.AvailableLocales[0];
        var texts = new StringTables(Path.Combine(AppContext.BaseDirectory, "content", "texts", language), static _ => { });
        string sentence = texts["TablePopupGeneral"][$"StartTrouble_{key}"];
        return sentence == StringTable.NotFound ? WithoutTexts : sentence;
    }
}
