namespace Zimoweave;

/// <summary>
/// Who holds a button sees something over the whole screen: how a place would look, for example. Who only taps it reads
/// how.
/// </summary>
public static class ShownWhileHeld
{
    private const float Tap = .35f;

    public static void ShowWhileHeld(this ZimoButton button, Func<Node> what)
    {
        Node? shown = null;
        double since = 0;
        button.OnPointerDownAction = () =>
            (shown, since) = (App.Current.Root.Add(new Unveiled(what(), button)), App.Current.RealTime);
        button.OnPointerUpAction = () =>
        {
            shown?.Remove();
            shown = null;
        };
        button.OnTap = () =>
        {
            if (App.Current.RealTime - since < Tap)
                ToolTipBubble.ShowToolTip(Text.Shop("legacy_shop_hint"), button.ToScreen(new(button.Extent.X / 2, 0)));
        };
    }

    /// <summary>Over all else, growing out of what is held.</summary>
    private sealed class Unveiled : Node
    {
        private readonly Node button;

        public Unveiled(Node what, Node button)
        {
            (this.button, Width, Height, Lift, Touchable) = (button, Length.Fill, Length.Fill, Layers.Tip, false);
            (ComesWhole, Opacity) = (true, 0);
            Add(what);
        }

        protected override void OnShow() => Start(Unveil());

        private Steps Unveil()
        {
            do yield return null; while (IsComing);                    // painted first
            Origin = button.Center / Extent;
            yield return Tween(.3f, t => (Scale, Opacity) = (.3f + .7f * t, MathF.Min(1, 2 * t)), Ease.OutCubic);
        }

        protected override void Update(float delta) { if (!button.Shown) Remove(); }
    }
}
