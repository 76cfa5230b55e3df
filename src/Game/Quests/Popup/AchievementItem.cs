/*
 * Builds one row of the achievement list from an Achievement record and animates the row when a
 * rank is claimed. Setup does the building: it stores the record and replaces all the children, so
 * the constructor and ShowNextRank share one path. What the row looks like follows from the
 * record's status and rank, which decide the colours, the medals already won and whether the big
 * medal can be tapped. Because RewardBox is made anew by each Setup, a caller should read it again
 * after ShowNextRank instead of keeping the node.
 */
namespace Zimoweave;

/// <summary>
/// An achievement in the list: the next medal, the progress towards it, and the medals already won. A tap on the medal
/// shows its reward.
/// </summary>
public sealed class AchievementItem : Box
{
    public Achievement Achievement { get; private set; }
    public Node RewardBox { get; private set; } = null!;

    public AchievementItem(Achievement achievement)
    {
        Achievement = achievement;
        Width = Length.Fill;
        Height = 178;
        Radius = 38;
        Padding = new(12, 0, 30, 0);
        Layout = Layout.Row(16);
        Setup(achievement);
    }

    private bool IsFinished => Achievement.status == AchievementStatus.Finished;
    /// <summary>
    /// An unfinished achievement holds the rank that the player is working towards, so that one
    /// isn't counted yet. Rank 2 in progress gives 1 medal won, while a finished achievement at
    /// rank 3 gives 3.
    /// </summary>
    private int RanksWon => (int)Achievement.rank - (IsFinished ? 0 : 1);

    /// <summary>
    /// Returns the box that belongs to a medal. Boxes are ranked the other way round: 1 is the most precious.
    /// </summary>
    public static BoxesRank GetBoxRank(AchievementRank rank) => (BoxesRank)(4 - (int)rank);

    private void Setup(Achievement achievement)
    {
        Achievement = achievement;
        Fill = IsFinished ? Palette.Cream : Palette.Paper;
        ReplaceChildren();
        string key = "achievement_" + achievement.type;
        var bar = new GenericProgressBar { Height = 44, Colour = IsFinished ? Palette.Sun : Palette.Grape };
        // The cast to float keeps this from being an integer division, which would leave the bar
        // at 0 until the score reaches the maximum.
        bar.SetProgres(achievement.Score / (float)achievement.MaxScore);
        RewardBox = Add(MakePeekButton(new Medal(achievement.Model?.icon ?? "star", achievement.rank, 164)));
        Add(new Node
        {
            Width = Length.Fill, Layout = Layout.Column(3),
            Children =
            [
                new Node
                {
                    Width = Length.Fill, Layout = Layout.Row(4),
                    Children =
                    [
                        new Label(Text.Achievements(key + "_name"))
                        {
                            Width = Length.Fill, FontSize = 44, Align = Topten.RichTextKit.TextAlignment.Left,
                        },
                        .. MedalShelf.Icons.Take(RanksWon).Select(medal => new Icon(medal, 64)),
                    ],
                },
                new Label(Text.Achievements(key + "_description"))
                {
                    Width = Length.Fill, FontSize = 34, Colour = Palette.Soft,
                    Align = Topten.RichTextKit.TextAlignment.Left,
                },
                new Node { Width = Length.Fill, Children = [bar, MakeScoreLabel()] },
            ],
        });
    }

    private BarLabel MakeScoreLabel() =>
        new($"{Numbers.Format(Achievement.Score)}/{Numbers.Format(Achievement.MaxScore)}", 34);

    private Button MakePeekButton(Medal medal)
    {
        var box = new Button { Width = medal.Width, Height = medal.Height, Children = [medal] };
        // Once finished, there is no reward left to preview, so the button ignores taps and gets a
        // check mark instead of a handler.
        box.Touchable = !IsFinished;
        if (IsFinished) box.Add(new Icon("check-mark-button", 62) { Anchor = Place.BottomRight, Offset = new(-6, -8) });
        else box.OnTap = () => RewardPreview.Show(box, Achievement.Rewards);
        return box;
    }

    /// <summary>Shows that a rank was claimed: its medal appears, and the next rank begins.</summary>
    public Steps ShowNextRank(Achievement nextRank)
    {
        // This must come before the search below, because it adds the new medal's icon and changes
        // the record that RanksWon reads.
        Setup(nextRank);
        // The medal just won is the last one counted. If the next rank is 2 and unfinished,
        // RanksWon is 1 and the icon is Icons[0]. At least one rank must have been won, or the
        // index would be -1.
        var medal = All<Icon>().First(icon => icon.IconName == MedalShelf.Icons[RanksWon - 1]);
        RewardBox.GrowIn(.35f);
        AudioManager.Instance.PlaySound(AudioType.GAMEPLAY_TileFilledCorrect);
        // The scale runs from 3.4 at t = 0 to 1 at t = 1. OutBack goes slightly past 1, so the
        // medal dips just below its size before it settles.
        yield return medal.Tween(.45f, t => medal.Scale = 3.4f - 2.4f * t, Ease.OutBack);
    }
}
