namespace Zimoweave.Gallery;

/// <summary>Zimo in all its poses, and in the middle of what it does beside the board.</summary>
public sealed class Mascot : Page
{
    private static readonly (string Name, Pose Pose)[] poses =
    [
        ("Stand", Pose.Stand), ("Look", Pose.Look), ("Cheer", Pose.Cheer), ("Sorry", Pose.Sorry), ("Point", Pose.Point),
        ("Sleep", Pose.Sleep), ("Wave", Pose.Wave), ("Across", Pose.Across), ("Up", Pose.Up),
        ("Crouch", Pose.Crouch), ("Ouch", Pose.Ouch),
    ];

    public Mascot()
    {
        Show("zimo poses", () => MakeGrid([.. poses.Select(p => (p.Name, new Zimo(300, p.Pose)))]));
        Play("zimo acts", host =>
        {
            var all = Enum.GetValues<ZimoAct>().Select(act => (Act: act, Zimo: new Zimo(300))).ToArray();
            host.App.Root.Add(MakeGrid([.. all.Select(one => (one.Act.ToString(), one.Zimo))]));
            foreach (var one in all) one.Zimo.Play(one.Act);
            host.Run(.3f);
        });
    }

    private static Node MakeGrid((string Name, Zimo Zimo)[] all) => new Box
    {
        Width = Length.Fill, Height = Length.Fill, Fill = Palette.Mist,
        Children =
        [
            new Node
            {
                Layout = Layout.Grid(3, 20),
                Children = [.. all.Select(one => new Node
                {
                    Layout = Layout.Column(), Children = [one.Zimo, new Label(one.Name)],
                })],
            },
        ],
    };
}
