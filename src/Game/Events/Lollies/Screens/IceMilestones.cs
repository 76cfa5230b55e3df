namespace Zimoweave;

/// <summary>The way to the rewards: each reward at its milestone, and the progress to the next one.</summary>
public sealed class IceMilestones : Node
{
    private const float FullWidth = 600, MaxShown = 5, PrizeSize = 112;

    private readonly IReadOnlyList<MilestoneReward> milestones;
    private readonly PrizeTile[] prizes;
    private readonly PrizeTrack track;
    private readonly int firstShown;

    /// <param name="nextMilestone">The next milestone. If there are many, only those near it are shown.</param>
    /// <param name="prizeOf">Returns what a milestone gives now.</param>
    public IceMilestones(IReadOnlyList<MilestoneReward> milestones, int nextMilestone, Func<int, List<Reward>> prizeOf)
    {
        this.milestones = milestones;
        firstShown = (int)Math.Clamp(nextMilestone - MaxShown / 2, 0, Math.Max(0, milestones.Count - MaxShown));
        float stopWidth = FullWidth / MathF.Min(MaxShown, milestones.Count);
        prizes = [.. Enumerable.Range(firstShown, (int)MathF.Min(MaxShown, milestones.Count))
            .Select(milestone => new PrizeTile(prizeOf(milestone), PrizeSize))];
        track = Add(new PrizeTrack([.. prizes.Select(prize => new PrizeStop("", prize))], stopWidth, PrizeSize));
    }

    /// <summary>Shows the progress at once.</summary>
    /// <param name="paidCount">The number of milestones that were paid.</param>
    /// <param name="totalScore">The number of all ice creams that were collected.</param>
    public void Show(int paidCount, int totalScore)
    {
        foreach (var (i, prize) in prizes.Index())
            prize.State = firstShown + i < paidCount ? PrizeState.Taken : PrizeState.Ahead;
        track.Reached = UpdateTexts(paidCount, totalScore);
    }

    /// <summary>Lets the progress move to a new state in an animation.</summary>
    public void AnimateTo(int paidCount, int totalScore)
    {
        float to = UpdateTexts(paidCount, totalScore);
        if (to > track.Reached) AudioManager.Instance.PlaySound(AudioType.HotStreak_ProgressBarFill);
        track.Run(to);
    }

    private float UpdateTexts(int paidCount, int totalScore)
    {
        foreach (var (i, _) in prizes.Index())
            track.Say(i, firstShown + i < paidCount ? "" : Numbers.Format(milestones[firstShown + i].Tokens));
        if (paidCount >= milestones.Count)
        {
            string last = Numbers.Format(milestones[^1].Tokens);
            track.Say(prizes.Length - 1, $"{last}/{last}");
            return prizes.Length;
        }
        int tokens = milestones[paidCount].Tokens;
        int score = Math.Clamp(totalScore - milestones.Take(paidCount).Sum(milestone => milestone.Tokens), 0, tokens);
        track.Say(paidCount - firstShown, $"{Numbers.Format(score)}/{Numbers.Format(tokens)}");
        return paidCount - firstShown + (tokens > 0 ? (float)score / tokens : 1);
    }
}
