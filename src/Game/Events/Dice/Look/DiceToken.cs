using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>
/// A player's token on the board: a thick round counter that stands on its edge. The player's own is golden.
/// </summary>
public sealed class DiceToken : Node
{
    public const float Wide = 108, Tall = 124;

    private readonly Part shadow;
    private readonly Node body;

    public DiceToken(int avatar, bool isMe)
    {
        Width = Wide;
        Height = Tall;
        Anchor = Place.TopLeft;
        Pivot = Place.Bottom;
        Origin = Place.Bottom;
        IsMe = isMe;
        Touchable = false;
        shadow = Add(new Part(Wide / 2, Tall - 6, Light.Noon, c => c.Shadow(0, 40, .5f)));
        body = Add(new Node
        {
            Width = Length.Fill, Height = Length.Fill, Origin = Place.Bottom,
            Children = [new Counter(isMe), new Icon(GameConstants.GetAvatarIcon(avatar), 76) { Offset = V(0, -9) }],
        });
    }

    public bool IsMe { get; }

    /// <summary>Lets the token hop to another point in an arc.</summary>
    /// <param name="grows">How much larger the token gets at the top of the arc, as if it leapt towards the
    /// player.</param>
    public Tween Hop(Vector2 to, float high = 86, float seconds = .25f, float delay = 0, float grows = 0)
    {
        var from = Translation;
        return Tween(seconds, t =>
        {
            float up = 4 * t * (1 - t);
            Translation = Vector2.Lerp(from, to, t);
            body.Translation = V(0, -high * up);
            body.Rotation = .16f * MathF.Sin(t * MathF.Tau);
            if (grows > 0) body.Scale = 1 + grows * up;
            shadow.Scale = 1 - .35f * up;
            shadow.Opacity = 1 - .5f * up;
            if (t >= 1) body.Tween(.16f, s => body.Scale = 1 - .1f * s, Ease.Punch(2));
        }, Ease.Linear, delay);
    }

    private sealed class Counter(bool isMe) : ClayPicture
    {
        protected override object? PaintKey => isMe;
        protected override void Paint(ClayPen c)
        {
            Color rim = isMe ? new(0xFFFFBE2E) : new(0xFFF4F0FF), inside = isMe ? new(0xFFFFF3C4) : new(0xFFD9E6FF);
            Color edge = isMe ? new(0xFFD98A28) : new(0xFFA9A6D6);
            c.Shape(RoundRect(22, Tall - 24, Wide - 44, 22, 11), edge, 7);
            c.Shape(Disc(V(Wide / 2 + 5, 56), 51), edge, 8);
            c.Shape(Disc(V(Wide / 2, 53), 51), rim, 8, .9f);
            c.Flat(Disc(V(Wide / 2, 53), 42), inside);
        }
    }
}
