using Bistro.Engine;
using SDL;
using static SDL.SDL_Keycode;

namespace Bistro.Desktop;

/// <summary>Translates the system's keys for the game, with the shortcuts that players of each system are used to.</summary>
internal static class WindowKeys
{
    private const SDL_Keymod
        Shift = SDL_Keymod.SDL_KMOD_SHIFT, Control = SDL_Keymod.SDL_KMOD_CTRL, Alt = SDL_Keymod.SDL_KMOD_ALT,
        Command = SDL_Keymod.SDL_KMOD_GUI, AltGr = SDL_Keymod.SDL_KMOD_MODE;

    private static readonly bool IsMac = OperatingSystem.IsMacOS();

    public static bool IsForFullscreen(in SDL_KeyboardEvent pressed) =>
        pressed.key == SDLK_F11 || (pressed.key == SDLK_RETURN && Has(pressed, Alt));

    public static void Press(Input input, in SDL_KeyboardEvent pressed)
    {
        bool selects = Has(pressed, Shift), goesFar = Has(pressed, IsMac ? Alt : Control);
        if (IsMac && Has(pressed, Command) && ToLineEnd(pressed.key) is { } end)
            input.KeyDown(end, selects, goesFar: pressed.key is SDLK_UP or SDLK_DOWN);
        else if ((ToEdit(pressed) ?? ToKey(pressed.key)) is { } key)
            input.KeyDown(key, selects, goesFar);
        else if (pressed.key is > SDLK_SPACE and < SDLK_DELETE || (pressed.key > SDLK_DELETE && pressed.key < (SDL_Keycode)SDLK_EXTENDED_MASK))
            input.KeyOfLetter();
    }

    public static void Release(Input input, in SDL_KeyboardEvent released)
    {
        if (released.key is SDLK_TAB or SDLK_LEFT_TAB) input.KeyUp(Key.Tab);
        else if (ToKey(released.key) is { } key) input.KeyUp(key);
    }

    private static bool Has(in SDL_KeyboardEvent pressed, SDL_Keymod keys) => (pressed.mod & keys) != 0;

    private static Key? ToEdit(in SDL_KeyboardEvent pressed)
    {
        bool isShifted = Has(pressed, Shift);
        // AltGr types Polish and other letters. Some systems report it as Ctrl and Alt.
        bool isCommand = IsMac ? Has(pressed, Command) : Has(pressed, Control) && !Has(pressed, Alt | AltGr);
        return (isCommand, pressed.key) switch
        {
            (true, SDLK_A) => Key.SelectAll,
            (true, SDLK_C or SDLK_INSERT) => Key.Copy,
            (true, SDLK_X) => Key.Cut,
            (true, SDLK_V) => Key.Paste,
            (true, SDLK_Z) => isShifted ? Key.Redo : Key.Undo,
            (true, SDLK_Y) => Key.Redo,
            (false, SDLK_INSERT) when isShifted => Key.Paste,
            (false, SDLK_DELETE) when isShifted => Key.Cut,
            (false, SDLK_RETURN) when isShifted => Key.NewLine,
            (false, SDLK_TAB or SDLK_LEFT_TAB) when !Has(pressed, Control | Alt | Command) => Key.Tab,
            _ => null,
        };
    }

    private static Key? ToLineEnd(SDL_Keycode code) => code switch
    {
        SDLK_LEFT or SDLK_UP => Key.Home,
        SDLK_RIGHT or SDLK_DOWN => Key.End,
        _ => null,
    };

    private static Key? ToKey(SDL_Keycode code) => code switch
    {
        SDLK_ESCAPE or SDLK_AC_BACK => Key.Back,
        SDLK_RETURN => Key.Enter,
        SDLK_SPACE => Key.Space,
        SDLK_LEFT => Key.Left,
        SDLK_RIGHT => Key.Right,
        SDLK_UP => Key.Up,
        SDLK_DOWN => Key.Down,
        SDLK_BACKSPACE => Key.Backspace,
        SDLK_DELETE => Key.Delete,
        SDLK_HOME => Key.Home,
        SDLK_END => Key.End,
        _ => null,
    };
}
