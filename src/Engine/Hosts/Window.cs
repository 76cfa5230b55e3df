using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>Thrown if the computer has no screen on which a window could open.</summary>
public sealed class NoWindowException(string? reason) : Exception(reason);

/// <summary>The desktop window. The game is painted in memory and then copied to it.</summary>
public sealed unsafe partial class Window : IDisposable
{
    /// <summary>The length of a usual frame: a sixtieth of a second.</summary>
    private const ulong FrameNanoseconds = 16_600_000;
    /// <summary>How many usual frames pass between two frames of a hidden window.</summary>
    private const ulong HiddenFrameInterval = 6;
    /// <summary>
    /// All states in which nobody can see the window. Wayland and macOS use the same one for minimised and covered
    /// windows.
    /// </summary>
    private const SDL_WindowFlags HiddenStates =
        SDL_WindowFlags.SDL_WINDOW_HIDDEN | SDL_WindowFlags.SDL_WINDOW_MINIMIZED
        | SDL_WindowFlags.SDL_WINDOW_OCCLUDED;

    private readonly App app;
    private readonly SDL_Window* window;
    private readonly SDL_Cursor* handCursor, textCursor, busyCursor;
    private readonly Painter painter = new();
    private readonly WindowKeys keys = new();
    private readonly Speaker speaker;
    /// <summary>Null if no landscapeSize was given: the window then isn't fitted to the desktop.</summary>
    private readonly WindowPlacement? place;
    private readonly Action<int, double>? afterFrame;
    /// <summary>Leads SDL's callbacks to this object.</summary>
    private readonly GCHandle handle;
    private readonly double sleepAtStart = ComputerSleep.Seconds;
    private ulong lastFrameTime;
    /// <summary>The number of frames so far.</summary>
    private int frame;
    /// <summary>The size of the picture, in pixels.</summary>
    private int width, height;

    /// <summary>Opens the window and runs the game until it is closed.</summary>
    /// <param name="landscapeSize">The size on a screen that is wider than high. If it is given, the window is also
    /// fitted to the desktop: both sizes grow with its scale and its free space, and the window never gets larger than
    /// the screen.</param>
    /// <param name="restoresPlace">True if the window opens as the player left it. The sizes are then only for the
    /// first time. Works only together with landscapeSize.</param>
    /// <param name="background">The colour of the window until the first frame is shown.</param>
    /// <param name="afterFrame">Called after each frame, with its number and how many milliseconds it took.</param>
    public static void Run(
        App app, string title, int width = 450, int height = 975, string? icon = null,
        Action<int, double>? afterFrame = null, (int Width, int Height)? landscapeSize = null,
        bool restoresPlace = false, Color background = default)
    {
        using var window = new Window(
            app, title, (width, height), afterFrame, landscapeSize, restoresPlace, background);
        if (icon != null) window.SetIcon(icon);
        window.Loop();
        window.place?.Save();
        window.Hide();
        app.Quit();
    }

    private Window(
        App app, string title, (int Width, int Height) size, Action<int, double>? afterFrame,
        (int Width, int Height)? landscapeSize, bool restoresPlace, Color background)
    {
        this.app = app;
        this.afterFrame = afterFrame;
        // Without this, SDL starts OpenGL to show our pixels, which takes 100 ms.
        SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0");
        SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");
        // Without this, KDE turns off its effects for all windows.
        SDL_SetHint(SDL_HINT_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR, "0");
        // Without this, the click that activates the window does nothing in it.
        SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");
        // On the number pad, Num Lock decides whether a key is a digit or an arrow, as in other programs.
        SDL_SetHint(SDL_HINT_KEYCODE_OPTIONS, "french_numbers,latin_letters,hide_numpad");
        if (!OpenSharpestVideo()) throw new NoWindowException(SDL_GetError());
        var flags = SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY
            | SDL_WindowFlags.SDL_WINDOW_HIDDEN;
        if (landscapeSize is { } landscape) size = WindowPlacement.FirstSize(size, landscape);
        window = SDL_CreateWindow(title, size.Width, size.Height, flags);
        if (window == null) throw new NoWindowException(SDL_GetError());
        SDL_SetWindowMinimumSize(window, 270, 270);
        if (landscapeSize != null) place = new WindowPlacement(window, restoresPlace);
        place?.Restore();
        SDL_ShowWindow(window);
        place?.RequestPosition();
        Fill(background);
        handCursor = SDL_CreateSystemCursor(SDL_SystemCursor.SDL_SYSTEM_CURSOR_POINTER);
        textCursor = SDL_CreateSystemCursor(SDL_SystemCursor.SDL_SYSTEM_CURSOR_TEXT);
        busyCursor = SDL_CreateSystemCursor(SDL_SystemCursor.SDL_SYSTEM_CURSOR_PROGRESS);
        speaker = new Speaker(app.Sound);
        app.Clipboard = new SystemClipboard();
        handle = GCHandle.Alloc(this);
        SDL_AddEventWatch(&PlayWhileDragged, GCHandle.ToIntPtr(handle));
    }

    /// <summary>
    /// Fills the window with a colour until the first frame is shown. Without this it would be black.
    /// </summary>
    private void Fill(Color colour)
    {
        var surface = SDL_GetWindowSurface(window);
        if (surface == null) throw new NoWindowException(SDL_GetError());
        SDL_FillSurfaceRect(surface, null, (uint)colour);
        SDL_UpdateWindowSurface(window);
    }

    private void Loop()
    {
        lastFrameTime = SDL_GetTicksNS();
        while (!app.WantsToQuit && HandleEvents())
        {
            ulong frameStart = SDL_GetTicksNS();
            PlayFrame();
            WaitForNextFrame(frameStart);
        }
    }

