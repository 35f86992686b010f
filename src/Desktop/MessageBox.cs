using System.ComponentModel;
using System.Diagnostics;
using System.Runtime.InteropServices;
using SDL;

namespace Bistro.Desktop;

/// <summary>A box of the system, which needs no window. Where there is no screen, nothing happens.</summary>
internal static unsafe partial class MessageBox
{
    private const string Title = "Bistro";

    /// <summary>Returns when it is closed.</summary>
    public static void Show(string text)
    {
        // SDL's window can do without this library. Its box calls it unasked, and would crash.
        if (OperatingSystem.IsLinux() && !NativeLibrary.TryLoad("libXrandr.so.2", out _))
        {
            ShowWithoutSdl(text);
            return;
        }
        try
        {
            // SDL looks the player's locale up for this box, and where it isn't installed, each line ends before its first accent.
            if (OperatingSystem.IsLinux()) SDL3.SDL_setenv_unsafe("LC_ALL", "C.UTF-8", 1);
            SDL3.SDL_ShowSimpleMessageBox(SDL_MessageBoxFlags.SDL_MESSAGEBOX_ERROR, Title, text, null);
        }
        catch (Exception missing) when (missing is TypeLoadException or BadImageFormatException) { ShowWithoutSdl(text); }
    }

    /// <summary>SDL itself may be what is missing.</summary>
    private static void ShowWithoutSdl(string text)
    {
        const uint error = 0x10;
        if (OperatingSystem.IsWindows())
        {
            _ = MessageBoxW(0, text, Title, error);
            return;
        }
        ProcessStartInfo[] boxes = OperatingSystem.IsMacOS()
            ? [new("osascript", ["-e", "on run texts", "-e", "display alert (item 1 of texts)", "-e", "end run", text])]
            :
            [
                new("zenity", ["--error", "--no-markup", $"--title={Title}", $"--text={text}"]),
                new("kdialog", ["--title", Title, "--error", text]),
                new("xmessage", ["-center", "-title", Title, text]),
            ];
        // Not every desktop has one. The console and errors.txt say it too.
        _ = Array.Exists(boxes, ShowWith);
    }

    private static bool ShowWith(ProcessStartInfo box)
    {
        try
        {
            using var shown = Process.Start(box);
            shown?.WaitForExit();
            return true;
        }
        catch (Win32Exception) { return false; }
    }

    [LibraryImport("user32.dll", StringMarshalling = StringMarshalling.Utf16)]
    private static partial int MessageBoxW(nint owner, string text, string title, uint type);
}
