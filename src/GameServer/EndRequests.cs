using System.Runtime.InteropServices;

namespace Bistro.GameServer;

/// <summary>
/// Calls "end" when the system asks the program to end: by Ctrl-C, a closed terminal or a shutdown. The program then ends by itself, so
/// that its last save isn't interrupted.
/// </summary>
public sealed class EndRequests(Action end) : IDisposable
{
    private static readonly PosixSignal[] Signals = [PosixSignal.SIGINT, PosixSignal.SIGTERM, PosixSignal.SIGHUP, PosixSignal.SIGQUIT];

    private readonly PosixSignalRegistration[] registrations =
        Array.ConvertAll(Signals, signal => PosixSignalRegistration.Create(signal, request =>
        {
            request.Cancel = true;
            end();
            // On Windows, a program whose console is closed is ended as soon as this returns.
            if (OperatingSystem.IsWindows()) Thread.Sleep(Timeout.Infinite);
        }));

    public void Dispose()
    {
        // On Windows, this would wait for the method above, which never returns.
        if (OperatingSystem.IsWindows()) return;
        foreach (var registration in registrations) registration.Dispose();
    }
}
