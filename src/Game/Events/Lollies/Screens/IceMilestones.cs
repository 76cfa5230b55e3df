namespace Zimoweave;

/// <summary>The way to the rewards: each reward at its milestone, and the progress to the next one.</summary>
public sealed class IceMilestones : Node
{
    private const float FullWidth = 600, MaxShown = 5, PrizeSize = 112;

    private readonly IReadOnlyList<MilestoneReward> milestones;
    private readonly PrizeTile[] prizes;
    private readonly PrizeTrack track;
    private readonly int firstShown;

    /// <param name="next">The next milestone. If there are many, only those near it are shown.</param>
    /// <param name="prizeOf">Returns what a milestone gives now.</param>
    public IceMilestones(IReadOnlyList<MilestoneReward> ladder, int next, Func<int, List<Reward>> prizeOf)
    {
        this.milestones = ladder;
        firstShown = (int)Math.Clamp(next - MaxShown / 2, 0, Math.Max(0, ladder.Count - MaxShown));
        float step = FullWidth / MathF.Min(MaxShown, ladder.Count);
        prizes = [.. Enumerable.Range(firstShown, (int)MathF.Min(MaxShown, ladder.Count))
            .Select(milestone => new PrizeTile(prizeOf(milestone), PrizeSize))];
        track = Add(new PrizeTrack([.. prizes.Select(prize => new PrizeStop("", prize))], step, PrizeSize));
    }

    /// <summary>Shows the progress at once.</summary>
    /// <param name="done">The number of milestones that were paid.</param>
    /// <param name="total">The number of all ice creams that were collected.</param>
    public void Show(int done, int total)
    {
        foreach (var (i, prize) in prizes.Index())
            prize.State = firstShown + i < done ? PrizeState.Taken : PrizeState.Ahead;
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
            track.Say(i, firstShown + i < done ? "" : Numbers.Format(milestones[firstShown + i].Tokens));
        if (done >= milestones.Count)
        {
            string last = Numbers.Format(milestones[^1].Tokens);
            track.Say(prizes.Length - 1, $"{last}/{last}");
            return prizes.Length;
        }
        int tokens = milestones[done].Tokens;
        int score = Math.Clamp(total - milestones.Take(done).Sum(step => step.Tokens), 0, tokens);
        track.Say(done - firstShown, $"{Numbers.Format(score)}/{Numbers.Format(tokens)}");
        return done - firstShown + (tokens > 0 ? (float)score / tokens : 1);
    }
}
