namespace Zimoweave;

/// <summary>What waits on the way, each prize at its mark, and how far the next one is.</summary>
public sealed class IceMilestones : Node
{
    private const float Wide = 600, Most = 5, Large = 112;

    private readonly IReadOnlyList<MilestoneReward> ladder;
    private readonly PrizeTile[] prizes;
    private readonly PrizeTrack track;
    private readonly int first;

    /// <param name="next">Of a long way one sees the part round this one.</param>
    /// <param name="prizeOf">What each of them gives now.</param>
    public IceMilestones(IReadOnlyList<MilestoneReward> ladder, int next, Func<int, List<Reward>> prizeOf)
    {
        this.ladder = ladder;
        first = (int)Math.Clamp(next - Most / 2, 0, Math.Max(0, ladder.Count - Most));
        float step = Wide / MathF.Min(Most, ladder.Count);
        prizes = [.. Enumerable.Range(first, (int)MathF.Min(Most, ladder.Count))
            .Select(milestone => new PrizeTile(prizeOf(milestone), Large))];
        track = Add(new PrizeTrack([.. prizes.Select(prize => new PrizeStop("", prize))], step, Large));
    }

    /// <summary>So many are done, and this is how far the next one is with so many ice creams in all.</summary>
    public void Show(int done, int total)
    {
        foreach (var (i, prize) in prizes.Index())
            prize.State = first + i < done ? PrizeState.Taken : PrizeState.Ahead;
        track.Reached = Tell(done, total);
    }

    /// <summary>The way fills before the player's eyes.</summary>
    public void Run(int done, int total)
    {
        float to = Tell(done, total);
        if (to > track.Reached) AudioManager.Instance.PlaySound(AudioType.HotStreak_ProgressBarFill);
        track.Run(to);
    }

    private float Tell(int done, int total)
    {
        foreach (var (i, _) in prizes.Index())
            track.Say(i, first + i < done ? "" : Numbers.Written(ladder[first + i].Tokens));
        if (done >= ladder.Count)
        {
            string last = Numbers.Written(ladder[^1].Tokens);
            track.Say(prizes.Length - 1, $"{last}/{last}");
            return prizes.Length;
        }
        int tokens = ladder[done].Tokens;
        int score = Math.Clamp(total - ladder.Take(done).Sum(step => step.Tokens), 0, tokens);
        track.Say(done - first, $"{Numbers.Written(score)}/{Numbers.Written(tokens)}");
        return done - first + (tokens > 0 ? (float)score / tokens : 1);
    }
}
