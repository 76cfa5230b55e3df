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
    private const ulong FrameNanoseconds = 16_600_000;
    /// <summary>How many usual frames pass between two frames of a hidden window.</summary>
    private const ulong HiddenFrameInterval = 6;
    /// <summary>
    /// A second press of the same button within so many nanoseconds (45 ms) is ignored. No hand is that fast, but worn
    /// mice and some window managers report one click twice.
    /// </summary>
    private const ulong DebounceTime = 45_000_000;
    /// <summary>
    /// A click within so many nanoseconds (30 ms) after the window has come to the front is the one that brought it
    /// there: no hand clicks again that soon.
    /// </summary>
    private const ulong FocusClickTime = 30_000_000;
    private readonly App app;
    private readonly SDL_Window* window;
    private readonly SDL_Cursor* handCursor, textCursor, busyCursor;
    private SDL_Cursor* currentCursor;
    private readonly Painter painter = new();
    private readonly WindowKeys keys = new();
    private readonly Speaker speaker;
    private readonly WindowPlace? place;
    private readonly Action<int, double>? afterFrame;
    private readonly GCHandle handle;
    private readonly double sleepAtStart = Sleep.Seconds;
    private ulong lastFrameTime;
    private (ulong Time, int Frame) focusGained;
    private int frame, width, height;
    private bool isTextInputOn;
    private Rect textInputArea;
    private (byte Button, ulong Time) lastClick;

    /// <summary>Opens the window and runs the game until it is closed.</summary>
    /// <param name="landscapeSize">The size on a screen that is wider than high. If it is given, both sizes grow with the scale
    /// of the desktop, and the window never gets larger than the screen.</param>
    /// <param name="restoresPlace">True if the window opens as the player left it. The sizes are then only for the first
    /// time.</param>
    /// <param name="background">The colour of the window until the first frame is shown.</param>
    /// <param name="afterFrame">Called after each frame, with its number and how many milliseconds it took.</param>
    public static void Run(
        App app, string title, int width = 450, int height = 975, string? icon = null,
        Action<int, double>? afterFrame = null, (int Width, int Height)? landscapeSize = null, bool restoresPlace = false,
        Color background = default)
    {
        using var window = new Window(app, title, (width, height), afterFrame, landscapeSize, restoresPlace, background);
        if (icon != null) window.SetIcon(icon);
        window.Loop();
        window.place?.Save();
        app.Quit();
    }

    private Window(
        App app, string title, (int Width, int Height) size, Action<int, double>? afterFrame,
        (int Width, int Height)? landscapeSize, bool restoresPlace, Color background)
    {
        this.app = app;
        this.afterFrame = afterFrame;
        SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0");  // otherwise SDL starts OpenGL to show our pixels: 100 ms
        SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");
        // otherwise KDE turns off its effects for all windows
        SDL_SetHint(SDL_HINT_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR, "0");
        // otherwise the click that activates the window does nothing in it
        SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");
        // On the number pad, Num Lock decides whether a key is a digit or an arrow, as in other programs.
        SDL_SetHint(SDL_HINT_KEYCODE_OPTIONS, "french_numbers,latin_letters,hide_numpad");
        if (!OpenSharp()) throw new NoWindowException(SDL_GetError());
        var flags = SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY
            | SDL_WindowFlags.SDL_WINDOW_HIDDEN;
        if (landscapeSize is { } landscape) size = WindowPlace.FirstSize(size, landscape);
        window = SDL_CreateWindow(title, size.Width, size.Height, flags);
        if (window == null) throw new NoWindowException(SDL_GetError());
        SDL_SetWindowMinimumSize(window, 270, 480);
        if (landscapeSize != null) place = new WindowPlace(window, restoresPlace);
        place?.Restore();
        SDL_ShowWindow(window);
        place?.RequestPosition();
        Fill(background);
        handCursor = SDL_CreateSystemCursor(SDL_SystemCursor.SDL_SYSTEM_CURSOR_POINTER);
        textCursor = SDL_CreateSystemCursor(SDL_SystemCursor.SDL_SYSTEM_CURSOR_TEXT);
        busyCursor = SDL_CreateSystemCursor(SDL_SystemCursor.SDL_SYSTEM_CURSOR_PROGRESS);
        speaker = new Speaker(app.Sound);
        handle = GCHandle.Alloc(this);
        SDL_AddEventWatch(&PlayWhileDragged, GCHandle.ToIntPtr(handle));
    }

    /// <summary>Fills the window with a colour until the first frame is shown. Otherwise it would be black.</summary>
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
        bool isHeld = e->Type == SDL_EventType.SDL_EVENT_WINDOW_EXPOSED && e->window.data1 != 0;
        if (isHeld) ((Window)GCHandle.FromIntPtr(handle).Target!).PlayFrame();
        return true;
    }

    private void PlayFrame()
    {
        if (frame == 1) place?.RequestPosition();
        bool isHidden = HasState(HiddenStates) || IsOutOfSight;
        app.Sound.IsWindowHidden = isHidden;
        app.IsHidden = isHidden;
        var surface = Surface();
        if (surface == null) return;
        if ((surface->w, surface->h) != (width, height))
        {
            (width, height) = (surface->w, surface->h);
            app.Resize(width, height);
        }
        ulong now = SDL_GetTicksNS();
        app.DeviceSleepTime = Sleep.Seconds - sleepAtStart;
        app.RunFrame((now - lastFrameTime) / 1e9f, () => Show(surface));
        frame++;
        speaker.Update();  // after the first frame, which doesn't wait for sound
        lastFrameTime = now;
        UpdateTextInput();
        UpdateCursor();
        if (app.WantsToBeSeen) BringToFront();
        place?.Update();
        RequestFrameCallback();
        afterFrame?.Invoke(frame, (SDL_GetTicksNS() - now) / 1e6);
    }

    /// <summary>
    /// Returns the memory that the window shows. Must be called in each frame, because a resize makes a new one. If
    /// Wayland maximises the window while the first one is made, that has the wrong size and is replaced here.
    /// </summary>
    private SDL_Surface* Surface()
    {
        int pixelWidth, pixelHeight;
        var surface = SDL_GetWindowSurface(window);
        SDL_GetWindowSizeInPixels(window, &pixelWidth, &pixelHeight);
        if (surface == null || (surface->w, surface->h) == (pixelWidth, pixelHeight)) return surface;
        SDL_DestroyWindowSurface(window);
        return SDL_GetWindowSurface(window);
    }

    /// <summary>
    /// All states in which nobody can see the window. Wayland and macOS use the same one for minimised and covered
    /// windows.
    /// </summary>
    private const SDL_WindowFlags HiddenStates =
        SDL_WindowFlags.SDL_WINDOW_HIDDEN | SDL_WindowFlags.SDL_WINDOW_MINIMIZED
        | SDL_WindowFlags.SDL_WINDOW_OCCLUDED;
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

    private void Show(SDL_Surface* surface)
    {
        if (!app.NeedsRedraw || app.IsHidden) return;
        painter.Paint(app, surface->pixels, width, height, surface->pitch);
        Span<SDL_Rect> changedAreas = stackalloc SDL_Rect[painter.PaintedAreas.Count];
        for (int i = 0; i < changedAreas.Length; i++)
        {
            var place = painter.PaintedAreas[i];
            changedAreas[i] = new() { x = place.Left, y = place.Top, w = place.Width, h = place.Height };
        }
        if (changedAreas.Length == 0) return;
        fixed (SDL_Rect* first = changedAreas) SDL_UpdateWindowSurfaceRects(window, first, changedAreas.Length);
    }

    /// <summary>Handles all events since the last frame. Returns false if the window was closed.</summary>
    private bool HandleEvents()
    {
        SDL_Event e;
        while (SDL_PollEvent(&e))
        {
            if (e.Type == SDL_EventType.SDL_EVENT_QUIT) return false;
            // Without the focus, an event doesn't prove that the window can be seen: a covered one still hears that the
            // pointer leaves.
            if (frameCallback == 0 || app.HasFocus) lastEventTime = SDL_GetTicksNS();
            HandleEvent(e);
        }
        return true;
    }

    private void HandleEvent(in SDL_Event e)
    {
        switch (e.Type)
        {
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN: Button(Phase.Press, e.button); break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP: Button(Phase.Release, e.button); break;
            // If a key holds something, as a finger would, that doesn't follow a mouse whose buttons are up.
            case SDL_EventType.SDL_EVENT_MOUSE_MOTION when e.motion.state != 0 || !app.Input.IsHolding:
                app.Input.HasMouse = e.motion.which != SDL_TOUCH_MOUSEID;
                app.Input.Send(Phase.Drag, ToUnits(e.motion.x, e.motion.y));
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_MOUSE_LEAVE: app.Input.HasMouse = false; break;
            case SDL_EventType.SDL_EVENT_MOUSE_WHEEL:
                app.Input.Wheel(ToUnits(e.wheel.mouse_x, e.wheel.mouse_y), e.wheel.y);
                break;
            case SDL_EventType.SDL_EVENT_KEY_DOWN when TogglesFullscreen(e.key):
                if (!e.key.repeat) ToggleFullscreen();
                break;
            case SDL_EventType.SDL_EVENT_KEY_DOWN: app.Input.Press(keys.Translate(e.key.key)); break;
            case SDL_EventType.SDL_EVENT_KEY_UP: app.Input.Release(keys.Translate(e.key.key)); break;
            case SDL_EventType.SDL_EVENT_TEXT_INPUT: app.Input.Type(e.text.GetText() ?? ""); break;
            case SDL_EventType.SDL_EVENT_TEXT_EDITING: app.Input.Compose(e.edit.GetText() ?? ""); break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED:
                focusGained = (e.window.timestamp, frame);
                app.SetFocus(true);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST: app.SetFocus(false); break;
            case SDL_EventType.SDL_EVENT_WINDOW_EXPOSED: app.RepaintAll(); break;
            case SDL_EventType.SDL_EVENT_AUDIO_DEVICE_REMOVED: speaker.OnDeviceRemoved(); break;
        }
    }

    private static bool TogglesFullscreen(in SDL_KeyboardEvent e) => e.key == SDL_Keycode.SDLK_F11
        || e.key == SDL_Keycode.SDLK_RETURN && (e.mod & SDL_Keymod.SDL_KMOD_ALT) != 0;

    /// <summary>Turns full screen on or off.</summary>
    private void ToggleFullscreen()
    {
        SDL_SetWindowFullscreen(window, !HasState(SDL_WindowFlags.SDL_WINDOW_FULLSCREEN));
        app.Input.HasMouse = false;  // the pointer is elsewhere in the window now: its next move tells where
    }

    private void Button(Phase phase, in SDL_MouseButtonEvent e)
    {
        if (e.button is not (1 or 3)) return;
        if (phase == Phase.Press)
        {
            bool isDuplicate = e.button == lastClick.Button && e.timestamp < lastClick.Time + DebounceTime;
            lastClick = (e.button, e.timestamp);
            if (isDuplicate) return;
        }
        app.Input.HasMouse = e.which != SDL_TOUCH_MOUSEID;
        var position = ToUnits(e.x, e.y);
        bool isFocusClick = phase == Phase.Press && IsFocusClick(e.timestamp);
        app.Input.Send(phase, position, isRightButton: e.button == 3, isFocusClick: isFocusClick);
    }

    /// <summary>
    /// True if this click has brought the window to the front. A frame may have been painted between the two events,
    /// however long that took. Some window managers send the click first, and the focus at once afterwards, if at all:
    /// so this waits up to 30 ms for it.
    /// </summary>
    private bool IsFocusClick(ulong clickTime)
    {
        if (app.HasFocus) return clickTime < focusGained.Time + FocusClickTime || frame <= focusGained.Frame + 1;
        ulong end = SDL_GetTicksNS() + FocusClickTime;
        while (!IsFocusPending && SDL_GetTicksNS() < end)
        {
            SDL_Delay(1);
            SDL_PumpEvents();
        }
        return IsFocusPending;
    }

    private static bool IsFocusPending => SDL_HasEvent((uint)SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED);

    /// <summary>
    /// Converts a position of the mouse to units. Uses the middle of the pixel: otherwise rounding would decide whether
    /// a click on the outermost pixels of a button counts.
    /// </summary>
    private Vector2 ToUnits(float x, float y) =>
        (new Vector2(x, y) * SDL_GetWindowPixelDensity(window) + new Vector2(.5f)) / app.PixelScale;

    /// <summary>
    /// Sets the shape of the mouse pointer: a hand over what can be clicked, a beam over text boxes, and a busy sign
    /// while the answer to a click is on its way.
    /// </summary>
    private void UpdateCursor()
    {
        var next = ChooseCursor();
        if (next == currentCursor) return;
        currentCursor = next;
        SDL_SetCursor(next);
    }

    private SDL_Cursor* ChooseCursor()
    {
        if (app.ShowsBusyPointer) return busyCursor;
        var clickable = app.Input.ClickableNode;
        if (clickable == null) return SDL_GetDefaultCursor();
        return clickable is TextBox ? textCursor : handCursor;
    }

    /// <summary>
    /// Turns the system's text input (screen keyboard, accents) on while the player writes, and off afterwards.
    /// </summary>
    private void UpdateTextInput()
    {
        bool now = app.Input.FocusedTextBox != null;
        if (app.Input.FocusedTextBox is { } box) PlaceSuggestions(box.CaretArea);
        if (now == isTextInputOn) return;
        isTextInputOn = now;
        if (now) SDL_StartTextInput(window);
        else SDL_StopTextInput(window);
    }

    private void PlaceSuggestions(Rect caretArea)
    {
        if (caretArea == textInputArea) return;
        textInputArea = caretArea;
        float scale = app.PixelScale / SDL_GetWindowPixelDensity(window);
        SDL_Rect area = new()
        {
            x = (int)(caretArea.Left * scale), y = (int)(caretArea.Top * scale),
            w = (int)(caretArea.Width * scale), h = (int)(caretArea.Height * scale),
        };
        SDL_SetTextInputArea(window, &area, 0);
    }

    private void BringToFront()
    {
        app.WantsToBeSeen = false;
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
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);            // SDL_Quit would also wait for the sound server
    }
}
