/*
 * Checks how the window turns desktop events into clicks, keys, scrolling, full screen and sound.
 * Each test that needs events runs an app with Window.Run, and its afterFrame callback acts as a
 * script: at given frame numbers it sends events or reads state, and at the last it asks to quit.
 * An event sent after one frame takes effect in a later one, so results are read some frames on.
 * Window.Run returns once the app has quit, and the assertions follow.
 */
using SDL;
using static SDL.SDL3;

/// <summary>Opens a real window without a screen, and sends it the events that a desktop would send.</summary>
public class WindowEventTests
{
    private sealed class Price : Button
    {
        protected internal override bool NeedsSeparateClick => true;
    }

    /// <summary>
    /// xUnit calls this before each test, so the dummy drivers are chosen before SDL starts.
    /// </summary>
    public WindowEventTests()
    {
        SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "dummy");
        SDL_SetHint(SDL_HINT_AUDIO_DRIVER, "dummy");
    }

    /// <summary>Window managers report the focus before the click, after it, or not at all (null).</summary>
    [Theory, InlineData(true, 0), InlineData(false, 0), InlineData(null, 1)]
    public void The_click_that_brings_the_window_to_the_front_buys_nothing(bool? isFocusFirst, int expected)
    {
        var app = new App(Files.FindAssets(), seed: 1);
        int paid = 0;
        app.Root.Add(new Price { Width = Length.Fill, Height = Length.Fill, OnTap = () => paid++ });
        Window.Run(app, "", 450, 600, afterFrame: (frame, _) =>
        {
            if (frame == 3) SendEvent(SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST);
            // Pushed before or after the press within the same frame, so only the order differs.
            // With null neither line applies, and the click counts as an ordinary one.
            if (frame == 5 && isFocusFirst == true) SendEvent(SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED);
            if (frame == 5) SendEvent(SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN);
            if (frame == 5 && isFocusFirst == false) SendEvent(SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED);
            if (frame == 6) SendEvent(SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP);
            // Assigned after each frame, so it stays false until frame 9, well after the release
            // in frame 6.
            app.WantsToQuit = frame == 9;
        });
        Assert.Equal(expected, paid);
    }

    [Theory]
    [InlineData(SDL_Keycode.SDLK_F11, SDL_Keymod.SDL_KMOD_NONE)]
    [InlineData(SDL_Keycode.SDLK_RETURN, SDL_Keymod.SDL_KMOD_LALT)]
    public void The_full_screen_keys_toggle_full_screen_and_do_not_reach_the_game(SDL_Keycode key, SDL_Keymod modifiers)
    {
        var app = new App(Files.FindAssets(), seed: 1);
        List<bool> fullScreenStates = [];
        int keysInGame = 0;
        app.Input.KeyPressed.Add(app, _ => keysInGame++);
        Window.Run(app, "", 450, 600, afterFrame: (frame, _) =>
        {
            // Read before this frame's keys are sent, so a toggle shows one frame later: the key
            // of frame 2 gives true in frame 3, and that of frame 3 gives false in frame 4.
            fullScreenStates.Add(IsFullScreen);
            // Modifier keys pressed by themselves mustn't reach the game either, as the count of
            // keys has to stay 0.
            if (frame == 1)
                foreach (var modifierKey in (SDL_Keycode[])
                    [SDL_Keycode.SDLK_LALT, SDL_Keycode.SDLK_LCTRL, SDL_Keycode.SDLK_RSHIFT])
                    SendEvent(SDL_EventType.SDL_EVENT_KEY_DOWN, modifierKey);
            if (frame is 2 or 3) SendEvent(SDL_EventType.SDL_EVENT_KEY_DOWN, key, modifiers);
            app.WantsToQuit = frame == 4;
        });
        Assert.Equal([false, false, true, false], fullScreenStates);
        Assert.Equal(0, keysInGame);
    }

    /// <summary>Some keyboards write letters with AltGr, which Windows reports as Ctrl and Alt.</summary>
    [Theory]
    [InlineData(SDL_Keymod.SDL_KMOD_LCTRL, "Zimo")]
    [InlineData(SDL_Keymod.SDL_KMOD_LCTRL | SDL_Keymod.SDL_KMOD_RALT, "")]
    public void Ctrl_V_pastes_from_the_clipboard_of_the_system(SDL_Keymod modifiers, string expected)
    {
        var app = new App(Files.FindAssets(), seed: 1);
        var box = app.Root.Add(new TextBox());
        Window.Run(app, "", 450, 600, afterFrame: (frame, _) =>
        {
            // The box needs the focus before the key arrives, so the key waits for the next frame.
            if (frame == 1) box.Focus();
            if (frame == 1) SDL_SetClipboardText("Zimo");
            // Ctrl alone pastes the text. Ctrl with the right Alt is what AltGr looks like, so it
            // must leave the box empty.
            if (frame == 2) SendEvent(SDL_EventType.SDL_EVENT_KEY_DOWN, SDL_Keycode.SDLK_V, modifiers);
            app.WantsToQuit = frame == 4;
        });
        Assert.Equal(expected, box.Text);
    }

    /// <summary>Lithuanian keyboards write "ą" with the key that says 1.</summary>
    [Fact]
    public void The_upper_row_counts_as_digits_on_keyboards_that_write_letters_there()
    {
        var app = new App(Files.FindAssets(), seed: 1);
        List<Key> keys = [];
        app.Input.KeyPressed.Add(app, keys.Add);
        Window.Run(app, "", 450, 600, afterFrame: (frame, _) =>
        {
            if (frame == 1)
                SendEvent(SDL_EventType.SDL_EVENT_KEY_DOWN, (SDL_Keycode)'ą', place: SDL_Scancode.SDL_SCANCODE_1);
            app.WantsToQuit = frame == 3;
        });
        // The key code is a letter, so the digit can only come from the key's place on the
        // keyboard.
        Assert.Equal([Key.Digit1], keys);
    }

    /// <summary>On a touchpad, two fingers that move sideways scroll only a list that lies sideways.</summary>
    [Theory]
    [InlineData(false, 0, -1, 240), InlineData(false, 1, .2f, 0)]
    [InlineData(true, 0, -1, 240), InlineData(true, 1, .2f, 240)]
    public unsafe void The_wheel_scrolls_in_the_direction_of_the_list(
        bool isHorizontal, float x, float y, float expectedOffset)
    {
        var app = new App(Files.FindAssets(), seed: 1);
        // The content is larger than the window both ways, so its size doesn't limit the 240 units
        // expected here.
        var list = app.Root.Add(new Scroll
        {
            IsHorizontal = isHorizontal, Width = Length.Fill, Height = Length.Fill,
            Children = [new Box { Width = 9000, Height = 9000 }],
        });
        Window.Run(app, "", 450, 600, afterFrame: (frame, _) =>
        {
            // The members of SDL_Event share memory, so the type set in the wheel part is also the
            // type of the whole event. A y of -1 scrolls either list by 240, while an x of 1 moves
            // only the horizontal one, and the small y beside it adds nothing there.
            SDL_Event e = new() { wheel = new() { type = SDL_EventType.SDL_EVENT_MOUSE_WHEEL, x = x, y = y } };
            if (frame == 1) SDL_PushEvent(&e);
            app.WantsToQuit = frame == 20;
        });
        Assert.Equal(expectedOffset, list.ScrollOffset);
    }

    /// <summary>So it fits into a quarter of a laptop's screen, and on a screen that is only 480 pixels high.</summary>
    [Fact]
    public void The_window_can_be_much_wider_than_high()
    {
        var app = new App(Files.FindAssets(), seed: 1);
        Window.Run(app, "", 600, 300, afterFrame: (frame, _) => app.WantsToQuit = frame == 2);
        // 600 by 300 gives exactly 2, so the window keeps the shape it was asked for.
        Assert.Equal(2, app.ScreenSize.X / app.ScreenSize.Y);
    }

    [Fact]
    public void A_window_closed_in_full_screen_opens_in_full_screen_again()
    {
        // The three runs share this folder, through which the state of one reaches the next.
        string folder = Files.NewTempFolder();
        // The runs happen in this order, and each toggles once. The first ends in full screen, so
        // the second opens there and leaves it, and the third opens in a plain window again.
        Assert.Equal([(false, true), (true, false), (false, true)], new[] { Open(), Open(), Open() });

        (bool Before, bool After) Open()
        {
            bool before = false, after = false;
            var app = new App(Files.FindAssets(), seed: 1, folder);
            Window.Run(app, "", 450, 600, landscapeSize: (600, 450), restoresPlace: true, afterFrame: (frame, _) =>
            {
                // Read before F11 is sent in frame 2, so it tells how the window opened.
                if (frame == 1) before = IsFullScreen;
                if (frame == 2) SendEvent(SDL_EventType.SDL_EVENT_KEY_DOWN, SDL_Keycode.SDLK_F11);
                // Overwritten after each frame, so the value of the last one remains, when the
                // toggle has taken effect.
                after = IsFullScreen;
                app.WantsToQuit = frame == 4;
            });
            return (before, after);
        }
    }

    /// <summary>For example, the sound server has gone, or another user is at the screen.</summary>
    [Fact]
    public void Sounds_go_on_while_the_sound_device_takes_no_samples()
    {
        SDL_SetHint(SDL_HINT_AUDIO_DUMMY_TIMESCALE, "100");  // takes samples only every two seconds
        var app = new App(Files.FindAssets(), seed: 1);
        Voice? click = null;
        Window.Run(app, "", 450, 600, afterFrame: (frame, _) =>
        {
            // The click has 80 frames to end, fewer than the device needs to take samples
            // regularly, so its end can't depend on the device.
            if (frame == 30) click = app.Sound.Play("GAMEPLAY_TileFilledCorrect-1", app.Sound.Effects);
            app.WantsToQuit = frame == 110;
        });
        // Hints hold for the whole process, so the slow device would otherwise stay for tests that
        // run later.
        SDL_ResetHint(SDL_HINT_AUDIO_DUMMY_TIMESCALE);
        while (SDL_WasInit(SDL_InitFlags.SDL_INIT_AUDIO) != 0) Thread.Sleep(10);  // the device closes slowly
        // A click that was never played is null, which fails here too.
        Assert.True(click?.Ended);
    }

    private static unsafe bool IsFullScreen
    {
        get
        {
            // SDL allocates this array and the caller has to free it, which the using does. The
            // first entry is read without a check, so a window must be open.
            using var windows = SDL_GetWindows()!;
            return (SDL_GetWindowFlags(windows[0]) & SDL_WindowFlags.SDL_WINDOW_FULLSCREEN) != 0;
        }
    }

    /// <summary>
    /// Key arguments left out stay zero, so the same method serves focus and mouse events.
    /// </summary>
    private static unsafe void SendEvent(SDL_EventType type, SDL_Keycode key = default, SDL_Keymod modifiers = default,
        SDL_Scancode place = default)
    {
        SDL_Event e = default;
        e.type = (uint)type;
        e.common.timestamp = SDL_GetTicksNS();
        e.key.key = key;
        e.key.mod = modifiers;
        e.key.scancode = place;
        // The button fields overlap the key fields in memory, so they have to be written after
        // them, or the zeros of the key would wipe out the button and its position.
        if (type is SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN or SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP)
        {
            e.button.button = 1;
            e.button.x = 200;
            e.button.y = 300;
        }
        // SDL copies the event into its queue, so the local variable may go when the method
        // returns.
        SDL_PushEvent(&e);
    }
}
