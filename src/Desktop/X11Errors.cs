using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using static SDL.SDL3;

namespace Bistro.Desktop;

/// <summary>
/// Keeps X11 from ending the game without a save because of one harmless error. Now and then, it happens when the player leaves the game:
/// SDL asks where a hidden window is, although the window manager has just removed its frame.
/// </summary>
internal static unsafe partial class X11Errors
{
    private const int TranslateCoordinates = 40;

    private static delegate* unmanaged[Cdecl]<IntPtr, Failure*, int> endProgram;

    public static void OutliveFrame()
    {
        if (SDL_GetCurrentVideoDriver() == "x11") endProgram = XSetErrorHandler(&Judge);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static int Judge(IntPtr display, Failure* failure) =>
        failure->Request == TranslateCoordinates ? 0 : endProgram(display, failure);

    [LibraryImport("libX11.so.6")]
    private static partial delegate* unmanaged[Cdecl]<IntPtr, Failure*, int> XSetErrorHandler(
        delegate* unmanaged[Cdecl]<IntPtr, Failure*, int> handler);

    [StructLayout(LayoutKind.Sequential)]
    private struct Failure
    {
        public int Type;
        public IntPtr Display;
        public nuint Resource, Serial;
        public byte Error, Request, Detail;
    }
}
