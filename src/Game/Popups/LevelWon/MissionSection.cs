namespace Zimoweave;

/// <summary>
/// Shows the place on the map for which the player collects points, and its progress after this level.
/// </summary>
public sealed class MissionSection : Box
{
    private readonly MissionState mission;
    private readonly GenericProgressBar bar = new();
    private readonly BarLabel scoreLabel = new(size: 38);

    /// <summary>
    /// Returns null where no points are collected: before the first mission, in the raffle and in timed levels.
    /// </summary>
    public static MissionSection? Make()
    {
        var stats = Game.levelStats;
        if (!stats.Mode.AdvancesMap || stats.levelNumber <= ConfigVariables.OnboardingMissionsUnlock) return null;
        if (Player.Chapters.LastScoredMission is not { solved: false } mission) return null;
        return new MissionSection(Player.Chapters.GetCurrentChapterNumber(), mission);
    }

    private MissionSection(int chapter, MissionState mission)
    {
        this.mission = mission;
        Width = Length.Fill;
        Height = 180;
        Radius = 48;
        Fill = Palette.Mist;
        Padding = new(20, 12, 36, 12);
        Layout = Layout.Row(20);
        Children =
        [
            new Node { Size = 140, Children = [new PlacePicture(chapter, mission.number)] },
            new Node
            {
                Width = Length.Fill, Layout = Layout.Column(10),
                Children =
                [
                    new Label(Text.Chapters($"chapter_{chapter}_mission_{mission.number}_name")) { FontSize = 44 },
                    new Node { Width = Length.Fill, Children = [bar, scoreLabel] },
                ],
            },
        ];
        int previousScore = mission.score - 1;
        Show(previousScore);
        bar.SetProgres(previousScore / (float)mission.maxScore);
    }

    /// <summary>Shows the points. A full bar is golden and has no number.</summary>
    private void Show(int points)
    {
        scoreLabel.Text = $"{points} / {mission.maxScore}";
        if (points >= mission.maxScore)
        {
            bar.Colour = Palette.Sun;
            scoreLabel.Active = false;
        }
    }

    /// <summary>Adds the point of this level, which has just arrived.</summary>
    public Steps AddPoint()
    {
        const float GrowingTime = .2f;
        bar.ShiftProgress(mission.score / (float)mission.maxScore, duration: GrowingTime);
        yield return Wait.Seconds(GrowingTime);
        Show(mission.score);
        Pulse(.35f, growth: .05f);
    }
}
