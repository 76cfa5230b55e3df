namespace Zimoweave.Gallery;

/// <summary>
/// The screens of one subject in the states that a player meets. To show yours, put a class like this into the folder
/// Pages, with one line a state; it is found by itself.
/// </summary>
public abstract class Page
{
    internal readonly List<Entry> Entries = [];

    /// <summary>A screen or popup, after so many seconds: 1.5 at rest, 0.1 in mid-motion.</summary>
    protected void Show(string name, Func<Node> make, float after = 1.5f) =>
        Play(name, host => { host.App.Root.Add(make()); host.Run(after); });

    /// <summary>Whatever leads to the picture: a game that is started, taps, seconds that pass.</summary>
    protected void Play(string name, Action<HeadlessHost> steps) => Entries.Add(new(name, steps));

    internal sealed record Entry(string Name, Action<HeadlessHost> Steps);
}
