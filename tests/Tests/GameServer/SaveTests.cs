using System.Runtime.ExceptionServices;
using System.Runtime.Versioning;
using Bistro.Engine;
using Bistro.GameServer;
using Bistro.GameServer.Players;
using Bistro.Wire;
using Microsoft.Data.Sqlite;
using static Bistro.Tests.OpenFiles;

namespace Bistro.Tests.GameServer;

/// <summary>
/// Damages, replaces or deletes the file with the saved games in many ways. The player must get his game back, at
/// least as it was when the last copy was made.
/// </summary>
public sealed class SaveTests : IDisposable
{
    private const int PageSize = 4096, EnergyInCopy = 700, EnergyAtEnd = 500;

    private readonly string folder = Directory.CreateTempSubdirectory("bistro-save-").FullName;

    private string Save => Path.Combine(folder, "players.db");

    private string[] Copies =>
        [.. Directory.GetFiles(Path.Combine(folder, "copies"), "players.db", SearchOption.AllDirectories).Order()];

    public void Dispose() => Directory.Delete(folder, recursive: true);

    /// <summary>
    /// Destroys one page of the save after the other, with random bytes as a bad disk does, or with zeros as a power cut does. At worst,
    /// the player may lose what he has done since the last copy was made.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void NoDamagedPageCostsMoreThanWhatCameAfterTheCopy(bool isRandom)
    {
        Play(keepsCopy: true);
        byte[] sound = Read(Save);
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
        Assert.Subset(new HashSet<SaveRest?> { null, SaveRest.Part, SaveRest.Copy }, rests);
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

    [Fact]
    public void ARecordThatNoRequestCanReadIsDamagedEvenIfItIsValidJson()
    {
        Play(keepsCopy: true);
        Change("""UPDATE players SET record = '{"wallet":"full"}'""");
        // As a program that copies files may leave it.
        File.SetLastWriteTimeUtc(Copies.Single(), DateTime.UnixEpoch);
        using var player = Open();
        Assert.Equal((new(SaveRest.Copy, player.Clock.Now), EnergyInCopy), (player.Api.SaveRepair, player.State.Wallet!.Energy));
    }

    /// <summary>
    /// The save contains an event that only a newer version of the game knows. It must be left out, and everything else must be there.
    /// </summary>
    [Fact]
    public void AnEventThatThisVersionDoesNotKnowIsSkipped()
    {
        Play(keepsCopy: true);
        Change("""
            UPDATE players SET record = json_set(record, '$.events', json_array(
                json_object('kind', 'MoonFeast', 'round', 1, 'startsAt', 1, 'endsAt', 4000000000000, 'level', 2),
                json_object('kind', 'Trail', 'round', 1, 'startsAt', 1, 'endsAt', 4000000000000, 'level', 2)))
            """);
        using var player = Open();
        Assert.Equal((null, EnergyAtEnd), (player.Api.SaveRepair, player.State.Wallet!.Energy));
        Assert.DoesNotContain(player.Act(turn => turn.Player.Events), joined => !Enum.IsDefined(joined.Kind));
    }

    /// <summary>
    /// The save contains a player whose chef doesn't exist. The server reads all players when it starts, so
    /// this one could keep everybody from playing.
    /// </summary>
    [Fact]
    public void APlayerWhoseChefIsUnknownKeepsNobodyFromPlaying()
    {
        Play(keepsCopy: true);
        Change("UPDATE players SET record = json_set(record, '$.chefs.current', 7)");
        using var player = Open();
        Assert.Equal((null, EnergyAtEnd), (player.Api.SaveRepair, player.State.Wallet!.Energy));
    }

    /// <summary>
    /// Another program puts a new file in the place of the save while the game is running, as programs do that keep two folders equal. The
    /// player must be told once. Windows doesn't allow this.
    /// </summary>
    [UnixFact]
    public void ASaveThatIsReplacedWhileTheGameRunsIsToldOnce()
    {
        int told = 0;
        using (var player = Open())
        {
            player.Api.SaveInTrouble = _ => told++;
            player.Api.MoveLog();
            Assert.Equal(0, told);
            Copy(Save, Save + ".other");
            File.Move(Save + ".other", Save, overwrite: true);
            for (int i = 0; i < 2; i++) player.Api.MoveLog();
            player.Act(turn => turn.Player.Wallet.Energy = EnergyAtEnd);
            player.Api.KeepCopy();
        }
        Assert.Equal(1, told);
        File.Move(Copies.Single(), Save, overwrite: true);
        using var next = Open();
        Assert.Equal(EnergyAtEnd, next.State.Wallet!.Energy);
    }

    /// <summary>
    /// Somebody writes an older save or copy over the present one while the game is running, for instance with "cp". The game must then
    /// answer nothing more. Its next start opens the older one, and today's game is still among the copies.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void WhoWritesOverTheSaveWhileTheGameRunsGetsThatOneAndKeepsTodaysCopy(bool isCopy)
    {
        Play(keepsCopy: true);
        byte[] older = Read(isCopy ? Copies.Single() : Save), today;
        using (var player = Open())
        {
            player.Clock.Now += TimeSpan.FromDays(1);
            player.Act(turn => turn.Player.Wallet.Energy = 400);
            player.Api.KeepCopy();
            today = Read(Copies.Last());
            player.Api.MoveLog();
            WriteOver(older);
            int told = 0;
            player.Api.SaveInTrouble = _ => told++;
            player.Api.MoveLog();
            Assert.Equal((1, 500), (told, player.Send("GET", "state", 2).Status));
            player.Api.KeepCopy();
        }
        Assert.Equal(older, Read(Save));
        using var next = Open();
        Assert.Equal((SaveRest.Exchanged, isCopy ? EnergyInCopy : EnergyAtEnd), (next.Api.SaveRepair?.Rest, next.State.Wallet!.Energy));
        Assert.Equal(today, Read(Path.Combine(folder, "copies", next.Api.SaveRepair!.Copy, "players.db")));
    }

    /// <summary>
    /// Somebody writes an older save over the present one while the game is about to end, for instance by a script. The game must not write
    /// over it with its last changes.
    /// </summary>
    [Fact]
    public void WhoWritesOverTheSaveWhileTheGameEndsGetsThatOneToo()
    {
        Play(keepsCopy: true);
        byte[] older = Read(Save);
        using (var player = Open())
        {
            player.Act(turn => turn.Player.Wallet.Energy = 400);
            player.Api.KeepCopy();
            WriteOver(older);
        }
        Assert.Equal(older, Read(Save));
    }

    /// <summary>
    /// The save of another player was put here, and a part of it is damaged. The game must mend it without the copy of the player who was
    /// here before, and must leave that copy as it is.
    /// </summary>
    [Fact]
    public void AnotherPlayersSaveStaysHisAlsoWhenItIsDamaged()
    {
        Play(keepsCopy: true);
        byte[] copy = File.ReadAllBytes(Copies.Single());
        Change("""
            UPDATE players SET record = replace(record, id, 'other'), id = 'other';
            UPDATE keys SET player = 'other';
            INSERT INTO records VALUES ('TeamRecord', 'club', '{');
            """);
        using var player = Open();
        Assert.Equal((SaveRest.Part, EnergyAtEnd), (player.Api.SaveRepair?.Rest, player.State.Wallet!.Energy));
        player.Api.KeepCopy();
        Assert.Equal(2, Copies.Length);
        Assert.Equal(copy, File.ReadAllBytes(Copies[0]));
    }

    [WindowsFact]
    public void AVirusScannerThatHoldsEachNewFileStopsNobody()
    {
        using var scanner = new VirusScanner(folder);
        Play(keepsCopy: true);
        using var player = Open();
        Assert.Equal((null, EnergyAtEnd), (player.Api.SaveRepair?.Rest, player.State.Wallet!.Energy));
        Assert.True(scanner.FilesHeld > 1);
    }

    /// <summary>The player puts an older save back. The game must stay with it, although its copies are newer.</summary>
    [Fact]
    public void AnOlderSaveThatThePlayerPutsBackStays()
    {
        Play(keepsCopy: true);
        byte[] older = Read(Save), newer, played;
        using (var player = Open())
        {
            player.Clock.Now += TimeSpan.FromDays(5);
            player.Act(turn => turn.Player.Wallet.Energy = 600);
            player.Api.KeepCopy();
            newer = File.ReadAllBytes(Copies.Last());
        }
        Assert.Equal((SaveRest.Exchanged, EnergyAtEnd), PlayOn(older));
        using (var player = Open())
        {
            player.Clock.Now += TimeSpan.FromDays(5);
            player.Act(turn => turn.Player.Wallet.Energy = 400);
            player.Api.KeepCopy();
            player.Api.MoveLog();
            played = Read(Save);
        }
        Assert.Equal((null, 400), PlayOn(played));
        // Should he want the other one again, its copy of the same day is still there.
        Assert.Equal(newer, File.ReadAllBytes(Copies[1]));
    }

    [Fact]
    public void ASoundSaveNeedsNoCopy()
    {
        Play(keepsCopy: true);
        using var held = new FileStream(Copies.Single(), FileMode.Open, FileAccess.Read, FileShare.None);
        using var player = Open();
        Assert.Equal((null, EnergyAtEnd), (player.Api.SaveRepair, player.State.Wallet!.Energy));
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
            player.Api.MoveLog();
            player.Api.KeepCopy();
            saves.Add((File.ReadAllBytes(Copies.Last()), null, energy));
            // As from a backup that came to the log first.
            saves.Add((Read(Save), saves.LastOrDefault(save => save.Log != null).Log, energy));
            player.Act(turn => turn.Player.Wallet.Energy = energy - 50);
            saves.Add((Read(Save), Read(Save + "-wal"), energy - 50));
        }
        player.Api.MoveLog();
        player.Act(turn => turn.Player.Wallet.Energy = 100);

        foreach (var (save, log, energy) in saves)
        {
            string crashed = Crash();
            File.WriteAllBytes(Path.Combine(crashed, "players.db"), save);
            if (log != null) File.WriteAllBytes(Path.Combine(crashed, "players.db-wal"), log);
            using var next = new ServerPlayer(dataFolder: crashed);
            Assert.Equal((null, energy), (next.Api.SaveRepair, next.State.Wallet!.Energy));
            next.Act(turn => turn.Player.Wallet.Energy++);
            using var afterwards = new ServerPlayer(dataFolder: Crash(crashed));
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

    [Fact]
    public void ASaveFromANewerVersionIsRefusedAndStaysAsItIs()
    {
        Play(keepsCopy: true);
        Change("PRAGMA user_version = 1000");
        byte[] newer = Read(Save);
        Assert.Throws<NewerSaveException>(Open);
        Assert.Equal(newer, Read(Save));
    }

    /// <summary>
    /// The save is missing, and its only copy was written by a newer version. The game must refuse to start, as it does with a newer save,
    /// because the player would otherwise begin anew.
    /// </summary>
    [Fact]
    public void WhereOnlyCopiesFromANewerVersionAreLeftTheyAreRefusedToo()
    {
        Play(keepsCopy: true);
        Change("PRAGMA user_version = 1000");
        File.Move(Save, Copies.Single(), overwrite: true);
        Assert.Throws<NewerSaveException>(Open);
        Assert.False(File.Exists(Save));
    }

    [Fact]
    public void OneProgramHasTheSave()
    {
        using (Open()) Assert.Throws<IOException>(Open);
        Open().Dispose();
    }

    [Fact]
    public void WhatWasAnsweredIsThereAfterACrash()
    {
        using var player = Open();
        player.Api.MoveLog();
        for (int spins = 1; spins < 5; spins++)
        {
            string stranger = player.LogIn("login/guest", 2, new GuestLoginRequest { DeviceId = $"{spins}" }).Player!.Id!;
            var state = player.Post<SpinPlayResponseV6>("spin", 6, new { bet = 1 }).State!;
            if (spins == 3) player.Api.MoveLog();
            using var next = new ServerPlayer(dataFolder: Crash());
            Assert.Equal(WireJson.Write(state.Wallet), WireJson.Write(next.State.Wallet));
            Assert.Equal(stranger, next.LogIn("login/guest", 2, new GuestLoginRequest { DeviceId = $"{spins}" }).Player!.Id);
        }
    }

    /// <summary>
    /// A server tells the id of its world before anybody logs in, and must keep it after a restart. The players' programs remember their
    /// games by this id, so with another one they would begin anew.
    /// </summary>
    [Fact]
    public void AWorldKeepsTheIdThatItHasToldAlsoWhenNobodyLogsIn()
    {
        Assert.Equal(AskForId(), AskForId());

        string AskForId()
        {
            using var api = new GameApi(new() { ClientAuthToken = "", DataFolder = folder });
            return WireJson.Read<VersionCheckResponse>(api.Answer(new("POST", "/api/v1/version-check", "{}")).Body).World!;
        }
    }

    [Fact]
    public void OnlyTheLastDaysAreKeptWhateverTheClockSays()
    {
        using var player = new ServerPlayer(dataFolder: folder);
        string own = Directory.CreateDirectory(Path.Combine(folder, "copies", "my own")).FullName;
        for (int day = 0; day < 12; day++, player.Clock.Now += TimeSpan.FromDays(1)) PlayAndKeepCopy();
        // The clock is set wrong, as after an empty battery.
        player.Clock.Now -= TimeSpan.FromDays(10_000);
        PlayAndKeepCopy();
        Assert.True(Directory.Exists(own));
        string[] expected = [.. Enumerable.Range(4, 9).Select(day => $"2030-01-{day:D2}"), "2002-08-28"];
        Assert.Equal(expected, Copies.Select(copy => copy[^21..^11]));

        void PlayAndKeepCopy()
        {
            for (int time = 0; time < 2; time++)
            {
                player.LogInAgain();
                player.Api.KeepCopy();
            }
        }
    }

    /// <summary>
    /// The player puts an old save back to look at it, and then plays for days. The newer save that it has replaced must still be among the
    /// copies, although there are more days than copies.
    /// </summary>
    [Fact]
    public void WhatAnotherSaveHasReplacedIsStillThereDaysLaterBesideTwelveDaysOfCopies()
    {
        byte[] first = [];
        for (int day = 0; day < 12; day++)
        {
            PlayOn(day, energy: 500 + day);
            if (day == 0) first = File.ReadAllBytes(Copies.Single());
        }
        byte[] replaced = File.ReadAllBytes(Copies.Last());
        File.WriteAllBytes(Save, first);
        for (int time = 0; time < 5; time++) PlayOn(day: 11 + time / 2, energy: 100 + time);
        Assert.Equal(replaced, File.ReadAllBytes(Copies.Single(copy => Path.GetDirectoryName(copy)!.EndsWith("-replaced"))));
        Assert.Equal(11, Copies.Length);

        void PlayOn(int day, int energy)
        {
            using var player = Open();
            player.Clock.Now += TimeSpan.FromDays(day);
            player.Act(turn => turn.Player.Wallet.Energy = energy);
            player.Api.KeepCopy();
        }
    }

    /// <summary>
    /// The player looks at an older copy fifteen times by putting it in the place of the save. Today's game must still be among the copies.
    /// Once he has put it back, it must again count as the newest one.
    /// </summary>
    [Fact]
    public void WhoLooksAtManyCopiesStillFindsTodaysGameWhichIsThenTheNewestCopyAgain()
    {
        Play(keepsCopy: true);
        using (var player = Open()) player.Api.KeepCopy();
        byte[] older = File.ReadAllBytes(Copies[0]), today = File.ReadAllBytes(Copies[1]);
        for (int look = 0; look < 15; look++)
        {
            PlayOn(older);
            using var player = Open();
            player.Api.KeepCopy();
        }
        Assert.Single(Copies, copy => File.ReadAllBytes(copy).SequenceEqual(today));
        PlayOn(today);
        using (var player = Open()) player.Api.KeepCopy();
        Assert.Equal((SaveRest.Copy, EnergyAtEnd), PlayOn([]));
    }

    /// <summary>
    /// Somebody plays on a laptop and at his desk. A program keeps the two folders equal, but only does so after he has played on both. He
    /// must still find the games of both days, even if that program holds one of the copies open.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WhoPlaysOnTwoComputersFindsBothDaysWhenTheirFoldersAreMadeEqual(bool isOneHeld)
    {
        string laptop = Path.Combine(folder, "laptop"), desk = Path.Combine(folder, "desk");
        Assert.Null(PlayOn(laptop, energy: 600));
        CopyOver(laptop, desk);
        Assert.Null(PlayOn(laptop, energy: 400));
        string held = CopiesOf(laptop).Single();
        Assert.Null(PlayOn(desk, energy: 300));
        CopyOver(desk, laptop);
        if (isOneHeld)
        {
            using var reader = new FileStream(held, FileMode.Open, FileAccess.Read, FileShare.None);
            Assert.Null(PlayOn(laptop, energy: 250));
        }
        string other = PlayOn(laptop, energy: 200)!.Copy;
        Assert.Null(PlayOn(laptop, energy: 100));
        File.Copy(Path.Combine(laptop, "copies", other, "players.db"), Save);
        using var found = Open();
        Assert.Equal(400, found.State.Wallet!.Energy);
    }

    /// <summary>
    /// A program brings the save to another computer, and the folder with its copies only later. The game must recognise that the newest
    /// copy is one of its own save, and not of another one.
    /// </summary>
    [Fact]
    public void TheSavesOwnCopyThatComesLaterIsNoOtherSave()
    {
        string laptop = Path.Combine(folder, "laptop"), desk = Path.Combine(folder, "desk");
        Assert.Null(PlayOn(laptop, energy: 600));
        CopyOver(laptop, desk);
        Assert.Null(PlayOn(laptop, energy: 400));
        File.Copy(Path.Combine(laptop, "players.db"), Path.Combine(desk, "players.db"), overwrite: true);
        PlayOn(desk, energy: 300);
        CopyOver(Path.Combine(laptop, "copies"), Path.Combine(desk, "copies"));
        Assert.Null(PlayOn(desk, energy: 200));
    }

    private static string[] CopiesOf(string computer) =>
        Directory.GetFiles(Path.Combine(computer, "copies"), "players.db", SearchOption.AllDirectories);

    private static SaveRepair? PlayOn(string computer, int energy)
    {
        using var player = new ServerPlayer(dataFolder: computer);
        player.Act(turn => turn.Player.Wallet.Energy = energy);
        player.Api.KeepCopy();
        return player.Api.SaveRepair;
    }

    private static void CopyOver(string from, string to)
    {
        foreach (string file in Directory.GetFiles(from, "*", SearchOption.AllDirectories))
        {
            string copy = Path.Combine(to, Path.GetRelativePath(from, file));
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            File.Copy(file, copy, overwrite: true);
        }
    }

    /// <summary>
    /// While the game stands open and idle, somebody puts yesterday's folder in the place of today's, with all copies. The player must be
    /// told, and must find today's game among the copies.
    /// </summary>
    [UnixFact]
    public void WhoPutsYesterdaysFolderInPlaceWhileTheGameStandsIdleFindsTodaysGameInTheCopies()
    {
        string yesterday = Path.Combine(folder, "yesterday"), played = Path.Combine(folder, "played");
        using (var player = new ServerPlayer(dataFolder: played)) player.Api.KeepCopy();
        foreach (string file in Directory.GetFiles(played, "*", SearchOption.AllDirectories))
        {
            string copy = Path.Combine(yesterday, Path.GetRelativePath(played, file));
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            File.Copy(file, copy);
        }
        using (var player = new ServerPlayer(dataFolder: played))
        {
            player.Act(turn => turn.Player.Wallet.Energy = 400);
            player.Api.KeepCopy();
            var told = new List<SaveRest>();
            player.Api.SaveInTrouble = trouble => told.Add(trouble.Rest);
            Directory.Delete(played, recursive: true);
            player.Api.MoveLog();
            Assert.False(Directory.Exists(played));
            Directory.Move(yesterday, played);
            for (int i = 0; i < 2; i++) player.Api.MoveLog();
            Assert.Equal([SaveRest.Replaced], told);
        }
        using var next = new ServerPlayer(dataFolder: played);
        string today = Path.Combine(played, "copies", next.Api.SaveRepair!.Copy, "players.db");
        File.Copy(today, Save);
        using var back = Open();
        Assert.Equal(400, back.State.Wallet!.Energy);
    }

    [Fact]
    public void WhoseGameCannotBeCopiedForADayIsToldOnce()
    {
        using var player = Open();
        int told = 0;
        player.Api.SaveInTrouble = _ => told++;
        player.Api.KeepCopy();
        Directory.Delete(Path.Combine(folder, "copies"), recursive: true);
        File.WriteAllText(Path.Combine(folder, "copies"), "in the way");
        foreach (int expected in new[] { 0, 1, 1 })
        {
            player.Act(turn => turn.Player.Wallet.Energy++);
            Assert.ThrowsAny<IOException>(() => player.Api.KeepCopy());
            Assert.Equal(expected, told);
            player.Clock.Now += TimeSpan.FromHours(25);
        }
    }

    /// <summary>
    /// The game stands open for a day without being played, and then making a copy fails once. The player must not be told, because an
    /// earlier copy has all that he has played. The copy is made at the next attempt.
    /// </summary>
    [Fact]
    public void AfterAnIdleDayASingleFailedCopyIsNotTold()
    {
        using var player = Open();
        int told = 0;
        player.Api.SaveInTrouble = _ => told++;
        player.Api.KeepCopy();
        player.Clock.Now += TimeSpan.FromHours(25);
        player.Api.KeepCopy();
        Directory.Delete(Path.Combine(folder, "copies"), recursive: true);
        File.WriteAllText(Path.Combine(folder, "copies"), "in the way");
        Assert.ThrowsAny<IOException>(() => player.Api.KeepCopy());
        Assert.Equal(0, told);
        // It is still owed, though nothing was played since.
        File.Delete(Path.Combine(folder, "copies"));
        player.Api.KeepCopy();
        Assert.Single(Copies);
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
        using var player = Open();
        Assert.Equal((null, EnergyAtEnd), (player.Api.SaveRepair, player.State.Wallet!.Energy));
    }

    [LinuxFact]
    public void ALogThatFailsOnceIsReadWhole()
    {
        using var player = Open();
        player.Api.MoveLog();
        player.Act(turn => turn.Player.Wallet.Energy = EnergyAtEnd);
        string crashed = Crash(), log = Path.Combine(crashed, "players.db-wal");
        File.Move(log, log + ".sound");
        File.CreateSymbolicLink(log, "/proc/self/mem");
        AppDomain.CurrentDomain.FirstChanceException += Recover;
        using var next = new ServerPlayer(dataFolder: crashed);
        AppDomain.CurrentDomain.FirstChanceException -= Recover;
        Assert.Equal((null, EnergyAtEnd), (next.Api.SaveRepair, next.State.Wallet!.Energy));

        void Recover(object? sender, FirstChanceExceptionEventArgs thrown)
        {
            if (thrown.Exception is IOException failure && failure.Message.Contains($"'{log}'") && File.Exists(log + ".sound"))
                File.Move(log + ".sound", log, overwrite: true);
        }
    }

    [Fact]
    public void ALogThatAnotherProgramHoldsIsLeftAlone()
    {
        using var player = Open();
        player.Api.MoveLog();
        player.Act(turn => turn.Player.Wallet.Energy = EnergyAtEnd);
        string crashed = Crash();
        using (new FileStream(Path.Combine(crashed, "players.db-wal"), FileMode.Open, FileAccess.Read, FileShare.None))
            Assert.Throws<IOException>(() => new ServerPlayer(dataFolder: crashed));
        using var next = new ServerPlayer(dataFolder: crashed);
        Assert.Equal((null, EnergyAtEnd), (next.Api.SaveRepair, next.State.Wallet!.Energy));
    }

    /// <summary>
    /// Another program reads the save or its log after a crash. The game must wait for it, and then give up without a change. SQLite alone
    /// would open the save for reading only, and the first change would fail.
    /// </summary>
    [WindowsFact]
    public void WhatAnotherProgramOnlyReadsIsWaitedForAndThenLeftAlone()
    {
        using var player = Open();
        player.Api.MoveLog();
        player.Act(turn => turn.Player.Wallet.Energy = EnergyAtEnd);
        string crashed = Crash();
        foreach (string file in new[] { "players.db", "players.db-wal" })
        {
            using var reader = new FileStream(Path.Combine(crashed, file), FileMode.Open, FileAccess.Read, FileShare.Read);
            Assert.Throws<IOException>(() => new ServerPlayer(dataFolder: crashed));
        }
        using var next = new ServerPlayer(dataFolder: crashed);
        Assert.Equal((null, EnergyAtEnd), (next.Api.SaveRepair, next.State.Wallet!.Energy));
    }

    /// <summary>
    /// The save is missing, so the game has made an empty one and a copy of that. When the player puts his own save back, he must not be
    /// told that it has replaced another one.
    /// </summary>
    [Fact]
    public void WhoPutsHisMissingSaveBackIsToldOfNoOther()
    {
        Play(keepsCopy: false);
        byte[] own = Read(Save);
        File.Delete(Save);
        using (var api = new GameApi(new() { ClientAuthToken = "", DataFolder = folder }))
        {
            api.Answer(new("POST", "/api/v1/version-check", "{}"));
            api.KeepCopy(isLast: true);
        }
        Assert.Equal((null, EnergyAtEnd), PlayOn(own));
    }

    /// <summary>
    /// The computer's clock goes back by a day before each start, as it may with an empty battery. The game must still recognise its own
    /// save, even if it crashes twice before it makes a copy.
    /// </summary>
    [Fact]
    public void NoClockMakesAnotherSaveOfTheOneThatWasPlayedLast()
    {
        Play(keepsCopy: true);
        var clock = new SteppedClock();
        for (int start = 0; start < 35; start++)
        {
            clock.Now -= TimeSpan.FromDays(1);
            using var api = new GameApi(new() { ClientAuthToken = "", DataFolder = folder, Clock = clock });
            Assert.Null(api.SaveRepair);
            api.Answer(new("POST", "/api/v1/version-check", "{}"));
            if (start < 33) api.KeepCopy();
        }
    }

    /// <summary>
    /// Another program holds the save open, as a virus scanner does for a moment. The game must wait, and then give up without a change. It
    /// must not take a newer version's save for a damaged one because it couldn't read it.
    /// </summary>
    [Fact]
    public void ASaveThatAnotherProgramHoldsIsWaitedForAndThenLeftAlone()
    {
        Play(keepsCopy: true);
        Change("PRAGMA user_version = 1000");
        byte[] newer = Read(Save);
        using (new FileStream(Save, FileMode.Open, FileAccess.Read, FileShare.None)) Assert.Throws<IOException>(Open);
        using var held = new FileStream(Save, FileMode.Open, FileAccess.Read, FileShare.None);
        AppDomain.CurrentDomain.FirstChanceException += LetGo;
        Assert.Throws<NewerSaveException>(Open);
        AppDomain.CurrentDomain.FirstChanceException -= LetGo;
        Assert.Equal(newer, Read(Save));

        // As soon as the game has met it: on a busy machine a timer may come after the game's patience.
        void LetGo(object? sender, FirstChanceExceptionEventArgs thrown)
        {
            if (thrown.Exception is IOException refusal && refusal.Message.Contains($"'{Save}'")) held.Dispose();
        }
    }

    /// <summary>
    /// The file with the player's secrets is damaged. It must come back from the copy, since a guest has nothing
    /// else by which the server recognises him.
    /// </summary>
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
    public void ManyCrashesInOneDayLeaveTheCopiesOfEarlierDays()
    {
        for (int start = 0; start < 14; start++)
        {
            using var player = Open();
            player.Clock.Now += TimeSpan.FromDays(Math.Min(start, 3));
            player.LogInAgain();
            player.Api.KeepCopy();
            player.LogInAgain();
        }
        Assert.Equal(["01", "02", "03", "04"], Copies.Select(copy => copy[^13..^11]).Distinct());
        Assert.Equal(10, Copies.Length);
        Assert.DoesNotContain(Copies, static copy => copy.Contains("replaced"));
    }

    /// <summary>
    /// SQLite usually shares memory with other programs by a file that ends in "-shm". The save must do without it, because the game ended
    /// at once on disks that can't do this.
    /// </summary>
    [UnixFact]
    public void TheSaveNeedsNoMemoryThatItsDiskShares()
    {
        using var player = Open();
        player.Api.MoveLog();
        Assert.False(File.Exists(Save + "-shm"));
    }

    /// <summary>
    /// A backup has restored the save with other rights, for instance for reading only. The game must be able to play on, and afterwards
    /// only the owner may read the save and its copies.
    /// </summary>
    [UnixTheory]
    [InlineData(0b100_100_100)]
    [InlineData(0b110_110_110)]
    [UnsupportedOSPlatform("windows")]
    public void OnlyTheOwnerCanReadTheSave(int mode)
    {
        Play(keepsCopy: true);
        foreach (string file in Directory.GetFiles(folder)) File.SetUnixFileMode(file, (UnixFileMode)mode);
        File.SetUnixFileMode(Path.GetDirectoryName(Copies.Single())!, (UnixFileMode)0b111_111_111);
        using var player = new ServerPlayer(dataFolder: folder);
        player.Api.KeepCopy();
        Assert.Equal((null, EnergyAtEnd), (player.Api.SaveRepair, player.State.Wallet!.Energy));
        foreach (string file in Directory.GetFiles(folder))
            Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(file));
        foreach (string day in Directory.GetDirectories(Path.Combine(folder, "copies")))
            Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute, File.GetUnixFileMode(day));
    }

