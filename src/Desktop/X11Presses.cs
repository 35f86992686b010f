using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Bistro.Desktop;

/// <summary>
/// Hides half of the presses from SDL, as X11 reports each one twice: for the mouse, and for the pointer that all mice move. With both, a
/// quick tap could count as a double click. If the player moved the window with Alt, he also pressed what was under the mouse, because the
/// window manager keeps only the pointer's press. So SDL gets the pointer's presses only, with the name of the device, by which it knows a
/// pen.
/// </summary>
internal static unsafe class X11Presses
{
    private const int ExtensionEvent = 35, FirstOwnEvent = 64, ButtonPress = 4, ButtonRelease = 5;

    public static void CountOnce()
    {
        if (OperatingSystem.IsLinux()) SDL_SetX11EventHook(&IsForSdl, 0);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static SDLBool IsForSdl(IntPtr user, IntPtr happened)
    {
        var header = (Header*)happened;
        // An event of an extension may mean that a screen was switched off, which SDL doesn't report.
        if (header->Type >= FirstOwnEvent) GameWindow.Push(SDL_EventType.SDL_EVENT_DISPLAY_CURRENT_MODE_CHANGED);
        if (header->Type != ExtensionEvent || header->Kind is not (ButtonPress or ButtonRelease)) return true;
        var press = ((InputEvent*)happened)->Press;
        if (press == null || IsWheel(press->Button)) return true;
        if (press->Device == press->Source) return false;
        press->Device = press->Source;
        return true;
    }

    /// <summary>Whether the button belongs to the wheel. X11 reports its turns as presses, and SDL reads them from the mouse.</summary>
    private static bool IsWheel(int button) => button is >= 4 and <= 7;

    [StructLayout(LayoutKind.Sequential)]
    private struct Header
    {
        public int Type;
        public nuint Serial;
        public int IsSent;
        public IntPtr Display;
        public int Extension, Kind;
    }

    [StructLayout(LayoutKind.Sequential)]
    private struct InputEvent
    {
        public Header Header;
        public uint Cookie;
        public Press* Press;
    }

    /// <summary>A press as X11 reports it. Source is the mouse or pen; Device is either the same or the common pointer.</summary>
    [StructLayout(LayoutKind.Sequential)]
    private struct Press
    {
        public Header Header;
        public nuint Time;
        public int Device, Source, Button;
    }
}
