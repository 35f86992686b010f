using System.Diagnostics;
using System.IO.Pipes;
using System.Net.Sockets;
using System.Security.Cryptography;
using System.Text;
using Bistro.Engine;

namespace Bistro.Desktop;

/// <summary>Thrown if the game is running already, but doesn't answer.</summary>
internal sealed class FrozenWindowException() : Exception("");

/// <summary>Thrown if the game is running already, but the desktop doesn't let its window come to the front.</summary>
internal sealed class HiddenWindowException() : Exception("");

/// <summary>
/// Makes sure that there is only one window for each data folder. If the game is started again, that window comes to the front.
/// </summary>
internal sealed class OnlyWindow : IDisposable
{
    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(10);

    /// <summary>How long to wait for a game that is just starting or ending.</summary>
    private static readonly TimeSpan PatienceWithoutWindow = TimeSpan.FromMinutes(1);

    /// <summary>The answers of a running game: its window is now in the front, or it couldn't get there.</summary>
    private const byte InFront = 0, Hidden = 1;

    private readonly CancellationTokenSource end = new();
    private readonly string door;
    private readonly FileStream possession;

    private OnlyWindow(string door, FileStream possession) => (this.door, this.possession) = (door, possession);

    /// <summary>
    /// Takes the data folder for this program. Null if the game's window is open, which then comes to the front. Waits if it just opens or
    /// closes.
    /// </summary>
    public static OnlyWindow? Claim(string dataFolder)
    {
        string door = DoorOf(dataFolder);
        long begin = Stopwatch.GetTimestamp();
        while (!Call(door, out bool isDenied))
        {
            if (TryTake(dataFolder, ref isDenied) is { } possession)
            {
                NoteDoor(dataFolder, door);
                return new OnlyWindow(door, possession);
            }
            // The running game may know the folder by another name, such as that of a network drive.
            if (CallNoted(dataFolder, door, ref isDenied)) return null;
            if (isDenied) throw new HiddenWindowException();
            if (Stopwatch.GetElapsedTime(begin) > PatienceWithoutWindow) throw new FrozenWindowException();
            Thread.Sleep(50);
        }
        return null;
    }

    /// <summary>Answers other starts of the game from now on, as there is a window that can come to the front.</summary>
    public void Open() => _ = Answer(door, end.Token);

    /// <summary>Stops answering, as the window is closed. Another start then waits for this one's end, and opens a new window.</summary>
    public void Close() => end.Cancel();

    public void Dispose() => possession.Dispose();

    /// <summary>Locks the data folder. Null while another program has it. The system unlocks it even if that program crashes.</summary>
    private static FileStream? TryTake(string dataFolder, ref bool isDenied)
    {
        try { return new(Path.Combine(dataFolder, "window.open"), FileMode.OpenOrCreate, FileAccess.Write, FileShare.None); }
        catch (IOException) { return null; }
        catch (UnauthorizedAccessException) when (isDenied || (!CallNoted(dataFolder, "", ref isDenied) && isDenied)) { return null; }
    }

    private static string NoteIn(string dataFolder) => Path.Combine(dataFolder, "window.door");

    private static string? ReadDoor(string dataFolder)
    {
        try { return File.Exists(NoteIn(dataFolder)) ? File.ReadAllText(NoteIn(dataFolder)) : null; }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException) { return null; }
    }

    /// <summary>Notes the name of this game's pipe ("door") in the folder, so that another start can find it there.</summary>
    private static void NoteDoor(string dataFolder, string door)
    {
        if (ReadDoor(dataFolder) == door) return;
        try { WholeFile.Write(NoteIn(dataFolder), Encoding.UTF8.GetBytes(door)); }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException) { Log.Error(failure, "Window"); }
    }

    /// <summary>Calls the running game by the name of its pipe, which it has noted in the folder. Does nothing if that is "door".</summary>
    private static bool CallNoted(string dataFolder, string door, ref bool isDenied)
    {
        if (ReadDoor(dataFolder) is not { } other || other == door) return false;
        bool isCalled = Call(other, out bool isDeniedThere);
        isDenied |= isDeniedThere;
        return isCalled;
    }

    /// <summary>The name of the pipe for this folder. On Linux, it is in the user's own folder, as the system may empty others.</summary>
    private static string DoorOf(string dataFolder)
    {
        string folder = OperatingSystem.IsLinux() ? dataFolder : dataFolder.ToUpperInvariant();
        string door = "Bistro-" + Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(folder)), 0, 8);
        return OperatingSystem.IsLinux() && Environment.GetEnvironmentVariable("XDG_RUNTIME_DIR") is { } own && IsOpenTo(own)
            ? Path.Combine(own, door)
            : door;
    }

    /// <summary>Whether this user may read the folder. After a change of user, the variable may still name another user's folder.</summary>
    private static bool IsOpenTo(string folder)
    {
        try { return Path.IsPathRooted(folder) && Directory.GetFileSystemEntries(folder) != null; }
        catch (Exception closed) when (closed is IOException or UnauthorizedAccessException) { return false; }
    }

    /// <summary>Whether the error means that the running game can't be reached, or that its pipe can't be opened.</summary>
    private static bool IsClosedDoor(Exception exception) =>
        exception is IOException or UnauthorizedAccessException or SocketException or ArgumentOutOfRangeException;

    /// <summary>Asks the running game by its pipe ("door") to show its window. "isDenied" says that another user has started it.</summary>
    private static bool Call(string door, out bool isDenied)
    {
        isDenied = false;
        try
        {
            using var call = new NamedPipeClientStream(
                ".", door, PipeDirection.InOut, PipeOptions.Asynchronous | PipeOptions.CurrentUserOnly);
            call.Connect(0);
            using var patience = new CancellationTokenSource(Patience);
            byte[] answer = new byte[1];
            call.ReadExactlyAsync(answer, patience.Token).AsTask().GetAwaiter().GetResult();
            return answer[0] == InFront ? true : throw new HiddenWindowException();
        }
        catch (OperationCanceledException)
        {
            throw new FrozenWindowException();
        }
        catch (Exception exception) when (exception is TimeoutException || IsClosedDoor(exception))
        {
            isDenied = exception is UnauthorizedAccessException or SocketException { SocketErrorCode: SocketError.AccessDenied };
            return false;
        }
    }

    /// <summary>Answers other starts of the game. If no pipe can be opened, the game goes on, and other starts wait for its end.</summary>
    private static async Task Answer(string door, CancellationToken end)
    {
        try
        {
            await using var pipe = new NamedPipeServerStream(
                door, PipeDirection.InOut, maxNumberOfServerInstances: 1, PipeTransmissionMode.Byte,
                PipeOptions.Asynchronous | PipeOptions.CurrentUserOnly);
            while (true)
            {
                await pipe.WaitForConnectionAsync(end);
                await Answer(pipe, end);
                pipe.Disconnect();
            }
        }
        catch (OperationCanceledException)
        {
        }
        catch (Exception exception) when (IsClosedDoor(exception))
        {
            Log.Error(exception, "Window");
        }
    }

    private static async Task Answer(NamedPipeServerStream pipe, CancellationToken end)
    {
        bool isInFront = await GameWindow.ComeForward().WaitAsync(end);
        try
        {
            await pipe.WriteAsync(new[] { isInFront ? InFront : Hidden }, end);
            // This waits until the caller closes the pipe. On Windows, he would otherwise lose the answer.
            await pipe.ReadAtLeastAsync(new byte[1], 1, throwOnEndOfStream: false, end);
        }
        catch (IOException)
        {
            // The caller doesn't wait any more.
        }
    }
}
