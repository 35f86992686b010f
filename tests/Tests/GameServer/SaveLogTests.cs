using System.Runtime.ExceptionServices;
using Bistro.Wire;
using Microsoft.Data.Sqlite;
using static Bistro.Tests.OpenFiles;

namespace Bistro.Tests.GameServer;

/// <summary>
/// Tests the log beside the save. It has the latest changes, which the game moves to the save only from time to time, so that it matters
/// after a crash.
/// </summary>
public sealed class SaveLogTests : SavedGame
{
    [Fact]
    public void WhatWasAnsweredIsThereAfterACrash()
    {
        using var player = Open();
        player.Api.Keeper.MoveLog();
        for (int spins = 1; spins < 5; spins++)
        {
            string stranger = player.LogIn("login/guest", 2, new GuestLoginRequest { DeviceId = $"{spins}" }).Player!.Id!;
            var state = player.Post<SpinPlayResponseV6>("spin", 6, new { bet = 1 }).State!;
            if (spins == 3) player.Api.Keeper.MoveLog();
            using var next = Open(Crash());
            Assert.Equal(WireJson.Write(state.Wallet), WireJson.Write(next.State.Wallet));
            Assert.Equal(stranger, next.LogIn("login/guest", 2, new GuestLoginRequest { DeviceId = $"{spins}" }).Player!.Id);
        }
    }

    /// <summary>
    /// The game has crashed and left a log, which holds the changes that its save doesn't have yet. Then the player puts another save in
    /// the place of that one. The game must open what he has put there, also after one more crash.
    /// </summary>
    [Fact]
    public void WhatThePlayerPutsInPlaceOfACrashedSaveStays()
    {
        var saves = new List<(byte[] Save, byte[]? Log, int Energy)>();
        using var player = Open();
        foreach (int energy in new[] { 700, 600 })
        {
            player.Act(turn => turn.Player.Wallet.Energy = energy);
            player.Api.Keeper.MoveLog();
            player.Api.Keeper.KeepCopy();
            saves.Add((File.ReadAllBytes(Copies.Last()), null, energy));
            // Beside this save lies an older log, as when a backup has copied the log first.
            saves.Add((Read(Save), saves.LastOrDefault(save => save.Log != null).Log, energy));
            player.Act(turn => turn.Player.Wallet.Energy = energy - 50);
            saves.Add((Read(Save), Read(Save + "-wal"), energy - 50));
        }
        player.Api.Keeper.MoveLog();
        player.Act(turn => turn.Player.Wallet.Energy = 100);

        foreach (var (save, log, energy) in saves)
        {
            string crashed = Crash();
            File.WriteAllBytes(Path.Combine(crashed, "players.db"), save);
            if (log != null) File.WriteAllBytes(Path.Combine(crashed, "players.db-wal"), log);
            using var next = Open(crashed);
            Assert.Equal((null, energy), (next.Api.SaveRepair, next.State.Wallet!.Energy));
            next.Act(turn => turn.Player.Wallet.Energy++);
            using var afterwards = Open(Crash(crashed));
            Assert.Equal((null, energy + 1), (afterwards.Api.SaveRepair, afterwards.State.Wallet!.Energy));
        }
    }

    /// <summary>
    /// An old version's save lies beside a log, which holds changes that aren't in the save yet. The game must read the log only if it
    /// belongs to this very save.
    /// </summary>
    [Theory]
    [InlineData(true, 600)]
    [InlineData(false, EnergyAtEnd)]
    public void AnOldVersionsLogIsReadIfItBelongsToTheSave(bool isOfThisSave, int energy)
    {
        Play(keepsCopy: false);
        Change("PRAGMA journal_mode = DELETE; PRAGMA application_id = 0");
        byte[] whole = Read(Save), withLog, log;
        using (var database = new SqliteConnection($"Data Source={Save};Pooling=False"))
        {
            database.Open();
            Run(database, "PRAGMA journal_mode = WAL");
            Run(database, $"UPDATE players SET record = replace(record, '\"energy\":{EnergyAtEnd}', '\"energy\":600')");
            (withLog, log) = (Read(Save), Read(Save + "-wal"));
        }
        File.WriteAllBytes(Save, isOfThisSave ? withLog : whole);
        File.WriteAllBytes(Save + "-wal", log);
        using var player = Open();
        Assert.Equal((null, energy), (player.Api.SaveRepair, player.State.Wallet!.Energy));
    }

    /// <summary>
    /// The log with the latest changes can't be read, and only these may be lost. To imitate a bad disk, the log is a link to the program's
    /// own memory, which no program can read from its start.
    /// </summary>
    [LinuxFact]
    public void ALogThatCannotBeReadCostsOnlyWhatWasInIt()
    {
        Play(keepsCopy: true);
        File.CreateSymbolicLink(Save + "-wal", "/proc/self/mem");
        AssertNothingIsLost();
    }

