/*
 * Shows three medals with a count under each, and Zimo beside them on the same board. The
 * constructor lays out the nodes with empty labels, and ShowCounts fills them from the record, so
 * it has to be called once at the start and again after each claim. MakeWindow puts the shelf into
 * a framed picture with a painted wall, and AchievementsPage adds that window, not the shelf
 * itself.
 */
namespace Zimoweave;

/// <summary>A shelf that shows how many medals of each rank the player has won. Zimo is proud of it.</summary>
public sealed class MedalShelf : Node
{
    private const float ShelfHeight = 260, BoardTop = 196;

    /// <summary>The medals, from bronze to gold.</summary>
    public static readonly string[] Icons = ["3rd-place-medal", "2nd-place-medal", "1st-place-medal"];

    /// <summary>
    /// The labels are in the order of Icons, and the array's length must match it.
    /// </summary>
    private readonly Label[] countLabels = new Label[3];

    public MedalShelf()
    {
        Width = Length.Fill;
        Height = ShelfHeight;
        Layout = Layout.Row(6);
        for (int i = 0; i < Icons.Length; i++)
        {
            countLabels[i] = new Label { FontSize = 36, Weight = 800 };
            Add(MakeMedal(Icons[i], countLabels[i]));
        }
        var zimoPlace = Add(new Node { Width = 200, Height = ShelfHeight });
        zimoPlace.Add(new Zimo(216, ZimoPose.Wave)
        {
            Anchor = new(.5f, 0), Pivot = Zimo.Feet, Offset = new(0, BoardTop + 6),
        });
    }

    private static Node MakeMedal(string icon, Label countLabel) => new()
    {
        Width = 200, Height = ShelfHeight,
        Children =
        [
            new Icon(icon, 168) { Anchor = Place.Top, Offset = new(0, 34) },
            new Box
            {
                Anchor = Place.Top, Offset = new(0, BoardTop + 6), Height = 50, Radius = 22, Padding = (20, 0),
                Fill = Palette.Paper, Shadow = 6, Children = [countLabel],
            },
        ],
    };

    public void ShowCounts(AchievementsSave record)
    {
        // Active and finished achievements together form the total, so all three labels share it.
        // With 9 active and 3 finished ones, 5 bronze medals read 5/12.
        int achievementCount = record.GetActiveAchievements().Count + record.GetFinishedAchievements().Count;
        // The index is added to Bronze to get the rank, so label 0 counts bronze and label 2 gold.
        foreach (var (i, label) in countLabels.Index())
            label.Text = $"{record.CountOf(AchievementRank.Bronze + i)}/{achievementCount}";
    }

    public PictureWindow MakeWindow()
    {
        string[] ornaments =
        [
            "trophy", "books", "potted-plant", "teddy-bear", "globe-showing-americas", "guitar", "alarm-clock",
            "telescope",
        ];
        // The board's height is given from the middle of the shelf, 196 - 130 = 66, which matches
        // the centred content of the window below. Changing BoardTop moves the wall's board
        // together with the labels and Zimo's feet.
        var wall = new ShelfWall(new(0xFFC9B6FF), new(0xFFF1E9FF), ornaments, BoardTop - ShelfHeight / 2);
        return new(V(860, ShelfHeight), 48, wall, this) { ContentAnchor = Place.Center };
    }
}
