using System.Net;
using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Wire;

namespace Bistro.Game.Framework;

/// <summary>
/// The pictures and sounds that don't come with the program: downloaded from the content service, kept on this device. Only files in the
/// service's index can be asked for, so that no text from elsewhere becomes a path.
/// </summary>
public sealed class ContentStore : Asset
{
    /// <summary>The folder whose subfolders are labels: all files below "bundles/ShellGame/" have the label "ShellGame".</summary>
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
    /// The full path of the file, which can be a picture's source. Empty if the file isn't on this device. The extension may be left out.
    /// </summary>
    public string Find(string address) => cache.FileAt(address) is { } file ? cache.Find(file) ?? "" : "";

    /// <summary>
    /// Downloads the picture or file, unless it came with the program. Then calls "loaded" in a later frame with its source, which is empty
    /// if the download has failed.
    /// </summary>
    public ContentDownload LoadAssetAsync(string address, Action<string>? loaded = null)
    {
        // The address may contain texts of the server, so it must not lead out of the program's pictures.
        bool isShipped = !address.Contains("..") && !Path.IsPathRooted(address) && Game.Pictures.Has(address);
        var download = isShipped ? new ContentDownload() : Download(address, mustBeListed: true);
        if (isShipped) Game.Post(() => download.End(""));
        download.Then(() => loaded?.Invoke(isShipped ? address : Find(address)));
        return download;
    }

    /// <summary>How many bytes of this content still have to be downloaded, as the last known index says.</summary>
    public long GetDownloadSize(string labelOrAddress) => Missing(labelOrAddress).Sum(file => file.Size);

    /// <summary>Deletes this content from the device. It is downloaded again when it is next needed.</summary>
    public void Remove(string labelOrAddress)
    {
        foreach (var file in cache.FilesOf(labelOrAddress)) cache.Remove(file);
    }

    /// <summary>
    /// Downloads all files with this label, or the one file with this address, unless they are here already. While it runs, further calls
    /// return the same download. It fails for an unknown address, but not for an unknown label.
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
        // Files that are here already are first read and checked, which takes too long for one frame.
        if (Game.WorksInBackground) Task.Run(() => Run(download, labelOrAddress, mustBeListed, index));
        else _ = Run(download, labelOrAddress, mustBeListed, index);
        return download;
    }

    /// <summary>Runs one download to its end, and reports success or failure on the game's thread.</summary>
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
            // The files on the server may have changed, so the next download asks for a new index.
            indexUpdate = null;
            StartAnalytics.AddressableOperationFailed(error);
        }
        download.End(error);
    }

    /// <summary>Waits for the new index. If it can't be had, the old one is used, provided that it lists what is asked for.</summary>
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

    /// <summary>Downloads one file from the content service. If the connection breaks, it tries up to three times.</summary>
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