    /// <summary>
    /// The game's folder was copied while the game was running. The log is whole there, but the save lacks its end. At worst, the player
    /// may lose what he has done since the last copy was made.
    /// </summary>
    [Fact]
    public void ASaveThatIsCutOffBesideItsLogIsMended()
    {
        Play(keepsCopy: true);
        byte[] save, log;
        using (var player = Open())
        {
            for (int i = 0; i < 25; i++) player.LogIn("login/guest", 2, new GuestLoginRequest { DeviceId = $"{i}" });
            player.Api.Keeper.MoveLog();
            player.Act(turn => turn.Player.Wallet.Energy = 600);
            (save, log) = (Read(Save), Read(Save + "-wal"));
        }
        for (int length = 0; length < save.Length; length += 4096)
        {
            File.WriteAllBytes(Save, save[..length]);
            File.WriteAllBytes(Save + "-wal", log);
            using var next = Open();
            Assert.Equal(next.Api.SaveRepair?.Rest == SaveRest.Copy ? EnergyInCopy : 600, next.State.Wallet!.Energy);
        }
    }

    [LinuxFact]
    public void ALogThatFailsOnceIsReadWhole()
    {
        string crashed = CrashAfterChange(), log = Path.Combine(crashed, "players.db-wal");
        File.Move(log, log + ".sound");
        File.CreateSymbolicLink(log, "/proc/self/mem");
        AppDomain.CurrentDomain.FirstChanceException += Recover;
        AssertNothingIsLost(crashed);
        AppDomain.CurrentDomain.FirstChanceException -= Recover;

        void Recover(object? sender, FirstChanceExceptionEventArgs thrown)
        {
            if (thrown.Exception is IOException failure && failure.Message.Contains($"'{log}'") && File.Exists(log + ".sound"))
                File.Move(log + ".sound", log, overwrite: true);
        }
    }

    [Fact]
    public void ALogThatAnotherProgramHoldsIsLeftAlone()
    {
        string crashed = CrashAfterChange();
        using (new FileStream(Path.Combine(crashed, "players.db-wal"), FileMode.Open, FileAccess.Read, FileShare.None))
            Assert.Throws<IOException>(() => Open(crashed));
        AssertNothingIsLost(crashed);
    }

    /// <summary>
    /// Another program reads the save or its log after a crash. The game must wait for it, and then give up without a change. SQLite alone
    /// would open the save for reading only, and the first change would fail.
    /// </summary>
    [WindowsFact]
    public void WhatAnotherProgramOnlyReadsIsWaitedForAndThenLeftAlone()
    {
        string crashed = CrashAfterChange();
        foreach (string file in new[] { "players.db", "players.db-wal" })
        {
            using var reader = new FileStream(Path.Combine(crashed, file), FileMode.Open, FileAccess.Read, FileShare.Read);
            Assert.Throws<IOException>(() => Open(crashed));
        }
        AssertNothingIsLost(crashed);
    }

    /// <summary>
    /// SQLite usually shares memory with other programs by a file that ends in "-shm". The save must do without it, because the game ended
    /// at once on disks that can't do this.
    /// </summary>
    [UnixFact]
    public void TheSaveNeedsNoMemoryThatItsDiskShares()
    {
        using var player = Open();
        player.Api.Keeper.MoveLog();
        Assert.False(File.Exists(Save + "-shm"));
    }

    [Fact]
    public void ManyPlayersDoNotMakeOnesSpinsDearer()
    {
        long alone = WrittenBySpins();
        using (var player = Open())
            for (int i = 0; i < 300; i++) player.LogIn("login/guest", 2, new GuestLoginRequest { DeviceId = $"{i}" });
        Assert.InRange(WrittenBySpins(), 1, 2 * alone);

        long WrittenBySpins()
        {
            using var player = Open();
            long before = new FileInfo(Save + "-wal").Length;
            for (int i = 0; i < 20; i++) player.Send("POST", "spin", 6, """{"bet":1}""", $"{Guid.NewGuid()}");
            return new FileInfo(Save + "-wal").Length - before;
        }
    }

    /// <summary>
    /// Sets the player's energy to EnergyAtEnd, and returns the folder of a game that has crashed then. Only its log has that change.
    /// </summary>
    private string CrashAfterChange()
    {
        using var player = Open();
        player.Api.Keeper.MoveLog();
        player.Act(turn => turn.Player.Wallet.Energy = EnergyAtEnd);
        return Crash();
    }

    /// <summary>
    /// Copies the save and its log to a new folder, as they would be found if the program crashed now. Returns that folder.
    /// </summary>
    private string Crash(string? from = null)
    {
        string crashed = Directory.CreateDirectory(Path.Combine(Folder, $"crashed-{Guid.NewGuid()}")).FullName;
        foreach (string file in new[] { "players.db", "players.db-wal" })
            Copy(Path.Combine(from ?? Folder, file), Path.Combine(crashed, file));
        return crashed;
    }
}
