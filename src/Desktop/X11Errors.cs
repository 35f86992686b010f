using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using static SDL.SDL3;

namespace Bistro.Desktop;

/// <summary>
/// X11 ends a program over any request that it can't carry out, at once and without a save. The window manager takes the frame of a hidden
/// window away while SDL may still ask where that lies, so now and then it happened when the player left the game.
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
