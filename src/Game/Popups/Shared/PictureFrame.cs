namespace Zimoweave;

/// <summary>A white frame for the picture of a level.</summary>
public sealed class PictureFrame : Box
{
    public PictureFrame(float size, params Node[] pictures)
    {
        Size = size;
        Radius = 52;
        Fill = Palette.Paper;
        Shadow = 26;
        Padding = 24;
        Children = pictures;
    }
}
