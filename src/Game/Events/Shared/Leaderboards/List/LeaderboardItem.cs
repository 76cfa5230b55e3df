using Topten.RichTextKit;

namespace Zimoweave;

/// <summary>One row of a leaderboard. The player's own is blue and lies above the others.</summary>
public sealed class LeaderboardItem : Box
{
    public const float RowHeight = 120;

    private static readonly Color[] podiumColours = [new(0xFFFFEFC2), new(0xFFD9E3F4), new(0xFFFFE6D3)];
    private readonly Node portrait;
    private readonly RankBadge badge;

    public readonly bool IsMe;

    /// <param name="icon">The icon of what is counted.</param>
    /// <param name="boxStyleOf">Returns how the gift box of a rank looks; null if the rank has no prize.</param>
    /// <param name="longestNameLength">The length of the longest name in the list. All names have the font size that
    /// fits this one.</param>
    public LeaderboardItem(int rank, Standing player, string icon, Func<int, BoxesRank?> boxStyleOf,
        Func<int, List<Reward>?> getPrize, int longestNameLength)
    {
        IsMe = player.IsMe;
        Width = Length.Fill;
        Height = RowHeight;
        Radius = 40;
        Padding = new(10, 0, 30, 0);
        Layout = Layout.Row(16);
        bool isOnPodium = rank <= podiumColours.Length && player.Score > 0;
        Fill = player switch
        {
            { IsMe: true } => Tone.Blue.Face,
            { IsFree: true } => new Color(0x70FFFFFF),
            _ => isOnPodium ? podiumColours[rank - 1] : Palette.Paper,
        };
        var ink = player switch
        {
            { IsMe: true } => Palette.Paper,
            { IsFree: true } => Palette.Faint,
            _ => Palette.Ink,
        };
        var outline = player.IsMe ? Tone.Blue.Rim : default;
        badge = new RankBadge(rank, boxStyleOf, getPrize, player.IsMe ? Palette.Paper : Palette.Soft, player.IsMe);
        portrait = new Portrait(player, 92, crowned: rank == 1 && player.Score > 0, player.IsMe ? Palette.Mist : null);
        Children =
        [
            badge,
            portrait,
            new NameLabel(player.Name)
            {
                Width = Length.Fill, FontSize = Math.Clamp(630f / longestNameLength, 39, 50),
                Align = TextAlignment.Left, Colour = ink, OutlineColour = outline, OutlineWidth = 5,
            },
            new Label(Numbers.Format(player.Score))
            {
                FontSize = 54, Weight = 800, Colour = ink, Active = !player.IsFree,
                OutlineColour = outline, OutlineWidth = 5,
            },
            new Icon(icon, 66) { Active = !player.IsFree },
        ];
        if (player.IsMe)
        {
            Order = 1;
            Shadow = 22;
            ShadowColour = new(0x60183C80);
        }
    }

    public void ShowRank(int rank) => badge.Rank = rank;

    /// <summary>Lets the portrait jump, because somebody has just passed this player.</summary>
    public void Startle() => portrait.Tween(.45f, t => portrait.Translation = new(0, -26 * t), Ease.Punch(2));
}
