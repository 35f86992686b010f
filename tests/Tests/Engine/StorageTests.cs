using System.Runtime.Versioning;
using Bistro.Engine;

namespace Bistro.Tests.Engine;

public sealed class StorageTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("bistro-storage-").FullName;

    private string PreferencesPath => Path.Combine(folder, "preferences.json");

    [Fact]
    public void ValuesComeBackInTheNextRunAndMissingOnesReadAsTheDefault()
    {
        using (var game = Start())
        {
            var preferences = game.Preferences;
            preferences.Set("int", 7);
            preferences.Set("long", long.MaxValue);
            preferences.Set("float", 0.1f);
            preferences.Set("text", "Zażółć \"\n");
            preferences.Set("off", false);
            preferences.Set("gone", 1);
            preferences.Delete("gone");
        }

        using var next = Start();
        var kept = next.Preferences;
        Assert.Equal((7, long.MaxValue, 0.1f, "Zażółć \"\n"),
            (kept.Get("int", 0), kept.Get("long", 0L), kept.Get("float", 0f), kept.Get("text", "")));
        Assert.Equal((false, 0, true), (kept.Get("off", true), kept.Get("off", 5), kept.Get("missing", true)));
        Assert.Equal((0, 3), (kept.Get("text", 0), kept.Get("long", 3)));
        Assert.False(kept.Has("gone"));
        kept.DeleteAll();
        Assert.False(kept.Has("int"));
    }

    [Fact]
    public void AProtectedValueChangedByOtherMeansReadsAsTheDefault()
    {
        using (var game = Start())
        {
            game.Preferences.SetProtected("level", 5);
            game.Preferences.SetProtected("flag", true);
            Assert.Equal(5, game.Preferences.GetProtected("level", 0));
        }
        File.WriteAllText(PreferencesPath, File.ReadAllText(PreferencesPath).Replace("\"5\"", "\"99\""));

        using var next = Start();
        Assert.Equal((0, true), (next.Preferences.GetProtected("level", 0), next.Preferences.GetProtected("flag", false)));
    }

    [Fact]
    public void ADamagedFileFallsBackToTheOneBefore()
    {
        for (int run = 1; run <= 2; run++)
        {
            using var game = Start();
            game.Preferences.Set("run", run);
        }
        File.WriteAllText(PreferencesPath, "{\"run\": \"2");

        using (var game = Start())
        {
            Assert.Equal(1, game.Preferences.Get("run", 0));
            game.Preferences.Set("other", 1);
        }
        File.Delete(PreferencesPath);
        using var last = Start();
        Assert.Equal(1, last.Preferences.Get("run", 0));
    }

    [Fact]
    public void TwoProgramsKeepEachOthersValuesAndShareTheirSecrets()
    {
        using (var first = Start())
        using (var second = Start())
        {
            first.Preferences.Set("first", 1);
            second.Preferences.Set("second", 2);
            Assert.Equal(first.Secrets.GetOrCreate("guest", () => "a"), second.Secrets.GetOrCreate("guest", () => "b"));
        }

        using var next = Start();
        Assert.Equal((1, 2), (next.Preferences.Get("first", 0), next.Preferences.Get("second", 0)));
        if (!OperatingSystem.IsWindows())
            Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(Path.Combine(folder, "secrets.json")));
    }

    /// <summary>
    /// Each change of the preferences must reach the disk while the game is running, so that a crash loses hardly anything.
    /// </summary>
    [Fact]
    public void EachChangeIsWrittenWhileTheGameRuns()
    {
        using var game = Start();
        foreach (string key in new[] { "first", "second" })
        {
            game.Preferences.Set(key, 1);
            Assert.True(SpinWait.SpinUntil(() => File.Exists(PreferencesPath) && Read(PreferencesPath).Contains(key), 30_000));
        }
    }

    [Fact]
    public void ChangesThatCouldNotBeWrittenAreWrittenLater()
    {
        var obstacle = Directory.CreateDirectory(PreferencesPath + ".new");
        using var game = Start();
        game.Preferences.Set("first", 1);
        game.Preferences.Save();
        Thread.Sleep(200);
        obstacle.Delete();
        game.Preferences.Set("second", 2);

        // Waits until the file has the second change, too. A busy machine may write the first one so late that it no longer fails.
        Assert.True(SpinWait.SpinUntil(() => File.Exists(PreferencesPath) && Read(PreferencesPath).Contains("second"), 30_000));
        using var next = Start();
        Assert.Equal((1, 2), (next.Preferences.Get("first", 0), next.Preferences.Get("second", 0)));
    }

    /// <summary>
    /// The disk is full while the game writes a file and its secrets. Everything must still be written as soon as there is room. One of the
    /// secrets is how a friend's server recognises the player, and it is made only once.
    /// </summary>
    [Fact]
    public void WhatAFullDiskDidNotTakeIsThereWhenItHasRoom()
    {
        string note = Path.Combine(folder, "note"), secrets = Path.Combine(folder, "secrets.json");
        using (var game = Start())
        {
            DirectoryInfo[] obstacles = [Directory.CreateDirectory(note), Directory.CreateDirectory(secrets + ".new")];
            game.Files.Write(note, [1]);
            string id = game.Secrets.GetOrCreate("guest", () => "me");
            game.Secrets.Set("token", "first");
            game.Secrets.Set("other", "kept");
            Assert.Equal((1, "me"), (game.Files.Read(note)!.Single(), id));
            Array.ForEach(obstacles, static obstacle => obstacle.Delete());
            game.Secrets.Set("token", "second");
            Assert.Equal([1], File.ReadAllBytes(note));
        }
        using var next = Start();
        Assert.Equal(("me", "second", "kept"), (next.Secrets.Get("guest"), next.Secrets.Get("token"), next.Secrets.Get("other")));
    }

    /// <summary>
    /// Two files can't be read, because the disk is bad or another program holds them. The game must keep them under another name before it
    /// writes new ones, and go on with an older copy if there is one.
    /// </summary>
    [UnixFact]
    public void AFileThatCannotBeReadIsNotWrittenOverAndItsOlderCopyCounts()
    {
        string note = Path.Combine(folder, "note"), secrets = Path.Combine(folder, "secrets.json");
        File.WriteAllText(note, "old");
        using (var game = Start())
            foreach (string token in new[] { "first", "second" }) game.Secrets.Set("token", token);
        using (new FileStream(note, FileMode.Open, FileAccess.ReadWrite, FileShare.None))
        using (new FileStream(secrets, FileMode.Open, FileAccess.ReadWrite, FileShare.None))
        using (var game = Start())
        {
            Assert.Equal("first", game.Secrets.Get("token"));
            Assert.Throws<IOException>(() => game.Files.Read(note));
            game.Files.Write(note, [1]);
            game.Secrets.Set("other", "new");
        }
        Assert.Equal("old", File.ReadAllText(note + ".damaged"));
        Assert.Contains("second", File.ReadAllText(secrets + ".damaged"));
        using var next = Start();
        Assert.Equal(("first", "new"), (next.Secrets.Get("token"), next.Secrets.Get("other")));
    }

    /// <summary>
    /// Gives everybody the right to read the files with the player's secrets, as a restored backup may do. After the next start, only the
    /// user himself may read them.
    /// </summary>
    [UnixFact]
    [UnsupportedOSPlatform("windows")]
    public void OnlyTheUserCanReadTheSecrets()
    {
        using (var game = Start())
            foreach (string token in new[] { "first", "second" }) game.Secrets.Set("token", token);
        string[] files = [Path.Combine(folder, "secrets.json"), Path.Combine(folder, "secrets.json.previous")];
        foreach (string file in files) File.SetUnixFileMode(file, (UnixFileMode)0b110_110_110);
        Start().Dispose();
        foreach (string file in files) Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(file));
    }

    [Fact]
    public void AFileThatCouldNotBeWrittenLeavesNothingBehind()
    {
        string path = Directory.CreateDirectory(Path.Combine(folder, "picture")).FullName;
        Assert.ThrowsAny<Exception>(() => WholeFile.Write(path, [1, 2, 3]));
        Assert.Empty(Directory.GetFiles(folder));
    }

    [Fact]
    public void NobodyWaitsForASlowDisk_AndWhatTheGameKeepsIsThereWhenItHasEnded()
    {
        string path = Path.Combine(folder, "note"), old = Path.Combine(folder, "old");
        File.WriteAllText(old, "");
        using (var disk = new ManualResetEventSlim())
        using (var game = Start())
        {
            game.WorksInBackground = true;
            game.Files.Add("disk", () => disk.Wait(TimeSpan.FromMinutes(1)));
            game.Files.Write(path, [1]);
            game.Files.Write(path, [2]);
            game.Files.Delete(old);
            game.Secrets.Set("token", "new");
            Assert.Equal((2, null, "new"), (game.Files.Read(path)!.Single(), game.Files.Read(old), game.Secrets.Get("token")));
            Assert.Equal((false, true), (File.Exists(path), File.Exists(old)));
            disk.Set();
        }
        using var next = Start();
        Assert.Equal((2, null, "new"), (next.Files.Read(path)!.Single(), next.Files.Read(old), next.Secrets.Get("token")));
    }

    [WindowsFact]
    public void AVirusScannerThatHoldsEachNewFileCostsNothing()
    {
        string path = Path.Combine(folder, "note"), old = Path.Combine(folder, "old");
        using (new VirusScanner(folder))
        using (var game = Start())
        {
            game.Files.Write(old, [1]);
            game.Files.Delete(old);
            for (byte i = 1; i <= 3; i++)
            {
                game.Files.Write(path, [i]);
                game.Secrets.Set("token", $"{i}");
            }
        }
        using var next = Start();
        Assert.Equal((3, null, "3"), (next.Files.Read(path)!.Single(), next.Files.Read(old), next.Secrets.Get("token")));
    }

    public void Dispose() => Directory.Delete(folder, recursive: true);

    private GameHost Start() => new(new HostOptions { DataFolder = folder, ContentFolder = folder });

    private static string Read(string file)
    {
        using var reader = new StreamReader(File.Open(file, FileMode.Open, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete));
        return reader.ReadToEnd();
    }
}
