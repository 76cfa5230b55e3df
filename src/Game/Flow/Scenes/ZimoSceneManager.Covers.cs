namespace Zimoweave;

/// <summary>Covers the screen for a moment: while a request is running, or with a fade to black.</summary>
public sealed partial class ZimoSceneManager
{
    private LoadingBlocker? blockerObject;

    public bool IsBlockLoaderOn => blockerObject != null;

    /// <summary>Covers the screen while a purchase or a long request runs.</summary>
    /// <param name="giveUp">Called if the player has waited for long and chooses to go on playing.</param>
    /// <param name="darkAfter">If the wait is shorter than this, in seconds, the screen doesn't darken at all.</param>
    public void PopBlockLoader(bool on, Action? giveUp = null, float darkAfter = 0)
    {
        blockerObject?.Hide();
        blockerObject = on ? App.Current.Root.Add(new LoadingBlocker(giveUp, darkAfter)) : null;
        InputBlockerController.BlockInput(on, "purchase_blocker");
    }

    /// <summary>Fades to black, calls the action, and fades back. All times are in seconds.</summary>
    /// <param name="delay">The time from the beginning until the screen fades back.</param>
    public void FadeToBlack(float intro, float delay, float outro, Action inBetweenAction) =>
        Start(FadeToBlackC(intro, delay, outro, inBetweenAction));

    private static Steps FadeToBlackC(float intro, float delay, float outro, Action inBetweenAction)
    {
        var black = App.Current.Root.Add(new Box
        {
            Size = Length.Fill, Fill = SKColors.Black, BlocksTouches = true, OverlayOrder = ScreenLayers.Transition,
        });
        yield return black.FadeIn(intro);
        Log.Guard(inBetweenAction, nameof(FadeToBlack));
        yield return Wait.Seconds(delay - intro);
        yield return black.FadeOut(outro);
        black.Remove();
    }

    /// <summary>The cover with a moving heart, shown until the answer has arrived.</summary>
    private sealed class LoadingBlocker : ScreenCover
    {
        private const float SecondsBeforeGiveUp = 15, SecondsBeforeShown = .5f;

        private readonly Node giveUpArea = new() { Width = Length.Fill, Height = 170 };
        private readonly Action? onGiveUp;
        private readonly float darkAfter;
        /// <summary>
        /// The heart and the text. They appear only after half a second, so that short waits and the store's own window
        /// show nothing.
        /// </summary>
        private readonly Node content;

        public LoadingBlocker(Action? onGiveUp, float darkAfter)
        {
            this.onGiveUp = onGiveUp;
            this.darkAfter = darkAfter;
            OverlayOrder = ScreenLayers.Transition - 1;
            Opacity = 0;
            var label = new Label(Text.Misc("one_moment")) { FontSize = 56, Colour = Palette.Paper };
            Add(content = new Node
            {
                Layout = Layout.Column(40), Opacity = 0, Children = [new HeartOfCells(), label, giveUpArea],
            });
        }

        protected override void OnShow()
        {
            FadeIn(.2f, after: darkAfter);
            content.FadeIn(.2f, after: SecondsBeforeShown);
            if (onGiveUp != null) Start(ShowGiveUpButton());
        }

        /// <summary>
        /// Lets touches through at once, and then fades out. Waits for popups that are closing, so that they disappear
        /// in the dark.
        /// </summary>
        public void Hide()
        {
            Touchable = false;
            content.Active = false;
            if (Opacity == 0) Remove();
            else Start(Fade());
        }

        private Steps Fade()
        {
            yield return Wait.Until(() => !PopupManager.IsAnyLeaving);
            FadeAway();
        }

        private Steps ShowGiveUpButton()
        {
            yield return Wait.Seconds(SecondsBeforeGiveUp);
            if (giveUpArea.Children.Count > 0) yield break;
            giveUpArea.Add(new BigButton(Text.Misc("go_on_playing"), onGiveUp)
            {
                Name = "go on", Tone = Tone.Blue, Width = 640, IsDefault = true,
            }).FadeIn(.3f);
        }
    }

    private sealed class HeartOfCells : AmbientNode
    {
        private const float CellSize = 62, CellGap = 8, CycleSeconds = 1.8f;

        public HeartOfCells() => Size = CellHeart.Side * (CellSize + CellGap) - CellGap;

        protected override void Draw(Pen pen)
        {
            foreach (var (column, row) in CellHeart.Cells)
            {
                float wave = MathF.Sin((Time / CycleSeconds - (row + column) / 16f) * MathF.Tau);
                float side = CellSize * (.86f + .14f * wave);
                var middle = new Vector2(column, row) * (CellSize + CellGap) + new Vector2(CellSize / 2);
                var box = Rect.Create(middle.X - side / 2, middle.Y - side / 2, side, side);
                pen.Box(box, 16, Palette.Coral.Mix(Palette.Paper, .45f - .45f * wave));
            }
        }
    }
}
