using System.Text.Json;
using Bistro.Engine;
using Bistro.Game.Ui;

namespace Bistro.Game.MiniGames;

/// <summary>The server counts the picks, but doesn't know which shells or plates they opened. This does.</summary>
public sealed class ShellSaveData
{
    /// <summary>The event for which the list holds.</summary>
    public string id = "";

    /// <summary>In the order in which they were opened.</summary>
    public List<int> openShells = [];
}

/// <summary>The file in which one game keeps its ShellSaveData. No trouble with it stops the game: the record can be rebuilt.</summary>
public sealed class ShellSaveFile(GameHost game, string fileName)
{
    private static readonly JsonSerializerOptions Format = new() { IncludeFields = true, RespectNullableAnnotations = true };

    private readonly string path = Path.Combine(game.Options.DataFolder, PanelHandlerAreYouSureLogOut.Directory, fileName);

    /// <summary>An empty record when there is none to be read.</summary>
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
