namespace Zimoweave;

/// <summary>Who holds a button sees something over the whole screen: how a place would look, for example.</summary>
public static class ShownWhileHeld
{
    public static void ShowWhileHeld(this ZimoButton button, Func<Node> what)
    {
        Node? shown = null;
        button.OnPointerDownAction = () => shown = App.Current.Root.Add(new Unveiled(what(), button));
        button.OnPointerUpAction = () =>
        {
            shown?.Remove();
            shown = null;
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
