using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>Passes the events of the desktop on to the game, and sets the mouse pointer and the text input.</summary>
public sealed unsafe partial class Window
{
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
    private const byte LeftButton = 1, RightButton = 3;

    private (byte Button, ulong Time) lastClick;
    /// <summary>When the window last came to the front, and the number of the frame at that moment.</summary>
    private (ulong Time, int Frame) focusGained;

    /// <summary>Handles all events since the last frame. Returns false if the window was closed.</summary>
    private bool HandleEvents()
    {
        SDL_Event e;
        while (SDL_PollEvent(&e))
        {
            if (e.Type == SDL_EventType.SDL_EVENT_QUIT) return false;
            NoteEventTime();
            HandleEvent(e);
        }
        return true;
    }

    private void HandleEvent(in SDL_Event e)
    {
        switch (e.Type)
        {
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN: HandleButton(TouchPhase.Press, e.button); break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP: HandleButton(TouchPhase.Release, e.button); break;
            // While a key holds a node, mouse moves without a pressed button are ignored.
            case SDL_EventType.SDL_EVENT_MOUSE_MOTION when e.motion.state != 0 || !app.Input.IsHolding:
                app.Input.HasMouse = e.motion.which != SDL_TOUCH_MOUSEID;
                app.Input.Send(TouchPhase.Drag, ToUnits(e.motion.x, e.motion.y));
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_MOUSE_LEAVE: app.Input.HasMouse = false; break;
            case SDL_EventType.SDL_EVENT_MOUSE_WHEEL:
                app.Input.Wheel(ToUnits(e.wheel.mouse_x, e.wheel.mouse_y), e.wheel.y, e.wheel.x);
                break;
            case SDL_EventType.SDL_EVENT_KEY_DOWN when TogglesFullscreen(e.key):
                if (!e.key.repeat) ToggleFullscreen();
                break;
            case SDL_EventType.SDL_EVENT_KEY_DOWN:
                bool withShift = (e.key.mod & SDL_Keymod.SDL_KMOD_SHIFT) != 0;
                app.Input.Press(keys.Translate(e.key), withShift, HasControl(e.key.mod));
                break;
            case SDL_EventType.SDL_EVENT_KEY_UP: app.Input.Release(keys.Translate(e.key)); break;
            case SDL_EventType.SDL_EVENT_TEXT_INPUT: app.Input.Type(e.text.GetText() ?? ""); break;
            case SDL_EventType.SDL_EVENT_TEXT_EDITING: app.Input.Compose(e.edit.GetText() ?? ""); break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED:
                focusGained = (e.window.timestamp, frame);
                app.SetFocus(true);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST: app.SetFocus(false); break;
            case SDL_EventType.SDL_EVENT_WINDOW_EXPOSED: app.RepaintAll(); break;
            case SDL_EventType.SDL_EVENT_AUDIO_DEVICE_REMOVED: speaker.OnDeviceRemoved(e.adevice.which); break;
        }
    }

    private static bool TogglesFullscreen(in SDL_KeyboardEvent e) => e.key == SDL_Keycode.SDLK_F11
        || e.key == SDL_Keycode.SDLK_RETURN && (e.mod & SDL_Keymod.SDL_KMOD_ALT) != 0;

    /// <summary>
    /// True if Ctrl is held down, or Cmd on a Mac. Together with Alt it doesn't count: that is how many keyboards write
    /// letters such as "ą".
    /// </summary>
    private static bool HasControl(SDL_Keymod heldKeys)
    {
        var control = OperatingSystem.IsMacOS() ? SDL_Keymod.SDL_KMOD_GUI : SDL_Keymod.SDL_KMOD_CTRL;
        return (heldKeys & control) != 0 && (heldKeys & SDL_Keymod.SDL_KMOD_ALT) == 0;
    }

    /// <summary>Turns full screen on or off.</summary>
    private void ToggleFullscreen()
    {
        SDL_SetWindowFullscreen(window, !HasState(SDL_WindowFlags.SDL_WINDOW_FULLSCREEN));
        app.Input.HasMouse = false;  // the pointer is elsewhere in the window now: its next move tells where
    }

    private void HandleButton(TouchPhase phase, in SDL_MouseButtonEvent e)
    {
        if (e.button is not (LeftButton or RightButton)) return;
        if (phase == TouchPhase.Press)
        {
            bool isDuplicate = e.button == lastClick.Button && e.timestamp < lastClick.Time + DebounceTime;
            lastClick = (e.button, e.timestamp);
            if (isDuplicate) return;
        }
        app.Input.HasMouse = e.which != SDL_TOUCH_MOUSEID;
        var position = ToUnits(e.x, e.y);
        bool isFocusClick = phase == TouchPhase.Press && IsFocusClick(e.timestamp);
        app.Input.Send(phase, position, isRightButton: e.button == RightButton, isFocusClick);
    }

    /// <summary>
    /// True if this click has brought the window to the front. Some window managers send the click first, and the focus
    /// at once afterwards, if at all: so this waits up to 30 ms for it.
    /// </summary>
    private bool IsFocusClick(ulong clickTime)
    {
        if (app.HasFocus)
        {
            // Frames are counted, too, because a slow one may lie between the focus and the click.
            return clickTime < focusGained.Time + FocusClickTime || frame <= focusGained.Frame + 1;
        }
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
    /// Converts a position of the mouse to units. Uses the middle of the pixel. With its corner, rounding would
    /// decide whether a click on the outermost pixels of a button counts.
    /// </summary>
    private Vector2 ToUnits(float x, float y) =>
        (new Vector2(x, y) * SDL_GetWindowPixelDensity(window) + new Vector2(.5f)) / app.PixelScale;

    // ---- the mouse pointer, the text input and the clipboard of the system

    private SDL_Cursor* currentCursor;
    private bool isTextInputOn;
    /// <summary>The place of the text cursor that the system was last told.</summary>
    private Rect textInputArea;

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
        var box = app.Input.FocusedTextBox;
        if (box != null) PlaceSuggestions(box.CaretArea);
        bool isWriting = box != null;
        if (isWriting == isTextInputOn) return;
        isTextInputOn = isWriting;
        if (isWriting) SDL_StartTextInput(window);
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

    private sealed class SystemClipboard : Clipboard
    {
        public override string Text
        {
            get => SDL_GetClipboardText() ?? "";
            set => SDL_SetClipboardText(value);
        }
    }
}
