namespace Zimoweave;

/// <summary>How valuable a prize is, which decides about the look of its box.</summary>
public enum BoxesRank { Gold = 1, Silver = 2, Bronze = 3, Wood = 4, Paper = 5, Poor = 6 }

/// <summary>A gift box in the colours of a rank. Leaderboards and events show prizes in it.</summary>
public sealed class RewardBoxSkin : Node
{
    /// <param name="Sign">An icon on its front.</param>
    private sealed record Skin(Color Box, Color Lid, Color Stripe, Color Ribbon, string Sign = "");

    private static readonly Dictionary<BoxesRank, Skin> skins = new()
    {
        [BoxesRank.Gold] = new(0xFFFFC94A, 0xFFFFDB74, 0xFFFF6F6B, 0xFFFF6F6B),
        [BoxesRank.Silver] = new(0xFFB9C8E2, 0xFFD3DEF2, 0xFFFF6F6B, 0xFFFF6F6B),
        [BoxesRank.Bronze] = new(0xFFE09A66, 0xFFF0B183, 0xFFFF6F6B, 0xFFFF6F6B),
        [BoxesRank.Wood] = new(0xFFC08A5E, 0xFFD3A075, 0xFF8FC7F5, 0xFF8FC7F5),
        [BoxesRank.Paper] = new(0xFFE9D3AE, 0xFFF5E5C8, 0xFF8FC7F5, 0xFF8FC7F5),
        [BoxesRank.Poor] = new(0xFFE9D3AE, 0xFFF5E5C8, 0xFF8FC7F5, default(Color)),
    };

    /// <summary>The box or its lid, drawn in a space that is 200 units wide.</summary>
    private sealed class BoxPart : Node
    {
        private readonly Action<ClayPen, Skin> draw;
        public Skin Skin { get; set { field = value; Repaint(); } } = skins[BoxesRank.Gold];

        public BoxPart(Action<ClayPen, Skin> draw)
        {
            this.draw = draw;
            Size = Length.Fill;
        }

        protected override object? PaintKey => (draw, Skin);
        protected override void Paint(Pen pen)
        {
            pen.Canvas.Save();
            pen.Canvas.Scale(ActualSize.X / 200);
            draw(new ClayPen(pen, Light.Noon), Skin);
            pen.Canvas.Restore();
        }
    }

    private readonly BoxPart box = new(DrawBox), lid = new(DrawLid);

    public RewardBoxSkin(float size = 160, BoxesRank rank = BoxesRank.Gold)
    {
        Size = size;
        Origin = new(.5f, .9f);
        Children = [box, lid];
        SetupBoxSkin(rank);
    }

    /// <summary>Returns a box in the colours of the season and with its sign, for the reward popup.</summary>
    public static RewardBoxSkin OfSeason(float size)
    {
        var gift = new RewardBoxSkin(size);
        string[]? look = SkinableResourceProvider.AssetFetch<string>("gift")?.Split(' ');
        if (look is not [var boxText, var ribbonText, var sign]) return gift;
        var boxColour = Color.Parse(boxText);
        var lidColour = boxColour.Lighter().Mix(boxColour, .4f);
        var ribbonColour = Color.Parse(ribbonText);
        gift.SetSkin(new(boxColour, lidColour, ribbonColour, ribbonColour, sign));
        return gift;
    }

    public void SetupBoxSkin(BoxesRank rank) => SetSkin(skins.GetValueOrDefault(rank, box.Skin));

    /// <summary>
    /// Makes the box plainer for the first two milestones: the second has no ribbon, and the first has no stripe
    /// either.
    /// </summary>
    public void SetupBoxMilestone(int milestone)
    {
        if (milestone == 1) SetSkin(box.Skin with { Ribbon = default, Stripe = default });
        if (milestone == 2) SetSkin(box.Skin with { Ribbon = default });
    }

    private void SetSkin(Skin skin) => box.Skin = lid.Skin = skin;

    /// <summary>Lets the box tremble, and throws off its lid.</summary>
    public Steps Open()
    {
        yield return Shake(.4f, angle: .11f, swings: 5);
        AudioManager.Instance.PlaySound(AudioType.GAMEPLAY_ShellOpen);
        var confetti = Add(new Particles { Size = Length.Fill });
        confetti.Burst(ActualSize * new Vector2(.5f, .45f), 26, ActualSize.X * 3.4f, ActualSize.X * .07f, 1,
            Palette.Confetti);
        lid.Tween(.45f, t =>
        {
            lid.Translation = ActualSize * new Vector2(.5f * t, -1.5f * t + .7f * t * t);
            lid.Rotation = 1.1f * t;
            lid.Opacity = Math.Min(1, 3 * (1 - t));
        }, Ease.Out);
        yield return Pulse(.25f, growth: .14f);
    }

    private static void DrawBox(ClayPen clay, Skin skin)
    {
        clay.Blur(Oval(100, 186, 86, 12), 8, Light.Noon.Shade.Fade(.3f));
        clay.Shape(RoundRect(24, 92, 152, 92, 16), skin.Box, 14);
        if (skin.Stripe != default) clay.Shape(RoundRect(84, 92, 32, 92, 2), skin.Stripe, 6);
        if (skin.Sign != "")
        {
            clay.Shape(Disc(V(100, 140), 33), Materials.White, 6);
            clay.Icon(skin.Sign, 100, 162, 46, shadow: 0);
        }
        clay.Flat(Oval(100, 95, 70, 9), Light.Noon.Shade.Fade(.5f));  // the dark opening, visible only without the lid
    }

    private static void DrawLid(ClayPen clay, Skin skin)
    {
        clay.Shape(RoundRect(14, 62, 172, 42, 14), skin.Lid, 10);
        if (skin.Stripe != default) clay.Shape(RoundRect(82, 62, 36, 42, 4), skin.Stripe, 6);
        if (skin.Ribbon == default) return;
        clay.Shape(Oval(70, 44, 32, 20).Turned(.4f), skin.Ribbon, 8);
        clay.Shape(Oval(130, 44, 32, 20).Turned(-.4f), skin.Ribbon, 8);
        clay.Shape(Oval(100, 54, 16, 14), skin.Ribbon, 6);
    }
}
