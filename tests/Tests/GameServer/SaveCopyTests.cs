using Bistro.GameServer;
using Bistro.Wire;
using static Bistro.Tests.OpenFiles;

namespace Bistro.Tests.GameServer;

/// <summary>
/// Tests the copies of the save, one for each of the last days, and how the game recognises that another save was put in the place of its
/// own. Whatever was played must then be among the copies.
/// </summary>
public sealed class SaveCopyTests : SavedGame
{
    [Fact]
    public void OnlyTheLastDaysAreKeptWhateverTheClockSays()
    {
        using var player = Open();
        string own = Directory.CreateDirectory(Path.Combine(Folder, "copies", "my own")).FullName;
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
                player.Api.Keeper.KeepCopy();
            }
        }
    }

    [Fact]
    public void ManyCrashesInOneDayLeaveTheCopiesOfEarlierDays()
    {
        for (int start = 0; start < 14; start++)
        {
            using var player = Open();
            player.Clock.Now += TimeSpan.FromDays(Math.Min(start, 3));
            player.LogInAgain();
            player.Api.Keeper.KeepCopy();
            player.LogInAgain();
        }
        Assert.Equal(["01", "02", "03", "04"], Copies.Select(copy => copy[^13..^11]).Distinct());
        Assert.Equal(10, Copies.Length);
        Assert.DoesNotContain(Copies, static copy => copy.Contains("replaced"));
    }

    [Fact]
    public void WhoseGameCannotBeCopiedForADayIsToldOnce()
    {
        using var player = Open();
        int told = 0;
        player.Api.Keeper.SaveInTrouble = _ => told++;
        player.Api.Keeper.KeepCopy();
        BlockCopies();
        foreach (int expected in new[] { 0, 1, 1 })
        {
            player.Act(turn => turn.Player.Wallet.Energy++);
            Assert.ThrowsAny<IOException>(() => player.Api.Keeper.KeepCopy());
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
        player.Api.Keeper.SaveInTrouble = _ => told++;
        player.Api.Keeper.KeepCopy();
        player.Clock.Now += TimeSpan.FromHours(25);
        player.Api.Keeper.KeepCopy();
        BlockCopies();
        Assert.ThrowsAny<IOException>(() => player.Api.Keeper.KeepCopy());
        Assert.Equal(0, told);
        // Now there is room for it again. The copy is made, though nobody has played since.
        File.Delete(Path.Combine(Folder, "copies"));
        player.Api.Keeper.KeepCopy();
        Assert.Single(Copies);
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
            player.Api.Keeper.KeepCopy();
            newer = File.ReadAllBytes(Copies.Last());
        }
        Assert.Equal((SaveRest.Exchanged, EnergyAtEnd), StartWith(older));
        using (var player = Open())
        {
            player.Clock.Now += TimeSpan.FromDays(5);
            player.Act(turn => turn.Player.Wallet.Energy = 400);
            player.Api.Keeper.KeepCopy();
            player.Api.Keeper.MoveLog();
            played = Read(Save);
        }
        Assert.Equal((null, 400), StartWith(played));
        // The copy of the save that he had replaced is still there.
        Assert.Equal(newer, File.ReadAllBytes(Copies[1]));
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
            PlayIn(Folder, energy: 500 + day, day);
            if (day == 0) first = File.ReadAllBytes(Copies.Single());
        }
        byte[] replaced = File.ReadAllBytes(Copies.Last());
        File.WriteAllBytes(Save, first);
        for (int time = 0; time < 5; time++) PlayIn(Folder, energy: 100 + time, day: 11 + time / 2);
        Assert.Equal(replaced, File.ReadAllBytes(Copies.Single(copy => Path.GetDirectoryName(copy)!.EndsWith("-replaced"))));
        Assert.Equal(11, Copies.Length);
    }

    /// <summary>
    /// The player looks at an older copy fifteen times by putting it in the place of the save. Today's game must still be among the copies.
    /// Once he has put it back, it must again count as the newest one.
    /// </summary>
    [Fact]
    public void WhoLooksAtManyCopiesStillFindsTodaysGameWhichIsThenTheNewestCopyAgain()
    {
        Play(keepsCopy: true);
        using (var player = Open()) player.Api.Keeper.KeepCopy();
        byte[] older = File.ReadAllBytes(Copies[0]), today = File.ReadAllBytes(Copies[1]);
        for (int look = 0; look < 15; look++)
        {
            StartWith(older);
            using var player = Open();
            player.Api.Keeper.KeepCopy();
        }
        Assert.Single(Copies, copy => File.ReadAllBytes(copy).SequenceEqual(today));
        StartWith(today);
        using (var player = Open()) player.Api.Keeper.KeepCopy();
        Assert.Equal((SaveRest.Copy, EnergyAtEnd), StartWith([]));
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
        using (var api = new GameApi(new() { ClientAuthToken = "", DataFolder = Folder }))
        {
            api.Answer(new("POST", "/api/v1/version-check", "{}"));
            api.Keeper.KeepCopy(isLast: true);
        }
        Assert.Equal((null, EnergyAtEnd), StartWith(own));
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
            using var api = new GameApi(new() { ClientAuthToken = "", DataFolder = Folder, Clock = clock });
            Assert.Null(api.SaveRepair);
            api.Answer(new("POST", "/api/v1/version-check", "{}"));
            if (start < 33) api.Keeper.KeepCopy();
        }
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
            player.Api.Keeper.SaveInTrouble = _ => told++;
            player.Api.Keeper.MoveLog();
            Assert.Equal(0, told);
            Copy(Save, Save + ".other");
            File.Move(Save + ".other", Save, overwrite: true);
            for (int i = 0; i < 2; i++) player.Api.Keeper.MoveLog();
            player.Act(turn => turn.Player.Wallet.Energy = EnergyAtEnd);
            player.Api.Keeper.KeepCopy();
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
            player.Api.Keeper.KeepCopy();
            today = Read(Copies.Last());
            player.Api.Keeper.MoveLog();
            WriteOver(older);
            int told = 0;
            player.Api.Keeper.SaveInTrouble = _ => told++;
            player.Api.Keeper.MoveLog();
            Assert.Equal((1, 500), (told, player.Send("GET", "state", 2).Status));
            player.Api.Keeper.KeepCopy();
        }
        Assert.Equal(older, Read(Save));
        using var next = Open();
        Assert.Equal((SaveRest.Exchanged, isCopy ? EnergyInCopy : EnergyAtEnd), (next.Api.SaveRepair?.Rest, next.State.Wallet!.Energy));
        Assert.Equal(today, Read(Path.Combine(Folder, "copies", next.Api.SaveRepair!.Copy, "players.db")));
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
            player.Api.Keeper.KeepCopy();
            WriteOver(older);
        }
        Assert.Equal(older, Read(Save));
    }

    /// <summary>
    /// While the game stands open and idle, somebody puts yesterday's folder in the place of today's, with all copies. The player must be
    /// told, and must find today's game among the copies.
    /// </summary>
    [UnixFact]
    public void WhoPutsYesterdaysFolderInPlaceWhileTheGameStandsIdleFindsTodaysGameInTheCopies()
    {
        string yesterday = Path.Combine(Folder, "yesterday"), played = Path.Combine(Folder, "played");
        using (var player = Open(played)) player.Api.Keeper.KeepCopy();
        CopyOver(played, yesterday);
        using (var player = Open(played))
        {
            player.Act(turn => turn.Player.Wallet.Energy = 400);
            player.Api.Keeper.KeepCopy();
            var told = new List<SaveRest>();
            player.Api.Keeper.SaveInTrouble = trouble => told.Add(trouble.Rest);
            Directory.Delete(played, recursive: true);
            player.Api.Keeper.MoveLog();
            Assert.False(Directory.Exists(played));
            Directory.Move(yesterday, played);
            for (int i = 0; i < 2; i++) player.Api.Keeper.MoveLog();
            Assert.Equal([SaveRest.Replaced], told);
        }
        using var next = Open(played);
        string today = Path.Combine(played, "copies", next.Api.SaveRepair!.Copy, "players.db");
        File.Copy(today, Save);
        using var back = Open();
        Assert.Equal(400, back.State.Wallet!.Energy);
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
        string laptop = Path.Combine(Folder, "laptop"), desk = Path.Combine(Folder, "desk");
        Assert.Null(PlayIn(laptop, energy: 600));
        CopyOver(laptop, desk);
        Assert.Null(PlayIn(laptop, energy: 400));
        string held = CopiesIn(laptop).Single();
        Assert.Null(PlayIn(desk, energy: 300));
        CopyOver(desk, laptop);
        if (isOneHeld)
        {
            using var reader = new FileStream(held, FileMode.Open, FileAccess.Read, FileShare.None);
            Assert.Null(PlayIn(laptop, energy: 250));
        }
        string other = PlayIn(laptop, energy: 200)!.Copy;
        Assert.Null(PlayIn(laptop, energy: 100));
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
        string laptop = Path.Combine(Folder, "laptop"), desk = Path.Combine(Folder, "desk");
        Assert.Null(PlayIn(laptop, energy: 600));
        CopyOver(laptop, desk);
        Assert.Null(PlayIn(laptop, energy: 400));
        File.Copy(Path.Combine(laptop, "players.db"), Path.Combine(desk, "players.db"), overwrite: true);
        PlayIn(desk, energy: 300);
        CopyOver(Path.Combine(laptop, "copies"), Path.Combine(desk, "copies"));
        Assert.Null(PlayIn(desk, energy: 200));
    }

    /// <summary>Removes all copies, and puts a file in the place of their folder, so that no other can be made.</summary>
    private void BlockCopies()
    {
        Directory.Delete(Path.Combine(Folder, "copies"), recursive: true);
        File.WriteAllText(Path.Combine(Folder, "copies"), "in the way");
    }

    /// <summary>
    /// Plays in this folder on this day, and leaves a copy. Returns what the game had to tell about its save when it started.
    /// </summary>
    private SaveRepair? PlayIn(string folder, int energy, int day = 0)
    {
        using var player = Open(folder);
        player.Clock.Now += TimeSpan.FromDays(day);
        player.Act(turn => turn.Player.Wallet.Energy = energy);
        player.Api.Keeper.KeepCopy();
        return player.Api.SaveRepair;
    }

    private void WriteOver(byte[] content)
    {
        string other = Path.GetTempFileName();
        File.WriteAllBytes(other, content);
        Copy(other, Save);
        File.Delete(other);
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
}