    /// <summary>
    /// Copies the save and its log to a new folder, as they would be found if the program crashed now. Returns that folder.
    /// </summary>
    private string Crash(string? from = null)
    {
        string crashed = Directory.CreateDirectory(Path.Combine(folder, $"crashed-{Guid.NewGuid()}")).FullName;
        foreach (string file in new[] { "players.db", "players.db-wal" })
            Copy(Path.Combine(from ?? folder, file), Path.Combine(crashed, file));
        return crashed;
    }

    /// <summary>Reads a file, even while the game has it open.</summary>
    private static byte[] Read(string file)
    {
        string copy = Path.GetTempFileName();
        Copy(file, copy);
        byte[] content = File.ReadAllBytes(copy);
        File.Delete(copy);
        return content;
    }

    private void WriteOver(byte[] content)
    {
        string other = Path.GetTempFileName();
        File.WriteAllBytes(other, content);
        Copy(other, Save);
        File.Delete(other);
    }

    private ServerPlayer Open() => new(new() { Level = 12, HasTeams = true }, folder);

    private void Change(string sql)
    {
        using var database = new SqliteConnection($"Data Source={Save};Pooling=False");
        database.Open();
        Run(database, sql);
    }

    private static void Run(SqliteConnection database, string sql)
    {
        using var command = database.CreateCommand();
        command.CommandText = sql;
        command.ExecuteNonQuery();
    }

    private void Play(bool keepsCopy)
    {
        using var player = Open();
        player.Act(turn => turn.Player.Wallet.Energy = EnergyInCopy);
        if (keepsCopy) player.Api.KeepCopy();
        for (int i = 0; i < 30; i++) player.Send("POST", "spin", 6, """{"bet":1}""", $"{i}");
        player.Act(turn => turn.Player.Wallet.Energy = EnergyAtEnd);
    }

    /// <summary>
    /// Starts the game with this content as its save. Returns how the save was mended, if at all, and how much energy the player has.
    /// </summary>
    private (SaveRest? Left, int Energy) PlayOn(byte[] save)
    {
        foreach (string file in Directory.GetFiles(folder, "players.db*")) File.Delete(file);
        File.WriteAllBytes(Save, save);
        using var player = Open();
        return (player.Api.SaveRepair?.Rest, player.State.Wallet!.Energy);
    }
}
