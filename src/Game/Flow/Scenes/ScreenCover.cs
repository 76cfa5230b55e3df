namespace Zimoweave;

/// <summary>Covers the whole screen and takes all touches while the game waits for something.</summary>
public class ScreenCover : Node
{
    /// <param name="darkens">False if another cover already darkens the screen.</param>
    public ScreenCover(bool darkens = true)
    {
        Size = Length.Fill;
        BlocksTouches = true;
        if (darkens) Add(new Box { Size = Length.Fill, Fill = new Color(0xC8203A66) });
    }
}
