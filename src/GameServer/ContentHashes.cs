using System.Collections.Concurrent;
using System.Security.Cryptography;

namespace Bistro.GameServer;

/// <summary>
/// What the content files hold, as hashes. A file is read when it is new or has been written since, not at every start: a hard disk takes
/// longer to find all of them than the game takes for everything else.
/// </summary>
internal sealed class ContentHashes
{
    private const int HashBytes = 8;
    private const char Divider = '\t';

    private static readonly ConcurrentDictionary<State, string> Known = new();

    private readonly string? notes;
    private readonly HashSet<State> asked = [];
    private bool isAnyNew;

    /// <summary>Goes by what an earlier start has noted in that file, if it has one.</summary>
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
            // Then the content files are read instead.
        }
    }

    public string Of(FileInfo file)
    {
        var state = new State(file.FullName, file.Length, file.LastWriteTimeUtc.Ticks);
        asked.Add(state);
        return Known.GetOrAdd(state, Read);
    }

    /// <summary>Notes all that was asked for, for the next start.</summary>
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

    /// <summary>The path comes last, so that half a line says nothing about any file.</summary>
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
