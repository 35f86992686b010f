using System.Security.Cryptography;
using System.Text;
using Bistro.Engine;
using Bistro.Game.Analytics;
using Bistro.Game.Connection;
using Bistro.Wire;

namespace Bistro.Game.Framework;

/// The pictures and sounds that don't come with the program: fetched from the content service, kept on this device.
/// Only what the service's index lists can be asked for, so that no text from elsewhere becomes a path.
public sealed class ContentStore : Asset
{
    private const string IndexName = "index.json";
    private const long LongestIndex = 4 << 20;
    private static readonly TimeSpan LongestSilence = TimeSpan.FromSeconds(20);

    public ServerConnection ServerConnection = null!;
    public AnalyticsManager AnalyticsManager = null!;

    private readonly SemaphoreSlim connections = new(6);
    private readonly Dictionary<string, ContentDownload> running = [];
    private string folder = "";
    private Task? indexUpdate;
    private volatile List<ContentFile> files = [];

    /// The full path of the file, ready to be a picture's source; empty when it isn't on this device.
    public string Find(string address) =>
        files.Find(file => file.Address == address) is { } file && IsHere(file) ? PathOf(file) : "";

    /// Fetches everything under that label, or the one file of that address, unless it is here already.
    /// Who asks for what is on its way gets the same download.
    public ContentDownload Download(string labelOrAddress)
    {
        if (running.TryGetValue(labelOrAddress, out var download)) return download;
        indexUpdate ??= UpdateIndex();
        running[labelOrAddress] = download = new ContentDownload();
        _ = Run(download, labelOrAddress, indexUpdate);
        return download;
    }

    protected override void OnLoaded()
    {
        folder = Path.Combine(Game.Options.DataFolder, "content");
        string index = Path.Combine(folder, IndexName);
        try
        {
            if (File.Exists(index)) files = WireJson.Read<ContentIndex>(File.ReadAllText(index)).Files;
        }
        catch (Exception exception)
        {
            Log.Error(exception, "Content");
        }
    }

    /// Every download ends, well or not, and says so on the game's thread.
    private async Task Run(ContentDownload download, string labelOrAddress, Task index)
    {
        bool IsWanted(ContentFile file) => file.Label == labelOrAddress || file.Address == labelOrAddress;
        string error = "";
        try
        {
            await WaitFor(index, IsWanted).ConfigureAwait(false);
            var missing = files.Where(file => IsWanted(file) && !IsHere(file)).ToList();
            download.Begin(missing.Sum(file => file.Size));
            await Task.WhenAll(missing.Select(file => Fetch(file, download))).ConfigureAwait(false);
        }
        catch (Exception exception)
        {
            Log.Error(exception, "Content");
            error = exception.Message;
        }
        Game.Post(() =>
        {
            running.Remove(labelOrAddress);
            End(download, error);
        });
    }

    private void End(ContentDownload download, string error)
    {
        if (error != "")
        {
            // The next download asks for a new index: files may have changed since.
            indexUpdate = null;
            AnalyticsManager.Send("addressable_fail", ("reason", error));
        }
        download.End(error);
    }

    /// Without a new index, the one kept from last time will do for what it lists.
    private async Task WaitFor(Task index, Predicate<ContentFile> isWanted)
    {
        try { await index.ConfigureAwait(false); }
        catch (Exception) when (files.Exists(isWanted)) { }
    }

    private async Task UpdateIndex()
    {
        byte[] json = await Get(IndexName, LongestIndex, static _ => { }).ConfigureAwait(false);
        files = WireJson.Read<ContentIndex>(Encoding.UTF8.GetString(json)).Files;
        WholeFile.Write(Path.Combine(folder, IndexName), json);
        RemoveUnlisted();
    }

    private async Task Fetch(ContentFile file, ContentDownload download)
    {
        await connections.WaitAsync().ConfigureAwait(false);
        try
        {
            byte[] content = await Get(file.Address, file.Size, download.Add).ConfigureAwait(false);
            if (Convert.ToHexString(SHA256.HashData(content), 0, file.Hash.Length / 2) != file.Hash)
                throw new InvalidDataException($"{file.Address} came damaged");
            WholeFile.Write(PathOf(file), content);
        }
        finally
        {
            connections.Release();
        }
    }

    private async Task<byte[]> Get(string address, long longest, Action<int> received)
    {
        string path = string.Join('/', address.Split('/').Select(Uri.EscapeDataString));
        using var silence = new CancellationTokenSource(LongestSilence);
        using var response = await ServerConnection.Server
            .GetAsync($"{ServerConnection.Settings.ApiBaseUrl}/content/{path}", HttpCompletionOption.ResponseHeadersRead, silence.Token)
            .ConfigureAwait(false);
        response.EnsureSuccessStatusCode();
        using var stream = await response.Content.ReadAsStreamAsync(silence.Token).ConfigureAwait(false);
        var content = new MemoryStream();
        byte[] part = new byte[32 << 10];
        while (await stream.ReadAsync(part, silence.Token).ConfigureAwait(false) is > 0 and var length)
        {
            content.Write(part, 0, length);
            if (content.Length > longest) throw new InvalidDataException($"{address} is longer than it should be");
            received(length);
            silence.CancelAfter(LongestSilence);
        }
        return content.ToArray();
    }

    private void RemoveUnlisted()
    {
        var listed = files.Select(PathOf).Append(Path.Combine(folder, IndexName)).ToHashSet();
        // A young one may be on its way in from another window of the game.
        foreach (var file in new DirectoryInfo(folder).EnumerateFiles())
            if (!listed.Contains(file.FullName) && file.LastWriteTimeUtc < DateTime.UtcNow.AddHours(-1)) file.Delete();
    }

    private bool IsHere(ContentFile file) => new FileInfo(PathOf(file)) is { Exists: true } info && info.Length == file.Size;

    /// A name of our own making; the ending says what kind of file it is.
    private string PathOf(ContentFile file)
    {
        string name = Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes($"{file.Address}\n{file.Hash}")), 0, 16);
        string ending = Path.GetExtension(file.Address);
        return Path.Combine(folder, ending.Skip(1).All(char.IsAsciiLetterOrDigit) ? name + ending : name);
    }
}
