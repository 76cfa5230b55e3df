namespace Zimoweave;

/// <summary>The way to the rewards: each reward at its milestone, and the progress to the next one.</summary>
public sealed class IceMilestones : Node
{
    private const int MaxShown = 5;
    private const float FullWidth = 600, PrizeSize = 112;

    private readonly IReadOnlyList<MilestoneReward> milestones;
    private readonly PrizeTile[] prizes;
    private readonly PrizeTrack track;
    private readonly int firstShown;

    /// <param name="nextMilestone">The next milestone. If there are many, only those near it are shown.</param>
    /// <param name="prizeOf">Returns what a milestone gives now.</param>
    public IceMilestones(IReadOnlyList<MilestoneReward> milestones, int nextMilestone, Func<int, List<Reward>> prizeOf)
    {
        this.milestones = milestones;
        int shownCount = Math.Min(MaxShown, milestones.Count);
        // Three milestones that were reached stay visible before the next one.
        firstShown = Math.Clamp(nextMilestone - 3, 0, milestones.Count - shownCount);
        prizes = [.. Enumerable.Range(firstShown, shownCount)
            .Select(milestone => new PrizeTile(prizeOf(milestone), PrizeSize))];
        var stops = prizes.Select(prize => new PrizeStop("", prize));
        track = Add(new PrizeTrack([.. stops], FullWidth / shownCount, PrizeSize));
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
        track.AnimateTo(to);
    }

    /// <summary>
    /// Updates the numbers below the prizes. Returns how far the track is filled, as a number of milestones.
    /// </summary>
    private float UpdateTexts(int paidCount, int totalScore)
    {
        for (int i = 0; i < prizes.Length; i++)
            track.SetCaption(i, firstShown + i < paidCount ? "" : Numbers.Format(milestones[firstShown + i].Tokens));
        if (paidCount >= milestones.Count)
        {
            string last = Numbers.Format(milestones[^1].Tokens);
            track.SetCaption(prizes.Length - 1, $"{last}/{last}");
            return prizes.Length;
        }
        int tokens = milestones[paidCount].Tokens;
        int previousTokens = milestones.Take(paidCount).Sum(milestone => milestone.Tokens);
        int score = Math.Clamp(totalScore - previousTokens, 0, tokens);
        int next = paidCount - firstShown;
        if (next < 0 || next >= prizes.Length) return Math.Clamp(next, 0, prizes.Length);  // it isn't shown
        track.SetCaption(next, $"{Numbers.Format(score)}/{Numbers.Format(tokens)}");
        return next + (tokens > 0 ? (float)score / tokens : 1);
    }
}
