namespace Zimoweave;

/// <summary>
/// Opens packs over the table, one after another or all at once. Everything in them already belongs to the player.
/// </summary>
public sealed class JigsawPackOpenerPopup : PopupBase
{
    private List<OpenedPack> packs = [];
    /// <summary>True if the first pack is the free one, which Zimo brings.</summary>
    private bool isFirstPack;
    /// <summary>True if the player has tapped the button for all packs, or anywhere since the last step.</summary>
    private bool shouldOpenAll, isTapped;
    private DuplicateCounter duplicates = null!;
    private readonly Node stage = new() { Size = Length.Fill, Touchable = false };
    private readonly PopupText message = new("")
    {
        FontSize = 64, Colour = Palette.Paper, OutlineColour = new(0xFF281A66), OutlineWidth = 8, Offset = V(0, 400),
        Touchable = false,
    };
    private BigButton openAllButton = null!;
    private PackDots dots = null!;
    /// <summary>Zimo with the free pack; null once the first pack is open.</summary>
    private PackGiver? giver;

    private static JigsawEventController Jigsaw => EventsManager.Get<JigsawEventController>();

    public JigsawPackOpenerPopup()
    {
        popuper.popupIn = PopupDirection.Fade;
        popuper.popupOut = PopupDirection.Fade;
        popuper.faderTransparency = .84f;
        popuper.veilColour = new(0xFF251A5E);
    }

    protected override void AfterOnSnow(object? param)
    {
        isFirstPack = Jigsaw.PlayerData.freePack;
        packs = Jigsaw.OpenPacks();
        JigsawCardboardCache.Current.BeginPrinting();  // while the player looks at the closed pack
    }

    protected override Node Build()
    {
        int duplicateCount = packs.Sum(pack => pack.Pieces.Count - pack.NewPieces.Count);
        duplicates = new DuplicateCounter(Jigsaw.PlayerData.duplicates - duplicateCount);
        openAllButton = new BigButton(Text.LiveOps("jigsaw_open_all"), () => shouldOpenAll = true)
        {
            Name = "all", Tone = Tone.Green, Active = packs.Count > 1, Width = 640,
        };
        dots = new PackDots(packs.Count) { Active = packs.Count > 1, Anchor = Place.Top, Offset = V(0, 110) };
        giver = isFirstPack ? new PackGiver() : null;
        duplicates.Opacity = isFirstPack ? 0 : 1;
        return new Node
        {
            Size = Length.Fill,
            Children =
            [
                new TapAnywhere(() => isTapped = true) { Name = "tap", Order = 0 },
                new Rays(colour: new(0x18C7B2FF)), new Halo(1100, new(0xFFB59CFF)) { Strength = .5f }, stage, message,
                dots, .. When(isFirstPack, () => giver!),
                new Node
                {
                    Anchor = Place.Bottom, Offset = V(0, -90), Layout = Layout.Column(40),
                    Children = [duplicates, new Node { Width = 640, Height = 168, Children = [openAllButton] }],
                },
            ],
        };
    }

    protected override void OnArrived() => PlayAnimation(OpenSequence);

    private Steps OpenSequence()
    {
        int next = 0;
        while (next < packs.Count)
        {
            dots.Light(next);
            openAllButton.Active = next < packs.Count - 1;
            var pack = new JigsawPack(packs[next].Kind);
            yield return Start(BringIn(pack));
            int count = shouldOpenAll ? packs.Count - next : 1;
            dots.Light(next, count);
            yield return Start(OpenBox(pack, packs.GetRange(next, count)));
            next += count;
        }
        using (new FastForward(this)) yield return Wait.Seconds(.5f);
        Close();
    }

    private Steps BringIn(JigsawPack pack)
    {
        stage.ReplaceChildren(pack);
        yield return pack.DropIn();
        if (giver == null) message.Text = Text.LiveOps("jigsaw_open_pack");
        isTapped = false;
        yield return Wait.Until(() => isTapped || shouldOpenAll);
        message.Text = "";
        openAllButton.Active = false;
        if (giver == null) yield break;
        giver.FadeOut();
        duplicates.FadeIn();
        giver = null;
    }

    /// <summary>
    /// Opens one or more packs. The pieces leap out, and after a tap they fly to the tray or to the counter of
    /// duplicates.
    /// </summary>
    private Steps OpenBox(JigsawPack pack, List<OpenedPack> openedPacks)
    {
        var drawn = from openedPack in openedPacks
                    from piece in openedPack.Pieces
                    select (piece, openedPack.NewPieces.Contains(piece));
        var pieces = new UnpackedPieces([.. drawn]);
        using (new FastForward(this))
        {
            yield return Start(pack.TearOpen());
            stage.Add(pieces);
            yield return Start(pieces.LeapOut(pack));
            pack.DropAway();
            yield return Wait.Seconds(.35f);
        }
        isTapped = false;
        yield return Wait.Until(() => isTapped);
        using var fast = new FastForward(this);
        yield return Start(pieces.FlyAway(duplicates, stage.ToScreen(stage.ActualSize * V(.5f, .84f))));
    }

    /// <summary>
    /// A row with a dot for each pack, and dashes between them. The dots of the packs that are being opened are lit.
    /// </summary>
    private sealed class PackDots : Node
    {
        private const float DotSize = 84, MaxWidth = 960;
        private static readonly Color dim = new(0x66FFFFFF);
        private readonly int count;
        private int firstLit, litCount;

        public PackDots(int count)
        {
            this.count = count;
            Width = MathF.Min(DotSize * count, MaxWidth);
            Height = DotSize;
            Touchable = false;
        }

        public void Light(int first, int count = 1)
        {
            firstLit = first;
            litCount = count;
            Redraw();
        }

        protected override void Draw(Pen pen)
        {
            float step = ActualSize.X / count, middle = ActualSize.Y / 2;
            for (int i = 0; i < count; i++)
            {
                bool isLit = i >= firstLit && i < firstLit + litCount;
                var position = V((i + .5f) * step, middle);
                if (i > 0) pen.Line(position - V(step * .63f, 0), position - V(step * .37f, 0), step * .08f, dim);
                pen.Circle(position, step * (isLit ? .29f : .23f), isLit ? Palette.Sun : dim);
            }
        }
    }

    /// <summary>Zimo, who gives the player the first pack as a present.</summary>
    private sealed class PackGiver : Node
    {
        private readonly TutorialBubble speech = new(600, lines: 0);

        public PackGiver()
        {
            Offset = V(0, 500);
            Layout = Layout.Row(-6);
            Touchable = false;
            Children = [new Zimo(330, ZimoPose.Wave), speech];
        }

        protected override void OnEnter()
        {
            FadeIn();
            speech.Say(Text.LiveOps("jigsaw_free_pack"));
            AudioManager.Instance.PlaySound(AudioType.GAMEPLAY_ZimoChat);
        }
    }
}
