/*
 * Keeps one seat for each player ID and one optional prize box for each rank, all placed by hand
 * in one row node. The constructor fixes the size and the boxes for a given number of players.
 * Each call of Show then drops the seats of players who are gone, adds new ones and slides the
 * others to their new ranks. Seats move and boxes don't, so a box always belongs to a rank and not
 * to a player.
 */
namespace Zimoweave;

/// <summary>
/// Shows all players of the ranking in a row or a column, the best first. The prize boxes stay at their ranks, while
/// the players slide past one another.
/// </summary>
public sealed class DiceRivals : Node
{
    private const float SeatWidth = 192, SeatHeight = 212;
    /// <summary>The space above each seat for the prize box of its rank.</summary>
    private const float BoxSpace = 34;
    /// <summary>
    /// How many seats are seen at once. A small part of the next one tells the player that there are more.
    /// </summary>
    private const float MaxVisible = 5.15f;

    private readonly Node row = new() { Anchor = Place.TopLeft };
    private readonly Vector2 spacing;
    private readonly Dictionary<string, RivalSeat> seats = [];
    private readonly RankBox?[] boxes;

    public DiceRivals(int playerCount, Func<int, List<Reward>?> getPrize, bool isUpright)
    {
        // The step from one rank to the next; one part is 0, so the same sums below serve both
        // directions.
        spacing = isUpright ? V(0, SeatHeight + BoxSpace) : V(SeatWidth + 14, 0);
        var seatSize = V(SeatWidth + 14, SeatHeight + BoxSpace);
        // With 10 players side by side, 5.15 seats are visible: 206 + 4.15 * 206 = about 1061
        // wide, while the row itself is 2060 wide and scrolls.
        float visibleCount = MathF.Min(playerCount, MaxVisible);
        Width = seatSize.X + (visibleCount - 1) * spacing.X;
        Height = seatSize.Y + (visibleCount - 1) * spacing.Y;
        row.Width = seatSize.X + (playerCount - 1) * spacing.X;
        row.Height = seatSize.Y + (playerCount - 1) * spacing.Y;
        Add(playerCount <= MaxVisible ? row
            : new Scroll { Size = Length.Fill, IsHorizontal = !isUpright, Children = [row] });
        boxes = new RankBox?[playerCount];
        for (int i = 0; i < playerCount; i++)
        {
            int rank = i + 1;
            if (getPrize(rank) is not { Count: > 0 }) continue;
            // Ranks from 6 on share the look of rank 6, but each box still asks for the prize of
            // its own rank.
            boxes[i] = row.Add(new RankBox((BoxesRank)Math.Min(rank, 6), () => getPrize(rank), 84)
            {
                Anchor = Place.TopLeft, Offset = i * spacing - V(8, 0), Order = 2,
            });
        }
    }

    /// <summary>
    /// Null for a rank without a prize or outside the ranking, so callers must allow for it.
    /// </summary>
    public RankBox? BoxOf(int rank) => boxes.ElementAtOrDefault(rank - 1);

    /// <summary>Shows the players in this order. Those that were shown before slide to their new places.</summary>
    public void Show(IReadOnlyList<VedarudoLeaderboardEntry> players)
    {
        // Copied to an array first, because the loop removes entries from the dictionary that the
        // query reads.
        foreach (string id in seats.Keys.Except(players.Select(player => player.ID)).ToArray())
        {
            seats[id].Remove();
            seats.Remove(id);
        }
        foreach (var (i, player) in players.Index())
        {
            // 7 is half of the 14 units between seats, which centres the seat in its cell;
            // BoxSpace keeps it below the top of the prize box.
            var to = i * spacing + V(7, BoxSpace);
            if (!seats.TryGetValue(player.ID, out var seat))
            {
                // A new seat starts at its goal, so the check below finds nothing to slide.
                seat = row.Add(new RivalSeat(player.me) { Offset = to });
                seats[player.ID] = seat;
            }
            seat.Show(player, i + 1);
            BoxOf(i + 1)?.Active = player.score > 0;  // without points nothing is won
            var from = seat.Offset;
            if (from == to) continue;
            // The player's own seat passes over the others, yet stays under the prize boxes, whose
            // order is 2.
            seat.Order = player.me ? 1 : 0;
            float growth = player.me ? .08f : -.06f;
            seat.Tween(.6f, t =>
            {
                seat.Offset = Vector2.Lerp(from, to, t);
                // The sine is 0 at both ends, so the seat returns to its normal size; halfway the
                // own seat is at 1.08 and the others at .94.
                seat.Scale = 1 + growth * MathF.Sin(MathF.Min(1, t) * MathF.PI);
            }, Ease.InOut);
        }
    }

    /// <summary>
    /// One player's card. Its colours are set once from isMe, while Show may be called again with
    /// new points or a new rank.
    /// </summary>
    private sealed class RivalSeat : Box
    {
        private readonly bool isMe;
        private readonly Label name, score;
        private readonly Node face = new();

        public RivalSeat(bool isMe)
        {
            this.isMe = isMe;
            Width = SeatWidth;
            Height = SeatHeight;
            Radius = 40;
            Anchor = Place.TopLeft;
            Fill = isMe ? Tone.Blue.Face : Palette.Glass;
            Shadow = 14;
            ShadowColour = new(0x70221050);
            Padding = new(10, 12, 10, 6);
            Layout = Layout.Column(0);
            Touchable = false;
            var ink = isMe ? Palette.Paper : Palette.Ink;
            var outline = isMe ? Tone.Blue.Rim : default;
            name = new NameLabel
            {
                FontSize = 34, Width = Length.Fill, Colour = ink,
                OutlineColour = outline, OutlineWidth = 5,
            };
            score = new Label
            {
                FontSize = 44, Weight = 800, Colour = ink, OutlineColour = outline, OutlineWidth = 5,
            };
            Children = [face, name, score];
        }

        public void Show(VedarudoLeaderboardEntry player, int rank)
        {
            bool isFreeSeat = player.fake;
            var standing = new Standing(player.name, player.avatar, player.score, isMe, isFreeSeat);
            // The portrait is built anew each time, since the crown depends on rank and points:
            // the first rank with 0 points gets none.
            face.ReplaceChildren(new Portrait(standing, 100, crowned: rank == 1 && player.score > 0));
            name.Text = player.name;
            score.Text = $"<icon={VedarudoController.PointsIcon}> {Numbers.Format(player.score)}";
            Opacity = isFreeSeat ? .7f : 1;
        }
    }
}
