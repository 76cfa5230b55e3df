namespace Zimoweave;

/// <summary>
/// Shows something over the whole screen while a button is held down, for example how another place would look. A short
/// tap shows a tip that explains this.
/// </summary>
public static class ShownWhileHeld
{
    private const float MaxTapTime = .35f;

    public static void ShowWhileHeld(this ZimoButton button, Func<Node> makePicture)
    {
        HeldOverlay? overlay = null;
        double pressTime = 0;
        button.OnPointerDownAction = () =>
        {
            overlay = App.Current.Root.Add(new HeldOverlay(makePicture(), button));
            pressTime = App.Current.RealTime;
        };
        button.OnPointerUpAction = () =>
        {
            overlay?.ShrinkBack();
            overlay = null;
        };
        button.OnTap = () =>
        {
            if (App.Current.RealTime - pressTime < MaxTapTime)
                ToolTipBubble.ShowToolTip(Text.Shop("legacy_shop_hint"),
                    button.ToScreen(new(button.ActualSize.X / 2, 0)));
        };
    }

    /// <summary>
    /// The thing that is shown. It grows out of the button, over everything else, and shrinks back into it.
    /// </summary>
    private sealed class HeldOverlay : Node
    {
        private const float OpeningSeconds = .3f;
        private readonly Node button;
        private Tween? motion;
        private float openProgress;

        public HeldOverlay(Node picture, Node button)
        {
            this.button = button;
            Size = Length.Fill;
            OverlayOrder = ScreenLayers.Tooltip;
            Touchable = false;
            AppearsWhenPainted = true;
            Opacity = 0;
            Add(picture);
        }

        protected override void OnShow() => Start(Open());

        private Steps Open()
        {
            do yield return null;
            while (IsPreparing);  // until it has been painted
            Origin = button.Center / ActualSize;
            motion = Tween(OpeningSeconds, SetProgress, Ease.OutCubic);
        }

        private void SetProgress(float progress)
        {
            openProgress = progress;
            Scale = .3f + .7f * progress;
            Opacity = MathF.Min(1, 2 * progress);
        }

        public void ShrinkBack()
        {
            motion?.End();
            Start(Close(openProgress));
        }

        private Steps Close(float startProgress)
        {
            float seconds = OpeningSeconds * startProgress;
            if (startProgress > 0) yield return Tween(seconds, t => SetProgress(startProgress * (1 - t)), Ease.In);
            Remove();
        }

        protected override void Update(float delta) { if (!button.IsVisible) Remove(); }
    }
}
