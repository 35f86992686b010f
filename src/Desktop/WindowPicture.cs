using System.Runtime.InteropServices;
using Bistro.Engine;
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Bistro.Desktop;

/// <summary>Draws the game's picture and shows it in the window.</summary>
internal abstract class WindowPicture : IDisposable
{
    private SKSurface? surface;
    private SKSizeI size;

    /// <summary>Draws the game's next frame, and returns the surface with it.</summary>
    public SKSurface Draw(GameHost game, int width, int height)
    {
        bool isNew = surface == null || size != new SKSizeI(width, height);
        if (isNew)
        {
            ForgetSurface();
            size = new SKSizeI(width, height);
            surface = CreateSurface(width, height);
        }
        Draw(game, surface!, size, isNew);
        return surface!;
    }

    /// <summary>Shows the frame that was drawn last.</summary>
    public abstract void Present();

    /// <summary>Must be called when something that covered the window is gone, so that the frame is shown again.</summary>
    public virtual void Uncover()
    {
    }

    /// <summary>Must be called when the machine has slept, as some graphics cards lose their memory meanwhile.</summary>
    public virtual void Wake()
    {
    }

    public virtual void Dispose() => ForgetSurface();

    protected abstract SKSurface CreateSurface(int width, int height);

    protected abstract void Draw(GameHost game, SKSurface surface, SKSizeI size, bool isNew);

    /// <summary>Drops the surface, so that the next frame gets a new one.</summary>
    protected void ForgetSurface()
    {
        surface?.Dispose();
        surface = null;
    }
}

/// <summary>Draws with the graphics card.</summary>
internal sealed unsafe class GpuPicture : WindowPicture
{
    private const uint Rgba8 = 0x8058, RendererName = 0x1F01;
    private const int StencilBits = 8;

    /// <summary>
    /// How much memory the graphics card's copies of images may take: as much as twelve pictures of the canvas, and one of the window for the
    /// bars beside it. If it were less than a frame needs, each frame would copy its images anew. A smaller canvas than SmallCanvasPixels
    /// counts as if it had that many pixels.
    /// </summary>
    private const long CanvasesOfTextures = 12, SmallCanvasPixels = 400_000;

    /// <summary>Parts of the names with which OpenGL says that it has no graphics card, and uses the processor.</summary>
    private static readonly string[] Imitations = ["llvmpipe", "softpipe", "swrast", "SwiftShader", "Software", "GDI Generic"];

    private readonly SDL_Window* window;
    private readonly SDL_GLContextState* context;
    private readonly GRContext skia;
    private GRBackendRenderTarget? target;

    private GpuPicture(SDL_Window* window, SDL_GLContextState* context, GRContext skia)
    {
        this.window = window;
        this.context = context;
        this.skia = skia;
    }

