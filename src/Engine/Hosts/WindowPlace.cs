using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>A window opens as it was left: as large, in the same place, maximised or not.</summary>
internal static unsafe class WindowPlace
{
    public static void Recall(SDL_Window* window)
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

    public static void Keep(SDL_Window* window)
    {
        int x, y, width, height;
        SDL_GetWindowPosition(window, &x, &y);
        SDL_GetWindowSize(window, &width, &height);
        bool isMaximized = (SDL_GetWindowFlags(window) & SDL_WindowFlags.SDL_WINDOW_MAXIMIZED) != 0;
        var kept = Preferences.Current;
        kept.Set("window_maximized", isMaximized ? 1 : 0);
        kept.Set("window_x", x);
        kept.Set("window_y", y);
        if (isMaximized) return;                                        // the size to which it goes back stays
        kept.Set("window_width", width);
        kept.Set("window_height", height);
    }
}
