using System.ComponentModel;
using System.Diagnostics;
using System.Runtime.InteropServices;
using SDL;

namespace Bistro.Desktop;

/// <summary>A message box of the system, which works without the game's window. Without a screen, nothing happens.</summary>
internal static unsafe partial class MessageBox
{
    private const string Title = "Bistro";

    /// <summary>Shows the text in a message box, and returns when the player has closed it.</summary>
    public static void Show(string text)
    {
        // SDL's message box crashes without this library, although its window works.
        if (OperatingSystem.IsLinux() && !NativeLibrary.TryLoad("libXrandr.so.2", out _))
        {
            ShowWithoutSdl(text);
            return;
        }
        try
        {
            // SDL uses the player's locale for this box. If it isn't installed, each line would end before its first accent.
            if (OperatingSystem.IsLinux()) SDL3.SDL_setenv_unsafe("LC_ALL", "C.UTF-8", 1);
            SDL3.SDL_ShowSimpleMessageBox(SDL_MessageBoxFlags.SDL_MESSAGEBOX_ERROR, Title, text, null);
        }
        catch (Exception missing) when (missing is TypeLoadException or BadImageFormatException) { ShowWithoutSdl(text); }
    }

    /// <summary>Shows the text with a program of the system, because SDL itself may be missing.</summary>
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
        // Some desktops have none of these programs. The text is also on the console and in errors.txt.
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
