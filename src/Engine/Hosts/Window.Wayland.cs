using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>What SDL doesn't do for us on older Wayland desktops.</summary>
public sealed unsafe partial class Window
{
    private const string Wayland = "libwayland-client.so.0";
    /// <summary>By number, as the protocol knows what one can ask of a surface.</summary>
    private const uint SayWhenToPaint = 3;
    /// <summary>After so long a silence we ask, and after as long a one we know.</summary>
    private const ulong Second = 1_000_000_000;
    /// <summary>Wayland wants a table of functions; this one has a single line.</summary>
    private static readonly nint* answers = (nint*)NativeMemory.Alloc((nuint)sizeof(nint));
    private nint question;
    private ulong heard;

    static Window() => *answers = (nint)(delegate* unmanaged[Cdecl]<nint, nint, uint, void>)&Answer;

    /// <summary>
    /// SDL takes X11 on such desktops. Some of them magnify what X11 shows, and then the game is sharp only with
    /// Wayland. That needs a graphics card, else each picture takes many times as long, and on GNOME a library that
    /// draws the title bar. Without them it is X11 on newer desktops, too.
    /// </summary>
    private static bool OpenSharp()
    {
        bool hasChoice = SDL_GetHint(SDL_HINT_VIDEO_DRIVER) == null
            && Environment.GetEnvironmentVariable("WAYLAND_DISPLAY") != null;
        if (!hasChoice) return SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO);
        bool canBeSharp = File.Exists("/dev/dri/renderD128") && NativeLibrary.TryLoad("libEGL.so.1", out _)
            && (!IsGnome || NativeLibrary.TryLoad("libdecor-0.so.0", out _));
        if (!canBeSharp) return Reopen("x11") || Reopen(null);
        if (!SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO)) return false;
        if (SDL_GetCurrentVideoDriver() != "x11") return true;
        float pixels = PixelsAcross() * 1.05f;                      // desktops round what they scale
        return (Reopen("wayland") && PixelsAcross() > pixels) || Reopen(null);
    }

    private static bool IsGnome =>
        Environment.GetEnvironmentVariable("XDG_CURRENT_DESKTOP")?.Contains("GNOME") == true;

    private static bool Reopen(string? driver)
    {
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
        SDL_SetHint(SDL_HINT_VIDEO_DRIVER, driver);
        return SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO);
    }

    /// <summary>Of all screens, as a program sees them.</summary>
    private static float PixelsAcross()
    {
        using var screens = SDL_GetDisplays();
        float all = 0;
        for (int i = 0; i < screens?.Count; i++)
        {
            var mode = SDL_GetDesktopDisplayMode(screens[i]);
            if (mode != null) all += mode->w * mode->pixel_density;
        }
        return all;
    }

    /// <summary>
    /// Such desktops don't tell that the window is minimised, or on another workspace. But who asks when to paint the
    /// next picture is answered only while somebody can see it.
    /// </summary>
    private bool IsOutOfSight => question != 0 && SDL_GetTicksNS() > heard + Second;

    /// <summary>After a frame, when the picture is whole: the question goes with it, so it is shown again.</summary>
    private void AskForSight()
    {
        if (question != 0 || SDL_GetTicksNS() < heard + Second) return;
        nint surface = SDL_GetPointerProperty(
            SDL_GetWindowProperties(window), SDL_PROP_WINDOW_WAYLAND_SURFACE_POINTER, 0);
        if (surface == 0) return;
        nint kind = NativeLibrary.GetExport(NativeLibrary.Load(Wayland), "wl_callback_interface"), made = 0;
        question = wl_proxy_marshal_array_constructor(surface, SayWhenToPaint, &made, kind);
        wl_proxy_add_listener(question, answers, GCHandle.ToIntPtr(handle));
        heard = SDL_GetTicksNS();
        SDL_Rect pixel = new() { w = 1, h = 1 };
        if (!SDL_UpdateWindowSurfaceRects(window, &pixel, 1)) EndQuestion();
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Answer(nint handle, nint question, uint time) =>
        ((Window)GCHandle.FromIntPtr(handle).Target!).EndQuestion();

    private void EndQuestion()
    {
        if (question != 0) wl_proxy_destroy(question);
        question = 0;
    }

    [LibraryImport(Wayland)]
    private static partial nint wl_proxy_marshal_array_constructor(nint proxy, uint request, nint* values, nint kind);
    [LibraryImport(Wayland)]
    private static partial int wl_proxy_add_listener(nint proxy, nint* answers, nint data);
    [LibraryImport(Wayland)]
    private static partial void wl_proxy_destroy(nint proxy);
}
