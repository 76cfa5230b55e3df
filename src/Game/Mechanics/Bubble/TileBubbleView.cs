/*
 * Paints the bubble over its cell and moves it in two ways: a wobble that repeats for as long as
 * the view runs, and a swelling when the tile raises Popped. The swelling lasts PopTime, which is
 * also how long TileBubble waits before it sends out the jelly.
 */
namespace Zimoweave;

/// <summary>
/// A clear bubble with jelly in it. The cell beneath is visible, because the player plays it like any other.
/// </summary>
public sealed class TileBubbleView : TileView
{
    private static readonly Color skin = new(0x507FD0FF), rim = new(0xD05BB4F2), light = new(0xF0FFFFFF);

    protected override void OnEnter()
    {
        base.OnEnter();
        Start(Wobble());
        Listen(((TileBubble)Tile).Popped, () => Tween(TileBubble.PopTime, t => Scale = 1 + .3f * t, Ease.Out));
    }

    protected override bool HasAmbientAnimation => true;
    private Steps Wobble()
    {
        while (true)
        {
            // The pause is random, from 2 to just under 8, so that neighbouring bubbles don't
            // wobble in step.
            yield return Wait.LoopPause(2 + App.Current.Random.NextSingle() * 6);
            yield return Tween(.8f, t => Translation = new Vector2(0, -5 * t), Ease.Punch(2));
        }
    }

    protected override object? PaintKey => "";

    protected override void Paint(Pen pen)
    {
        var area = new Rect(2, 2, ActualSize.X - 2, ActualSize.Y - 2);
        float radius = area.Width / 2;
        // The jelly comes first, so that it shows through the translucent skin painted over it.
        pen.Icon("jelly",
            Rect.Create(ActualSize.X * .18f, ActualSize.Y * .18f, ActualSize.X * .64f, ActualSize.Y * .64f));
        pen.Box(area, radius, skin);
        pen.BoxOutline(area, radius, 5, rim);
        pen.Box(Rect.Create(ActualSize.X * .22f, ActualSize.Y * .16f, ActualSize.X * .3f, ActualSize.Y * .13f),
            6, light);
    }

    public override void Leave() => Fly("bubbles", 3);
}
