namespace Zimoweave;

/// <summary>
/// Shows the current mission: a small picture of its place, and a cell for each of its levels. After a tap, Zimo says
/// what is still missing.
/// </summary>
public sealed class MissionProgressUi : ZimoButton
{
    private readonly Node missionIcon = new()
    {
        Size = 90, IgnoresLayout = true, Anchor = Place.Left, Offset = new(17, 0),
    };
    private readonly LevelCells levelCells = new();
    private readonly Label scoreText = new() { FontSize = 40, Weight = 800 };
    private string shownMission = "";
    private Routine? countRoutine;
    private UiPopupInteraction visibility = null!;

    public MissionProgressUi()
    {
        this.MakePill(96);
        Padding = new(118, 8, 28, 0);
        Layout = Layout.Column(3);
        Children = [missionIcon, levelCells, scoreText];
        SetOnClickEvent(() => LevelsController.Instance?.currentChapter?
            .GetChapterObjectCurrentMission()?.TellWhatIsMissing());
    }

    protected override void OnEnter()
    {
        visibility = new UiPopupInteraction(this);
        Listen(ChapterObject.refreshExternalUi, Refresh);
        Refresh();
    }

    /// <summary>
    /// Updates the display. It is visible only while the map shows the island of the current mission.
    /// </summary>
    public void Refresh()
    {
        var map = LevelsController.Instance;
        bool isShown = !Game.LastLevelReached && !Game.IsLotteryActive && map is { IsCurrentChapterLoaded: true }
            && Game.currentLevel >= ConfigVariables.OnboardingMissionsUnlock;
        Opacity = isShown ? 1 : 0;
        Touchable = isShown;
        if (isShown && Player.Chapters.GetCurrentMission() is { } state)
            UpdateMissionProgress(map!.currentChapter!, state);
    }

    private void UpdateMissionProgress(ChapterObject chapter, MissionState state)
    {
        string mission = $"{chapter.ChapterNumber}/{state.number}";
        if (shownMission != mission)
        {
            if (shownMission != "") missionIcon.Pulse(.5f, growth: .3f, swings: 2);
            shownMission = mission;
            missionIcon.ReplaceChildren(new PlaceIcon(chapter.ChapterNumber, state.number));
        }
        int seenScore = Math.Min(chapter.SeenScores[state.number], state.score);
        int hardLevel = FindNextHardLevel(chapter.GetMissionConfig(state.number), state.score);
        levelCells.Show(seenScore, state.maxScore, hardLevel);
        ShowScore(seenScore, state.maxScore);
        countRoutine?.End();  // Refresh runs several times while the map opens
        if (seenScore < state.score) countRoutine = Start(CountUp(state, chapter.SeenScores));
        else if (state.CanBeSolved) Bounce();
    }

    /// <summary>
    /// Shows the score as text. When all levels are done, the text disappears, because the cells say enough.
    /// </summary>
    private void ShowScore(int score, int maxScore)
    {
        scoreText.Text = $"{score} / {maxScore}";
        scoreText.Active = score < maxScore;
    }

    /// <summary>Lets the picture of the next mission fly here from its place on the island.</summary>
    public Tween LerpIconFromBanner(Vector2 start)
    {
        visibility.ShowMe();
        return missionIcon.Tween(.7f, t =>
        {
            missionIcon.Translation = default;
            missionIcon.Scale = 1 + 1.4f * (1 - t);
            missionIcon.Center = Vector2.Lerp(start, missionIcon.Center, t);
        }, Ease.InOut);
    }

    private Steps CountUp(MissionState mission, int[] seenScores)
    {
        yield return Wait.Until(() => !ZimoSceneManager.Instance.SceneChangeInProgress);
        yield return Wait.Seconds(.6f);
        yield return Wait.Until(() => Translation.Y == 0);  // a popup moves this display out of sight
        seenScores[mission.number] = mission.score;
        levelCells.Fill(mission.score);
        ShowScore(mission.score, mission.maxScore);
        Bounce();
    }

    private void Bounce() => Pulse(.5f, growth: .08f, swings: 2);

    /// <summary>
    /// Returns the hard level to mark, counted from 1: the one that was just won, or the next one. 0 if there is none.
    /// The last level is never marked.
    /// </summary>
    private static int FindNextHardLevel(MissionModel mission, int score) =>
        mission.hardLevels.Where(level => level >= score && level < mission.scoreRequired).Order().FirstOrDefault();
}
