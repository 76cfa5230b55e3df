namespace Zimoweave;

/// <summary>In a lesson, which sets the switch itself: the key that does what a touch does now.</summary>
public sealed class TouchKey : Node
{
    private readonly KeyCap[] signs;

    public TouchKey(Vector2 pivot, Func<bool>? works = null)
    {
        (Width, Height, Touchable) = (0, 0, false);
        Children = signs = [SignOf(Key.Space), SignOf(Key.X)];

        KeyCap SignOf(Key key) => new(key)
        {
            Anchor = Place.TopLeft, Pivot = pivot, Works = () => Now == key && works?.Invoke() != false,
        };
    }

    public static Key Now => Game.inputMode == InputMode.Cross ? Key.X : Key.Space;

    /// <summary>A show presses it.</summary>
    public bool IsShownDown { set => Array.ForEach(signs, sign => sign.IsShownDown = value); }
}
