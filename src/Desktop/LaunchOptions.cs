/*
 * Turns the command line into one immutable record, which the start of the program then reads.
 * Parse takes the arguments from a queue, option by option, and swaps the record for a changed
 * copy each time, so a later option overrides an earlier one that sets the same property. The
 * helpers at the end check the text of a value and throw WrongUseException, with the usage text,
 * if it doesn't fit. Some properties are worked out from several options together, such as whether
 * somebody plays or whether the data needs a temporary folder.
 */
using System.Globalization;
using System.Net;
using System.Numerics;
using Bistro.Game.Framework;
using Bistro.Game.Platform;
using Bistro.GameServer;
using Bistro.GameServer.World;

namespace Bistro.Desktop;

/// <summary>Thrown if the command line can't be understood.</summary>
internal sealed class WrongUseException(string reason) : Exception(reason);

/// <summary>The options of the command line.</summary>
internal sealed record LaunchOptions
{
    /// <summary>The level after the last restaurant, on which the arena is open.</summary>
    private const int LastLevel = Restaurants.LevelCount + 1;

    /// <summary>
    /// DoNotVerify returns the path even if the system's folder doesn't exist yet. Without it, the
    /// result could be an empty text, and the data would land in a relative folder "Bistro".
    /// </summary>
    private static readonly string UsualFolder = Path.Combine(
        Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify), "Bistro");

    /// <summary>
    /// Static fields get their values from top to bottom, so this must stay below UsualFolder,
    /// whose path it contains.
    /// </summary>
    public static readonly string Usage = $"""
        Options:
          --data folder       keep everything there that the game saves ({UsualFolder})
          --server-only       run the local game server without the game
          --port number       where that server listens (any free port)
          --listen address    let other machines reach it there, or with 0.0.0.0 at every address of this one. Needs a password
          --faults            let everybody who reaches that server break it with "PUT /faults".
                              The game's store then also has payments that come late or fail
          --level number      a new player starts on that level, 1 to {LastLevel}, past the tutorial (local server only)
          --arena             a new player starts on the arena, in its first restaurant (local server only)
          --days number       set the server's clock that many days ahead; it never goes back (local server only)
          --send address      hand a link or a notification (bistro://...) to the game, and end
          --scene name        open a developer scene; "Dev" lists them. Without --data nothing is kept
          --screenshot file   save a picture of the game and end
          --after seconds     when to take it (1)
          --log               print what the game does
        """;

    public string DataFolder { get; private init; } = UsualFolder;

    public bool IsServerOnly { get; private init; }
    public bool IsLogged { get; private init; }
    public bool TakesFaults { get; private init; }
    /// <summary>
    /// Stays 0 without "--port", which stands for any free port. As it is read as a ushort, it
    /// can't leave 0 to 65535.
    /// </summary>
    public int Port { get; private init; }
    public IPAddress ListensAt { get; private init; } = IPAddress.Loopback;
    public Scenario Scenario { get; private init; } = Scenario.Real;
    /// <summary>
    /// The splash scene also marks a normal start: NeedsThrowAwayFolder compares with it to notice
    /// a developer scene.
    /// </summary>
    public string Scene { get; private init; } = SceneNames.Splash;
    public string? AddressToSend { get; private init; }
    public string? ScreenshotPath { get; private init; }
    public double ScreenshotSeconds { get; private init; } = 1;

    /// <summary>Whether somebody sits in front of the game, who can read a message and close it.</summary>
    public bool IsPlayed => !IsServerOnly && AddressToSend == null && ScreenshotPath == null;

    /// <summary>Whether the data is deleted afterwards. Scenes for developers change saved data, so they don't use the player's.</summary>
    public bool NeedsThrowAwayFolder => Scene != SceneNames.Splash && !IsDataFolderChosen;

    /// <summary>
    /// Remembers that "--data" was given, which DataFolder alone can't tell: somebody may name the
    /// usual folder on purpose, and a scene then keeps its data there.
    /// </summary>
    private bool IsDataFolderChosen { get; init; }

    /// <summary>
    /// Returns a copy, so the caller must store the result. IsDataFolderChosen stays as it was,
    /// since the player didn't choose this folder.
    /// </summary>
    public LaunchOptions In(string dataFolder) => this with { DataFolder = dataFolder };

    /// <summary>
    /// Without arguments, the defaults come back. For "--port 8080 --log", the first turn takes
    /// "--port" and its arm takes "8080", so the second turn begins at "--log".
    /// </summary>
    public static LaunchOptions Parse(string[] arguments)
    {
        var options = new LaunchOptions();
        var rest = new Queue<string>(arguments);
        while (rest.TryDequeue(out string? name))
        {
            // Only the arm that matches runs, so an option without a value leaves the next
            // argument in the queue. Options for the scenario build on the one so far: "--days 3
            // --level 2" keeps the 3 days.
            options = name switch
            {
                "--data" => options with { DataFolder = FolderAt(Value()), IsDataFolderChosen = true },
                "--server-only" => options with { IsServerOnly = true },
                "--log" => options with { IsLogged = true },
                "--faults" => options with { TakesFaults = true },
                "--port" => options with { Port = Number<ushort>(Value()) },
                "--listen" => options with { ListensAt = OwnAddress(Value()) },
                "--level" => options.StartingOn(Level(Value())),
                "--arena" => options.StartingOn(LastLevel, isOnArena: true),
                "--days" => options with { Scenario = options.Scenario with { Days = Number<ushort>(Value()) } },
                "--send" => options with { AddressToSend = Address(Value()) },
                "--scene" => options with { Scene = Value() },
                "--screenshot" => options with { ScreenshotPath = Path.GetFullPath(Value()) },
                "--after" => options with { ScreenshotSeconds = Number<double>(Value()) },
                _ => throw new WrongUseException($"Unknown option {name}\n{Usage}"),
            };

            // Takes the next argument whatever it looks like, so a value may begin with dashes. An
            // empty one counts as missing.
            string Value() => rest.TryDequeue(out string? value) && value != ""
                ? value
                : throw new WrongUseException($"{name} needs a value\n{Usage}");
        }
        return options;
    }

    /// <summary>Lets new players start on this level. The welcome gift belongs to the tutorial, so it is left out as well.</summary>
    private LaunchOptions StartingOn(int level, bool isOnArena = false) =>
        this with { Scenario = Scenario with { Level = level, IsOnArena = isOnArena, HasWelcomeGift = false } };

    /// <summary>The folder's full path, without links. It is always the same text, so that a second start finds the first window.</summary>
    private static string FolderAt(string path)
    {
        // Removing the last separator makes "/games/a/" and "/games/a" the same text. The root of
        // a disk keeps its separator.
        var folder = new DirectoryInfo(Path.TrimEndingDirectorySeparator(Path.GetFullPath(path)));
        // The root of a disk can't be a link, and Windows fails if it is asked.
        bool canBeLink = folder is { Exists: true, Parent: not null };
        // ResolveLinkTarget gives null for a folder that is no link, so the plain full path is
        // used then, as it is for a root or a folder that doesn't exist yet.
        return (canBeLink ? folder.ResolveLinkTarget(returnFinalTarget: true) : null)?.FullName ?? folder.FullName;
    }

    /// <summary>
    /// Reading the address is only a check here. The text itself is kept unchanged, to be handed on
    /// later.
    /// </summary>
    private static string Address(string text) =>
        GameAddress.Read(text) != null ? text : throw new WrongUseException($"{text} is no address of this game\n{Usage}");

    /// <summary>
    /// Takes only numeric addresses, of IPv4 or IPv6. A name such as "localhost" is refused, as
    /// nothing is looked up.
    /// </summary>
    private static IPAddress OwnAddress(string text) =>
        IPAddress.TryParse(text, out var address) ? address : throw new WrongUseException($"{text} is no address like 0.0.0.0\n{Usage}");

    /// <summary>
    /// Two checks with different messages: "300" or "-1" doesn't fit into a byte and fails in
    /// Number, while "0" is a number but fails the range here.
    /// </summary>
    private static int Level(string text) =>
        Number<byte>(text) is >= 1 and <= LastLevel and var level ? level : throw new WrongUseException($"There is no level {text}\n{Usage}");

    /// <summary>
    /// The type sets the range: with ushort, "70000" and "-1" are refused. The invariant culture
    /// makes "1.5" mean the same on every machine, whatever its decimal sign.
    /// </summary>
    private static T Number<T>(string text) where T : INumber<T> =>
        T.TryParse(text, CultureInfo.InvariantCulture, out var number)
            ? number
            : throw new WrongUseException($"{text} is no number that can stand there\n{Usage}");
}
