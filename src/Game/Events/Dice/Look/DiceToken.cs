namespace Zimoweave;

/// <summary>
/// A player's token on the board: a thick round disc that stands on its edge. The player's own is golden.
/// </summary>
public sealed class DiceToken : Node
{
    public const float FullWidth = 108, FullHeight = 124;

    private readonly PicturePart shadow;
    private readonly Node body;

    public DiceToken(int avatar, bool isMe)
    {
        Width = FullWidth;
        Height = FullHeight;
        Anchor = Place.TopLeft;
        Pivot = Place.Bottom;
        Origin = Place.Bottom;
        IsMe = isMe;
        Touchable = false;
        shadow = Add(new PicturePart(FullWidth / 2, FullHeight - 6, Light.Noon, c => c.Shadow(0, 40, .5f)));
        body = Add(new Node
        {
            Size = Length.Fill, Origin = Place.Bottom,
            Children = [new TokenDisc(isMe), new Icon(GameConstants.GetAvatarIcon(avatar), 76) { Offset = V(0, -9) }],
        });
    }

    public bool IsMe { get; }

    /// <summary>Lets the token hop to another point in an arc.</summary>
    /// <param name="growth">How much larger the token gets at the top of the arc, as if it leapt towards the
    /// player.</param>
    public Tween Hop(Vector2 to, float height = 86, float seconds = .25f, float delay = 0, float growth = 0)
    {
        var from = Translation;
        return Tween(seconds, t =>
        {
            float lift = 4 * t * (1 - t);
            Translation = Vector2.Lerp(from, to, t);
            body.Translation = V(0, -height * lift);
            body.Rotation = .16f * MathF.Sin(t * MathF.Tau);
            if (growth > 0) body.Scale = 1 + growth * lift;
            shadow.Scale = 1 - .35f * lift;
            shadow.Opacity = 1 - .5f * lift;
            if (t >= 1) body.Pulse(.16f, growth: -.1f, swings: 2);
        }, Ease.Linear, delay);
    }

    private sealed class TokenDisc(bool isMe) : ClayPicture
    {
        protected override object? PaintKey => isMe;
        protected override void Paint(ClayPen c)
        {
            Color rim = isMe ? new(0xFFFFBE2E) : new(0xFFF4F0FF), inside = isMe ? new(0xFFFFF3C4) : new(0xFFD9E6FF);
            Color edge = isMe ? new(0xFFD98A28) : new(0xFFA9A6D6);
            c.Shape(RoundRect(22, FullHeight - 24, FullWidth - 44, 22, 11), edge, 7);
            c.Shape(Disc(V(FullWidth / 2 + 5, 56), 51), edge, 8);
            c.Shape(Disc(V(FullWidth / 2, 53), 51), rim, 8, .9f);
            c.Flat(Disc(V(FullWidth / 2, 53), 42), inside);
        }
    }
}
