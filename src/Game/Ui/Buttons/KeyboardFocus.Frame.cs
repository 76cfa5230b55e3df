/*
 * Draws the frame around the button that the keys have chosen, as a node laid over it. Update
 * follows FramedButton with place and size, and asks for a repaint when the corner radius or the
 * badges differ from those stored. Paint relies on these two fields alone and on the node's own
 * size.
 */
namespace Zimoweave;

public sealed partial class KeyboardFocus
{
    /// <summary>
    /// The frame around the chosen button. Badges at the button's edge stay uncovered. The inner line is white, so that
    /// the yellow frame can be seen around a yellow button.
    /// </summary>
    private sealed class Frame : Node
    {
        private const float LineWidth = 10, Margin = 2 * LineWidth;
        private readonly KeyboardFocus focus;
        private Rect[] badges = [];
        private float radius;

        public Frame(KeyboardFocus focus)
        {
            this.focus = focus;
            Anchor = Place.TopLeft;
            Touchable = false;
            OverlayOrder = ScreenLayers.Tooltip;
            Opacity = 0;
        }

        protected override void Update(float delta)
        {
            // Comes before FramedButton is read, so that this same update already follows what was
            // restored.
            if (focus.IsLastGone) focus.RestoreFocus();
            var button = focus.FramedButton;
            Opacity = button == null ? 0 : 1;
            if (button == null) return;
            OverlayOrder = FrontScreen.OverlayOrder + ScreenLayers.Tooltip;
            var bounds = button.Bounds;
            // Set before FindBadges runs, because that subtracts Offset.
            Offset = new(bounds.Left - Margin, bounds.Top - Margin);
            Width = bounds.Width + 2 * Margin;
            Height = bounds.Height + 2 * Margin;
            // A button radius of 12 gives 30 + 20 = 50, one of 40 gives 60.
            float newRadius = MathF.Max(30, button.Radius) + Margin;
            var newBadges = FindBadges(button);
            if (newRadius == radius && newBadges.SequenceEqual(badges)) return;
            radius = newRadius;
            badges = newBadges;
            Repaint();
        }

        /// <summary>Returns the areas of the badges that reach over the button's edge, relative to the frame.</summary>
        private Rect[] FindBadges(Button button)
        {
            var bounds = button.Bounds;
            var areas = new List<Rect>();
            foreach (var child in button.Children)
            {
                var area = child.Bounds;
                if (child is not { IgnoresLayout: true, IsVisible: true } || bounds.Contains(area)) continue;
                areas.Add(Rect.Create(area.Left - Offset.X, area.Top - Offset.Y, area.Width, area.Height));
            }
            return [.. areas];
        }

        protected override void Paint(Pen pen)
        {
            // Clipping has to precede the outlines, which then leave out these areas. Half the
            // shorter side rounds a 40 by 40 badge to a circle.
            foreach (var badge in badges)
                pen.Canvas.ClipRoundRect(new(badge, MathF.Min(badge.Width, badge.Height) / 2),
                    SKClipOperation.Difference, true);
            var bounds = new Rect(0, 0, ActualSize.X, ActualSize.Y);
            pen.BoxOutline(bounds, radius, LineWidth, Palette.Sun);
            // The white line lies 10 further in, and its radius shrinks equally, so both curves
            // stay parallel.
            bounds.Inflate(-LineWidth, -LineWidth);
            pen.BoxOutline(bounds, radius - LineWidth, LineWidth, Palette.Paper);
        }
    }
}
