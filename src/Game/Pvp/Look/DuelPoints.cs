namespace Zimoweave;

/// <summary>Shows points that pop up at a cell, stay long enough to be read, and fly to their player's score.</summary>
internal static class DuelPoints
{
    private const float MinEdgeDistance = 130;

    /// <param name="from">The place on the screen where the points were earned.</param>
    /// <param name="total">The score to show when the points have arrived.</param>
    public static void Fly(DuelTable table, DuelSide side, int points, Vector2 from, int total)
    {
        var mat = table[side];
        var position = table.ToLocal(from);
        position.X = Math.Clamp(position.X, MinEdgeDistance, table.ActualSize.X - MinEdgeDistance);
        var colour = points < 0 ? Tone.Red.Edge : side.Ink();
        var flyer = table.Add(new Label(points < 0 ? $"{points}" : $"+{points}")
        {
            FontSize = 92, Weight = 800, Colour = SKColors.White, OutlineColour = colour, OutlineWidth = 14,
            Anchor = Place.TopLeft, Pivot = Place.Center, Offset = position, Order = 7, Touchable = false,
            Scale = 0,
        });
        table.Sparkle(from, side.Colour());
        flyer.Tween(.28f, t =>
        {
            flyer.Scale = t;
            flyer.Translation = V(0, -56 * t);
        }, Ease.Back(2.6f));
        new ItemLerper3(flyer)
        {
            endPosition = mat.Score, delayAmmount = .55f, transitionTime = .5f, timeCurve = Ease.In,
            xOffsetMultiplier = position.X < table.ActualSize.X / 2 ? 120 : -120,  // away from the window's edge
            endScale = .6f,
            OnLerpEnd = () =>
            {
                flyer.Remove();
                mat.Points = total;
                mat.Score.Pulse(.32f, growth: .28f, swings: points < 0 ? 4 : 1);
                table.Sparkle(mat.Score.Center, side.Colour());
                if (points > 0) AudioManager.Instance.PlaySound(AudioType.Duel_Points);
            },
        }.StartLerping();
    }
}
