using System.Runtime.InteropServices;
using Microsoft.Data.Sqlite;

namespace Bistro.GameServer.Players;

/// <summary>Notices if another program replaces the save's file, or writes over it, while the game has it open.</summary>
internal sealed class SaveWatch(SqliteConnection database)
{
    /// <summary>The first page of the file when it was last read.</summary>
    private SavePage lastSeen = Read(database) ?? throw new IOException("The save can't be read");

    /// <summary>Whether the last look has found that another program has written over the file.</summary>
    public bool IsOverwritten { get; private set; }

    /// <summary>Whether another file has taken the name of the open one. This can't happen on Windows.</summary>
    public bool HasMoved
    {
        get
        {
            const int hasMoved = 20;
            nint answer = 0;
            return ControlFile(database.Handle!, "main", hasMoved, ref answer) == 0 && answer != 0;
        }
    }

    /// <summary>
    /// Looks whether another program has written over the file: its last change has then a number that can't follow the one before.
    /// </summary>
    public bool LookForOverwriting()
    {
        if (IsOverwritten || lastSeen.HasNoLog) return IsOverwritten;
        var page = Read(database);
        IsOverwritten = page is not { HasNoLog: false } now
            || (uint)(now.LastChange - lastSeen.LastChange) > KnownCopies.MostChangesSinceCopy;
        lastSeen = page ?? lastSeen;
        return IsOverwritten;
    }

    /// <summary>
    /// Reads the first page of the file, without its log. It uses SQLite's own handle, as closing another one would release the lock. Nor
    /// can another handle stay open: on a Mac, .NET asks for a lock that SQLite's own lock refuses.
    /// </summary>
    private static SavePage? Read(SqliteConnection database)
    {
        const int filePointer = 7, readMethod = 2, tooShort = 522;
        nint file = 0;
        _ = ControlFile(database.Handle!, "main", filePointer, ref file);
        nint read = Marshal.ReadIntPtr(Marshal.ReadIntPtr(file), readMethod * nint.Size);
        byte[] page = new byte[SavePage.Length];
        int result = Marshal.GetDelegateForFunctionPointer<ReadFile>(read)(file, page, page.Length, offset: 0);
        return result is 0 or tooShort ? SavePage.In(page) : throw new IOException($"The save can't be read: {result}");
    }

    [DllImport("e_sqlite3", EntryPoint = "sqlite3_file_control")]
    private static extern int ControlFile(
        SQLitePCL.sqlite3 database, [MarshalAs(UnmanagedType.LPUTF8Str)] string schema, int operation, ref nint answer);

    [UnmanagedFunctionPointer(CallingConvention.Cdecl)]
    private delegate int ReadFile(nint file, [Out] byte[] content, int length, long offset);
}
