/*
 * Stages the films and the theatre they run in. PlayFilm adds one picture for a given moment of a
 * film and goes by the film's own progress, while PlayTheatre shows the curtain and goes by the
 * time since the theatre was opened. Open puts a theatre with the given film on the root of the
 * app, and its result callback does nothing.
 */
namespace Zimoweave.Gallery;

/// <summary>Six moments of each film that stands in for an advert, and the curtain of their theatre.</summary>
public sealed class Films : Page
{
    public Films()
    {
        PlayFilm("pearl", () => new PearlFilm(), .9f, 1.95f, 5.6f, 6.3f, 8.3f, 9.7f);
        PlayFilm("hide", () => new HideFilm(), 1.5f, 2.9f, 5.2f, 6.4f, 7.1f, 9.5f);
        PlayFilm("rain", () => new RainFilm(), 1.9f, 4.6f, 6, 7.4f, 8.1f, 9.8f);
        PlayFilm("ice", () => new IceFilm(), 1.3f, 2.7f, 3.4f, 4.5f, 7.4f, 9.7f);
        PlayFilm("worm", () => new WormFilm(), 1.6f, 3.6f, 4.75f, 5.3f, 6.7f, 9.6f);
        PlayFilm("launch", () => new LaunchFilm(), 1.6f, 3, 3.9f, 5.4f, 7.9f, 9.4f);
        PlayTheatre("film theatre falls", .3f);
        PlayTheatre("film theatre is closed", 1.2f);
        PlayTheatre("film theatre opens", 1.6f);
        Play("film theatre asks", host =>
        {
            var theatre = Open(host, new WormFilm());
            host.Run(4);
            host.Tap(theatre.Find<RoundButton>("leave")!);
            host.Run(.6f);
        });
        Play("film theatre is over", host =>
        {
            var film = new WormFilm();
            Open(host, film);
            // Waits for the end of the film itself, up to a limit of 14, and then .25 more for
            // what the theatre does after it.
            host.RunUntil(() => film.Progress >= 1, 14);
            host.Run(.25f);
        });
    }

    private void PlayTheatre(string name, float seconds) => Play(name, host =>
    {
        host.App.Root.Add(new Backdrop(CosmeticLoader.SelectedTheme));
        // A popup lies under the theatre, so the falling and rising curtain has something to cover
        // and uncover. It gets 2 seconds to settle first.
        PopupManager.Instance.ShowPopupNow(PopupType.NoEnergy);
        host.Run(2);
        Open(host, new PearlFilm());
        host.Run(seconds);
    });

    private static FilmTheatre Open(HeadlessHost host, Film film) =>
        host.App.Root.Add(new FilmTheatre(film, "coin", "25", _ => { }));

    /// <summary>
    /// Takes a maker instead of a film, because a film is used up by running and each picture needs
    /// a fresh one. The names count from 1.
    /// </summary>
    private void PlayFilm(string name, Func<Film> make, params float[] moments)
    {
        foreach (var (i, seconds) in moments.Index())
            Play($"film {name} {i + 1}", host =>
            {
                var film = make();
                Open(host, film);
                // The curtain falls before the film starts, so the moment is not measured from the
                // opening of the theatre.
                host.RunUntil(() => film.IsVisible && film.Progress > 0);
                // Progress is a share of the whole, and times the duration it gives seconds. The
                // limit of 12 ends the wait if the moment is not reached.
                host.RunUntil(() => film.Progress * Zimoweave.Film.Duration >= seconds, 12);
            });
    }
}
