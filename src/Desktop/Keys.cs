/*
 * Translates SDL key codes into the engine's keys and tells which of those may repeat. Several
 * codes can share a key, such as both Enter keys, and a code without a case becomes Key.Other.
 */
using SDL;
using SparkVale.Engine;

namespace SparkVale.Desktop;

static class Keys
{
    /// <summary>
    /// The digits 1 to 6 are counted on from Key.One: 4 is three after 1 and gives Key.One + 3.
    /// This needs the engine's six digit keys to follow one another in that order.
    /// </summary>
    public static Key Named(SDL_Keycode key) => key switch
    {
        SDL_Keycode.SDLK_ESCAPE => Key.Escape,
        SDL_Keycode.SDLK_RETURN or SDL_Keycode.SDLK_KP_ENTER => Key.Enter,
        SDL_Keycode.SDLK_BACKSPACE => Key.Backspace,
        SDL_Keycode.SDLK_DELETE => Key.Delete,
        SDL_Keycode.SDLK_LEFT => Key.Left,
        SDL_Keycode.SDLK_RIGHT => Key.Right,
        SDL_Keycode.SDLK_UP => Key.Up,
        SDL_Keycode.SDLK_DOWN => Key.Down,
        SDL_Keycode.SDLK_HOME => Key.Home,
        SDL_Keycode.SDLK_END => Key.End,
        SDL_Keycode.SDLK_TAB => Key.Tab,
        SDL_Keycode.SDLK_SPACE => Key.Space,
        SDL_Keycode.SDLK_PLUS or SDL_Keycode.SDLK_EQUALS or SDL_Keycode.SDLK_KP_PLUS => Key.Plus,
        SDL_Keycode.SDLK_MINUS or SDL_Keycode.SDLK_KP_MINUS => Key.Minus,
        >= SDL_Keycode.SDLK_1 and <= SDL_Keycode.SDLK_6 => Key.One + (byte)(key - SDL_Keycode.SDLK_1),
        _ => Key.Other,
    };

    /// <summary>Only keys that edit a text go on while they are held; all others act once.</summary>
    public static bool Repeats(Key key) => key is Key.Backspace or Key.Delete or Key.Left or Key.Right or Key.Up or Key.Down;
}
