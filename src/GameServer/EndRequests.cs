using System.Runtime.InteropServices;

namespace Bistro.GameServer;

/// <summary>
/// Ctrl-C, a closed terminal, or a system that shuts down: each asks the program to end. Until this is disposed of, it then ends by itself,
/// in its own time, so that nothing cuts its last save short.
/// </summary>
public sealed class EndRequests(Action end) : IDisposable
{
    private static readonly PosixSignal[] Signals = [PosixSignal.SIGINT, PosixSignal.SIGTERM, PosixSignal.SIGHUP, PosixSignal.SIGQUIT];

    private readonly PosixSignalRegistration[] registrations =
        Array.ConvertAll(Signals, signal => PosixSignalRegistration.Create(signal, request =>
        {
            request.Cancel = true;
            end();
            // Windows ends a program whose console is closed as soon as it gets the answer.
            if (OperatingSystem.IsWindows()) Thread.Sleep(Timeout.Infinite);
        }));

    public void Dispose()
    {
        // There, this would wait for that answer.
        if (OperatingSystem.IsWindows()) return;
        foreach (var registration in registrations) registration.Dispose();
    }
}