    /// <summary>
    /// Keeps the game running while the player holds the title bar or the border of the window: Windows then blocks our
    /// thread, and only requests to paint the window still arrive.
    /// </summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static SDLBool PlayWhileDragged(nint handle, SDL_Event* e)
    {
        // SDL sets data1 while the window is held.
        bool isHeld = e->Type == SDL_EventType.SDL_EVENT_WINDOW_EXPOSED && e->window.data1 != 0;
        if (isHeld) ((Window)GCHandle.FromIntPtr(handle).Target!).PlayFrame();
        return true;
    }

    private void PlayFrame()
    {
        if (frame == 1) place?.RequestPosition();  // by now the desktop may have reported the title bar's height
        bool isHidden = HasState(HiddenStates) || IsOutOfSight;
        app.Sound.IsWindowHidden = isHidden;
        app.IsHidden = isHidden;
        var surface = GetSurface();
        if (surface == null) return;
        if ((surface->w, surface->h) != (width, height))
        {
            width = surface->w;
            height = surface->h;
            app.Resize(width, height);
        }
        ulong now = SDL_GetTicksNS();
        app.DeviceSleepTime = ComputerSleep.Seconds - sleepAtStart;
        app.RunFrame((now - lastFrameTime) / 1e9f, () => Show(surface));
        frame++;
        speaker.Update();  // after the first frame, which doesn't wait for sound
        lastFrameTime = now;
        UpdateTextInput();
        UpdateCursor();
        if (app.WantsToComeToFront) BringToFront();
        place?.Update();
        RequestFrameCallback();
        afterFrame?.Invoke(frame, (SDL_GetTicksNS() - now) / 1e6);
    }

    /// <summary>
    /// Returns the memory that the window shows. Must be called in each frame, because a resize makes a new one. If
    /// Wayland has maximised the window meanwhile, the memory has the wrong size and is replaced here.
    /// </summary>
    private SDL_Surface* GetSurface()
    {
        int pixelWidth, pixelHeight;
        var surface = SDL_GetWindowSurface(window);
        SDL_GetWindowSizeInPixels(window, &pixelWidth, &pixelHeight);
        if (surface == null || (surface->w, surface->h) == (pixelWidth, pixelHeight)) return surface;
        SDL_DestroyWindowSurface(window);
        return SDL_GetWindowSurface(window);
    }

    /// <summary>True if the window is in one of these states.</summary>
    private bool HasState(SDL_WindowFlags states) => (SDL_GetWindowFlags(window) & states) != 0;

    /// <summary>
    /// Waits until the next frame is due. At a reduced frame rate, anything that the player does ends the wait.
    /// </summary>
    private void WaitForNextFrame(ulong frameStart)
    {
        ulong interval = app.IsHidden ? HiddenFrameInterval : (ulong)app.FrameInterval;
        ulong spent = SDL_GetTicksNS() - frameStart;
        if (spent >= interval * FrameNanoseconds) return;
        ulong remaining = interval * FrameNanoseconds - spent;
        if (interval == 1) SDL_DelayPrecise(remaining);
        else SDL_WaitEventTimeout(null, (int)(remaining / 1_000_000));
    }

    /// <summary>Paints what has changed, and has the desktop show it.</summary>
    private void Show(SDL_Surface* surface)
    {
        if (!app.NeedsRedraw || app.IsHidden) return;
        painter.Paint(app, surface->pixels, width, height, surface->pitch);
        Span<SDL_Rect> changedAreas = stackalloc SDL_Rect[painter.PaintedAreas.Count];
        for (int i = 0; i < changedAreas.Length; i++)
        {
            var area = painter.PaintedAreas[i];
            changedAreas[i] = new() { x = area.Left, y = area.Top, w = area.Width, h = area.Height };
        }
        if (changedAreas.Length == 0) return;
        fixed (SDL_Rect* first = changedAreas) SDL_UpdateWindowSurfaceRects(window, first, changedAreas.Length);
    }

    /// <summary>
    /// Called when the player closes the window, so that it disappears at once: a slow disk may need a while to save.
    /// </summary>
    private void Hide()
    {
        app.Sound.IsWindowHidden = true;
        SDL_HideWindow(window);
    }

    private void BringToFront()
    {
        app.WantsToComeToFront = false;
        if (HasState(SDL_WindowFlags.SDL_WINDOW_MINIMIZED)) SDL_RestoreWindow(window);
        if (IsOutOfSight && IsGnome)
        {
            SDL_HideWindow(window);  // on Wayland, GNOME lets only the player restore a window
            SDL_ShowWindow(window);
            EndFrameCallback();
        }
        SDL_RaiseWindow(window);
    }

    /// <summary>Sets the icon that the desktop shows in its list of windows.</summary>
    private void SetIcon(string path)
    {
        using var picture = SKBitmap.Decode(path);
        if (picture == null) return;
        using var pixels = picture.Copy(SKColorType.Bgra8888);
        var icon = SDL_CreateSurfaceFrom(pixels.Width, pixels.Height, SDL_PixelFormat.SDL_PIXELFORMAT_ARGB8888,
            pixels.GetPixels(), pixels.RowBytes);
        SDL_SetWindowIcon(window, icon);
        SDL_DestroySurface(icon);
    }

    public void Dispose()
    {
        painter.Dispose();
        EndFrameCallback();
        SDL_RemoveEventWatch(&PlayWhileDragged, GCHandle.ToIntPtr(handle));
        handle.Free();
        SDL_DestroyWindow(window);
        speaker.Dispose();
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);  // SDL_Quit would also wait for the sound server
    }
}
