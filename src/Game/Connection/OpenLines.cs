using System.Net;
using System.Net.Sockets;

namespace Bistro.Game.Connection;

/// <summary>
/// Opens connections to servers, at whichever of their addresses answers first. It also closes connections that can't work any more, as the
/// operating system would keep them for minutes.
/// </summary>
public static class OpenLines
{
    /// <summary>How long an address is tried before the next one is tried as well. Any of them may not work for this player.</summary>
    private static readonly TimeSpan HeadStart = TimeSpan.FromSeconds(0.3);

    private static readonly List<Socket> Lines = [];

    public static async ValueTask<Stream> Connect(SocketsHttpConnectionContext context, CancellationToken cancel)
    {
        var addresses = await Dns.GetHostAddressesAsync(context.DnsEndPoint.Host, cancel).ConfigureAwait(false);
        var line = await Connect(addresses, context.DnsEndPoint.Port, cancel).ConfigureAwait(false);
        lock (Lines) Lines.Add(line);
        return new NetworkStream(line, ownsSocket: true);
    }

    /// <summary>Connects to the first of these addresses that answers.</summary>
    public static async Task<Socket> Connect(IPAddress[] addresses, int port, CancellationToken cancel)
    {
        if (addresses.Length == 0) throw new SocketException((int)SocketError.HostNotFound);
        var first = new TaskCompletionSource<Socket>();
        using var others = CancellationTokenSource.CreateLinkedTokenSource(cancel);
        List<Task> attempts = [];
        foreach (var address in addresses)
        {
            attempts.Add(Try(new IPEndPoint(address, port), first, others.Token));
            // If an address refuses, the next one is tried at once.
            await Task.WhenAny(attempts[^1], Task.Delay(HeadStart, cancel)).ConfigureAwait(false);
            if (first.Task.IsCompleted) break;
        }
        var all = Task.WhenAll(attempts);
        await Task.WhenAny(first.Task, all).ConfigureAwait(false);
        if (!first.Task.IsCompleted)
        {
            // The caller must be able to recognise his own time-out.
            cancel.ThrowIfCancellationRequested();
            await all.ConfigureAwait(false);
        }
        await others.CancelAsync().ConfigureAwait(false);
        return await first.Task.ConfigureAwait(false);
    }

    /// <summary>Closes connections that have died with a change of the network. Their requests fail at once and can be repeated.</summary>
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
            // This comes after connecting, which may take longer.
            MissAnswers(line);
        }
        finally
        {
            if (!line.Connected || !first.TrySetResult(line)) line.Dispose();
        }
    }

    /// <summary>
    /// Lets the connection fail after some seconds without any answer. A working machine answers even if its server is busy.
    /// </summary>
    private static void MissAnswers(Socket line)
    {
        const int tcp = 6, userTimeout = 18, milliseconds = 4000;
        try
        {
            line.SetSocketOption(SocketOptionLevel.Socket, SocketOptionName.KeepAlive, true);
            line.SetSocketOption(SocketOptionLevel.Tcp, SocketOptionName.TcpKeepAliveTime, 2);
            line.SetSocketOption(SocketOptionLevel.Tcp, SocketOptionName.TcpKeepAliveInterval, 1);
            // Linux would go on sending for a quarter of an hour.
            if (OperatingSystem.IsLinux()) line.SetRawSocketOption(tcp, userTimeout, BitConverter.GetBytes(milliseconds));
        }
        catch (SocketException)
        {
            // Older systems don't let us set these times.
        }
    }

    /// <summary>Closes the connection if a new one would now start from another address of this machine. Sends nothing.</summary>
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
            // Without any network, a new connection wouldn't be better.
            return false;
        }
        catch (ObjectDisposedException)
        {
            return true;
        }
    }
}
