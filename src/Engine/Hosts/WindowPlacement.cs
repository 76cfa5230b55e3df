using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>
/// Opens the window as the player left it: size, position, maximised or full screen. The first time, the size fits the
/// desktop: wide if the screen is wider than high, and larger if there is much space or the desktop is magnified. The
/// window never gets larger than the screen.
/// </summary>
internal sealed unsafe class WindowPlacement(SDL_Window* window, bool restoresPlace)
{
    private const ulong Second = 1_000_000_000;
    /// <summary>
    /// The height of a title bar and of a lower border, in pixels, at most. The real ones are known only when the
    /// window is seen.
    /// </summary>
    private const int TitleHeight = 40, BorderHeight = 8;
    /// <summary>
    /// How much of the free screen the first window takes: more would hide the desktop, less would waste space.
    /// </summary>
    private const float WidthShare = .75f, HeightShare = .87f;
    private (int X, int Y, int Width, int Height) lastPlace;
    /// <summary>When the place will be saved if it doesn't change until then, in nanoseconds.</summary>
    private ulong settleTime;
    /// <summary>Null if the desktop chooses the position.</summary>
    private (int X, int Y)? wantedPosition;

    /// <summary>
    /// Returns the size with which the window is created, so that the desktop can find a place for it.
    /// </summary>
    public static (int Width, int Height) FirstSize(
        (int Width, int Height) portraitSize, (int Width, int Height) landscapeSize)
    {
        var screen = SDL_GetPrimaryDisplay();
        SDL_Rect screenArea;
        SDL_GetDisplayBounds(screen, &screenArea);
        float scale = ScaleOf(screen);
        int titleHeight = (int)(TitleHeight * scale);
        var free = FreeArea(screenArea, titleHeight, BorderHeight);
        bool hasNoPanel = free.h == screenArea.h - titleHeight - BorderHeight;
        if (hasNoPanel) free.h -= titleHeight;  // Wayland doesn't report panels: leave space for one
        var usualSize = free.w > free.h ? landscapeSize : portraitSize;
        var place = Fit(FirstPlace(usualSize, free, scale), free);
        return (place.w, place.h);
    }

    /// <summary>Puts the window where the player left it; the first time, where it fits the desktop.</summary>
    public void Restore()
    {
        SDL_Rect place;
        SDL_GetWindowPosition(window, &place.x, &place.y);
        SDL_GetWindowSize(window, &place.w, &place.h);
        var firstPosition = (place.x, place.y);
        float scale = ScaleOf(SDL_GetDisplayForWindow(window));
        int titleHeight = (int)(TitleHeight * scale), borderHeight = BorderHeight;
        var saved = Preferences.Current;
        bool isKnown = restoresPlace && saved.Has("window_width");
        if (isKnown)
        {
            place.x = (int)saved.GetInt("window_x", place.x);
            place.y = (int)saved.GetInt("window_y", place.y);
            place.w = (int)saved.GetInt("window_width", place.w);
            place.h = (int)saved.GetInt("window_height", place.h);
            scale = ScaleOf(SDL_GetDisplayForRect(&place));
            place = Resize(place, scale / (float)saved.GetFloat("window_scale", scale));
            // Wayland doesn't tell the height of the title bar, so none was saved there. Its units are scaled already.
            titleHeight = (int)saved.GetInt("window_title", TitleHeight);
            borderHeight = 0;  // the player may have put the window at the very bottom, with its border out of sight
        }
        place = Fit(place, FreeArea(place, titleHeight, borderHeight));
        SDL_SetWindowSize(window, place.w, place.h);
        // If the position isn't known and needn't be corrected, the desktop chooses it: it puts a second window beside
        // the first one, not over it.
        bool isMoved = (place.x, place.y) != firstPosition;
        if (restoresPlace && (isKnown || isMoved)) wantedPosition = (place.x, place.y);
        RequestPosition();
        if (!restoresPlace) return;
        bool isMaximized = saved.GetInt("window_maximized") != 0;
        bool fillsScreen = saved.GetInt("window_fullscreen") != 0;
        if (isMaximized) SDL_MaximizeWindow(window);
        if (fillsScreen) SDL_SetWindowFullscreen(window, true);
        if (isMaximized || fillsScreen) wantedPosition = null;
    }

    /// <summary>
    /// Asks the desktop for the window's position: before the window appears, right afterwards, and after the first
    /// frame. Some desktops first take it for the position of the title bar, until they have reported how high that is:
    /// with one call, the window would sink a little at every start. The later calls come so early that nobody sees the
    /// window move.
    /// </summary>
    public void RequestPosition()
    {
        if (wantedPosition is var (x, y)) SDL_SetWindowPosition(window, x, y);
    }

