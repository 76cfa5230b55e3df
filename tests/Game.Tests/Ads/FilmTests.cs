/// <summary>
/// Puts a single FilmTheatre straight into the tree, without a placement or a popup, and runs the
/// host to see how its film ends. Show gives the theatre the Add method of the answers list, so
/// that list holds the result of a showing: true for a film that ended, false for one that was
/// left. The tests count on an empty list at the start. xUnit makes a new instance for each test,
/// so only the loop over several films has to clear it.
/// </summary>
public class FilmTests : GameTestBase
{
    private readonly List<bool> answers = [];

    private FilmTheatre Show(Film film) => App.Root.Add(new FilmTheatre(film, "coin", "25", answers.Add));

    [Fact]
    public void Each_house_ad_plays_for_ten_seconds_without_errors_or_missing_sounds()
    {
        var seenTypes = new HashSet<Type>();
        for (var lastType = typeof(Film); seenTypes.Count < 6; answers.Clear())
        {
            var film = Films.Next();
            // The arguments are evaluated from left to right, so the previous type is read before
            // the assignment replaces it. Two films of one type in a row fail here, even if that
            // type has been seen before.
            Assert.NotEqual(lastType, lastType = film.GetType());
            if (!seenTypes.Add(lastType)) continue;
            Log.RecentLines.Clear();
            App.Sound.Played.Clear();
            var theatre = Show(film);
            Host.RunUntil(() => film.Progress > 0);
            Host.Run(Film.Duration);
            Assert.Equal(1, film.Progress);
            Assert.True(App.Sound.Played.Count > 10);
            Host.RunUntil(() => !theatre.IsInTree);
            Assert.Equal([true], answers);
            Assert.Empty(Log.RecentLines);  // no error, and no missing sound
        }
    }

    [Fact]
    public void A_house_ad_does_not_start_while_the_leave_question_is_open()
    {
        var film = new PearlFilm();
        var theatre = Show(film);
        Host.Run(.3f);
        Host.Tap(theatre.Find<RoundButton>("leave")!);
        Host.Run(2 * Film.Duration);
        Assert.Equal((0, 0), (film.Progress, answers.Count));
        Host.Tap(theatre.Find<ZimoButton>("stay")!);
        Host.RunUntil(() => !theatre.IsInTree, 20);
        Assert.Equal((1, true), (film.Progress, answers.Single()));
    }

    [Fact]
    public void The_leave_question_pauses_a_house_ad_and_can_end_it_without_a_reward()
    {
        var film = new PearlFilm();
        var theatre = Show(film);
        Host.RunUntil(() => film.Progress > .3f);
        LeaveAndAnswer("stay");
        // The last second of the helper has to move the film on from .3 to beyond .35, which
        // proves that it plays again.
        Assert.True(film.Progress > .35f);
        float seenProgress = film.Progress;
        LeaveAndAnswer("go");
        Assert.Equal(seenProgress, film.Progress, .02f);  // the story doesn't go on behind the closing curtain
        int soundsBefore = App.Sound.Played.Count;
        Host.RunUntil(() => !theatre.IsInTree);
        // These two seconds would reveal a sound that was still waiting when the theatre closed.
        Host.Run(2);
        Assert.Equal([false], answers);
        Assert.Equal(soundsBefore, App.Sound.Played.Count);

        void LeaveAndAnswer(string answer)
        {
            Host.Tap(theatre.Find<RoundButton>("leave")!);
            float progressBefore = film.Progress;
            Host.Run(3);
            Assert.Equal(progressBefore, film.Progress);  // the ad stops until the player has answered
            Host.Tap(theatre.Find<ZimoButton>(answer)!);
            Host.Run(1);
        }
    }
}
