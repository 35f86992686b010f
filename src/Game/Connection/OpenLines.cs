using System.Net;
using System.Net.Sockets;

namespace Bistro.Game.Connection;

/// <summary>
/// Connects the program to servers, by whichever of their addresses answers first, and ends a line that can't lead there any more: the
/// systems themselves go on with one for minutes.
/// </summary>
public static class OpenLines
{
    /// <summary>What an address gets before the next one is tried as well. Any of them may be dead for this player.</summary>
    private static readonly TimeSpan HeadStart = TimeSpan.FromSeconds(0.3);

    private static readonly List<Socket> Lines = [];

    public static async ValueTask<Stream> Connect(SocketsHttpConnectionContext context, CancellationToken cancel)
    {
        var addresses = await Dns.GetHostAddressesAsync(context.DnsEndPoint.Host, cancel).ConfigureAwait(false);
        var line = await Connect(addresses, context.DnsEndPoint.Port, cancel).ConfigureAwait(false);
        lock (Lines) Lines.Add(line);
        return new NetworkStream(line, ownsSocket: true);
    }

    /// <summary>To the first of these addresses that answers.</summary>
    public static async Task<Socket> Connect(IPAddress[] addresses, int port, CancellationToken cancel)
    {
        if (addresses.Length == 0) throw new SocketException((int)SocketError.HostNotFound);
        var first = new TaskCompletionSource<Socket>();
        using var others = CancellationTokenSource.CreateLinkedTokenSource(cancel);
        List<Task> attempts = [];
        foreach (var address in addresses)
        {
            attempts.Add(Try(new IPEndPoint(address, port), first, others.Token));
            // One that is refused needn't be waited for.
            await Task.WhenAny(attempts[^1], Task.Delay(HeadStart, cancel)).ConfigureAwait(false);
            if (first.Task.IsCompleted) break;
        }
        var all = Task.WhenAll(attempts);
        await Task.WhenAny(first.Task, all).ConfigureAwait(false);
        if (!first.Task.IsCompleted)
        {
            // So that the caller knows his own time-out.
            cancel.ThrowIfCancellationRequested();
            await all.ConfigureAwait(false);
        }
        await others.CancelAsync().ConfigureAwait(false);
        return await first.Task.ConfigureAwait(false);
    }

    /// <summary>After another network, or a VPN, what still runs on an old line gets lost at once, and can be asked for again.</summary>
    public static void EndDead()
    {
        lock (Lines) Lines.RemoveAll(EndIfDead);
    }

    private static async Task Try(IPEndPoint address, TaskCompletionSource<Socket> first, CancellationToken cancel)
    {
        var line = new Socket(address.AddressFamily, SocketType.Stream, ProtocolType.Tcp) { NoDelay = true };
        try
        {
            await line.ConnectAsync(address, cancel).ConfigureAwait(false);
            // Not before: connecting may take longer.
            MissAnswers(line);
        }
        finally
        {
            if (!line.Connected || !first.TrySetResult(line)) line.Dispose();
        }
    }

    /// <summary>
    /// A router that has forgotten a line says nothing. But the machine at the other end answers at once, however busy its server is.
    /// </summary>
    private static void MissAnswers(Socket line)
    {
        const int tcp = 6, userTimeout = 18, milliseconds = 4000;
        try
        {
            line.SetSocketOption(SocketOptionLevel.Socket, SocketOptionName.KeepAlive, true);
            line.SetSocketOption(SocketOptionLevel.Tcp, SocketOptionName.TcpKeepAliveTime, 2);
            line.SetSocketOption(SocketOptionLevel.Tcp, SocketOptionName.TcpKeepAliveInterval, 1);
            // Linux alone would go on sending for a quarter of an hour.
            if (OperatingSystem.IsLinux()) line.SetRawSocketOption(tcp, userTimeout, BitConverter.GetBytes(milliseconds));
        }
        catch (SocketException)
        {
            // An older system knows only its own times.
        }
    }

    /// <summary>The system knows from which of its addresses a new line would start now. Nothing is sent for that.</summary>
    private static bool EndIfDead(Socket line)
    {
        try
        {
            using var newLine = new Socket(line.AddressFamily, SocketType.Dgram, ProtocolType.Udp);
            newLine.Connect(line.RemoteEndPoint!);
            bool isDead = !((IPEndPoint)newLine.LocalEndPoint!).Address.Equals(((IPEndPoint)line.LocalEndPoint!).Address);
            if (isDead) line.Dispose();
            return isDead;
        }
        catch (SocketException)
        {
            // Without any network there is no better line.
            return false;
        }
        catch (ObjectDisposedException)
        {
            return true;
        }
    }
}
