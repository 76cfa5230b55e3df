using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>A window opens as it was left: as large, in the same place, maximised or not.</summary>
internal sealed unsafe class WindowPlace(SDL_Window* window)
{
    private const ulong Second = 1_000_000_000;
    private (int X, int Y, int Width, int Height) seen;
    private ulong settles;

    public void Recall()
    {
        var kept = Preferences.Current;
        if (!kept.Has("window_x")) return;
        int width, height;
        SDL_GetWindowSize(window, &width, &height);
        SDL_Rect screen, place = new()
        {
            x = (int)kept.GetInt("window_x"), y = (int)kept.GetInt("window_y"),
            w = (int)kept.GetInt("window_width", width), h = (int)kept.GetInt("window_height", height),
        };
        SDL_SetWindowSize(window, place.w, place.h);
        SDL_Rect top = new() { x = place.x + place.w / 2, y = place.y, w = 1, h = 1 };          // there one takes hold
        bool isInReach = SDL_GetDisplayBounds(SDL_GetDisplayForRect(&top), &screen)
            && SDL_HasRectIntersection(&top, &screen);                  // that screen may be gone, or smaller
        if (isInReach) SDL_SetWindowPosition(window, place.x, place.y);
        if (kept.GetInt("window_maximized") != 0) SDL_MaximizeWindow(window);
    }

    /// <summary>
    /// After each frame. What is maximised goes back to where it stood before, and has its new size a moment before it
    /// says so: only what lasts counts.
    /// </summary>
    public void Follow()
    {
        int x, y, width, height;
        SDL_GetWindowPosition(window, &x, &y);
        SDL_GetWindowSize(window, &width, &height);
        ulong now = SDL_GetTicksNS();
        if (seen != (x, y, width, height)) (seen, settles) = ((x, y, width, height), now + Second);
        else if (now > settles)
        {
            settles = ulong.MaxValue;
            Keep();
        }
    }

    public void Keep()
    {
        bool isMaximized = (SDL_GetWindowFlags(window) & SDL_WindowFlags.SDL_WINDOW_MAXIMIZED) != 0;
        var kept = Preferences.Current;
        kept.Set("window_maximized", isMaximized ? 1 : 0);
        if (isMaximized || seen == default) return;
        kept.Set("window_x", seen.X);
        kept.Set("window_y", seen.Y);
        kept.Set("window_width", seen.Width);
        kept.Set("window_height", seen.Height);
    }
}
