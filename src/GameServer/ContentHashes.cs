using System.Collections.Concurrent;
using System.Security.Cryptography;

namespace Bistro.GameServer;

/// <summary>
/// The hashes of the content files. They are saved, and a file is only read again if it has changed, because reading all files at each
/// start would take too long on a hard disk.
/// </summary>
internal sealed class ContentHashes
{
    private const int HashBytes = 8;
    private const char Divider = '\t';

    private static readonly ConcurrentDictionary<State, string> Known = new();

    private readonly string? notes;
    private readonly HashSet<State> asked = [];
    private bool isAnyNew;

    /// <summary>Reads the hashes that an earlier start has saved in "notes", if this file exists.</summary>
    public ContentHashes(string? notes)
    {
        this.notes = notes;
        if (!File.Exists(notes)) return;
        try
        {
            foreach (string line in File.ReadLines(notes)) Take(line);
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            // The content files are read instead.
        }
    }

    public string Of(FileInfo file)
    {
        var state = new State(file.FullName, file.Length, file.LastWriteTimeUtc.Ticks);
        asked.Add(state);
        return Known.GetOrAdd(state, Read);
    }

    /// <summary>Saves the hashes of all files that were asked for, for the next start.</summary>
    public void Keep()
    {
        if (notes == null || !isAnyNew) return;
        try
        {
            File.WriteAllLines(notes, asked.Select(state => string.Join(Divider, Known[state], state.Length, state.Written, state.Path)));
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            // The next start takes longer.
        }
    }

    private string Read(State state)
    {
        isAnyNew = true;
        return Convert.ToHexString(SHA256.HashData(File.ReadAllBytes(state.Path)), 0, HashBytes);
    }

    /// <summary>Reads one line of the saved hashes. The path comes last in it, so that an incomplete line doesn't fit any file.</summary>
    private static void Take(string line)
    {
        if (line.Split(Divider, 4) is [{ Length: 2 * HashBytes } hash, var length, var written, var path]
            && long.TryParse(length, out long bytes) && long.TryParse(written, out long ticks))
        {
            Known[new(path, bytes, ticks)] = hash;
        }
    }

    private readonly record struct State(string Path, long Length, long Written);
}
