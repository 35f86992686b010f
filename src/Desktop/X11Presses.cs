using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Bistro.Desktop;

/// <summary>
/// X11 reports each press twice: of the mouse, and of the pointer that all mice move. SDL heeds both. So a quick tap counted as a double
/// click where the window manager had looked at the pointer's press until the tap was over, and who moved the window with Alt pressed what
/// lay under the mouse, though the window manager keeps that press for itself. Now SDL hears of the pointer's presses only. They come in the
/// name of what was pressed, by which it knows a pen.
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
        // An extension's own may tell that a screen was only switched off, of which SDL says nothing.
        if (header->Type >= FirstOwnEvent) GameWindow.Push(SDL_EventType.SDL_EVENT_DISPLAY_CURRENT_MODE_CHANGED);
        if (header->Type != ExtensionEvent || header->Kind is not (ButtonPress or ButtonRelease)) return true;
        var press = ((InputEvent*)happened)->Press;
        if (press == null || IsWheel(press->Button)) return true;
        if (press->Device == press->Source) return false;
        press->Device = press->Source;
        return true;
    }

    /// <summary>Its turns come as presses, too, and SDL takes them from the mouse.</summary>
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

    /// <summary>The source is always the mouse or pen, the device either that or the pointer.</summary>
    [StructLayout(LayoutKind.Sequential)]
    private struct Press
    {
        public Header Header;
        public nuint Time;
        public int Device, Source, Button;
    }
}
