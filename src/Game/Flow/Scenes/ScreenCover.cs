namespace Zimoweave;

/// <summary>
/// Lies over the whole screen and answers touches while all else is blocked: the game waits for it.
/// </summary>
public class ScreenCover : Node
{
    /// <param name="darkens">False over another cover.</param>
    public ScreenCover(bool darkens = true)
    {
        (Width, Height, Solid) = (Length.Fill, Length.Fill, true);
        if (darkens) Add(new Box { Width = Length.Fill, Height = Length.Fill, Fill = new Color(0xC8203A66) });
    }
}
