namespace Zimoweave;

public sealed partial class KeyboardFocus
{
    /// <summary>
    /// The frame around the chosen button. Badges at the button's edge stay uncovered. The inner line is white, so that
    /// the yellow frame can be seen around a yellow button.
    /// </summary>
    private sealed class Frame : Node
    {
        private const float LineWidth = 10, Around = 2 * LineWidth;
        private readonly KeyboardFocus keys;
        private Rect[] badges = [];
        private float radius;

        public Frame(KeyboardFocus keys)
        {
            this.keys = keys;
            Anchor = Place.TopLeft;
            Touchable = false;
            OverlayOrder = Layers.Tooltip;
            Opacity = 0;
        }

        protected override void Update(float delta)
        {
            if (keys.IsLastGone) keys.RestoreFocus();
            var button = keys.FramedButton;
            Opacity = button == null ? 0 : 1;
            if (button == null) return;
            OverlayOrder = FrontScreen.OverlayOrder + Layers.Tooltip;
            var at = button.Bounds;
            Offset = new(at.Left - Around, at.Top - Around);
            Width = at.Width + 2 * Around;
            Height = at.Height + 2 * Around;
            float round = MathF.Max(30, button.Radius) + Around;
            Rect[] edges = [.. from one in button.Children
                where one is { Loose: true, IsVisible: true } && !at.Contains(one.Bounds)
                let its = one.Bounds
                select Rect.Create(its.Left - Offset.X, its.Top - Offset.Y, its.Width, its.Height)];
            if (round == radius && edges.SequenceEqual(badges)) return;
            radius = round;
            badges = edges;
            Repaint();
        }

        protected override void Paint(Pen pen)
        {
            foreach (var badge in badges)
                pen.Canvas.ClipRoundRect(new(badge, MathF.Min(badge.Width, badge.Height) / 2),
                    SKClipOperation.Difference, true);
            var whole = new Rect(0, 0, ActualSize.X, ActualSize.Y);
            pen.Edge(whole, radius, LineWidth, Palette.Sun);
            whole.Inflate(-LineWidth, -LineWidth);
            pen.Edge(whole, radius - LineWidth, LineWidth, Palette.Paper);
        }
    }
}
