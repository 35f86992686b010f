using System.Collections.Concurrent;
using System.Security.Cryptography;
using System.Text;
using Bistro.Engine;
using Bistro.Wire;

namespace Bistro.Game.Framework;

/// <summary>
/// Finds the game's content on this device: among the downloaded files, or among those that came with the program. Its index lists every
/// file with its hash. Several threads may use it.
/// </summary>
internal sealed class ContentCache
{
    public const string IndexName = "index.json";

    private readonly string folder, shippedFolder;

    /// <summary>The downloaded files that were found undamaged, each with the time at which it was last written.</summary>
    private readonly ConcurrentDictionary<string, DateTime> verified = new();

    /// <summary>The hashes of the files that came with the program, by path. They don't change while it runs.</summary>
    private readonly ConcurrentDictionary<string, string> shippedHashes = new();

    private volatile Listing listing = new([]);

    public ContentCache(string folder, string shippedFolder)
    {
        (this.folder, this.shippedFolder) = (folder, shippedFolder);
        try
        {
            if (File.Exists(IndexPath)) listing = Read(File.ReadAllBytes(IndexPath));
        }
        catch (Exception exception)
        {
            Log.Error(exception, "Content");
        }
    }

    private string IndexPath => Path.Combine(folder, IndexName);

    /// <summary>The file with this address, or null. The file's extension may be left out.</summary>
    public ContentFile? FileAt(string address) => listing.ByAddress.GetValueOrDefault(address);

    /// <summary>The one file with this address, or all files with this label.</summary>
    public IEnumerable<ContentFile> FilesOf(string labelOrAddress) =>
        FileAt(labelOrAddress) is { } file ? [file] : listing.ByLabel[labelOrAddress];

    /// <summary>Replaces the index and deletes files that are no longer needed. Throws for a damaged index and keeps the old one.</summary>
    public void SetIndex(byte[] json)
    {
        listing = Read(json);
        WholeFile.Write(IndexPath, json, isReplaceable: true);
        RemoveUnneeded();
    }

    /// <summary>The path of the file on this device, or null if it must be downloaded.</summary>
    public string? Find(ContentFile file) => FindShipped(file) ?? (IsDownloaded(file) ? PathOf(file) : null);

    public void Keep(ContentFile file, byte[] content)
    {
        if (!Matches(file, content)) throw new InvalidDataException($"{file.Address} came damaged");
        WholeFile.Write(PathOf(file), content, isReplaceable: true);
    }

    /// <summary>Deletes the downloaded file. Files that came with the program stay.</summary>
    public void Remove(ContentFile file)
    {
        try { File.Delete(PathOf(file)); }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Error(exception, "Content");
        }
    }

    /// <summary>The path of a downloaded file. Its name is a hash, so that no text of the server becomes a path.</summary>
    private string PathOf(ContentFile file)
    {
        string name = Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes($"{file.Address}\n{file.Hash}")), 0, 16);
        string ending = Path.GetExtension(file.Address);
        return Path.Combine(folder, ending.Skip(1).All(char.IsAsciiLetterOrDigit) ? name + ending : name);
    }

    /// <summary>
    /// The path of a file that came with the program and has the same content, at this address or another one. Null if there is none.
    /// </summary>
    private string? FindShipped(ContentFile file)
    {
        if (ShippedPath(file) is { } path) return path;
        foreach (var twin in listing.ByHash[file.Hash])
            if (ShippedPath(twin) is { } other) return other;
        return null;
    }

    /// <summary>The path of this address in the program's own content folder, or null if the file there is missing or differs.</summary>
    private string? ShippedPath(ContentFile file)
    {
        string path = Path.Combine(shippedFolder, file.Address);
        if (file.Address.Contains("..") || Path.IsPathRooted(file.Address)) return null;
        try
        {
            if (!shippedHashes.TryGetValue(path, out string? hash))
            {
                if (!File.Exists(path) || new FileInfo(path).Length != file.Size) return null;
                hash = shippedHashes[path] = HashOf(File.ReadAllBytes(path));
            }
            return IsHash(file, hash) ? path : null;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }

    /// <summary>Whether the file was downloaded and is undamaged. It is read only once, and again if it has been written since.</summary>
    private bool IsDownloaded(ContentFile file)
    {
        var info = new FileInfo(PathOf(file));
        if (!info.Exists || info.Length != file.Size) return false;
        if (verified.TryGetValue(info.FullName, out var written) && written == info.LastWriteTimeUtc) return true;
        try
        {
            if (!Matches(file, File.ReadAllBytes(info.FullName))) return false;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            return false;
        }
        verified[info.FullName] = info.LastWriteTimeUtc;
        return true;
    }

    private static bool Matches(ContentFile file, byte[] content) => IsHash(file, HashOf(content));

    private static bool IsHash(ContentFile file, string hash) => hash.StartsWith(file.Hash, StringComparison.OrdinalIgnoreCase);

    private static string HashOf(byte[] content) => Convert.ToHexString(SHA256.HashData(content));

    private static Listing Read(byte[] json)
    {
        var files = WireJson.ReadAnswer<ContentIndex>(Encoding.UTF8.GetString(json)).Files;
        if (files == null || files.Exists(file => file is not { Address: not null, Label: not null, Hash.Length: > 0 }))
            throw new InvalidDataException("The content index is damaged");
        return new Listing(files);
    }

    /// <summary>Deletes downloaded files that the index no longer lists, or that also came with the program.</summary>
    private void RemoveUnneeded()
    {
        // Newer files are kept: another window of the game may be downloading them just now.
        var old = new DirectoryInfo(folder).GetFiles().Where(file => file.LastWriteTimeUtc < DateTime.UtcNow.AddHours(-1)).ToArray();
        if (old.Length == 0) return;
        var listed = listing.ByAddress.Values.Distinct().ToDictionary(PathOf);
        foreach (var file in old)
            if (!listed.TryGetValue(file.FullName, out var known) || FindShipped(known) != null) file.Delete();
    }

    private sealed class Listing
    {
        public Listing(List<ContentFile> files)
        {
            foreach (var file in files) ByAddress[file.Address] = file;
            // A skeleton and its drawing have the same name. Without an extension, the drawing is meant.
            foreach (var file in files.Where(file => !file.Address.EndsWith(".skeleton", StringComparison.Ordinal)))
                ByAddress.TryAdd(Path.ChangeExtension(file.Address, null), file);
            ByHash = files.ToLookup(file => file.Hash);
            ByLabel =
                files.SelectMany(file => LabelsOf(file).Select(label => (label, file))).ToLookup(pair => pair.label, pair => pair.file);
        }

        public Dictionary<string, ContentFile> ByAddress { get; } = [];
        public ILookup<string, ContentFile> ByLabel { get; }
        public ILookup<string, ContentFile> ByHash { get; }

        /// <summary>
        /// The labels under which the file can be downloaded: the names of its folders. So the pictures of a single card deck can be
        /// downloaded.
        /// </summary>
        private static IEnumerable<string> LabelsOf(ContentFile file) =>
            file.Address.StartsWith(ContentStore.Bundles, StringComparison.Ordinal)
                ? file.Address.Split('/')[1..^1].Append(file.Label).Distinct()
                : [file.Label];
    }
}
