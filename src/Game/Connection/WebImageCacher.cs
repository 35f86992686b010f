using System.Security.Cryptography;
using System.Text;
using Bistro.Engine;
using SkiaSharp;

namespace Bistro.Game.Connection;

/// Brings pictures from the web, such as players' photographs, to this device and keeps them there.
public sealed class WebImageCacher : Asset
{
    private const int LargestSide = 4096;
    private static readonly TimeSpan LongestDownload = TimeSpan.FromSeconds(30);

    public ServerConnection ServerConnection = null!;

    /// Who waits for the pictures on their way: each is fetched once, for all who want it.
    private readonly Dictionary<string, List<Action<string>>> waiting = [];

    private string Folder => Path.Combine(Game.Options.DataFolder, "WebImageCacher");

    /// Calls back with the picture's path on this device, or with the empty text when it can't be had.
    /// Without a file name of its own the picture is kept under its address.
    public void Load(string url, string fileName, Action<string> loaded)
    {
        if (!Uri.TryCreate(url, UriKind.Absolute, out var address))
        {
            Log.Write("The picture's address is not correct", "WebImageCacher");
            loaded("");
            return;
        }
        string path = PathOf(fileName) ?? Path.Combine(Folder, NameOf(address));
        if (IsPicture(path)) loaded(path);
        else if (waiting.TryGetValue(path, out var others)) others.Add(loaded);
        else
        {
            waiting[path] = [loaded];
            _ = Fetch(path, address);
        }
    }

    /// Shows the picture when it has come, and fades it in.
    public void Load(string url, Picture target, WebImageLoad load)
    {
        if (load.LoadingPlaceholder != "") target.Source = load.LoadingPlaceholder;
        Load(url, load.FileName, path =>
        {
            string source = path == "" ? load.ErrorPlaceholder : path;
            if (source != "" && !target.IsDestroyed) Show(target, source, load.FadeTime);
            load.Ended?.Invoke(path != "");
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

    /// Forgets a picture, so that the next one under that name is fetched anew.
    public void ClearCacheWithFileName(string fileName)
    {
        if (PathOf(fileName) is not { } path) return;
        try { File.Delete(path); }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Error(exception, "WebImageCacher");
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
        string result = await Download(path, address).ConfigureAwait(false);
        Game.Post(() =>
        {
            // It may take the place of one that was shown under the same name.
            if (result != "") Game.Pictures.Forget(path);
            waiting.Remove(path, out var callbacks);
            foreach (var loaded in callbacks!) loaded(result);
        });
    }

    private async Task<string> Download(string path, Uri address)
    {
        try
        {
            using var timeout = new CancellationTokenSource(LongestDownload);
            using var response = await ServerConnection.Web.GetAsync(address, timeout.Token).ConfigureAwait(false);
            response.EnsureSuccessStatusCode();
            byte[] picture = await response.Content.ReadAsByteArrayAsync(timeout.Token).ConfigureAwait(false);
            WholeFile.Write(path, picture);
            return IsPicture(path) ? path : throw new InvalidDataException("What came is no picture");
        }
        catch (Exception exception)
        {
            Log.Write($"Error : {exception.Message}", "WebImageCacher");
            return "";
        }
    }

    /// A file that is none, such as an error page, is removed: the next try fetches it again.
    /// So is a small file that would fill the memory once it is drawn.
    private static bool IsPicture(string path)
    {
        if (!File.Exists(path)) return false;
        using (var codec = SKCodec.Create(path))
            if (codec?.Info is { Width: <= LargestSide, Height: <= LargestSide }) return true;
        File.Delete(path);
        return false;
    }

    /// Names come from other players' profiles: only a plain one may become a file.
    private string? PathOf(string fileName) =>
        fileName is "" or "." or ".." || fileName.AsSpan().ContainsAny("/\\:\0") ? null : Path.Combine(Folder, fileName);

    private static string NameOf(Uri address) => Convert.ToHexString(MD5.HashData(Encoding.ASCII.GetBytes(address.AbsoluteUri)));
}

/// How a picture from the web comes onto the screen. Ended learns whether it came.
public sealed record WebImageLoad(
    string FileName = "", float FadeTime = 0.5f, string LoadingPlaceholder = "", string ErrorPlaceholder = "", Action<bool>? Ended = null);
