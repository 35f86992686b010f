using System.Buffers.Binary;

namespace Bistro.GameServer.Players;

/// <summary>
/// What the first page of a save's file tells: whether a newer version of the game has written it, whether it is a save without a log, and
/// the number of its last change. It is read without SQLite, which could change the file.
/// </summary>
internal readonly record struct SavePage(bool IsNewer, bool HasNoLog, int LastChange)
{
    /// <summary>How many bytes of the page must be read.</summary>
    public const int Length = 100;

    /// <summary>Reads the first page of a file. Null if it can't be read. Throws if another program is using the file.</summary>
    public static SavePage? Of(string file)
    {
        byte[] page = new byte[Length];
        using var handle = File.OpenHandle(file, share: FileShare.ReadWrite | FileShare.Delete);
        try
        {
            RandomAccess.Read(handle, page, fileOffset: 0);
            return In(page);
        }
        catch (IOException)
        {
            return null;
        }
    }

    /// <summary>Reads the first page of a copy. Null if it can't be read or is in use, as the game can continue without it.</summary>
    public static SavePage? OfCopy(string copy)
    {
        try
        {
            return Of(copy);
        }
        catch (Exception held) when (held is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }

    /// <summary>Understands a page that has been read. Null if it isn't the first page of a database.</summary>
    public static SavePage? In(ReadOnlySpan<byte> page)
    {
        const int writeVersion = 18, withoutLog = 1, userVersion = 60, applicationId = 68;
        if (!page.StartsWith("SQLite format 3\0"u8)) return null;
        bool isNewer = BinaryPrimitives.ReadInt32BigEndian(page[userVersion..]) > SaveTables.Version;
        return new(isNewer, page[writeVersion] == withoutLog, BinaryPrimitives.ReadInt32BigEndian(page[applicationId..]));
    }
}
