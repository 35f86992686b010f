using System.Text.Json;
using Bistro.Engine;
using Bistro.Game.Ui;

namespace Bistro.Game.MiniGames;

/// The server counts the picks, but doesn't know which shells or plates they opened. This does.
public sealed class ShellSaveData
{
    /// The event for which the list holds.
    public string id = "";

    /// In the order in which they were opened.
    public List<int> openShells = [];
}

/// The file in which one game keeps its ShellSaveData. No trouble with it stops the game: the record can be rebuilt.
public sealed class ShellSaveFile(GameHost game, string fileName)
{
    private static readonly JsonSerializerOptions Format = new() { IncludeFields = true, RespectNullableAnnotations = true };

    private readonly string path = Path.Combine(game.Options.DataFolder, PanelHandlerAreYouSureLogOut.Directory, fileName);

    /// An empty record when there is none to be read.
    public ShellSaveData LoadShellData()
    {
        if (!File.Exists(path))
        {
            SaveShellData(null);
            return new();
        }
        try
        {
            return JsonSerializer.Deserialize<ShellSaveData>(File.ReadAllBytes(path), Format) ?? throw new JsonException();
        }
        catch (Exception exception) when (exception is JsonException or IOException or UnauthorizedAccessException)
        {
            Log.Write("Failed to load file", "MiniGame");
            return new();
        }
    }

    public void SaveShellData(ShellSaveData? data)
    {
        try { WholeFile.Write(path, JsonSerializer.SerializeToUtf8Bytes(data ?? new(), Format)); }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException) { Log.Error(exception, "MiniGame"); }
    }
}
