using Bistro.Engine;
using Bistro.GameServer.Players;
using Bistro.Wire;

namespace Bistro.Tests.GameServer;

/// <summary>Whatever has happened to the file, the player gets his game back as it was when the last copy was made, or better.</summary>
public sealed class SaveTests : IDisposable
{
    private const int PageSize = 4096, EnergyInCopy = 700, EnergyAtEnd = 500;

    private readonly string folder = Directory.CreateTempSubdirectory("bistro-save-").FullName;

    private string Save => Path.Combine(folder, "players.db");

    public void Dispose() => Directory.Delete(folder, recursive: true);

    /// <summary>Random bytes are what a bad disk leaves, empty pages what a power cut does.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void NoDamagedPageCostsMoreThanWhatCameAfterTheCopy(bool isRandom)
    {
        Play(keepsCopy: true);
        byte[] sound = File.ReadAllBytes(Save);
        var rests = new HashSet<SaveRest?>();
        for (int page = 0; page < sound.Length / PageSize; page++)
        {
            byte[] damaged = [.. sound];
            var place = damaged.AsSpan(page * PageSize, PageSize);
            if (isRandom) new Random(page).NextBytes(place);
            else place.Clear();
            var (rest, energy) = PlayOn(damaged);
            Assert.Equal(rest == SaveRest.Copy ? EnergyInCopy : EnergyAtEnd, energy);
            rests.Add(rest);
        }
        Assert.Subset(new HashSet<SaveRest?> { null, SaveRest.Everything, SaveRest.Copy }, rests);
        Assert.True(rests.Count > 1);
    }

    [Theory]
    [InlineData(true, SaveRest.Copy, EnergyInCopy)]
    [InlineData(false, SaveRest.Nothing, 200)]
    public void AFileThatIsNoSaveAnyMoreIsSetAside(bool keepsCopy, SaveRest expected, int energy)
    {
        Play(keepsCopy);
        foreach (byte[] damaged in new byte[][] { [], new byte[20_000] })
        {
            Assert.Equal((expected, energy), PlayOn(damaged));
            Assert.Equal(damaged, File.ReadAllBytes(Directory.GetFiles(folder, "players.db.damaged-*").Single()));
        }
    }

    /// <summary>A power cut may take the log, in which SQLite keeps what it hasn't yet written into the file.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void ASaveThatHasLostItsLogGoesBackToANewerCopy(int session)
    {
        if (session == 2) Play(keepsCopy: true);
        byte[] withoutLog;
        using (var player = Open())
        {
            player.Clock.Now += TimeSpan.FromHours(session);
            player.Act(turn => turn.Player.Wallet.Energy = 600);
            player.Api.KeepCopy();
            withoutLog = File.ReadAllBytes(Save);
        }
        Assert.Equal((SaveRest.Copy, 600), PlayOn(withoutLog));
    }

    [Fact]
    public void ARecordThatNoRequestCanReadIsDamagedEvenIfItIsValidJson()
    {
        Play(keepsCopy: true);
        ChangeRecord(nameof(PlayerRecord), _ => """{"wallet":"full"}""");
        using var player = Open();
        Assert.Equal((SaveRest.Copy, EnergyInCopy), (player.Api.SaveRepair?.Rest, player.State.Wallet!.Energy));
    }

    [Fact]
    public void ACopyOfAnotherSaveIsNotOverwritten()
    {
        Play(keepsCopy: true);
        string file = Directory.GetFiles(Path.Combine(folder, "copies"), "players.db", SearchOption.AllDirectories).Single();
        byte[] copy = File.ReadAllBytes(file);
        ChangeRecord("WorldRecord", world => world.Replace("\"seed\":1", "\"seed\":2"));
        Assert.Equal(copy, File.ReadAllBytes(file));
    }

    [Fact]
    public void ALogWhoseSaveIsGoneDoesNotGetIntoTheNewOne()
    {
        Play(keepsCopy: false);
        byte[] log;
        using (var player = Open())
        {
            player.Act(turn => turn.Player.Wallet.Energy = 600);
            log = File.ReadAllBytes(Save + "-wal");
        }
        File.Delete(Save);
        File.WriteAllBytes(Save + "-wal", log);
        Play(keepsCopy: false);
        using var next = Open();
        Assert.Equal((null, EnergyAtEnd), (next.Api.SaveRepair, next.State.Wallet!.Energy));
    }

    /// <summary>Also after a crash, whose log still lies there.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void AnOlderSaveThatThePlayerPutsBackStays(bool isOwnBackup)
    {
        Play(keepsCopy: true);
        string copy = Directory.GetFiles(Path.Combine(folder, "copies"), "players.db", SearchOption.AllDirectories).Single();
        byte[] older = File.ReadAllBytes(isOwnBackup ? Save : copy), log;
        using (var player = Open())
        {
            player.Clock.Now += TimeSpan.FromHours(1);
            player.Act(turn => turn.Player.Wallet.Energy = 600);
            player.Api.KeepCopy();
            log = File.ReadAllBytes(Save + "-wal");
        }
        File.WriteAllBytes(Save, older);
        File.WriteAllBytes(Save + "-wal", log);
        using var next = Open();
        Assert.Equal((null, isOwnBackup ? EnergyAtEnd : EnergyInCopy), (next.Api.SaveRepair, next.State.Wallet!.Energy));
    }

