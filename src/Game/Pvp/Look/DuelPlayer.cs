namespace Zimoweave;

/// <summary>
/// A player as a small figure: the portrait is the head, and the pullover has the side's colour. So any avatar can sit,
/// think, cheer and leap. The figure is drawn in a space of 300 units, which fits into any size.
/// </summary>
public sealed class DuelPlayer : Puppet<DuelPose>
{
    /// <summary>The pivot that puts the figure's feet on a point.</summary>
    public static readonly Vector2 Feet = V(.5f, .93f);
    private const float FaceSize = 164;

    private readonly PuppetPart shadow, body, head;
    private readonly PuppetPart[] arms;
    private readonly Color colour;
    private readonly DuelSign sign = new() { Order = 4, Offset = V(10, 66) };
    private Icon? passingFace;

    public DuelPlayer(int avatar, DuelSide side, float size, DuelPose? startPose = null, bool isSitting = false)
        : this(avatar, side.Colour(), size, startPose, isSitting) { }

    public DuelPlayer(int avatar, Color colour, float size, DuelPose? startPose = null, bool isSitting = false)
        : base(size, new(-150, -279, 150, 21), startPose ?? (isSitting ? DuelPose.Sit : DuelPose.Stand))
    {
        this.colour = colour;
        Touchable = false;
        Time = 5 * App.Current.Random.NextSingle();
        shadow = Add(new PuppetPart(0, 0, isSitting ? null : c => c.Shadow(-6, 66, .34f)));
        body = Add(new PuppetPart(0, 0));
        if (!isSitting) body.Add(new PuppetPart(0, 0, c => DrawShoes(c, colour)));
        body.Add(new PuppetPart(0, 0, c => DrawPullover(c, colour)));
        head = body.Add(new PuppetPart(0, -104) { Order = 1 });
        Show(avatar);
        arms = AddPair(body, 47, -84, c => DrawSleeve(c, colour));
        body.Add(sign);
    }

    /// <summary>Shows another player's portrait; 0 means that nobody has been found yet.</summary>
    public void Show(int avatar)
    {
        passingFace = null;
        SetPortrait(new Portrait(avatar, colour, FaceSize));
    }

    private Portrait SetPortrait(Portrait portrait)
    {
        portrait.Anchor = Place.TopLeft;
        portrait.Pivot = Place.Center;
        portrait.Offset = V(0, -76);
        head.ReplaceChildren(portrait);
        return portrait;
    }

    /// <summary>
    /// Shows one of the faces that run past during the search for an opponent. Only the icon in the portrait changes.
    /// </summary>
    internal void ShowPassingFace(int avatar)
    {
        string icon = GameConstants.GetAvatarIcon(avatar);
        passingFace ??= SetPortrait(new Portrait(null, colour, FaceSize))
            .Add(new Icon(icon, 102) { Offset = V(0, -5) });
        passingFace.IconName = icon;
    }

    /// <summary>The position on the screen where the stretched arm begins.</summary>
    public Vector2 ShoulderPosition => arms[1].ToScreen(V(8, 38));

    /// <summary>Hides one arm while it is stretched over the table, where DuelHand draws it.</summary>
    public bool IsReaching { set => arms[1].Active = !value; }

    /// <summary>Shows a sign over the head: dots while the player thinks, or a drop of sweat after a mistake.</summary>
    public void ShowMood(DuelMood mood) => sign.Mood = mood;

    /// <summary>True if the figure runs: it leans forward and swings its arms.</summary>
    public bool IsRunning { get; set; }

    /// <summary>How high the figure is above the ground.</summary>
    public float Hop { get; set; }

    protected override void ApplyPose(in DuelPose pose, float delta)
    {
        float breath = MathF.Sin(Time * 2.3f), height = pose.Hop + Hop;
        float swing = IsRunning ? MathF.Sin(Time * 8) : 0;
        body.Translation = V(0, -height);
        body.Rotation = pose.Lean + (IsRunning ? .12f : 0);
        shadow.Scale = Math.Clamp(1 - height * .004f, .2f, 1);
        head.Translation = V(0, pose.Nod + breath * 1.8f);
        head.Rotation = pose.Tilt + MathF.Sin(Time * 1.1f) * .02f;
        for (int i = 0; i < 2; i++)
        {
            int direction = i == 0 ? 1 : -1;
            float angle = (i == 0 ? pose.LeftArm + swing : pose.RightArm - swing) + breath * .03f;
            arms[i].Rotation = direction * angle;
            arms[i].Order = MathF.Abs(angle) > 1.4f ? 3 : 0;  // in front of the head
        }
    }

    private static void DrawPullover(ClayPen c, Color colour)
    {
        var shape = Blob("0,-112 40,-104 60,-62 64,-14 40,2 0,5 -40,2 -64,-14 -60,-62 -40,-104");
        c.Shape(shape, colour, 13, .8f);
        c.DrawInside(shape, () =>  // a knitted row of cells
        {
            for (int i = -4; i <= 4; i++)
                for (int row = 0; row < 2; row++)
                    if ((i + row) % 2 == 0)
                        c.Flat(RoundRect(i * 15 - 7, -50 + row * 15 + i * i * -.5f, 14, 14, 4),
                            SKColors.White.Fade(.75f));
        });
        c.Shape(Oval(0, -105, 33, 13), SKColors.White, 7);  // the collar
    }

    private static void DrawShoes(ClayPen c, Color colour)
    {
        foreach (int side in (int[])[-1, 1]) c.Shape(Oval(side * 27, 4, 27, 15), colour.Darker().Darker(), 7);
    }

    /// <summary>Draws the right sleeve, which hangs down from the shoulder, with its cuff and the hand.</summary>
    private static void DrawSleeve(ClayPen c, Color colour)
    {
        c.Shape(Curve(V(0, 4), V(9, 30), V(12, 50)).Thickened(31, line: true), colour, 8, .7f);
        c.Shape(RoundRect(-6, 47, 36, 14, 7), colour.Lighter(), 4);
        c.Shape(Union([Oval(13, 73, 20, 19), Oval(-3, 69, 9, 8)]), new(0xFFFFF6E8), 8);
    }
}
