namespace Zimoweave;

/// <summary>
/// Lies over the whole screen and answers touches while all else is blocked: the game waits for it.
/// </summary>
public class ScreenCover : Node
{
    public ScreenCover()
    {
        (Width, Height, Solid) = (Length.Fill, Length.Fill, true);
        Add(new Box { Width = Length.Fill, Height = Length.Fill, Fill = new Color(0xD8203A66) });
    }
}
