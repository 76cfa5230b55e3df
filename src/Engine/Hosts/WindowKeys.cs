/*
 * Looks up a key by the character that the keyboard layout gives it, and falls back to its
 * physical position only for digits. The table is filled once, partly by the initialiser and
 * partly by the constructor, and then only read.
 */
using SDL;

namespace Engine;

/// <summary>Translates the keys of the window system (SDL) into those of the engine.</summary>
internal sealed class WindowKeys
{
    private readonly Dictionary<SDL_Keycode, Key> keys = new()
    {
        [SDL_Keycode.SDLK_LEFT] = Key.Left, [SDL_Keycode.SDLK_RIGHT] = Key.Right,
        [SDL_Keycode.SDLK_UP] = Key.Up, [SDL_Keycode.SDLK_DOWN] = Key.Down,
        [SDL_Keycode.SDLK_SPACE] = Key.Space, [SDL_Keycode.SDLK_RETURN] = Key.Enter,
        [SDL_Keycode.SDLK_KP_ENTER] = Key.Enter, [SDL_Keycode.SDLK_ESCAPE] = Key.Escape,
        [SDL_Keycode.SDLK_AC_BACK] = Key.Escape, [SDL_Keycode.SDLK_BACKSPACE] = Key.Backspace,
        [SDL_Keycode.SDLK_DELETE] = Key.Delete, [SDL_Keycode.SDLK_HOME] = Key.Home, [SDL_Keycode.SDLK_END] = Key.End,
        [SDL_Keycode.SDLK_TAB] = Key.Tab,
        [SDL_Keycode.SDLK_F1] = Key.F1, [SDL_Keycode.SDLK_F2] = Key.F2,
        [SDL_Keycode.SDLK_F3] = Key.F3, [SDL_Keycode.SDLK_F4] = Key.F4,
    };

    public WindowKeys()
    {
        // Needs the letters in unbroken alphabetical order in both enums: with i = 2, SDLK_C
        // becomes Key.A + 2.
        for (int i = 0; i < 26; i++) keys[(SDL_Keycode)((uint)SDL_Keycode.SDLK_A + i)] = Key.A + i;
        for (int i = 0; i < 10; i++) keys[(SDL_Keycode)((uint)SDL_Keycode.SDLK_0 + i)] = Key.Digit0 + i;
    }

    /// <summary>
    /// The layout's meaning comes first, so a letter in the table wins over the digit position it
    /// lies on. A key that neither step knows gives Key.None.
    /// </summary>
    public Key Translate(in SDL_KeyboardEvent e) =>
        keys.TryGetValue(e.key, out var key) ? key : TranslateDigit(e.scancode);

    /// <summary>
    /// Returns the digit of a key in the upper row. Lithuanian and Vietnamese keyboards write letters there.
    /// </summary>
    private static Key TranslateDigit(SDL_Scancode place) => place switch
    {
        SDL_Scancode.SDL_SCANCODE_0 => Key.Digit0,
        >= SDL_Scancode.SDL_SCANCODE_1 and <= SDL_Scancode.SDL_SCANCODE_9 =>
            Key.Digit1 + (place - SDL_Scancode.SDL_SCANCODE_1),
        _ => Key.None,
    };
}
