using System.Security.Cryptography;
using System.Text;
using Bistro.Engine;
using SkiaSharp;

namespace Bistro.Game.Connection;

/// <summary>Downloads pictures from the web, such as players' photographs, and keeps them on this device.</summary>
public sealed class WebImageCacher : Asset
{
    private const int LargestSide = 4096;
    private static readonly TimeSpan LongestDownload = TimeSpan.FromSeconds(30);

    public ServerConnection ServerConnection = null!;

    /// <summary>The callbacks that wait for each picture. A picture is downloaded only once, for all of them.</summary>
    private readonly Dictionary<string, List<Action<Result>>> waiting = [];

    private string Folder => Path.Combine(Game.Options.DataFolder, "WebImageCacher");

    /// <summary>
    /// The folder for pictures that aren't kept. They can be deleted only at the next start, as a picture's file is read when it is drawn.
    /// </summary>
    private string PassingFolder => Path.Combine(Folder, "passing");

    /// <summary>
    /// Calls back with the picture's path on this device, or with an empty text if it can't be had. If fileName is empty, the picture is
    /// saved under its address.
    /// </summary>
    public void Load(string url, string fileName, Action<string> loaded) =>
        Load(url, fileName, isCached: true, result => loaded(result.Path));

    /// <summary>Downloads the picture, shows it on the target and fades it in.</summary>
    public void Load(string url, Picture target, WebImageLoad load)
    {
        if (load.LoadingPlaceholder != "") target.Source = load.LoadingPlaceholder;
        load.Started?.Invoke();
        Load(url, load.FileName, load.IsCached, result =>
        {
            bool hasCome = result.Path != "";
            if (hasCome)
            {
                load.Downloaded?.Invoke();
                load.ProgressChanged?.Invoke(100);
            }
            else load.Failed?.Invoke(result.Error);

            string source = hasCome ? result.Path : load.ErrorPlaceholder;
            if (source != "" && !target.IsDestroyed) Show(target, source, load.FadeTime);
            if (source != "") load.Loaded?.Invoke();
            load.Ended?.Invoke();
        });
    }

    public void ClearCache(string url)
    {
        if (Uri.TryCreate(url, UriKind.Absolute, out var address)) ClearCacheWithFileName(NameOf(address));
    }

    public void ClearAllCachedFiles()
    {
        if (!Directory.Exists(Folder)) return;
        foreach (string path in Directory.GetFiles(Folder)) ClearCacheWithFileName(Path.GetFileName(path));
    }

    /// <summary>Deletes a saved picture, so that it is downloaded again the next time.</summary>
    public void ClearCacheWithFileName(string fileName)
    {
        if (PathOf(fileName) is not { } path) return;
        try { File.Delete(path); }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Error(exception, "WebImageCacher");
        }
    }

    protected override void OnLoaded()
    {
        try { if (Directory.Exists(PassingFolder)) Directory.Delete(PassingFolder, recursive: true); }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Error(exception, "WebImageCacher");
        }
    }

    private void Load(string url, string fileName, bool isCached, Action<Result> loaded)
    {
        if (!Uri.TryCreate(url, UriKind.Absolute, out var address))
        {
            loaded(Failure("Url is not correct"));
            return;
        }
        string path = isCached
            ? PathOf(fileName) ?? Path.Combine(Folder, NameOf(address))
            : Path.Combine(PassingFolder, Guid.NewGuid().ToString("N"));
        if (IsPicture(path)) loaded(new Result(path));
        else if (waiting.TryGetValue(path, out var others)) others.Add(loaded);
        else
        {
            waiting[path] = [loaded];
            _ = Fetch(path, address);
        }
    }

    private static void Show(Picture target, string source, float fadeTime)
    {
        target.Source = source;
        if (fadeTime <= 0) return;
        float alpha = target.Alpha;
        target.Alpha = 0;
        target.FadeTo(alpha, fadeTime).Ease(Ease.Linear);
    }

    private async Task Fetch(string path, Uri address)
    {
        var result = await Download(path, address).ConfigureAwait(false);
        Game.Post(() =>
        {
            // The new picture may replace one that was shown under the same name.
            if (result.Path != "") Game.Pictures.Forget(path);
            waiting.Remove(path, out var callbacks);
            foreach (var loaded in callbacks!) loaded(result);
        });
    }

    private async Task<Result> Download(string path, Uri address)
    {
        try
        {
            using var timeout = new CancellationTokenSource(LongestDownload);
            using var response = await ServerConnection.Web.GetAsync(address, timeout.Token).ConfigureAwait(false);
            response.EnsureSuccessStatusCode();
            byte[] picture = await response.Content.ReadAsByteArrayAsync(timeout.Token).ConfigureAwait(false);
            WholeFile.Write(path, picture);
            return IsPicture(path) ? new Result(path) : throw new InvalidDataException("What came is no picture");
        }
        catch (Exception exception)
        {
            return Failure(exception.Message);
        }
    }

    private static Result Failure(string error)
    {
        Log.Write($"Error : {error}", "WebImageCacher");
        return new Result("", error);
    }

    /// <summary>
    /// Whether the file is a picture of a reasonable size. If it isn't, it is deleted, so that the next try downloads it again.
    /// </summary>
    private static bool IsPicture(string path)
    {
        if (!File.Exists(path)) return false;
        using (var codec = SKCodec.Create(path))
            if (codec?.Info is { Width: <= LargestSide, Height: <= LargestSide }) return true;
        File.Delete(path);
        return false;
    }

    /// <summary>The path for a saved picture. Null if its name, which another player may have chosen, isn't a plain file name.</summary>
    private string? PathOf(string fileName) =>
        fileName is "" or "." or ".." || fileName.AsSpan().ContainsAny("/\\:\0") ? null : Path.Combine(Folder, fileName);

    private static string NameOf(Uri address) => Convert.ToHexString(MD5.HashData(Encoding.ASCII.GetBytes(address.AbsoluteUri)));

    /// <summary>The end of a download. The path is empty after an error.</summary>
    private readonly record struct Result(string Path, string Error = "");
}

/// <summary>How a picture from the web is shown, and what is called meanwhile.</summary>
public sealed class WebImageLoad
{
    public string FileName { get; init; } = "";
    public float FadeTime { get; init; } = 0.5f;

    /// <summary>Whether the picture is kept on this device. If not, it is downloaded again the next time.</summary>
    public bool IsCached { get; init; } = true;

    public string LoadingPlaceholder { get; init; } = "";
    public string ErrorPlaceholder { get; init; } = "";

    public Action? Started { get; init; }
    public Action? Downloaded { get; init; }

    /// <summary>Called with the progress in percent. Pictures are small, so it is only called with 100.</summary>
    public Action<int>? ProgressChanged { get; init; }

    /// <summary>Called when the picture, or the placeholder for an error, is shown.</summary>
    public Action? Loaded { get; init; }

    public Action<string>? Failed { get; init; }
    public Action? Ended { get; init; }
}
