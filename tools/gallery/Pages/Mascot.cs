/*
 * Adds one sheet of named poses and three scenes of acts to the gallery, all laid out by Grid. The
 * poses come from a table written by hand, so a new Pose value shows up only once it is added
 * there, while the acts are read from the ZimoAct enum itself and need no upkeep.
 */
namespace Zimoweave.Gallery;

/// <summary>Zimo in all its poses, and in the middle of what it does beside the board.</summary>
public sealed class Mascot : Page
{
    private static readonly (string Name, Pose Pose)[] poses =
    [
        ("Stand", Pose.Stand), ("Look", Pose.Look), ("Cheer", Pose.Cheer), ("Sorry", Pose.Sorry), ("Point", Pose.Point),
        ("Sleep", Pose.Sleep), ("Wave", Pose.Wave), ("Across", Pose.Across), ("Up", Pose.Up), ("Crouch", Pose.Crouch), ("Ouch", Pose.Ouch),
    ];

    public Mascot()
    {
        Show("zimo poses", () => Grid([.. poses.Select(p => (p.Name, new Zimo(300, p.Pose)))]));
        foreach (float after in new[] { .1f, .3f, .8f })
            Play($"zimo acts {after}", host =>
            {
                // ToArray fixes the set of Zimos: a lazy query would make new ones for the loop
                // below, and those in the grid would never play.
                var all = Enum.GetValues<ZimoAct>().Select(act => (Name: act.ToString(), Zimo: new Zimo(300), Act: act)).ToArray();
                host.App.Root.Add(Grid([.. all.Select(one => (one.Name, one.Zimo))]));
                foreach (var one in all) one.Zimo.Play(one.Act);
                host.Run(after);
            });
    }

    private static Node Grid((string Name, Zimo Zimo)[] all) => new Box
    {
        Width = Length.Fill, Height = Length.Fill, Fill = Palette.Mist,
        Children =
        [
            new Node
            {
                Layout = Layout.Grid(3, 20),
                Children = [.. all.Select(one => new Node { Layout = Layout.Column(), Children = [one.Zimo, new Label(one.Name)] })],
            },
        ],
    };
}
