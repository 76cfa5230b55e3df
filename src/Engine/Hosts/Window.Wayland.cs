using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>
/// Does what SDL leaves out on older Wayland desktops: chooses a driver that shows the game sharply, and finds out
/// whether the window can be seen.
/// </summary>
public sealed unsafe partial class Window
{
    private const string WaylandLibrary = "libwayland-client.so.0";
    /// <summary>
    /// The number of the request "frame" in the Wayland protocol: the desktop answers it when the next frame should be
    /// painted.
    /// </summary>
    private const uint FrameRequest = 3;
    /// <summary>
    /// In nanoseconds. After a second without any event we ask whether the window can be seen; after another one
    /// without an answer, it can't.
    /// </summary>
    private const ulong Second = 1_000_000_000;
    /// <summary>The table of callback functions that Wayland wants for an answer. It has a single entry.</summary>
    private static readonly nint* callbacks = (nint*)NativeMemory.Alloc((nuint)sizeof(nint));
    /// <summary>The question when to paint the next frame, until it is answered; otherwise 0.</summary>
    private nint frameCallback;
    /// <summary>
    /// When the desktop last sent an event that shows that the window can be seen, or when we last asked, in
    /// nanoseconds.
    /// </summary>
    private ulong lastEventTime;

    static Window() => *callbacks = (nint)(delegate* unmanaged[Cdecl]<nint, nint, uint, void>)&OnFrameCallback;

    /// <summary>
    /// Starts SDL's video with X11 or Wayland, whichever is sharper. Returns false if there is no screen. On older
    /// Wayland desktops SDL takes X11. Some of them magnify X11 programs, and then the game is sharp only with Wayland.
    /// But Wayland needs a graphics card, otherwise each frame takes many times as long, and on GNOME a library that
    /// draws the title bar. If one of these is missing, X11 is used on newer desktops, too.
    /// </summary>
    private static bool OpenSharpestVideo()
    {
        bool hasChoice = SDL_GetHint(SDL_HINT_VIDEO_DRIVER) == null
            && Environment.GetEnvironmentVariable("WAYLAND_DISPLAY") != null;
        if (!hasChoice) return SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO);
        bool hasGraphicsCard = File.Exists("/dev/dri/renderD128") && NativeLibrary.TryLoad("libEGL.so.1", out _);
        bool canBeSharp = hasGraphicsCard && (!IsGnome || NativeLibrary.TryLoad("libdecor-0.so.0", out _));
        if (!canBeSharp) return ReopenVideo("x11") || ReopenVideo(null);
        if (!SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO)) return false;
        if (SDL_GetCurrentVideoDriver() != "x11") return true;
        float widthOnX11 = GetWidthOfScreens() * 1.05f;  // 5 % more, because desktops round scaled sizes
        bool isSharper = ReopenVideo("wayland") && GetWidthOfScreens() > widthOnX11;
        return isSharper || ReopenVideo(null);
    }

    private static bool IsGnome =>
        Environment.GetEnvironmentVariable("XDG_CURRENT_DESKTOP")?.Contains("GNOME") == true;

    /// <param name="driver">"x11" or "wayland". Null: SDL chooses.</param>
    private static bool ReopenVideo(string? driver)
    {
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
        SDL_SetHint(SDL_HINT_VIDEO_DRIVER, driver);
        return SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO);
    }

    /// <summary>
    /// Returns the width of all screens together, in pixels, as programs see them with the current driver.
    /// </summary>
    private static float GetWidthOfScreens()
    {
        using var screens = SDL_GetDisplays();
        float totalWidth = 0;
        for (int i = 0; i < screens?.Count; i++)
        {
            var mode = SDL_GetDesktopDisplayMode(screens[i]);
            if (mode != null) totalWidth += mode->w * mode->pixel_density;
        }
        return totalWidth;
    }

    /// <summary>
    /// True if nobody can see the window. Older Wayland desktops don't tell that it is minimised or on another
    /// workspace. But the question when to paint the next frame is answered only while the window can be seen.
    /// </summary>
    private bool IsOutOfSight => frameCallback != 0 && SDL_GetTicksNS() > lastEventTime + Second;

    /// <summary>
    /// Called for each event, because it shows that the window can be seen. That isn't sure while we wait for the
    /// answer and another window has the focus: a covered window still hears that the pointer leaves it.
    /// </summary>
    private void NoteEventTime()
    {
        bool isWaitingForAnswer = frameCallback != 0;
        if (!isWaitingForAnswer || app.HasFocus) lastEventTime = SDL_GetTicksNS();
    }

    /// <summary>
    /// Asks the desktop when to paint the next frame, if there was no event for a second. Called after a frame, when
    /// the picture is complete: the question is sent only together with a picture, so one pixel is shown again.
    /// </summary>
    private void RequestFrameCallback()
    {
        if (frameCallback != 0 || SDL_GetTicksNS() < lastEventTime + Second) return;
        nint surface = SDL_GetPointerProperty(
            SDL_GetWindowProperties(window), SDL_PROP_WINDOW_WAYLAND_SURFACE_POINTER, 0);
        if (surface == 0) return;
        nint interfaceType = NativeLibrary.GetExport(NativeLibrary.Load(WaylandLibrary), "wl_callback_interface");
        nint arguments = 0;
        frameCallback = wl_proxy_marshal_array_constructor(surface, FrameRequest, &arguments, interfaceType);
        wl_proxy_add_listener(frameCallback, callbacks, GCHandle.ToIntPtr(handle));
        lastEventTime = SDL_GetTicksNS();
        SDL_Rect pixel = new() { w = 1, h = 1 };
        if (!SDL_UpdateWindowSurfaceRects(window, &pixel, 1)) EndFrameCallback();
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void OnFrameCallback(nint handle, nint callback, uint time) =>
        ((Window)GCHandle.FromIntPtr(handle).Target!).EndFrameCallback();

    private void EndFrameCallback()
    {
        if (frameCallback != 0) wl_proxy_destroy(frameCallback);
        frameCallback = 0;
    }

    [LibraryImport(WaylandLibrary)]
    private static partial nint wl_proxy_marshal_array_constructor(
        nint proxy, uint request, nint* arguments, nint interfaceType);
    [LibraryImport(WaylandLibrary)]
    private static partial int wl_proxy_add_listener(nint proxy, nint* listener, nint data);
    [LibraryImport(WaylandLibrary)]
    private static partial void wl_proxy_destroy(nint proxy);
}
