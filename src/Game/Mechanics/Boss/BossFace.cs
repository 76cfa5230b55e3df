/*
 * Draws a simple face from lines and circles, and lets it fall back to the Watching mood after a
 * short reaction. Show sets the mood and restarts its clock, Update advances the clocks and asks
 * for redraws, and Draw works out the picture afresh from the mood, the time, IsFuming and EyesAt.
 * Setting those two public fields asks for no redraw, so a change shows with the next one.
 */
namespace Zimoweave;

public enum Mood { Watching, Angry, Puzzled, Hurt }

/// <summary>Eyes and brows that say what the boss thinks of the player.</summary>
public sealed class BossFace : Node
{
    private const float Back = 1.1f;
    private Mood mood;
    private float since, time;

    /// <summary>It can hardly wait: the brows stay down.</summary>
    public bool IsFuming;
    /// <summary>How far down the eyes lie, from 0 to 1.</summary>
    public float EyesAt = .5f;

    public void Show(Mood next)
    {
        (mood, since) = (next, 0);
        Redraw();
    }

    protected override void Update(float delta)
    {
        int before = (int)(time * 8);
        time += delta;
        since += delta;
        if (mood != Mood.Watching && since > Back) Show(Mood.Watching);
        // Redraws when time enters a new eighth of a second, such as from 0.12 (0) to 0.13 (1),
        // rather than on each frame.
        if (before != (int)(time * 8)) Redraw();
    }

    protected override void Draw(Pen pen)
    {
        float y = Extent.Y * EyesAt, part = Extent.X * .14f, size = Extent.X * .085f;
        // The blink is just longer than the 0.125 s between redraws. A shorter one could fall
        // between two of them.
        bool blinks = time % 4.1f < .13f || mood == Mood.Hurt;
        var gaze = new Vector2(MathF.Sin(time * .9f) * size * .25f, size * .3f);
        foreach (int side in new[] { -1, 1 })
        {
            var at = new Vector2(Extent.X / 2 + side * part, y);
            if (blinks)
            {
                var lid = new Vector2(size * .7f, side * size * .4f);
                pen.Line(at - lid, at + lid, 8, Palette.Ink);
                continue;
            }
            pen.Circle(at, size + 4, Palette.Ink);
            pen.Circle(at, size, SKColors.White);
            pen.Circle(at + gaze, size * .48f, Palette.Ink);
            // A positive slant lowers the inner end of a brow. Puzzled gives .5 on the left and
            // -.5 on the right, so both brows fall to the right.
            float slant = mood switch { Mood.Angry => .75f, Mood.Puzzled => -side * .5f, _ => IsFuming ? .75f : .25f };
            var brow = at - new Vector2(0, size * 1.5f);
            var slope = new Vector2(-side * size, size * slant);
            pen.Line(brow + slope, brow - slope, 11, Palette.Ink);
        }
        float width = Extent.X * (mood == Mood.Angry ? .1f : .06f), mouth = y + size * 2.3f;
        float corner = mouth + (mood == Mood.Puzzled ? 8 : 0), thick = mood == Mood.Angry ? 18 : 9;
        pen.Line(new(Extent.X / 2 - width, mouth), new(Extent.X / 2 + width, corner), thick, Palette.Ink);
    }
}
