using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>
/// Packs are torn open over the table, one after another or all at once. Everything in them is the player's already.
/// </summary>
public sealed class JigsawPackOpenerPopup : PopupBase
{
    private List<OpenedPack> packs = [];
    private bool isFirst, wantsAll, tapped;
    private DuplicateCounter twins = null!;
    private readonly Node stage = new() { Width = Length.Fill, Height = Length.Fill, Touchable = false };
    private readonly Label left = new() { FontSize = 54, Weight = 800 };
    private readonly Words says = new("")
    {
        FontSize = 64, Color = Palette.Paper, Outline = new(0xFF281A66), OutlineWidth = 8, Offset = V(0, 400),
        Touchable = false,
    };
    private BigButton all = null!;

    private static JigsawEventController Jigsaw => EventsManager.Get<JigsawEventController>();

    public JigsawPackOpenerPopup()
    {
        popuper.popupIn = popuper.popupOut = PopupDirection.Fade;
        (popuper.faderTransparency, popuper.veil) = (.84f, new(0xFF251A5E));
    }

    protected override void AfterOnSnow(object? param)
    {
        isFirst = Jigsaw.PlayerData.freePack;
        packs = Jigsaw.OpenPacks();
    }

    protected override Node Build()
    {
        int known = packs.Sum(pack => pack.Pieces.Count - pack.New.Count);
        twins = new DuplicateCounter(Jigsaw.PlayerData.duplicates - known);
        all = new BigButton(Text.LiveOps("jigsaw_open_all"), () => wantsAll = true)
        {
            Name = "all", Tone = Tone.Green, Active = packs.Count > 1, Width = 640,
        };
        return new Node
        {
            Width = Length.Fill, Height = Length.Fill,
            Children =
            [
                new TapAnywhere(() => tapped = true) { Name = "tap", Order = 0 },
                new Rays(colour: new(0x18C7B2FF)), new Halo(1100, new(0xFFB59CFF)) { Strength = .5f }, stage, says,
                new PacksLeft(left) { Active = packs.Count > 1, Anchor = Place.Top, Offset = V(0, 110) },
                new Node
                {
                    Anchor = Place.Bottom, Offset = V(0, -90), Layout = Layout.Column(40),
                    Children = [twins, new Node { Width = 640, Height = 168, Children = [all] }],
                },
            ],
        };
    }

    public override void Open()
    {
        base.Open();
        whenIn = Begin;
    }

    private void Begin() => Start(OpenSequence());

    private Steps OpenSequence()
    {
        for (int i = 0; i < packs.Count; i++)
        {
            left.Text = $"{i + 1}/{packs.Count}";
            all.Active = i < packs.Count - 1;
            var pack = new JigsawPack(packs[i].Kind);
            yield return Start(Bring(pack));
            int count = wantsAll ? packs.Count - i : 1;
            if (wantsAll) left.Text = $"{packs.Count}/{packs.Count}";
            yield return Start(OpenBox(pack, packs.GetRange(i, count)));
            i += count - 1;
        }
        Close();
    }

    private Steps Bring(JigsawPack pack)
    {
        stage.Refill(pack);
        yield return pack.Land();
        says.Text = Text.LiveOps(isFirst ? "jigsaw_free_pack" : "jigsaw_open_pack");
        isFirst = tapped = false;
        yield return Wait.Until(() => tapped || wantsAll);
        (says.Text, all.Active) = ("", false);
    }

    /// <summary>Its pieces leap out and are looked at; then each goes where it belongs.</summary>
    private Steps OpenBox(JigsawPack pack, List<OpenedPack> opened)
    {
        var pieces = new DrawnPieces([.. opened.SelectMany(one => one.Pieces.Select(p => (p, one.New.Contains(p))))]);
        using (Own(new Haste()))
        {
            yield return Start(pack.Tear());
            stage.Add(pieces);
            yield return Start(pieces.LeapOut(pack));
            pack.Go();
            yield return Wait.Seconds(.35f);
        }
        tapped = false;
        yield return Wait.Until(() => tapped);
        using var haste = Own(new Haste());
        yield return Start(pieces.FlyAway(twins, stage.ToScreen(stage.Extent * V(.5f, .84f))));
    }

    /// <summary>How many packs there are, and which one this is.</summary>
    private sealed class PacksLeft : Box
    {
        public PacksLeft(Label count)
        {
            this.MakePill(92);
            (Padding, Layout, Children) = (new(18, 0, 36, 0), Layout.Row(10), [new Icon("puzzle-pack", 76), count]);
        }
    }
}
