namespace Zimoweave;

/// <summary>High in a tree, where a leaf makes a good bed.</summary>
public static partial class ComicPlaces
{
    private static void Treetop(ClayPen c, TimeOfDay timeOfDay)
    {
        OpenSea(c, timeOfDay, 420);
        Stars(c, 400);
        // the moon
        c.Blur(Disc(V(764, 112), 130), 50, new Color(0xFFFFF3C0).Fade(.45f));
        c.Shape(Disc(V(764, 112), 58).Without(Disc(V(738, 96), 52)), new(0xFFFFE9A0), 10);
        Color green = leaf.Mix(timeOfDay.Light.Shade, .38f), bark = Materials.Bark.Mix(timeOfDay.Light.Shade, .3f);
        // The tree: its crown, which reaches out of the picture at the top and at the left, the trunk, and a branch.
        c.Shape(Union([Oval(-60, -30, 330, 150), Oval(250, -130, 360, 170), Oval(620, -190, 300, 170),
            Oval(-140, 160, 190, 160)]), green.Darker(), 40);
        c.Shape(Blob("-240,900 -120,500 -110,250 -60,160 30,170 20,300 60,520 120,900"), bark, 30);
        c.Shape(Blob("-60,250 120,150 330,104 560,92 640,100 560,116 340,136 150,200 -20,330"), bark, 16);
        foreach (var (x, y, angle) in new[] { (632, 100, -.5f), (640, 102, -1.5f), (250, 128, -.2f), (120, 156, .3f),
            (84, 66, .2f), (180, 50, -.3f), (330, 34, .4f), (420, 26, -.2f), (560, 10, .3f), (790, -28, -.3f) })
            Leaf(c, V(x, y), angle, 66, green.Lighter().Mix(green, .55f));
        c.Lantern(172, 146, 74, gold);
        c.Blur(Disc(V(260, 240), 190), 70, new Color(0xFFFFD98A).Fade(.28f));
        // the threads on which the bed of leaves hangs
        c.Line(V(300, 122), V(262, 300), 4, gold.Fade(.85f));
        c.Line(V(590, 102), V(618, 300), 4, gold.Fade(.85f));
    }

    private static void Leaf(ClayPen c, Vector2 stalk, float angle, float size, Color green) =>
        c.DrawPart(stalk, angle, _ =>
        {
            c.Shape(Blob(V(0, 0), V(size * .28f, size * .34f), V(size * .2f, size * .8f), V(0, size * 1.1f),
                V(-size * .22f, size * .78f), V(-size * .28f, size * .34f)), green, size * .1f);
            c.Line(V(0, size * .1f), V(0, size * .9f), size * .04f, green.Darker().Fade(.6f));
        });
}
