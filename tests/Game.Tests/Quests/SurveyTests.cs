/// <summary>
/// Checks who is offered a survey, and that nobody is offered the same one twice. The constructor
/// describes a player who fits the default text of MakeSurvey, and the test changes one condition
/// at a time. Load takes in the text, CheckActive decides, and taking the survey in its popup uses
/// up that version.
/// </summary>
public sealed class SurveyTests : GameTestBase
{
    private static SurveyController Surveys => SurveyController.Instance;

    public SurveyTests()
    {
        Now = new(2026, 3, 10, 12, 0, 0, DateTimeKind.Utc);
        Player.SelectedLanguage = "English";
        Player.UniqueID = "me";
        Player.Settings.installTimestamp = Util.DateNow.AddDays(-5).Ticks;
        Player.SetLevelAndChapter(21, false);
    }

    /// <summary>
    /// In this raw string, double braces insert a value and single ones stay as they are, so
    /// {USER_ID} reaches the controller unchanged.
    /// </summary>
    private static string MakeSurvey(int version = 2, string language = "English", string start = "2026-03-01",
        string end = "2026-04-01", int level = 20, int days = 5, string active = "true") => $$"""
        {"active":{{active}},"version":{{version}},"links":{"{{language}}":"https://ask.example/{USER_ID}?u={USER_ID}"},
        "startTime":"{{start}}","endTime":"{{end}}","levelCondition":{{level}},"daysFromInstallCondition":{{days}}}
        """;

    [Fact]
    public void A_survey_is_offered_once_to_the_players_it_is_meant_for()
    {
        // Each text breaks one condition. The player is at level 21 and installed the game 5 days
        // ago: a level condition of 21 fails while 20 passes, but 5 days are enough.
        string[] unsuitable =
        [
            MakeSurvey(active: "false"), MakeSurvey(language: "Klingon"), MakeSurvey(end: "2026-03-09"),
            MakeSurvey(start: "2026-03-11"), MakeSurvey(level: 21), MakeSurvey(days: 6),
        ];
        Assert.All(unsuitable, text =>
        {
            Surveys.Load(text);
            Assert.False(Surveys.CheckActive(), text);
        });
        Surveys.Load(MakeSurvey());
        Device.Instance.IsOnline = () => false;
        Assert.False(Surveys.CheckActive());
        Device.Instance.IsOnline = () => true;
        Assert.True(Surveys.CheckActive());

        var openedAddresses = new List<string>();
        // Records the address instead of opening it, and reports success.
        Device.Instance.Open = address =>
        {
            openedAddresses.Add(address);
            return true;
        };
        PopupManager.Instance.ShowPopupNow(PopupType.Survey);
        Host.Run(1);
        Host.Tap(PopupManager.Instance.RetrievePopupBaseByType(PopupType.Survey)!.Find<BigButton>("take")!);
        Assert.Equal(["https://ask.example/me?u=me"], openedAddresses);
        Surveys.Load(MakeSurvey());
        Assert.False(Surveys.CheckActive());
        // A higher version counts as a new survey.
        Surveys.Load(MakeSurvey(version: 3));
        Assert.True(Surveys.CheckActive());
    }
}