    /// <summary>Sets the format of the picture. This must happen before the window is created.</summary>
    public static void RequestFormat()
    {
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, (int)SDL_GLProfile.SDL_GL_CONTEXT_PROFILE_CORE);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_STENCIL_SIZE, StencilBits);
    }

    /// <summary>
    /// Creates the picture for a graphics card. Null if this machine has no suitable OpenGL. An imitation without a graphics card isn't
    /// suitable, because it draws every frame as a whole, which takes five times as much time of the processor.
    /// </summary>
    public static GpuPicture? TryCreate(SDL_Window* window)
    {
        var context = SDL_GL_CreateContext(window);
        if (context == null) return null;
        // The first way works only with GLX. Wayland has EGL instead, which SDL knows.
        using var gl = GRGlInterface.Create() ?? GRGlInterface.Create(static name => SDL_GL_GetProcAddress(name));
        if (!IsImitation() && gl != null && GRContext.CreateGl(gl) is { } skia) return new GpuPicture(window, context, skia);
        SDL_GL_DestroyContext(context);
        return null;
    }

    private static bool IsImitation()
    {
        var getString = (delegate* unmanaged<uint, nint>)SDL_GL_GetProcAddress("glGetString");
        string name = getString == null ? "" : Marshal.PtrToStringUTF8(getString(RendererName)) ?? "";
        return Array.Exists(Imitations, imitation => name.Contains(imitation, StringComparison.OrdinalIgnoreCase));
    }

    protected override void Draw(GameHost game, SKSurface surface, SKSizeI size, bool isNew)
    {
        surface.Canvas.Clear(SKColors.Black);
        game.Draw(surface.Canvas, size.Width, size.Height);
    }

    public override void Present()
    {
        skia.Flush();
        SDL_GL_SwapWindow(window);
    }

    /// <summary>Drops the card's copies of all images. The next frame makes new ones.</summary>
    public override void Wake() => skia.PurgeResources();

    public override void Dispose()
    {
        base.Dispose();
        target?.Dispose();
        skia.Dispose();
        SDL_GL_DestroyContext(context);
    }

    protected override SKSurface CreateSurface(int width, int height)
    {
        var canvas = GameHost.CanvasSize * Viewport.Fit(GameHost.CanvasSize, width, height).Scale;
        long pixels = CanvasesOfTextures * Math.Max((long)(canvas.X * canvas.Y), SmallCanvasPixels) + width * height;
        skia.SetResourceCacheLimit(pixels * 4);
        target?.Dispose();
        target = new GRBackendRenderTarget(width, height, 0, StencilBits, new GRGlFramebufferInfo(0, Rgba8));
        return SKSurface.Create(skia, target, GRSurfaceOrigin.BottomLeft, SKColorType.Rgba8888);
    }
}

/// <summary>Draws with the processor, for machines without a graphics card. It draws only what has changed since the last frame.</summary>
internal sealed unsafe class CpuPicture : WindowPicture
{
    private readonly SDL_Window* window;
    private SKRectI changed;
    private bool isUncovered;

    public CpuPicture(SDL_Window* window)
    {
        this.window = window;
        // These systems take pixels as they are. On others, they must go through OpenGL, even if that is only imitated.
        if (SDL_GetCurrentVideoDriver() is "x11" or "windows") SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0");
    }

    public override void Uncover() => isUncovered = true;

    /// <summary>Shows the frame. If the window has changed meanwhile, the system has dropped its pixels, and all is drawn anew.</summary>
    public override void Present()
    {
        bool isShown = isUncovered ? SDL_UpdateWindowSurface(window) : PresentChange();
        if (!isShown) ForgetSurface();
        isUncovered = false;
    }

    private bool PresentChange()
    {
        if (changed.IsEmpty) return true;
        var area = new SDL_Rect { x = changed.Left, y = changed.Top, w = changed.Width, h = changed.Height };
        return SDL_UpdateWindowSurfaceRects(window, &area, 1);
    }

    protected override void Draw(GameHost game, SKSurface surface, SKSizeI size, bool isNew)
    {
        game.Refresh(surface, size.Width, size.Height, isLastFrameLost: isNew);
        changed = game.Scenes.RefreshedArea;
    }

    protected override SKSurface CreateSurface(int width, int height)
    {
        var pixels = SDL_GetWindowSurface(window);
        if (pixels == null) throw new NoWindowException(SDL_GetError());
        var colors = pixels->format switch
        {
            SDL_PixelFormat.SDL_PIXELFORMAT_XRGB8888 or SDL_PixelFormat.SDL_PIXELFORMAT_ARGB8888 => SKColorType.Bgra8888,
            SDL_PixelFormat.SDL_PIXELFORMAT_XBGR8888 or SDL_PixelFormat.SDL_PIXELFORMAT_ABGR8888 => SKColorType.Rgba8888,
            SDL_PixelFormat.SDL_PIXELFORMAT_RGB565 => SKColorType.Rgb565,
            _ => throw new NoWindowException($"no way to draw on a screen of the format {pixels->format}"),
        };
        var info = new SKImageInfo(pixels->w, pixels->h, colors, SKAlphaType.Opaque);
        return SKSurface.Create(info, pixels->pixels, pixels->pitch);
    }
}
