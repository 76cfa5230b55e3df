using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>How many ranks the player has won, on a shelf of which Zimo is proud.</summary>
public sealed class MedalShelf : ClayPicture
{
    private const float High = 260, Board = 196;

    /// <summary>The medals, from bronze to gold.</summary>
    public static readonly string[] Icons = ["3rd-place-medal", "2nd-place-medal", "1st-place-medal"];

    private readonly Label[] sums = new Label[3];

    public MedalShelf()
    {
        (Width, Height, Layout) = (Length.Fill, High, Layout.Row(6));
        for (int i = 0; i < 3; i++)
            Add(new Node
            {
                Width = 200, Height = High,
                Children =
                [
                    new Icon(Icons[i], 168) { Anchor = Place.Top, Offset = new(0, 34) },
                    new Box
                    {
                        Anchor = Place.Top, Offset = new(0, Board + 6), Height = 50, Radius = 22, Padding = (20, 0),
                        Fill = Palette.Paper, Shadow = 6,
                        Children = [sums[i] = new Label { FontSize = 36, Weight = 800 }],
                    },
                ],
            });
        var proud = Add(new Node { Width = 200, Height = High });
        proud.Add(new Zimo(216, Pose.Wave) { Anchor = new(.5f, 0), Pivot = Zimo.Feet, Offset = new(0, Board + 6) });
    }

    public void Count(AchievementsSave record)
    {
        int kinds = record.GetActiveAchievements().Count + record.GetFinishedAchievements().Count;
        for (int i = 0; i < 3; i++) sums[i].Text = $"{record.CountOf((AchievementRank)(i + 1))} / {kinds}";
    }

    protected override void Paint(Clay clay)
    {
        clay.Fall(Slab(0, 0, Extent.X, Extent.Y, 48), new(0xFFC9B6FF), new(0xFFF1E9FF));
        clay.Blur(Slab(30, Board + 20, Extent.X - 60, 16, 8), 8, Light.Noon.Shade.Fade(.3f));
        clay.Form(Slab(20, Board, Extent.X - 40, 22, 11), new(0xFFE3B27C), 6);
    }
}
