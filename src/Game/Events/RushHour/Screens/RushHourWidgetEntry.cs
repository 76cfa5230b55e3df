/*
 * Builds a player's column of picture, name and score once in the constructor, with the rank
 * pinned to the top left corner. After that only Update changes anything, and only for a free
 * seat.
 */
namespace Zimoweave;

/// <summary>One player in the panel. Bots that haven't joined yet appear as a turning question mark.</summary>
public sealed class RushHourWidgetEntry : Box
{
    private readonly Node avatar;
    private readonly bool isFreeSeat;

    /// <summary>
    /// The rank counts from 1, because rank - 1 picks the medal. With three medals, rank 3 takes
    /// the last icon and rank 4 gets a numbered badge.
    /// </summary>
    public RushHourWidgetEntry(Standing standing, int rank)
    {
        isFreeSeat = standing.IsFree;
        Width = Length.Fill;
        Height = 178;
        Radius = 34;
        Layout = Layout.Column(0);
        Fill = standing.IsMe ? Palette.Cream : Palette.Paper;
        Children =
        [
            avatar = isFreeSeat ? new Icon("white-question-mark", 84) : new Portrait(standing, 84),
            new NameLabel(isFreeSeat ? "" : standing.Name) { FontSize = 30, Width = 128, Colour = Palette.Soft },
            new Label(isFreeSeat ? "" : Numbers.Format(standing.Score)) { FontSize = 44, Weight = 800 },
            rank <= RankMedals.Icons.Length
                ? new Icon(RankMedals.Icons[rank - 1], 50)
                {
                    IgnoresLayout = true, Anchor = Place.TopLeft, Offset = new(-8, -10),
                }
                : new Badge($"{rank}", Palette.Grape) { Anchor = Place.TopLeft, Offset = new(16, 16), Scale = .7f },
        ];
    }

    protected override bool IsAmbient => true;
    protected override void Update(float delta)
    {
        // Half a turn per unit of app time. The shared clock keeps free seats turning in step.
        if (isFreeSeat) avatar.Rotation = (float)(App.Current.Time * Math.PI % Math.Tau);
    }
}
