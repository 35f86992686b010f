using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Bistro.Desktop;

/// <summary>The way the game's picture gets into the window.</summary>
internal abstract class WindowPicture : IDisposable
{
    private SKSurface? surface;
    private SKSizeI size;

    /// <summary>The surface to draw the next frame on.</summary>
    public SKSurface Begin(int width, int height)
    {
        if (surface != null && size == new SKSizeI(width, height)) return surface;
        ForgetSurface();
        size = new SKSizeI(width, height);
        return surface = CreateSurface(width, height);
    }

    /// <summary>Shows what was drawn.</summary>
    public abstract void Present();

    public virtual void Dispose() => ForgetSurface();

    protected abstract SKSurface CreateSurface(int width, int height);

    /// <summary>The next frame gets a new surface.</summary>
    protected void ForgetSurface()
    {
        surface?.Dispose();
        surface = null;
    }
}

/// <summary>Draws on the graphics card.</summary>
internal sealed unsafe class GpuPicture : WindowPicture
{
    private const uint Rgba8 = 0x8058;
    private const int StencilBits = 8;

    /// <summary>
    /// Textures may take as much as that many pictures of the window. Each is the copy of an image that the game holds anyway.
    /// </summary>
    private const long WindowsOfTextures = 9, SmallWindowPixels = 400_000;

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

    /// <summary>To be called before the window is made.</summary>
    public static void RequestFormat()
    {
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, (int)SDL_GLProfile.SDL_GL_CONTEXT_PROFILE_CORE);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_STENCIL_SIZE, StencilBits);
    }

    /// <summary>Null when this machine has no suitable OpenGL.</summary>
    public static GpuPicture? TryCreate(SDL_Window* window)
    {
        var context = SDL_GL_CreateContext(window);
        if (context == null) return null;
        using var gl = GRGlInterface.Create();
        if (gl != null && GRContext.CreateGl(gl) is { } skia) return new GpuPicture(window, context, skia);
        SDL_GL_DestroyContext(context);
        return null;
    }

    public override void Present()
    {
        skia.Flush();
        SDL_GL_SwapWindow(window);
    }

    public override void Dispose()
    {
        base.Dispose();
        target?.Dispose();
        skia.Dispose();
        SDL_GL_DestroyContext(context);
    }

    protected override SKSurface CreateSurface(int width, int height)
    {
        skia.SetResourceCacheLimit(WindowsOfTextures * Math.Max(width * height, SmallWindowPixels) * 4);
        target?.Dispose();
        target = new GRBackendRenderTarget(width, height, 0, StencilBits, new GRGlFramebufferInfo(0, Rgba8));
        return SKSurface.Create(skia, target, GRSurfaceOrigin.BottomLeft, SKColorType.Rgba8888);
    }
}

/// <summary>Draws with the processor, for machines without OpenGL.</summary>
internal sealed unsafe class CpuPicture(SDL_Window* window) : WindowPicture
{
    private readonly SDL_Window* window = window;

    /// <summary>The system takes its pixels back whenever the window changes, even if it has its old size again by now.</summary>
    public override void Present()
    {
        if (!SDL_UpdateWindowSurface(window)) ForgetSurface();
    }

    protected override SKSurface CreateSurface(int width, int height)
    {
        var pixels = SDL_GetWindowSurface(window);
        if (pixels == null) throw new NoWindowException(SDL_GetError());
        var colors = pixels->format switch
        {
            SDL_PixelFormat.SDL_PIXELFORMAT_XRGB8888 or SDL_PixelFormat.SDL_PIXELFORMAT_ARGB8888 => SKColorType.Bgra8888,
            SDL_PixelFormat.SDL_PIXELFORMAT_XBGR8888 or SDL_PixelFormat.SDL_PIXELFORMAT_ABGR8888 => SKColorType.Rgba8888,
            _ => throw new NoWindowException($"no way to draw on a screen of the format {pixels->format}"),
        };
        var info = new SKImageInfo(pixels->w, pixels->h, colors, SKAlphaType.Opaque);
        return SKSurface.Create(info, pixels->pixels, pixels->pitch);
    }
}
