namespace Zimoweave;

public static class Pill
{
    /// <summary>Makes the box a pale pill that floats over the scene, like the counters.</summary>
    public static void MakePill(this Box box, float height)
    {
        box.Height = height;
        box.Radius = height / 2;
        box.Fill = Palette.Glass;
        box.Shadow = height / 6;
    }
}
