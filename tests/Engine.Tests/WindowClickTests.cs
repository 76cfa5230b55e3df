/*
 * Checks that a click which also brings the window to the front doesn't press a button that asks
 * for a click of its own. The test runs the app in a window on SDL's dummy drivers and, at fixed
 * frames, Tell pushes focus and mouse events into SDL's queue. Both hints must be set before the
 * window opens, as SDL reads them when it starts.
 */
using SDL;
using static SDL.SDL3;

/// <summary>A real window without a screen, to which the system tells what a desktop would.</summary>
public class WindowClickTests
{
    private sealed class Price : Button
    {
        protected internal override bool WantsOwnClick => true;
    }

    /// <summary>Some window managers tell of the click first, and then of the focus; others give none.</summary>
    [Theory, InlineData(true, 0), InlineData(false, 0), InlineData(null, 1)]
    public void The_click_that_calls_the_window_pays_nothing(bool? isFocusFirst, int expected)
    {
        SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "dummy");
        SDL_SetHint(SDL_HINT_AUDIO_DRIVER, "dummy");
        var app = new App(Files.FindAssets(), seed: 1);
        int paid = 0;
        app.Root.Add(new Price { Width = Length.Fill, Height = Length.Fill, OnTap = () => paid++ });
        Window.Run(app, "", 450, 600, afterFrame: (frame, _) =>
        {
            if (frame == 3) Tell(SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST);
            // The queue keeps the order of the pushes, so this line and the one after the press
            // decide whether focus comes first. With null neither matches, no focus is reported,
            // and the click pays once.
            if (frame == 5 && isFocusFirst == true) Tell(SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED);
            if (frame == 5) Tell(SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN);
            if (frame == 5 && isFocusFirst == false) Tell(SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED);
            if (frame == 6) Tell(SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP);
            app.WantsToQuit = frame == 9;
        });
        Assert.Equal(expected, paid);
    }

    private static unsafe void Tell(SDL_EventType what)
    {
        SDL_Event e = default;
        e.type = (uint)what;
        e.common.timestamp = SDL_GetTicksNS();
        // The point lies inside the 450 by 600 window, which the button fills.
        if (what is SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN or SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP)
            (e.button.button, e.button.x, e.button.y) = (1, 200, 300);
        SDL_PushEvent(&e);
    }
}
