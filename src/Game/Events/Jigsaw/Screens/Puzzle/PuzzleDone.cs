/*
 * Stacks a cheering Zimo, a line of praise and a continue button that runs the caller's callback,
 * and fades them in together when the node is shown.
 */
namespace Zimoweave;

/// <summary>Below the finished picture: Zimo is glad.</summary>
public sealed class PuzzleDone : Node
{
    public PuzzleDone(Action close)
    {
        (Width, Layout) = (Length.Fill, Layout.Column(20));
        var zimo = new Zimo(300);
        zimo.Play(ZimoAct.LevelWin);
        Children =
        [
            zimo, new Words(Text.LiveOps("jigsaw_done")) { Color = Palette.Paper, Outline = new(0xC00B4A50), OutlineWidth = 8 },
            new BigButton(Text.Misc("continue"), close) { Name = "continue" },
        ];
    }

    protected override void OnShow() => this.FadeIn(.4f);
}
