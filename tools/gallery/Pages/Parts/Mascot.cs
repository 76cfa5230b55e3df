/*
 * Shows the poses on one sheet and the acts, .3 seconds after their start, in a second scene, both
 * through MakeGrid, which pairs each Zimo with its name. The poses are listed by hand and have to
 * be kept in step with ZimoPose, while the acts are read from their enum.
 */
namespace Zimoweave.Gallery;

/// <summary>Zimo in all its poses, and in the middle of what it does beside the board.</summary>
public sealed class Mascot : Page
{
    private static readonly (string Name, ZimoPose Pose)[] poses =
    [
        ("Stand", ZimoPose.Stand), ("Look", ZimoPose.Look), ("Cheer", ZimoPose.Cheer), ("Sorry", ZimoPose.Sorry),
        ("Point", ZimoPose.Point), ("Sleep", ZimoPose.Sleep), ("Wave", ZimoPose.Wave), ("Across", ZimoPose.Across),
        ("Up", ZimoPose.Up), ("Crouch", ZimoPose.Crouch), ("Ouch", ZimoPose.Ouch),
    ];

    public Mascot()
    {
        Show("zimo poses", () => MakeGrid([.. poses.Select(p => (p.Name, new Zimo(300, p.Pose)))]));
        Play("zimo acts", host =>
        {
            // An array, since the pairs are gone through twice: a lazy query would make a second
            // set of Zimos, and those on screen would stay still.
            var acts = Enum.GetValues<ZimoAct>().Select(act => (Act: act, Zimo: new Zimo(300))).ToArray();
            host.App.Root.Add(MakeGrid([.. acts.Select(pair => (pair.Act.ToString(), pair.Zimo))]));
            foreach (var pair in acts) pair.Zimo.Play(pair.Act);
            host.Run(.3f);
        });
    }

    private static Node MakeGrid((string Name, Zimo Zimo)[] entries) => new Box
    {
        Size = Length.Fill, Fill = Palette.Mist,
        Children =
        [
            new Node
            {
                Layout = Layout.Grid(3, 20),
                Children = [.. entries.Select(entry => new Node
                {
                    Layout = Layout.Column(), Children = [entry.Zimo, new Label(entry.Name)],
                })],
            },
        ],
    };
}
