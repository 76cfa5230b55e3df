/*
 * Reads the tutorial files of the game and checks that their texts exist and their timing fits,
 * then feeds TutorialFile.Read small files written in the tests to see which mistakes it reports.
 * No game scene is started, as everything is checked on the Tutorial objects or on the exceptions
 * that reading yields.
 */
using Newtonsoft.Json;

/// <summary>Checks the contents of the tutorial files.</summary>
public class TutorialFileTests : GameTestBase
{
    private static Tutorial[] ReadAll()
    {
        string folder = Path.Combine(Files.FindAssets(), "Tutorials");
        // Files with "Settings" in their path match the pattern too but are left out, since they
        // are not to be read as tutorials.
        var files = Directory.GetFiles(folder, "Tutorial*.json").Where(file => !file.Contains("Settings"));
        return [.. files.Select(file => TutorialFile.Read(File.ReadAllText(file)))];
    }

    [Fact]
    public void Every_tutorial_file_can_be_read_and_all_its_texts_exist()
    {
        var tutorials = ReadAll();
        // Assert.All passes on an empty list, so without this line a wrong folder would go
        // unnoticed.
        Assert.NotEmpty(tutorials);
        Assert.All(tutorials, tutorial =>
        {
            var actions = tutorial.overide?.TutorialSteps.SelectMany(step => step.invocableActions) ?? [];
            var textKeys = actions.OfType<SpeechBubbleTutorialAction>().Select(action => action.message)
                .Concat(actions.OfType<MistakeTutorialAction>().Select(action => action.customMessageKey))
                .Concat(tutorial.tutorialSteps.Select(step => step.ziMoMessage));
            // A missing text shows itself by Text.Tutorials returning the key unchanged. Empty
            // keys stand for steps without a text and are skipped.
            Assert.All(textKeys.Where(key => key.Length > 0), key => Assert.NotEqual(key, Text.Tutorials(key)));
        });
    }

    [Fact]
    public void A_tutorial_that_ends_with_a_move_leaves_time_to_see_it()
    {
        // The pattern looks at the last step only, and a tutorial without steps does not match.
        var endWithMove = ReadAll()
            .Where(tutorial => tutorial.tutorialSteps is [.., { stepType: TutorialStepType.TileSolved }]);
        Assert.All(endWithMove, tutorial => Assert.InRange(tutorial.finishDelay, 1, 3));
    }

    [Theory]
    [InlineData("""{ "action": "DanceTutorialAction" }""", "no action 'DanceTutorialAction'")]
    [InlineData("""{ "action": "CountAsProgress", "levle": 3 }""", "levle")]
    [InlineData("""{ "action": "CountAsProgress", "level": "three" }""", "three")]
    [InlineData("""{ "action": "WaitForSolveTutorialAction", "tilesToEvaluate": [[4,5]] }""", "(4, 5) lies outside")]
    [InlineData("""{ "action": "WaitForSolveTutorialAction", "tilesToEvaluate": [[4]] }""", "2 numbers")]
    [InlineData("""{ "action": "WaitForSolveTutorialAction", "tilesToEvaluate": [["a", 1]] }""", "2 numbers")]
    [InlineData("""{ "action": "WaitForSolveTutorialAction", "tilesToEvaluate": [4] }""", "2 numbers")]
    [InlineData("""{ "action": "LoadBoardTutorialAction", "levelDataToLoad": "Nowhere" }""", "no board 'Nowhere'")]
    public void An_error_in_a_tutorial_file_is_reported_with_its_line(string action, string error)
    {
        string file = $$"""
            {
              "tutorialLevels": ["Tulip"],
              "overide": { "TutorialSteps": [{ "invocableActions": [
                {{action}}
              ] }] }
            }
            """;
        var exception = Assert.ThrowsAny<JsonException>(() => TutorialFile.Read(file));
        Assert.Contains(error, exception.Message);
        // The action is placed on the fourth line of the file above, so adding or removing a line
        // there changes the expected number.
        Assert.Contains("line 4", exception.Message);
    }

    [Fact]
    public void Cells_in_a_tutorial_file_are_checked_against_the_board_loaded_last()
    {
        // The cell (9, 9) exists on the 10 by 10 Mushroom board but not on Tulip, where (4, 5)
        // already lies outside. Reading succeeds only if the check follows the order of the
        // actions.
        string file = """
            { "tutorialLevels": ["Tulip"], "overide": { "TutorialSteps": [{ "invocableActions": [
              { "action": "LoadBoardTutorialAction", "levelDataToLoad": "Mushroom" },
              { "action": "WaitForSolveTutorialAction", "tilesToEvaluate": [[9,9]] }
            ] }] } }
            """;
        Assert.Equal(2, TutorialFile.Read(file).overide!.TutorialSteps[0].invocableActions.Count);
    }
}
