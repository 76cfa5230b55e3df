/*
 * Draws an animated sign for as long as the mood isn't calm. Setting a new Mood restarts the
 * clock, and Update advances it and asks for a redraw. Draw turns the time into the sign's size,
 * which settles within .2 seconds, and into the movement of the dots or the drop.
 */
namespace Zimoweave;

public enum DuelMood { Calm, Thinks, Sweats }

/// <summary>The sign over a player's head: three dots that rise in turn, or a drop of sweat.</summary>
internal sealed class DuelSign : Node
{
    private float time;

    public DuelSign()
    {
        Anchor = Place.TopLeft;
        Size = 0;
        Touchable = false;
    }

    public DuelMood Mood
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            time = 0;
            // Update does nothing while calm, so without this redraw the last sign would stay in
            // view.
            Redraw();
        }
    }

    protected override bool IsAmbient => true;
    protected override void Update(float delta)
    {
        if (Mood == DuelMood.Calm) return;
        time += delta;
        Redraw();
    }

    protected override void Draw(Pen pen)
    {
        if (Mood == DuelMood.Calm) return;
        float scale = Ease.Back(2)(MathF.Min(1, time * 5));
        if (Mood == DuelMood.Thinks) DrawDots(pen, scale);
        else DrawDrop(pen, scale);
    }

    private void DrawDots(Pen pen, float scale)
    {
        pen.Circle(V(92, -236), 8 * scale, SKColors.White);
        pen.Circle(V(106, -254), 12 * scale, SKColors.White);
        pen.Box(Rect.Create(160 - 58 * scale, -288 - 31 * scale, 116 * scale, 62 * scale), 31, SKColors.White);
        for (int i = 0; i < 3; i++)
        {
            // The sine's negative half is cut off, so a dot rests for half of its 1.26 seconds,
            // and it follows its left neighbour by .18 seconds.
            float beat = MathF.Max(0, MathF.Sin(time * 5 - i * .9f));
            pen.Circle(V(130 + i * 30, -288 - 8 * beat), 8.5f * scale, Palette.Faint.Mix(Palette.Ink, beat));
        }
    }

    private void DrawDrop(Pen pen, float scale)
    {
        // Runs from 0 to 1 about every .91 seconds; the water is fully faded at 1, which hides the
        // jump back to the top.
        float fall = time * 1.1f % 1;
        var position = V(84, -246 + 40 * fall);
        var water = new Color(0xFF6CC8F5).Fade(1 - fall * fall);
        pen.Circle(position, 13 * scale, water);
        pen.Circle(position - V(0, 13), 7 * scale, water);
    }
}