    /// <summary>It neither counts as newer than the empty save nor takes the first day's place.</summary>
    [Fact]
    public void TheCopyOfASaveInWhichNobodyHasPlayedIsOverwritten()
    {
        using (var store = new PlayerStore(folder)) store.KeepCopy(new SteppedClock().Now);
        using (var store = new PlayerStore(folder)) Assert.Null(store.Repair);
        Play(keepsCopy: true);
        Assert.Equal((SaveRest.Copy, EnergyInCopy), PlayOn(new byte[20_000]));
    }

    /// <summary>Ends the program when the damaged save is set aside and the mended one not yet in its place.</summary>
    [Fact]
    public void AnEndInTheMiddleOfMendingCostsNothing()
    {
        Play(keepsCopy: true);
        File.Move(Save, Save + ".mended-Everything");
        using var player = Open();
        Assert.Equal((SaveRest.Everything, EnergyAtEnd), (player.Api.SaveRepair?.Rest, player.State.Wallet!.Energy));
    }

    /// <summary>The first window would go on in the file that was set aside.</summary>
    [Fact]
    public void ASaveInUseIsNotMended()
    {
        Play(keepsCopy: true);
        using (Open())
        {
            File.WriteAllBytes(Save, new byte[20_000]);
            Assert.Throws<IOException>(Open);
            Assert.Empty(Directory.GetFiles(folder, "players.db.damaged-*"));
        }
        using var next = Open();
        Assert.Equal(SaveRest.Copy, next.Api.SaveRepair?.Rest);
    }

    [Fact]
    public void ADamagedSaveTakesNoCopysPlaceAndOnlyTheLastDaysAreKept()
    {
        using var player = new ServerPlayer(dataFolder: folder);
        string own = Directory.CreateDirectory(Path.Combine(folder, "copies", "my own")).FullName;
        for (int day = 0; day < 8; day++, player.Clock.Now += TimeSpan.FromDays(1)) PlayAndKeepCopy();
        // The clock is set wrong, as after an empty battery.
        player.Clock.Now -= TimeSpan.FromDays(10_000);
        PlayAndKeepCopy();
        Assert.True(Directory.Exists(own));
        Directory.Delete(own);
        string[] days = [.. Directory.GetDirectories(Path.Combine(folder, "copies")).Order()];
        Assert.Equal(["2002-08-24", "2030-01-05", "2030-01-06", "2030-01-07", "2030-01-08"], days.Select(Path.GetFileName));

        string newest = Path.Combine(days[0], "players.db");
        byte[] copy = File.ReadAllBytes(newest);
        File.WriteAllBytes(Save, new byte[20_000]);
        player.Api.KeepCopy();
        Assert.Equal(copy, File.ReadAllBytes(newest));

        void PlayAndKeepCopy()
        {
            player.LogInAgain();
            player.Clock.Now += TimeSpan.FromMinutes(1);
            player.LogInAgain();
            player.Api.KeepCopy();
        }
    }

    /// <summary>The guest's identity is nowhere else.</summary>
    [Fact]
    public void SecretsThatCannotBeReadComeBackFromTheCopy()
    {
        string secrets = Path.Combine(folder, "secrets.json");
        using (var game = Start()) game.Secrets.Set("DeviceId", "me");
        using (var player = new ServerPlayer(dataFolder: folder)) player.Api.KeepCopy();
        foreach (string file in new[] { secrets, secrets + ".previous" }) File.WriteAllText(file, "{\"DeviceId\": \"m");
        using var next = Start();
        Assert.Equal("me", next.Secrets.Get("DeviceId"));

        GameHost Start() => new(new HostOptions
        {
            DataFolder = folder, ContentFolder = folder, SecretsCopies = Bistro.GameServer.LocalGameServer.SecretsCopies(folder),
        });
    }

    [Fact]
    public void OnlyTheOwnerCanReadTheSave()
    {
        if (OperatingSystem.IsWindows()) return;
        using var player = new ServerPlayer(dataFolder: folder);
        player.Api.KeepCopy();
        foreach (string file in Directory.GetFiles(folder, "players.db*"))
            Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(file));
        foreach (string day in Directory.GetDirectories(Path.Combine(folder, "copies")))
            Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute, File.GetUnixFileMode(day));
    }

    private ServerPlayer Open() => new(new() { Level = 12, HasTeams = true }, folder);

    private void ChangeRecord(string kind, Func<string, string> change)
    {
        using var store = new PlayerStore(folder);
        store.Begin();
        string id = store.ListRecords(kind).Single();
        store.SaveRecord(kind, id, change(store.FindRecord(kind, id)!));
        store.Commit();
        store.KeepCopy(new SteppedClock().Now);
    }

    private void Play(bool keepsCopy)
    {
        using var player = Open();
        player.Act(turn => turn.Player.Wallet.Energy = EnergyInCopy);
        if (keepsCopy) player.Api.KeepCopy();
        for (int i = 0; i < 30; i++) player.Send("POST", "spin", 6, """{"bet":1}""", $"{i}");
        player.Act(turn => turn.Player.Wallet.Energy = EnergyAtEnd);
    }

    /// <summary>The next start, on a file with this content.</summary>
    private (SaveRest? Left, int Energy) PlayOn(byte[] save)
    {
        foreach (string file in Directory.GetFiles(folder, "players.db*")) File.Delete(file);
        File.WriteAllBytes(Save, save);
        using var player = Open();
        return (player.Api.SaveRepair?.Rest, player.State.Wallet!.Energy);
    }
}
