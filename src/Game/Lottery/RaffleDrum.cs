using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>A drum of glass at the fair, full of tickets. It turns, and the player's own ticket flies in.</summary>
public sealed class RaffleDrum : Node
{
    public const float Tall = 640;
    private const float Round = 196;
    private static readonly Vector2 hub = V(PictureWindow.Wide / 2, 300);
    private static readonly Color gold = new(0xFFFFC544), wood = new(0xFF7B4FD0);

    private readonly RaffleTicket[] tickets;
    private readonly RaffleTicket own = new(-1, 190) { Anchor = Place.TopLeft, Pivot = Place.Center, Opacity = 0 };
    private readonly Node handle;
    private float time, speed = 1;

    public RaffleDrum()
    {
        (Width, Height, Touchable) = (PictureWindow.Wide, Tall, false);
        tickets = [.. Enumerable.Range(0, 11).Select(i => new RaffleTicket(i, 122)
        {
            Anchor = Place.TopLeft, Pivot = Place.Center, Offset = hub,
        })];
        Children =
        [
            new RaffleTent(), new Glass(isFront: false), .. tickets, own, new Glass(isFront: true),
            handle = new Handle { Anchor = Place.TopLeft, Pivot = new(.5f, .12f), Origin = new(.5f, .12f),
                Offset = hub + V(Round + 52, 0) },
        ];
    }

    protected override void OnShow() => Start(FlyIn());

    /// <summary>It hovers for a moment, so that one sees whose it is.</summary>
    private Steps FlyIn()
    {
        Vector2 from = V(PictureWindow.Wide + 120, 60), rest = hub - V(0, 250);
        yield return Wait.Seconds(.5f);
        own.Opacity = 1;
        yield return own.Tween(.7f,
            t => (own.Offset, own.Turn) = (Vector2.Lerp(from, rest, t), .5f - .62f * t), Ease.Settle);
        yield return Wait.Seconds(.5f);
        AudioManager.Instance.PlaySound(AudioType.GAMEPLAY_ShellOpen);
        yield return own.Tween(.45f, t =>
            (own.Offset, own.Scale, own.Turn) = (Vector2.Lerp(rest, hub, t), 1 - .2f * t, -.12f + 6.4f * t), Ease.In);
        Tween(1.6f, t => speed = 1 + 5 * (1 - t), Ease.Out);
    }

    protected override bool IsCalm => speed == 1;
    protected override void Update(float delta)
    {
        time += delta * speed;
        handle.Turn = time * 1.3f;
        foreach (var (i, ticket) in tickets.Index())
        {
            // They ride up along the glass and tumble down through the middle.
            float part = (time * .16f + i / (float)tickets.Length) % 1, ring = .42f + .22f * (i % 3);
            ticket.Shift = Outlines.Round(part, ring * (Round - 30), .86f * ring * (Round - 30)) + V(0, 26);
            ticket.Turn = part * MathF.Tau * (i % 2 == 0 ? 1 : -1) + i;
        }
    }

    private sealed class Glass(bool isFront) : ClayPicture
    {
        protected override object? PaintKey => isFront;
        protected override void Paint(Clay clay)
        {
            if (!isFront)
            {
                clay.Blur(Oval(hub.X, Tall - 60, 270, 26), 14, Light.Noon.Shade.Fade(.4f));
                clay.Line(V(hub.X - Round - 40, hub.Y), V(hub.X + Round + 52, hub.Y), 26, gold.Deep());
                clay.Flat(Disc(hub, Round), new Color(0xB8E4F0FF));
                return;
            }
            using var ball = Disc(hub, Round);
            clay.Inside(ball, () => clay.Blur(ball.Thick(6).Without(Disc(hub - V(14, 20), Round - 14)), 16,
                new Color(0x904A55C8)));
            using var rim = Disc(hub, Round + 13).Without(Disc(hub, Round - 7));
            clay.Form(rim, gold, 9);
            clay.Line(Bow(hub + V(-140, -62), hub + V(-104, -128), hub + V(-34, -146)), 22, new Color(0xC8FFFFFF));
            clay.Dot(hub + V(8, -150), 11, new Color(0xC8FFFFFF));
            foreach (int side in (int[])[-1, 1])
            {
                float x = hub.X + side * (Round + 26);
                clay.Form(Cut(12, V(x - 19, hub.Y - 16), V(x + 19, hub.Y - 16), V(x + 40, Tall - 66),
                    V(x - 40, Tall - 66)), wood, 12);
                clay.Form(Disc(V(x, hub.Y), 31), gold, 9);
            }
            clay.Form(Slab(hub.X - Round - 92, Tall - 92, 2 * Round + 184, 44, 20), wood.Bright(), 12);
        }
    }

    private sealed class Handle : ClayPicture
    {
        public Handle() => (Width, Height, Touchable) = (50, 150, false);
        protected override void Paint(Clay clay)
        {
            clay.Form(Slab(15, 0, 20, 116, 10), gold, 6);
            clay.Form(Slab(3, 100, 44, 44, 22), Palette.Coral, 9);
        }
    }
}
