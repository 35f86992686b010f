using Bistro.Wire;
using Microsoft.Data.Sqlite;
using static Bistro.Tests.OpenFiles;

namespace Bistro.Tests.GameServer;

/// <summary>A folder with a saved game, for tests of what may happen to the save between two starts of the game.</summary>
public abstract class SavedGame : IDisposable
{
    protected const int EnergyInCopy = 700, EnergyAtEnd = 500;

    protected string Folder { get; } = Directory.CreateTempSubdirectory("bistro-save-").FullName;
    protected string Save => Path.Combine(Folder, "players.db");
    protected string[] Copies => CopiesIn(Folder);

    public void Dispose() => Directory.Delete(Folder, recursive: true);

    protected static string[] CopiesIn(string folder) =>
        [.. Directory.GetFiles(Path.Combine(folder, "copies"), "players.db", SearchOption.AllDirectories).Order()];

    private protected ServerPlayer Open(string? folder = null) => new(new() { Level = 12, HasTeams = true }, folder ?? Folder);

    /// <summary>Makes a save in which the player has EnergyAtEnd. If there shall be a copy, he has EnergyInCopy there.</summary>
    protected void Play(bool keepsCopy)
    {
        using var player = Open();
        player.Act(turn => turn.Player.Wallet.Energy = EnergyInCopy);
        if (keepsCopy) player.Api.Keeper.KeepCopy();
        for (int i = 0; i < 30; i++) player.Send("POST", "spin", 6, """{"bet":1}""", $"{i}");
        player.Act(turn => turn.Player.Wallet.Energy = EnergyAtEnd);
    }

    /// <summary>
    /// Starts the game with this content as its save. Returns how the save was mended, if at all, and how much energy the player has.
    /// </summary>
    protected (SaveRest? Left, int Energy) StartWith(byte[] save)
    {
        foreach (string file in Directory.GetFiles(Folder, "players.db*")) File.Delete(file);
        File.WriteAllBytes(Save, save);
        using var player = Open();
        return (player.Api.SaveRepair?.Rest, player.State.Wallet!.Energy);
    }

    /// <summary>Starts the game, and checks that it finds the save in order, with all that was played.</summary>
    protected void AssertNothingIsLost(string? folder = null)
    {
        using var player = Open(folder);
        Assert.Equal((null, EnergyAtEnd), (player.Api.SaveRepair, player.State.Wallet!.Energy));
    }

    protected void Change(string sql)
    {
        using var database = new SqliteConnection($"Data Source={Save};Pooling=False");
        database.Open();
        Run(database, sql);
    }

    protected static void Run(SqliteConnection database, string sql)
    {
        using var command = database.CreateCommand();
        command.CommandText = sql;
        command.ExecuteNonQuery();
    }

    /// <summary>Reads a file, even while the game has it open.</summary>
    protected static byte[] Read(string file)
    {
        string copy = Path.GetTempFileName();
        Copy(file, copy);
        byte[] content = File.ReadAllBytes(copy);
        File.Delete(copy);
        return content;
    }
}
