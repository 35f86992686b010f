using System.Runtime.ExceptionServices;
using System.Runtime.Versioning;
using System.Text;
using System.Text.RegularExpressions;
using Bistro.Engine;
using Bistro.GameServer;
using Bistro.GameServer.Players;
using Bistro.Wire;

namespace Bistro.Tests.GameServer;

/// <summary>
/// Tests saves that are damaged, locked or from another version. A damaged game must come back, at least as it was when the last copy was
/// made. A locked or newer save must stay as it is.
/// </summary>
public sealed class SaveDamageTests : SavedGame
{
    private const int PageSize = 4096;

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
            var (rest, energy) = StartWith(damaged);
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
        foreach (byte[] damaged in new byte[][] { [], [1], new byte[20_000] })
        {
            Assert.Equal((expected, energy), StartWith(damaged));
            Assert.Equal(damaged, File.ReadAllBytes(Directory.GetFiles(Folder, "players.db.damaged-*").Single()));
        }
    }

    /// <summary>
    /// A single letter is wrong in the name of the world's own record, either in its table or in the index, or in the name of that table.
    /// The server would no longer find the record, and must not begin a new world.
    /// </summary>
    [Fact]
    public void AWrongLetterInANameBeginsNoNewWorld()
    {
        Play(keepsCopy: true);
        string world;
        using (var player = Open()) world = player.Act(turn => turn.World.Id);
        byte[] sound = Read(Save);
        var names = Regex.Matches(Encoding.Latin1.GetString(sound), "WorldRecord|TABLE records");
        Assert.True(names.Count >= 3);
        foreach (Match name in names)
        {
            byte[] damaged = [.. sound];
            damaged[name.Index + name.Length - 1]++;
            File.WriteAllBytes(Save, damaged);
            using var player = Open();
            int energy = player.Api.SaveRepair?.Rest == SaveRest.Copy ? EnergyInCopy : EnergyAtEnd;
            Assert.Equal((world, energy), player.Act(turn => (turn.World.Id, turn.Player.Wallet.Energy)));
        }
    }

    [Theory]
    [InlineData("""UPDATE players SET record = '{"wallet":"full"}'""")]
    [InlineData("UPDATE players SET id = 'nobody'")]
    public void ARecordThatNoRequestCanReadIsDamagedEvenIfItIsValidJson(string damage)
    {
        Play(keepsCopy: true);
        Change(damage);
        // The copy has lost its date, as may happen when a folder is copied.
        File.SetLastWriteTimeUtc(Copies.Single(), DateTime.UnixEpoch);
        using var player = Open();
        Assert.Equal((new(SaveRest.Copy, player.Clock.Now), EnergyInCopy), (player.Api.SaveRepair, player.State.Wallet!.Energy));
    }

    /// <summary>
    /// The save was cut off in the middle of the player's key, and the end of his id reads as zeros. The whole key must come from the copy,
    /// because he couldn't log in with this one.
    /// </summary>
    [Fact]
    public void AKeyWhoseEndIsMissingComesFromTheCopy()
    {
        Play(keepsCopy: true);
        Change("UPDATE keys SET player = substr(player, 1, 20) || char(0)");
        using var player = Open();
        Assert.Equal((SaveRest.Part, EnergyAtEnd), (player.Api.SaveRepair?.Rest, player.State.Wallet!.Energy));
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
        AssertNothingIsLost();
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
        player.Api.Keeper.KeepCopy();
        Assert.Equal(2, Copies.Length);
        Assert.Equal(copy, File.ReadAllBytes(Copies[0]));
    }

    /// <summary>
    /// The file with the player's secrets is damaged. It must come back from the copy, since a guest has nothing
    /// else by which the server recognises him.
    /// </summary>
    [Fact]
    public void SecretsThatCannotBeReadComeBackFromTheCopy()
    {
        string secrets = Path.Combine(Folder, "secrets.json");
        using (var game = Start()) game.Secrets.Set("DeviceId", "me");
        using (var player = new ServerPlayer(dataFolder: Folder)) player.Api.Keeper.KeepCopy();
        foreach (string file in new[] { secrets, secrets + ".previous" }) File.WriteAllText(file, "{\"DeviceId\": \"m");
        using var next = Start();
        Assert.Equal("me", next.Secrets.Get("DeviceId"));

        GameHost Start() => new(new HostOptions
        {
            DataFolder = Folder, ContentFolder = Folder, SecretsCopies = Bistro.GameServer.LocalGameServer.SecretsCopies(Folder),
        });
    }

    [Fact]
    public void ASoundSaveNeedsNoCopy()
    {
        Play(keepsCopy: true);
        using var held = new FileStream(Copies.Single(), FileMode.Open, FileAccess.Read, FileShare.None);
        AssertNothingIsLost();
    }

    [Fact]
    public void ASaveFromANewerVersionIsRefusedAndStaysAsItIs()
    {
        Play(keepsCopy: true);
        Change("PRAGMA user_version = 1000");
        byte[] newer = Read(Save);
        Assert.Throws<NewerSaveException>(() => Open());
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
        Assert.Throws<NewerSaveException>(() => Open());
        Assert.False(File.Exists(Save));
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
        using (new FileStream(Save, FileMode.Open, FileAccess.Read, FileShare.None)) Assert.Throws<IOException>(() => Open());
        using var held = new FileStream(Save, FileMode.Open, FileAccess.Read, FileShare.None);
        AppDomain.CurrentDomain.FirstChanceException += LetGo;
        Assert.Throws<NewerSaveException>(() => Open());
        AppDomain.CurrentDomain.FirstChanceException -= LetGo;
        Assert.Equal(newer, Read(Save));

        // Frees the save when the game fails to open it. A timer could come too late on a busy machine.
        void LetGo(object? sender, FirstChanceExceptionEventArgs thrown)
        {
            if (thrown.Exception is IOException refusal && refusal.Message.Contains($"'{Save}'")) held.Dispose();
        }
    }

    [WindowsFact]
    public void AVirusScannerThatHoldsEachNewFileStopsNobody()
    {
        using var scanner = new VirusScanner(Folder);
        Play(keepsCopy: true);
        AssertNothingIsLost();
        Assert.True(scanner.FilesHeld > 1);
    }

    [Fact]
    public void OneProgramHasTheSave()
    {
        using (Open()) Assert.Throws<IOException>(() => Open());
        Open().Dispose();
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
        foreach (string file in Directory.GetFiles(Folder)) File.SetUnixFileMode(file, (UnixFileMode)mode);
        File.SetUnixFileMode(Path.GetDirectoryName(Copies.Single())!, (UnixFileMode)0b111_111_111);
        using var player = new ServerPlayer(dataFolder: Folder);
        player.Api.Keeper.KeepCopy();
        Assert.Equal((null, EnergyAtEnd), (player.Api.SaveRepair, player.State.Wallet!.Energy));
        foreach (string file in Directory.GetFiles(Folder))
            Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(file));
        foreach (string day in Directory.GetDirectories(Path.Combine(Folder, "copies")))
            Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute, File.GetUnixFileMode(day));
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
            using var api = new GameApi(new() { ClientAuthToken = "", DataFolder = Folder });
            return WireJson.Read<VersionCheckResponse>(api.Answer(new("POST", "/api/v1/version-check", "{}")).Body).World!;
        }
    }
}
