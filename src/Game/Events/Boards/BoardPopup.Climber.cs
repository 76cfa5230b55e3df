namespace Zimoweave;

// Who has come among the best three since the last look leaps onto the podium from the place they had.
public abstract partial class BoardPopup
{
    /// <summary>So many rows of the list can be seen at once.</summary>
    private const int Seen = 5;
    /// <summary>The player's face on the podium, which isn't seen before it has leapt there.</summary>
    private Portrait? climber;

    private void AwaitClimber(Podium podium)
    {
        int rank = Ranked.Board.GetPlayerRank();
        climber = rank <= 3 && rank < Ranked.PreviousRank ? podium[rank].Find<Portrait>() : null;
        climber?.Parent!.Opacity = 0;
    }

    private Steps LeapUp(Portrait climber, LeaderboardUi list)
    {
        int rank = Ranked.Board.GetPlayerRank(), previous = Ranked.PreviousRank;
        var before = previous <= 3 ? Find<Podium>()![previous]
            : list.All<LeaderboardItem>().Take(Math.Min(previous - 3, Seen)).LastOrDefault();
        var number = new Badge($"#{previous}", Palette.Sun) { Anchor = Place.Bottom, Offset = new(0, 20) };
        var flyer = Add(new Portrait(Player.PlayerAvatar, Portrait.Mine, climber.Extent.X)
        {
            Loose = true, Opacity = 0, Children = [number],
        });
        try
        {
            yield return Wait.Layout;
            Vector2 from = Way(before?.Find<Portrait>() ?? (Node)list), way = Way(climber) - from;
            float size = (flyer.ToLocal(climber.ToScreen(climber.Extent)) - flyer.ToLocal(climber.ToScreen(default))).X
                / flyer.Extent.X;
            (flyer.Shift, flyer.Opacity) = (from, 1);
            AudioManager.Instance.PlaySound(AudioType.HotStreak_ProgressBarFill);
            yield return flyer.Tween(.25f, t => flyer.Scale = 1.2f * size * t, Ease.Settle);
            yield return flyer.Tween(.7f, t =>
            {
                flyer.Shift = from + way * t - new Vector2(0, 300 * t * (1 - t));
                number.Text = $"#{MathF.Round(previous + (rank - previous) * t)}";
            }, Ease.InOut, .2f);
            yield return flyer.Tween(.2f, t => flyer.Scale = (1.2f - .2f * t) * size, Ease.Settle);
        }
        finally
        {
            climber.Parent!.Opacity = 1;
            flyer.Remove();
        }

        Vector2 Way(Node to) => flyer.ToLocal(to.Center) - flyer.Extent / 2;
    }
}
