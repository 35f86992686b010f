using Bistro.Engine;
using static SDL.SDL3;

namespace Bistro.Desktop;

/// <summary>The system's clipboard, which all programs share.</summary>
internal sealed class SystemClipboard : Clipboard
{
    public override string Text
    {
        get => SDL_GetClipboardText() ?? "";
        set => SDL_SetClipboardText(value);
    }
}
