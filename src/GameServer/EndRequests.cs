using System.Runtime.InteropServices;

namespace Bistro.GameServer;

/// <summary>Ctrl-C, a closed terminal, or a system that shuts down: each asks the program to end.</summary>
public static class EndRequests
{
    private static readonly PosixSignal[] Signals = [PosixSignal.SIGINT, PosixSignal.SIGTERM, PosixSignal.SIGHUP, PosixSignal.SIGQUIT];

    /// <summary>Never disposed of: Windows lets nobody do that while it waits for an answer.</summary>
    private static PosixSignalRegistration[] registrations = [];

    /// <summary>The program then ends by itself, in its own time, so that nothing cuts its last save short.</summary>
    public static void Hear(Action end) => registrations = Array.ConvertAll(Signals, signal => PosixSignalRegistration.Create(signal, request =>
    {
        request.Cancel = true;
        end();
        // Windows ends a program whose console is closed as soon as it gets the answer.
        if (OperatingSystem.IsWindows()) Thread.Sleep(Timeout.Infinite);
    }));
}
