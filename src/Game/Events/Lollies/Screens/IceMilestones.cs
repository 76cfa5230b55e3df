namespace Zimoweave;

/// <summary>The way to the rewards: each reward at its milestone, and the progress to the next one.</summary>
public sealed class IceMilestones : Node
{
    private const float Wide = 600, Most = 5, Large = 112;

    private readonly IReadOnlyList<MilestoneReward> ladder;
    private readonly PrizeTile[] prizes;
    private readonly PrizeTrack track;
    private readonly int first;

    /// <param name="next">The next milestone. If there are many, only those near it are shown.</param>
    /// <param name="prizeOf">Returns what a milestone gives now.</param>
    public IceMilestones(IReadOnlyList<MilestoneReward> ladder, int next, Func<int, List<Reward>> prizeOf)
    {
        this.ladder = ladder;
        first = (int)Math.Clamp(next - Most / 2, 0, Math.Max(0, ladder.Count - Most));
        float step = Wide / MathF.Min(Most, ladder.Count);
        prizes = [.. Enumerable.Range(first, (int)MathF.Min(Most, ladder.Count))
            .Select(milestone => new PrizeTile(prizeOf(milestone), Large))];
        track = Add(new PrizeTrack([.. prizes.Select(prize => new PrizeStop("", prize))], step, Large));
    }

    /// <summary>Shows the progress at once.</summary>
    /// <param name="done">The number of milestones that were paid.</param>
    /// <param name="total">The number of all ice creams that were collected.</param>
    public void Show(int done, int total)
    {
        foreach (var (i, prize) in prizes.Index())
            prize.State = first + i < done ? PrizeState.Taken : PrizeState.Ahead;
        track.Reached = UpdateTexts(done, total);
    }

    /// <summary>Lets the progress move to a new state in an animation.</summary>
    public void Run(int done, int total)
    {
        float to = UpdateTexts(done, total);
        if (to > track.Reached) AudioManager.Instance.PlaySound(AudioType.HotStreak_ProgressBarFill);
        track.Run(to);
    }

    private float UpdateTexts(int done, int total)
    {
        foreach (var (i, _) in prizes.Index())
            track.Say(i, first + i < done ? "" : Numbers.Format(ladder[first + i].Tokens));
        if (done >= ladder.Count)
        {
            string last = Numbers.Format(ladder[^1].Tokens);
            track.Say(prizes.Length - 1, $"{last}/{last}");
            return prizes.Length;
        }
        int tokens = ladder[done].Tokens;
        int score = Math.Clamp(total - ladder.Take(done).Sum(step => step.Tokens), 0, tokens);
        track.Say(done - first, $"{Numbers.Format(score)}/{Numbers.Format(tokens)}");
        return done - first + (tokens > 0 ? (float)score / tokens : 1);
    }
}
