namespace Zimoweave;

/// <summary>
/// Shows something over the whole screen while a button is held down, for example how another place would look. A short
/// tap shows a tip that explains this.
/// </summary>
public static class ShownWhileHeld
{
    private const float Tap = .35f;

    public static void ShowWhileHeld(this ZimoButton button, Func<Node> what)
    {
        Unveiled? shown = null;
        double since = 0;
        button.OnPointerDownAction = () =>
            (shown, since) = (App.Current.Root.Add(new Unveiled(what(), button)), App.Current.RealTime);
        button.OnPointerUpAction = () =>
        {
            shown?.Veil();
            shown = null;
        };
        button.OnTap = () =>
        {
            if (App.Current.RealTime - since < Tap)
                ToolTipBubble.ShowToolTip(Text.Shop("legacy_shop_hint"),
                    button.ToScreen(new(button.ActualSize.X / 2, 0)));
        };
    }

    /// <summary>
    /// The thing that is shown. It grows out of the button, over everything else, and shrinks back into it.
    /// </summary>
    private sealed class Unveiled : Node
    {
        private const float Opening = .3f;
        private readonly Node button;
        private Tween? motion;
        private float part;

        public Unveiled(Node what, Node button)
        {
            this.button = button;
            Width = Length.Fill;
            Height = Length.Fill;
            OverlayOrder = Layers.Tip;
            Touchable = false;
            AppearsWhenPainted = true;
            Opacity = 0;
            Add(what);
        }

        protected override void OnShow() => Start(Unveil());

        private Steps Unveil()
        {
            do yield return null; while (IsPreparing);                    // wait until it has been painted
            Origin = button.Center / ActualSize;
            motion = Tween(Opening, Open, Ease.OutCubic);
        }

        private void Open(float to)
        {
            part = to;
            Scale = .3f + .7f * to;
            Opacity = MathF.Min(1, 2 * to);
        }

        public void Veil()
        {
            motion?.End();
            Start(Close(part));
        }

        private Steps Close(float from)
        {
            if (from > 0) yield return Tween(Opening * from, t => Open(from * (1 - t)), Ease.In);
            Remove();
        }

        protected override void Update(float delta) { if (!button.IsVisible) Remove(); }
    }
}
