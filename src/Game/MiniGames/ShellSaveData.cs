using System.Text.Json;
using Bistro.Engine;
using Bistro.Game.Ui;

namespace Bistro.Game.MiniGames;

/// <summary>Remembers which shells or plates of a mini-game the player has opened. The server only knows how many they are.</summary>
public sealed class ShellSaveData
{
    /// <summary>The id of the event in which the player opened these shells.</summary>
    public string id = "";

    /// <summary>The indices of the shells or plates that the player has opened, in the order in which he opened them.</summary>
    public List<int> openShells = [];
}

/// <summary>The file in which a mini-game saves its ShellSaveData. If the file can't be read, the game still works.</summary>
public sealed class ShellSaveFile(GameHost game, string fileName)
{
    private static readonly JsonSerializerOptions Format = new() { IncludeFields = true, RespectNullableAnnotations = true };

    private readonly string path = Path.Combine(game.Options.DataFolder, PanelHandlerAreYouSureLogOut.Directory, fileName);

    /// <summary>Reads the opened shells from the file. Returns an empty list of them if that fails.</summary>
    public ShellSaveData LoadShellData()
    {
        try
        {
            if (game.Files.Read(path) is { } data)
                return JsonSerializer.Deserialize<ShellSaveData>(data, Format) ?? throw new JsonException();
            SaveShellData(null);
            return new();
        }
        catch (Exception exception) when (exception is JsonException or IOException or UnauthorizedAccessException)
        {
            Log.Write("Failed to load file", "MiniGame");
            return new();
        }
    }

    public void SaveShellData(ShellSaveData? data) => game.Files.Write(path, JsonSerializer.SerializeToUtf8Bytes(data ?? new(), Format));
}
