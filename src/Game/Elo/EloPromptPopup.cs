namespace Zimoweave;

/// <summary>Asks new players how well they know such puzzles, before the first level that is chosen for them.</summary>
public sealed class EloPromptPopup : PopupBase
{
    private static readonly TutorialType[] alwaysSkippedTutorials = [TutorialType.Cross, TutorialType.CrossOld],
        experiencedOnlySkippedTutorials = [TutorialType.Intro, TutorialType.IntroOld];

    public EloPromptPopup() => canBeClosed = false;

    protected override Node Build() => new PopupCard(Text.Misc("starting_skill_title"), closes: false)
    {
        Children =
        [
            new SceneryWindow(330, ZimoPose.Look),
            new PopupText(Text.Misc("starting_skill_question")),
            MakeAnswerButton(EloStartingSkill.Beginner, 5),
            MakeAnswerButton(EloStartingSkill.Intermediate, 10),
            MakeAnswerButton(EloStartingSkill.Expert, 15),
        ],
    };

    /// <summary>
    /// Builds an answer button. All answers look alike, so that none seems the right one; only the size of the small
    /// board differs.
    /// </summary>
    private BigButton MakeAnswerButton(EloStartingSkill skill, int rows)
    {
        string name = $"{skill}".ToLowerInvariant();
        var answer = new BigButton(Text.Misc("starting_skill_" + name), () => Choose(skill))
        {
            Name = name, Width = 780, Height = 184, Padding = new(22, 0, 36, 16), Tone = Tone.Blue,
            buttonText = { Width = Length.Fill, FontSize = 60 },
        };
        answer.Add(new HeartBoard(rows, 138), at: 0);
        return answer;
    }

    private void Choose(EloStartingSkill skill)
    {
        FirstEnterEvent.SendAnswer(skill);
        EloSystemController.Instance.SetStartingSkill(skill);
        ApplyIntroTutorialChoice(skill);
        Close(true);
    }

    /// <summary>
    /// Marks the tutorials that the player does not need as completed. Players with experience also skip the
    /// introduction.
    /// </summary>
    public static void ApplyIntroTutorialChoice(EloStartingSkill skill)
    {
        var tutorials = Player.Tutorials;
        var skippedTutorials = skill == EloStartingSkill.Beginner ? alwaysSkippedTutorials
            : alwaysSkippedTutorials.Concat(experiencedOnlySkippedTutorials);
        TutorialType[] newlySkipped = [.. skippedTutorials.Except(tutorials.CompletedTutorialsIds)];
        if (newlySkipped.Length == 0) return;
        tutorials.CompletedTutorialsIds = [.. tutorials.CompletedTutorialsIds, .. newlySkipped];
        tutorials.RefreshAvailableTutorials();
        WebServiceController.Instance.Upload(tutorials);
        DebugLogger.Log(LoggingTopic.GamePlay,
            $"[Elo] {skill} chosen, so these tutorials are marked complete: {string.Join(", ", newlySkipped)}");
    }

    public override void BackButtonClose() { }  // the player must answer
}
