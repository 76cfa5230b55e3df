namespace Zimoweave;

/// <summary>Shows the key that now plays a cell, in tutorials that set the fill/cross switch themselves.</summary>
public sealed class KeyHint : Node
{
    private readonly KeyCap[] keyCaps;

    public KeyHint(Vector2 pivot, Func<bool>? works = null)
    {
        Size = 0;
        Touchable = false;
        Children = keyCaps = [CreateKeyCap(Key.Space), CreateKeyCap(Key.X)];

        KeyCap CreateKeyCap(Key key) => new(key)
        {
            Anchor = Place.TopLeft, Pivot = pivot, Works = () => CurrentKey == key && works?.Invoke() != false,
        };
    }

    public static Key CurrentKey => Game.inputMode == InputMode.Cross ? Key.X : Key.Space;

    /// <summary>Shows the key as pressed. Used by animations.</summary>
    public bool IsShownDown { set => Array.ForEach(keyCaps, keyCap => keyCap.IsShownDown = value); }
}
