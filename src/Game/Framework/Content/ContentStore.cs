using System.Net;
using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Wire;

namespace Bistro.Game.Framework;

/// <summary>
/// The pictures and sounds that don't come with the program: fetched from the content service, kept on this device.
/// Only what the service's index lists can be asked for, so that no text from elsewhere becomes a path.
/// </summary>
public sealed class ContentStore : Asset
{
    /// <summary>What lies below "bundles/ShellGame/" has the label "ShellGame".</summary>
    public const string Bundles = "bundles/";

    private const long LongestIndex = 4 << 20;
    private const int MostTries = 3;

    public ServerConnection ServerConnection = null!;
    public StartAnalytics StartAnalytics = null!;

    private readonly SemaphoreSlim connections = new(6);
    private readonly Dictionary<string, ContentDownload> running = [];
    private ContentCache cache = null!;
    private Task? indexUpdate;

    /// <summary>
    /// The full path of the file, ready to be a picture's source; empty when it isn't on this device. The ending may be left out.
    /// </summary>
    public string Find(string address) => cache.FileAt(address) is { } file ? cache.Find(file) ?? "" : "";

    /// <summary>
    /// Calls back in a later frame with the source of that picture or file, which is fetched first unless it comes with the program.
    /// The source is empty when it can't be had.
    /// </summary>
    public ContentDownload LoadAssetAsync(string address, Action<string>? loaded = null)
    {
        // An address may be made of the server's texts: it never leads out of the program's pictures.
        bool isShipped = !address.Contains("..") && !Path.IsPathRooted(address) && Game.Pictures.Has(address);
        var download = isShipped ? new ContentDownload() : Download(address, mustBeListed: true);
        if (isShipped) Game.Post(() => download.End(""));
        download.Then(() => loaded?.Invoke(isShipped ? address : Find(address)));
        return download;
    }

    /// <summary>The bytes that are still to be fetched, as far as the last index knows.</summary>
    public long GetDownloadSize(string labelOrAddress) => Missing(labelOrAddress).Sum(file => file.Size);

    /// <summary>Takes that content off this device. It is fetched again when it is next needed.</summary>
    public void Remove(string labelOrAddress)
    {
        foreach (var file in cache.FilesOf(labelOrAddress)) cache.Remove(file);
    }

    /// <summary>
    /// Fetches everything under that label, or the one file of that address, unless it is here already.
    /// Who asks for what is on its way gets the same download. A label may be empty, but an address has to be listed.
    /// </summary>
    public ContentDownload Download(string labelOrAddress) => Download(labelOrAddress, mustBeListed: labelOrAddress.Contains('/'));

    protected override void OnLoaded()
    {
        cache = new ContentCache(Path.Combine(Game.Options.DataFolder, "content"), Game.Options.ContentFolder);
        Game.FindDownload = Find;
    }

    private ContentDownload Download(string labelOrAddress, bool mustBeListed)
    {
        if (running.TryGetValue(labelOrAddress, out var download)) return download;
        var index = indexUpdate ??= UpdateIndex();
        running[labelOrAddress] = download = new ContentDownload();
        // Files that are here already are read and checked first, which a frame would notice.
        if (Game.WorksInBackground) Task.Run(() => Run(download, labelOrAddress, mustBeListed, index));
        else _ = Run(download, labelOrAddress, mustBeListed, index);
        return download;
    }

    /// <summary>Every download ends, well or not, and says so on the game's thread.</summary>
    private async Task Run(ContentDownload download, string labelOrAddress, bool mustBeListed, Task index)
    {
        string error = "";
        try
        {
            await WaitFor(index, labelOrAddress).ConfigureAwait(false);
            if (mustBeListed && cache.FileAt(labelOrAddress) == null) throw new FileNotFoundException($"There is no {labelOrAddress}");
            var missing = Missing(labelOrAddress).ToList();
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
            StartAnalytics.AddressableOperationFailed(error);
        }
        download.End(error);
    }

    /// <summary>Without a new index, the one kept from last time will do for what it lists.</summary>
    private async Task WaitFor(Task index, string labelOrAddress)
    {
        try { await index.ConfigureAwait(false); }
        catch (Exception exception) when (cache.FilesOf(labelOrAddress).Any())
        {
            Log.Write($"The kept index serves for {labelOrAddress}: {exception.Message}", "Content");
        }
    }

    private IEnumerable<ContentFile> Missing(string labelOrAddress) => cache.FilesOf(labelOrAddress).Where(file => cache.Find(file) == null);

    private async Task UpdateIndex() =>
        cache.SetIndex(await Get(ContentCache.IndexName, LongestIndex, static _ => { }).ConfigureAwait(false));

    private async Task Fetch(ContentFile file, ContentDownload download)
    {
        await connections.WaitAsync().ConfigureAwait(false);
        try
        {
            cache.Keep(file, await Get(file.Address, file.Size, download.Add).ConfigureAwait(false));
        }
        finally
        {
            connections.Release();
        }
    }

    /// <summary>A single lost answer isn't worth a word. When the line is broken, the next ones get lost as well.</summary>
    private async Task<byte[]> Get(string address, long longest, Action<int> received)
    {
        string path = string.Join('/', address.Split('/').Select(Uri.EscapeDataString));
        for (int tries = 1; ; tries++)
        {
            int length = 0;
            try
            {
                var question = new HttpRequestMessage(HttpMethod.Get, $"{ServerConnection.Settings.ApiBaseUrl}/content/{path}");
                var (status, content) = await ServerConnection.Fetch(question, longest, part =>
                {
                    length += part;
                    received(part);
                }).ConfigureAwait(false);
                return status == HttpStatusCode.OK ? content.ToArray() : throw new InvalidDataException($"{address} can't be had: {status}");
            }
            catch (Exception loss) when (loss is HttpRequestException or IOException && tries < MostTries)
            {
                received(-length);
            }
        }
    }
}
