public class FilmTests : GameTest
{
    private readonly List<bool> answers = [];

    private FilmTheatre Show(Film film) => App.Root.Add(new FilmTheatre(film, "coin", "25", answers.Add));

    [Fact]
    public void Each_film_is_told_to_its_end_in_ten_seconds()
    {
        var seen = new HashSet<Type>();
        for (var last = typeof(Film); seen.Count < 6; answers.Clear())
        {
            var film = Films.Next();
            Assert.NotEqual(last, last = film.GetType());
            if (!seen.Add(last)) continue;
            Log.Heard.Clear();
            App.Sound.Played.Clear();
            var theatre = Show(film);
            Host.RunUntil(() => film.Seen > 0);
            Host.Run(Film.Seconds);
            Assert.Equal(1, film.Seen);
            Assert.True(App.Sound.Played.Count > 10);
            Host.RunUntil(() => !theatre.InTree);
            Assert.Equal([true], answers);
            Assert.Empty(Log.Heard);                                   // no error, and no missing sound
        }
    }

    [Fact]
    public void Who_wants_to_leave_before_it_begins_misses_nothing()
    {
        var film = new PearlFilm();
        var theatre = Show(film);
        Host.Run(.3f);
        Host.Tap(theatre.Find<RoundButton>("leave")!);
        Host.Run(2 * Film.Seconds);
        Assert.Equal((0, 0), (film.Seen, answers.Count));
        Host.Tap(theatre.Find<ZimoButton>("stay")!);
        Host.RunUntil(() => !theatre.InTree, 20);
        Assert.Equal((1, true), (film.Seen, answers.Single()));
    }

    [Fact]
    public void The_way_out_asks_once_and_lets_go()
    {
        var film = new PearlFilm();
        var theatre = Show(film);
        Host.RunUntil(() => film.Seen > .3f);
        Ask("stay");
        Assert.True(film.Seen > .35f);
        Ask("go");
        int heard = App.Sound.Played.Count;
        Host.RunUntil(() => !theatre.InTree);
        Host.Run(2);
        Assert.Equal([false], answers);
        Assert.Equal(heard, App.Sound.Played.Count);

        void Ask(string answer)
        {
            Host.Tap(theatre.Find<RoundButton>("leave")!);
            float before = film.Seen;
            Host.Run(3);
            Assert.Equal(before, film.Seen);                            // the film stops until the player has answered
            Host.Tap(theatre.Find<ZimoButton>(answer)!);
            Host.Run(1);
        }
    }
}
