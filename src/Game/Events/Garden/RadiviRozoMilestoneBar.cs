namespace Zimoweave;

/// <summary>Shows how many flowers are still needed for the next milestone, and the reward that waits there.</summary>
public sealed class RadiviRozoMilestoneBar : Node
{
    private const float FlightSeconds = .7f, FillSeconds = .8f, PopSeconds = .37f, FlipSeconds = .2f;

    private readonly RadiviRozoEventController fest;
    private readonly GenericProgressBar bar = new() { Height = 76, Colour = new(0xFFFF7FA5) };
    private readonly BarLabel text = new();
    private readonly Icon flower;
    private readonly ZimoButton prize = new() { Width = 150, Height = 165 };

    private RadiviRozoPlayerData Data => fest.PlayerData;
    /// <summary>
    /// The index of the milestone that is shown as the next one. During the fest, a milestone that was reached still
    /// has to be celebrated, so it counts as ahead.
    /// </summary>
    private int NextMilestone => fest.IsInProgress ? Data.SeenMilestones : Data.ClaimedMilestones;

    public RadiviRozoMilestoneBar(RadiviRozoEventController fest)
    {
        this.fest = fest;
        Width = Length.Fill;
        Layout = Layout.Row(14);
        Active = fest.MilestoneCount > 0;
        flower = new Icon(fest.Icon, 112);
        Children = [flower, bar, prize];
        bar.Add(text);
        SetupMilestones();
    }

    /// <summary>Shows the progress as the player saw it last.</summary>
    public void SetupMilestones()
    {
        if (fest.MilestoneCount == 0) return;
        ShowProgress(Math.Min(NextMilestone, fest.MilestoneCount - 1), Data.LastSeenMilestoneScore);
        SetMilestoneRewardIcon(NextMilestone);
    }

    /// <summary>Returns the score with which the way to a milestone begins.</summary>
    private int GetStartOf(int milestone) => milestone == 0 ? 0 : fest.Milestones[milestone - 1].ScoreRequired;

    /// <summary>Shows the progress since the milestone before this one.</summary>
    private void ShowProgress(int milestone, float score)
    {
        int from = GetStartOf(milestone);
        int span = Math.Max(0, fest.Milestones[milestone].ScoreRequired - from);
        float gained = Math.Clamp(score - from, 0, span);
        bar.SetProgres(span > 0 ? gained / span : 1);
        text.Text = $"{Numbers.Format((int)MathF.Round(gained))}/{Numbers.Format(span)}";
    }

    /// <summary>
    /// Shows the reward of a milestone. A single thing has its own icon; several are in a box that lists them while it
    /// is touched. After the last milestone there is a cup.
    /// </summary>
    private void SetMilestoneRewardIcon(int milestone)
    {
        prize.ReplaceChildren();
        bool isDone = milestone >= fest.MilestoneCount;
        var rewards = isDone ? [] : fest.Milestones[milestone].Rewards;
        var icon = rewards.Count == 1 ? new RewardIcon().Setup(rewards[0])
            : new RewardIcon().Setup(isDone ? "trophy" : "wrapped-gift", 1);
        prize.Add(new Camera
        {
            Size = Length.Fill, FitArea = new Rect(0, 0, icon.Width.Value, icon.Height.Value),
            Children =
            [
                new Node { Width = icon.Width, Height = icon.Height, Anchor = Place.TopLeft, Children = [icon] },
            ],
        });
        prize.OnPointerDownAction = rewards.Count > 1 ? () => RewardPreview.Show(prize, rewards) : null;
    }

    /// <summary>
    /// Adds to an animation what has happened since the last look: flowers fly in, and at each milestone the reward
    /// hops and makes room for the next one.
    /// </summary>
    /// <param name="isSeen">False after the player has skipped the animation: then no flowers fly, and nothing is
    /// heard.</param>
    public void AddProgressTo(Clip clip, float time, Node flowerSource, Func<bool> isSeen)
    {
        // After the end, the bar begins at the last milestone. Flowers from before it aren't counted again.
        int start = GetStartOf(Math.Min(NextMilestone, fest.MilestoneCount));
        float shownScore = MathF.Max(Data.LastSeenMilestoneScore, start);
        for (int i = NextMilestone; i < fest.MilestoneCount; i++)
        {
            int milestone = i;  // the animation needs a variable that doesn't change
            int goal = fest.Milestones[i].ScoreRequired;
            float startScore = shownScore, endScore = MathF.Max(startScore, MathF.Min(goal, Data.Score));
            if (endScore > startScore)
            {
                clip.Call(time, () =>
                {
                    if (isSeen()) StartFlyingFlowers(flowerSource, (int)(endScore - startScore));
                });
                time += FlightSeconds;
                clip.Track(time, time + FillSeconds,
                    t => ShowProgress(milestone, startScore + (endScore - startScore) * t), Ease.OutCubic);
                time += FillSeconds;
            }
            shownScore = endScore;
            if (endScore < goal) break;
            time = AddNextRewardTo(clip, time, milestone + 1, endScore, isSeen);
        }
    }

    /// <summary>
    /// Adds to an animation how the reward is replaced by that of the next milestone. Returns the time at which this is
    /// over.
    /// </summary>
    private float AddNextRewardTo(Clip clip, float time, int nextMilestone, float score, Func<bool> isSeen)
    {
        clip.Call(time, () =>
        {
            if (isSeen()) AudioManager.Instance.PlaySound(AudioType.GAMEPLAY_ShellOpen);
        });
        clip.Track(time, time + PopSeconds, t => prize.Scale = 1 + .3f * t, Ease.Punch(1));
        time += PopSeconds;
        clip.Track(time, time + FlipSeconds, t => prize.Scale = 1 - t, Ease.In);
        time += FlipSeconds;
        clip.Call(time, flower.Flash);
        clip.Call(time, () =>
        {
            SetMilestoneRewardIcon(nextMilestone);
            if (nextMilestone < fest.MilestoneCount) ShowProgress(nextMilestone, score);
        });
        clip.Track(time, time + FlipSeconds, t => prize.Scale = t, Ease.Back(2));
        return time + FlipSeconds;
    }

    /// <summary>Returns how many flowers fly for an amount: at least 3, and at most 18.</summary>
    private static int GetFlyerCount(int gained) => gained < 1 ? 0 : Math.Clamp(3 * (int)MathF.Log2(gained), 3, 18);

    private void StartFlyingFlowers(Node source, int gained) =>
        new IconFlyAnimation(flower, fest.Icon, 96) { stagger = .05f }.Fly(source, GetFlyerCount(gained));
}
