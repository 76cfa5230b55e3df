namespace Zimoweave;

/// <summary>Stands below the finished picture: Zimo is glad, and a button closes the popup.</summary>
public sealed class FinishedJigsawPanel : Node
{
    /// <param name="isRow">True if the text stands beside Zimo, which leaves the picture more height.</param>
    public FinishedJigsawPanel(Action close, bool isRow)
    {
        Width = Length.Fill;
        Layout = isRow ? Layout.Row(40) : Layout.Column(20);
        var zimo = new Zimo(300);
        zimo.Play(ZimoAct.LevelWin);
        Node[] message =
        [
            new PopupText(Text.LiveOps("jigsaw_done"))
            {
                Colour = Palette.Paper, OutlineColour = new(0xC00B4A50), OutlineWidth = 8,
            },
            new BigButton(Text.Misc("continue"), close) { Name = "continue" },
        ];
        Children = isRow ? [zimo, new Node { Width = 800, Layout = Layout.Column(20), Children = message }]
            : [zimo, .. message];
    }

    protected override void OnShow() => FadeIn(.4f);
}
