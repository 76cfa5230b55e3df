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

    /// <param name="visibleRows">The number of rows in the list that are visible at once.</param>
    /// <param name="podium">The podium. It stands above the list, unless it is in a picture. Null if the list shows
    /// everybody.</param>
    public Ranking(IReadOnlyList<Standing> standings, string icon, Func<int, List<Reward>?> getPrize, float visibleRows,
        Podium? podium)
    {
        Width = Length.Fill;
        Layout = Layout.Column(0);
        this.standings = standings;
        myRank = standings.TakeWhile(player => !player.IsMe).Count() + 1;
        this.podium = podium;
        if (podium is { Parent: null }) Add(podium);
        int firstRank = podium == null ? 1 : Podium.Places + 1;
        list = Add(new LeaderboardUi(standings, icon, getPrize, visibleRows, firstRank));
    }

    /// <summary>Shows the ranking, and how the player moves to the current rank. A tap speeds it up.</summary>
    /// <param name="previousRank">The rank that the player saw last, or 0.</param>
    /// <param name="isAtOnce">True if the podium and the list are there at once, without an entrance.</param>
    /// <param name="waits">True if not only the podium but also the list waits until the popup has moved in.</param>
    public Steps Show(int previousRank, bool isAtOnce = false, bool waits = false)
    {
        previousRank = Math.Min(previousRank, standings.Count);
        // A player without points may have been first when the run began. Don't show that as a fall.
        if (myRank > previousRank && !standings.Any(player => player is { IsMe: true, Score: > 0 })) previousRank = 0;
        if (waits)
        {
            SetOpacity(0);
            list.ScrollToRank(previousRank);
            yield return PopupBase.ArrivalAround(this);
            SetOpacity(1);
        }
        using var fast = new FastForward(this);
        var destination = FindDestination(previousRank);
        destination?.Opacity = 0;  // the player's portrait is still on its way there
        var podiumRise = isAtOnce ? null : podium?.Start(podium.Rise());
        yield return list.Start(list.Reveal(previousRank, isAtOnce));
        if (destination != null)
        {
            yield return podiumRise;
            yield return Start(LeapTo(destination, previousRank));
        }
        yield return list.Start(list.JumpFrom(previousRank));
        yield return podiumRise;

        void SetOpacity(float opacity)
        {
            podium?.Opacity = opacity;
            list.Rows.Opacity = opacity;
        }
    }

    /// <summary>
    /// Returns where the player's portrait leaps to: a step of the podium or, after a fall from the podium, the
    /// player's row. Null if the player stays where they are, or only moves within the list.
    /// </summary>
    private Node? FindDestination(int previousRank)
    {
        if (previousRank < 1 || previousRank == myRank) return null;
        bool fallsOffPodium = myRank > previousRank && podium?.WinnerAt(previousRank) != null;
        return podium?.WinnerAt(myRank) ?? (fallsOffPodium ? list.OwnRow : null);
    }

    /// <summary>
    /// Moves the player's portrait onto the podium, or down from it. A player who goes on in the list lands in its
    /// first row.
    /// </summary>
    private Steps LeapTo(Node destination, int previousRank)
    {
        int nextRank = Math.Min(myRank, Podium.Places + 1);
        var from = podium!.WinnerAt(previousRank) ?? list.RowOf(previousRank);
        var to = destination.Find<Portrait>()!;
        var number = new Badge($"#{previousRank}", Palette.Sun) { Anchor = Place.Bottom, Offset = new(0, 20) };
        var portrait = Add(new Portrait(standings[myRank - 1], to.ActualSize.X)
        {
            IgnoresLayout = true, Children = [number],
        });
        var start = PositionOver(from.Find<Portrait>()!);
        var path = PositionOver(to) - start;
        float endScale = to.Bounds.Width / portrait.Bounds.Width;
        portrait.Translation = start;
        AudioManager.Instance.PlaySound(nextRank < previousRank ? AudioType.HotStreak_ProgressBarFill
            : AudioType.HotStreak_ProgressBarDeflating);
        yield return portrait.Tween(.25f, t => portrait.Scale = 1.2f * endScale * t, Ease.OutBack);
        yield return portrait.Tween(.7f, t =>
        {
            portrait.Translation = start + path * t - new Vector2(0, 300 * t * (1 - t));
            number.Text = $"#{MathF.Round(previousRank + (nextRank - previousRank) * t)}";
        }, Ease.InOut, .2f);
        yield return portrait.Tween(.2f, t => portrait.Scale = (1.2f - .2f * t) * endScale, Ease.OutBack);
        destination.Opacity = 1;
        portrait.Remove();

        Vector2 PositionOver(Node target) => portrait.ToLocal(target.Center) - portrait.ActualSize / 2;
    }
}
