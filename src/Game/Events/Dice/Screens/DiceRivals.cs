using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>
/// Shows all players of the ranking in a row or a column, the best first. The prize boxes stay at their ranks, while
/// the players slide past one another.
/// </summary>
public sealed class DiceRivals : Node
{
    private const float Wide = 192, Tall = 212, BoxSpace = 34, MaxVisible = 5.15f;

    private readonly Node row = new() { Anchor = Place.TopLeft };
    private readonly Vector2 pitch;
    private readonly Dictionary<string, RivalSeat> seats = [];
    private readonly RankBox?[] boxes;

    public DiceRivals(int places, Func<int, List<Reward>?> prize, bool isUpright)
    {
        pitch = isUpright ? V(0, Tall + BoxSpace) : V(Wide + 14, 0);
        var (one, more) = (V(Wide + 14, Tall + BoxSpace), MathF.Min(places, MaxVisible) - 1);
        (Width, Height) = (one.X + more * pitch.X, one.Y + more * pitch.Y);
        (row.Width, row.Height) = (one.X + (places - 1) * pitch.X, one.Y + (places - 1) * pitch.Y);
        Add(places <= MaxVisible ? row
            : new Scroll { Width = Length.Fill, Height = Length.Fill, IsHorizontal = !isUpright, Children = [row] });
        boxes = [.. Enumerable.Range(1, places).Select(rank => prize(rank) is { Count: > 0 }
            ? row.Add(new RankBox((BoxesRank)Math.Min(rank, 6), () => prize(rank), 84)
            {
                Anchor = Place.TopLeft, Offset = (rank - 1) * pitch - V(8, 0), Order = 2,
            }) : null)];
    }

    public RankBox? BoxOf(int rank) => boxes.ElementAtOrDefault(rank - 1);

    /// <summary>Shows the players in this order.</summary>
    /// <param name="seconds">How long the players take to slide to their places; with 0 they are there at once.</param>
    public void Show(IReadOnlyList<VedarudoLeaderboardEntry> all, float seconds = .6f)
    {
        foreach (string gone in seats.Keys.Except(all.Select(one => one.ID)).ToArray())
        {
            seats[gone].Remove();
            seats.Remove(gone);
        }
        foreach (var (one, i) in all.Select((one, i) => (one, i)))
        {
            var to = i * pitch + V(7, BoxSpace);
            if (!seats.TryGetValue(one.ID, out var seat))
                seats[one.ID] = seat = row.Add(new RivalSeat(one.me) { Offset = to });
            seat.Show(one, i + 1);
            BoxOf(i + 1)?.Active = one.score > 0;                           // without points nothing is won
            var from = seat.Offset;
            if (from == to) continue;
            seat.Order = one.me ? 1 : 0;
            if (seconds <= 0) seat.Offset = to;
            else seat.Tween(seconds, t => (seat.Offset, seat.Scale) = (Vector2.Lerp(from, to, t),
                1 + (one.me ? .08f : -.06f) * MathF.Sin(MathF.Min(1, t) * MathF.PI)), Ease.InOut);
        }
    }

    private sealed class RivalSeat : Box
    {
        private readonly bool isMe;
        private readonly Label name, score;
        private readonly Node face = new();

        public RivalSeat(bool isMe)
        {
            this.isMe = isMe;
            Width = Wide;
            Height = Tall;
            Radius = 40;
            Anchor = Place.TopLeft;
            Fill = isMe ? Tone.Blue.Face : Palette.Glass;
            Shadow = 14;
            ShadowColor = new(0x70221050);
            Padding = new(10, 12, 10, 6);
            Layout = Layout.Column(0);
            Touchable = false;
            var ink = isMe ? Palette.Paper : Palette.Ink;
            Children =
            [
                face, name = new NameLabel { FontSize = 34, Width = Length.Fill, Color = ink },
                score = new Label { FontSize = 44, Weight = 800, Color = ink },
            ];
        }

        public void Show(VedarudoLeaderboardEntry one, int rank)
        {
            bool isFree = one.fake;
            face.Refill(new Portrait(new Standing(one.name, one.avatar, one.score, isMe, isFree), 100,
                crowned: rank == 1 && one.score > 0));
            (name.Text, score.Text) = (one.name, $"<icon={VedarudoController.PointsIcon}> {Numbers.Format(one.score)}");
            Opacity = isFree ? .7f : 1;
        }
    }
}