    /// <summary>
    /// Called after each frame. Saves the window's place when that hasn't changed for a second. A window that is being
    /// maximised has its new size a moment before it says so, and that size mustn't be saved: it isn't the one to which
    /// the window returns.
    /// </summary>
    public void Update()
    {
        int x, y, width, height;
        SDL_GetWindowPosition(window, &x, &y);
        SDL_GetWindowSize(window, &width, &height);
        ulong now = SDL_GetTicksNS();
        if (lastPlace != (x, y, width, height))
        {
            lastPlace = (x, y, width, height);
            settleTime = now + Second;
        }
        else if (now > settleTime)
        {
            settleTime = ulong.MaxValue;  // saves it only once
            Save();
        }
    }

    /// <summary>
    /// Saves the window's state. For a maximised or full-screen window, the size and position saved before stay,
    /// because it returns to them.
    /// </summary>
    public void Save()
    {
        if (!restoresPlace) return;
        var flags = SDL_GetWindowFlags(window);
        bool fillsScreen = (flags & SDL_WindowFlags.SDL_WINDOW_FULLSCREEN) != 0;
        bool isMaximized = (flags & SDL_WindowFlags.SDL_WINDOW_MAXIMIZED) != 0;
        var saved = Preferences.Current;
        saved.Set("window_fullscreen", fillsScreen ? 1 : 0);
        if (fillsScreen) return;
        saved.Set("window_maximized", isMaximized ? 1 : 0);
        if (isMaximized || lastPlace == default) return;
        if (SDL_GetCurrentVideoDriver() != "wayland")  // Wayland doesn't tell the position
        {
            saved.Set("window_x", lastPlace.X);
            saved.Set("window_y", lastPlace.Y);
        }
        saved.Set("window_width", lastPlace.Width);
        saved.Set("window_height", lastPlace.Height);
        saved.Set("window_scale", ScaleOf(SDL_GetDisplayForWindow(window)));
        int titleHeight;
        SDL_GetWindowBordersSize(window, &titleHeight, null, null, null);
        if (titleHeight > 0) saved.Set("window_title", titleHeight);  // 0 on Wayland, which doesn't tell the height
    }

    // ---- sizes and positions

    /// <summary>Returns how much the desktop magnifies everything on this screen; 1 is normal.</summary>
    private static float ScaleOf(SDL_DisplayID screen) => Math.Max(1, SDL_GetDisplayContentScale(screen));

    /// <summary>Returns the free area of the nearest screen, without the window's title bar and lower border.</summary>
    private static SDL_Rect FreeArea(SDL_Rect place, int titleHeight, int borderHeight)
    {
        SDL_Rect free;
        var screen = SDL_GetDisplayForRect(&place);
        SDL_GetDisplayUsableBounds(screen, &free);
        if (free.h == 0) SDL_GetDisplayBounds(screen, &free);  // some desktops report the free area of one screen only
        free.y += titleHeight;
        free.h -= titleHeight + borderHeight;
        return free;
    }

    /// <summary>
    /// Returns the place for the first window: in the middle, in the usual size, or larger if there is much space.
    /// </summary>
    internal static SDL_Rect FirstPlace((int Width, int Height) usualSize, SDL_Rect free, float scale)
    {
        float scaleForWidth = WidthShare * free.w / usualSize.Width;
        float scaleForHeight = HeightShare * free.h / usualSize.Height;
        SDL_Rect middle = new()
        {
            x = free.x + (free.w - usualSize.Width) / 2, y = free.y + (free.h - usualSize.Height) / 2,
            w = usualSize.Width, h = usualSize.Height,
        };
        return Resize(middle, Math.Max(scale, Math.Min(scaleForWidth, scaleForHeight)));
    }

    /// <summary>
    /// Makes a window fit into the free area. If it is too high, its height is reduced first, down to the shape of
    /// older phones (16:9), and only then its whole size. If it lies partly outside it is moved inside.
    /// </summary>
    internal static SDL_Rect Fit(SDL_Rect place, SDL_Rect free)
    {
        int height = Math.Min(place.h, Math.Max(free.h, place.w * 16 / 9));
        place.y += (place.h - height) / 2;
        place.h = height;
        place = Resize(place, Math.Min(1, Math.Min((float)free.w / place.w, (float)free.h / place.h)));
        place.x = Math.Clamp(place.x, free.x, free.x + free.w - place.w);
        place.y = Math.Clamp(place.y, free.y, free.y + free.h - place.h);
        return place;
    }

    /// <summary>Scales a rectangle; its middle stays where it is.</summary>
    private static SDL_Rect Resize(SDL_Rect place, float factor)
    {
        int width = (int)(place.w * factor), height = (int)(place.h * factor);
        place.x += (place.w - width) / 2;
        place.y += (place.h - height) / 2;
        place.w = width;
        place.h = height;
        return place;
    }
}
