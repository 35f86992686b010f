using System.Diagnostics;
using System.IO.Pipes;
using System.Net.Sockets;
using System.Security.Cryptography;
using System.Text;
using Bistro.Engine;

namespace Bistro.Desktop;

/// <summary>The folder's game runs, but hangs.</summary>
internal sealed class FrozenWindowException() : Exception("");

/// <summary>The folder's game runs, on a desktop that lets no window come to the front by itself.</summary>
internal sealed class HiddenWindowException() : Exception("");

/// <summary>
/// A data folder is played in one window: whoever starts the game again gets that window to the front, also a minimised one.
/// </summary>
internal sealed class OnlyWindow : IDisposable
{
    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(10);

    /// <summary>A slow start or end takes longer than an answer.</summary>
    private static readonly TimeSpan PatienceWithoutWindow = TimeSpan.FromMinutes(1);

    /// <summary>What a running game answers: its window is in front now, or it couldn't come there.</summary>
    private const byte InFront = 0, Hidden = 1;

    private readonly CancellationTokenSource end = new();
    private readonly string door;
    private readonly FileStream possession;

    private OnlyWindow(string door, FileStream possession) => (this.door, this.possession) = (door, possession);

    /// <summary>
    /// Null when the folder's window is open already. It has then come to the front. One that still opens or closes is waited for.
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
            // It may be open by another name of the folder, such as that of a connected drive.
            if (CallNoted(dataFolder, door, ref isDenied)) return null;
            if (isDenied) throw new HiddenWindowException();
            if (Stopwatch.GetElapsedTime(begin) > PatienceWithoutWindow) throw new FrozenWindowException();
            Thread.Sleep(50);
        }
        return null;
    }

    /// <summary>From now on other starts are answered, as there is a window to show.</summary>
    public void Open() => _ = Answer(door, end.Token);

    /// <summary>The window is gone. Who starts the game now waits for the end of this one, and gets a new window.</summary>
    public void Close() => end.Cancel();

    public void Dispose() => possession.Dispose();

    /// <summary>Null while another program has the folder. The system gives it back even when that one crashes.</summary>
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

    /// <summary>Without that, only starts by the same name find the window.</summary>
    private static void NoteDoor(string dataFolder, string door)
    {
        if (ReadDoor(dataFolder) == door) return;
        try { WholeFile.Write(NoteIn(dataFolder), Encoding.UTF8.GetBytes(door)); }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException) { Log.Error(failure, "Window"); }
    }

    /// <summary>By the door that the running game has noted, unless that is this one. An administrator's lies elsewhere.</summary>
    private static bool CallNoted(string dataFolder, string door, ref bool isDenied)
    {
        if (ReadDoor(dataFolder) is not { } other || other == door) return false;
        bool isCalled = Call(other, out bool isDeniedThere);
        isDenied |= isDeniedThere;
        return isCalled;
    }

    /// <summary>Only Linux takes a folder in other case for another folder. There, somebody may empty the usual place for doors.</summary>
    private static string DoorOf(string dataFolder)
    {
        string folder = OperatingSystem.IsLinux() ? dataFolder : dataFolder.ToUpperInvariant();
        string door = "Bistro-" + Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(folder)), 0, 8);
        return OperatingSystem.IsLinux() && Environment.GetEnvironmentVariable("XDG_RUNTIME_DIR") is { } own && IsOpenTo(own)
            ? Path.Combine(own, door)
            : door;
    }

    /// <summary>Who has become another user may still have the first one's.</summary>
    private static bool IsOpenTo(string folder)
    {
        try { return Path.IsPathRooted(folder) && Directory.GetFileSystemEntries(folder) != null; }
        catch (Exception closed) when (closed is IOException or UnauthorizedAccessException) { return false; }
    }

    /// <summary>Also one that another user of the machine has left behind, or whose path is too long for the system.</summary>
    private static bool IsClosedDoor(Exception exception) =>
        exception is IOException or UnauthorizedAccessException or SocketException or ArgumentOutOfRangeException;

    /// <summary>Denied: there is a door, but of a game that somebody else has started, mostly this player as administrator.</summary>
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

    /// <summary>Where no pipe can be opened, the game is played all the same, and a second start waits for its end.</summary>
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
            // Until the caller hangs up: on Windows he would else lose the answer.
            await pipe.ReadAtLeastAsync(new byte[1], 1, throwOnEndOfStream: false, end);
        }
        catch (IOException)
        {
            // He has given up waiting.
        }
    }
}
