namespace Zimoweave;

/// <summary>
/// The ranking: the best three on a podium, if there is one, and everybody else in the list below it. The player first
/// appears at the rank that they saw last, and then moves to the current one.
/// </summary>
public sealed class Ranking : Node
{
    private readonly Podium? podium;
    private readonly LeaderboardUi list;
    private readonly IReadOnlyList<Standing> standings;
    private readonly int myRank;

    /// <param name="rows">The number of rows in the list that are visible at once.</param>
    /// <param name="stage">Creates the scene around the podium. Null if there is no podium and the list shows
    /// everybody.</param>
    public Ranking(IReadOnlyList<Standing> all, string icon, Func<int, List<Reward>?> prize, float rows,
        Func<Podium, Node>? stage)
    {
        Width = Length.Fill;
        Layout = Layout.Column(0);
        standings = all;
        myRank = all.TakeWhile(player => !player.IsMe).Count() + 1;
        if (stage != null)
        {
            podium = new Podium(all, prize);
            Add(stage(podium));
        }
        list = Add(new LeaderboardUi(all, icon, prize, rows, first: podium == null ? 1 : Podium.Places + 1));
    }

    /// <summary>Shows the ranking and the player's way to the current rank. A tap speeds it up.</summary>
    /// <param name="previous">The rank that the player saw last, or 0.</param>
    /// <param name="begins">Nothing is visible until this returns true.</param>
    public Steps Show(int previous, Func<bool>? begins = null)
    {
        previous = Math.Min(previous, standings.Count);
        // A player without points may have been first when the run began. Don't show that as a fall.
        if (myRank > previous && !standings.Any(player => player is { IsMe: true, Score: > 0 })) previous = 0;
        if (begins?.Invoke() == false)
        {
            Appear(0);
            list.ScrollToRank(previous);
            yield return Wait.Until(begins);
            Appear(1);
        }
        using var haste = new FastForward(this);
        bool rises = myRank < previous, falls = previous > 0 && myRank > previous;
        var spot = rises || falls ? podium?.WinnerAt(myRank) : null;
        bool fallsOffPodium = falls && podium?.WinnerAt(previous) != null;
        if (fallsOffPodium) spot ??= list.OwnRow;
        spot?.Opacity = 0;                                      // the player's portrait is still on its way there
        var rising = podium?.Start(podium.Rise());
        yield return list.Start(list.Reveal(previous));
        if (spot != null)
        {
            yield return rising;
            yield return Start(LeapTo(spot, previous));
        }
        yield return list.Start(list.JumpFrom(previous));
        yield return rising;

        void Appear(float opacity)
        {
            podium?.Opacity = opacity;
            list.Rows.Opacity = opacity;
        }
    }

    /// <summary>
    /// Moves the player's portrait onto the podium, or down from it. If the way goes on in the list, it does so from
    /// the first row.
    /// </summary>
    private Steps LeapTo(Node spot, int previous)
    {
        int next = Math.Min(myRank, Podium.Places + 1);
        var from = podium!.WinnerAt(previous) ?? list.RowOf(previous);
        var to = spot.Find<Portrait>()!;
        var number = new Badge($"#{previous}", Palette.Sun) { Anchor = Place.Bottom, Offset = new(0, 20) };
        var face = Add(new Portrait(standings[myRank - 1], to.ActualSize.X) { Loose = true, Children = [number] });
        Vector2 start = Way(from.Find<Portrait>()!), way = Way(to) - start;
        float size = to.Bounds.Width / face.Bounds.Width;
        face.Translation = start;
        AudioManager.Instance.PlaySound(next < previous ? AudioType.HotStreak_ProgressBarFill
            : AudioType.HotStreak_ProgressBarDeflating);
        yield return face.Tween(.25f, t => face.Scale = 1.2f * size * t, Ease.OutBack);
        yield return face.Tween(.7f, t =>
        {
            face.Translation = start + way * t - new Vector2(0, 300 * t * (1 - t));
            number.Text = $"#{MathF.Round(previous + (next - previous) * t)}";
        }, Ease.InOut, .2f);
        yield return face.Tween(.2f, t => face.Scale = (1.2f - .2f * t) * size, Ease.OutBack);
        spot.Opacity = 1;
        face.Remove();

        Vector2 Way(Node there) => face.ToLocal(there.Center) - face.ActualSize / 2;
    }
}
