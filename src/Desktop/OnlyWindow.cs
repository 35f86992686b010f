using System.IO.Pipes;
using System.Net.Sockets;
using System.Security.Cryptography;
using System.Text;
using Bistro.Engine;

namespace Bistro.Desktop;

/// <summary>
/// A data folder is played in one window. Leaving the game only puts it in the background, so whoever starts it again gets that
/// window back, as on a phone.
/// </summary>
internal sealed class OnlyWindow : IDisposable
{
    private readonly CancellationTokenSource end = new();

    private OnlyWindow(string dataFolder) => _ = Answer(DoorOf(dataFolder), end.Token);

    /// <summary>Null when the folder's window is open already. It then comes to the front.</summary>
    public static OnlyWindow? Claim(string dataFolder) => Call(DoorOf(dataFolder)) ? null : new OnlyWindow(dataFolder);

    public void Dispose() => end.Cancel();

    private static string DoorOf(string dataFolder) =>
        "Bistro-" + Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(dataFolder)), 0, 8);

    /// <summary>Also one that another user of the machine has left behind.</summary>
    private static bool IsClosedDoor(Exception exception) => exception is IOException or UnauthorizedAccessException or SocketException;

    private static bool Call(string door)
    {
        try
        {
            using var call = new NamedPipeClientStream(".", door, PipeDirection.Out, PipeOptions.CurrentUserOnly);
            call.Connect(0);
            return true;
        }
        catch (Exception exception) when (exception is TimeoutException || IsClosedDoor(exception))
        {
            return false;
        }
    }

    /// <summary>Where no pipe can be opened, the game is played all the same, and a second start opens a second window.</summary>
    private static async Task Answer(string door, CancellationToken end)
    {
        try
        {
            await using var pipe = new NamedPipeServerStream(
                door, PipeDirection.In, maxNumberOfServerInstances: 1, PipeTransmissionMode.Byte,
                PipeOptions.Asynchronous | PipeOptions.CurrentUserOnly);
            while (true)
            {
                await pipe.WaitForConnectionAsync(end);
                pipe.Disconnect();
                GameWindow.ComeForward();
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
}
