namespace Zimoweave;

/// <summary>
/// The hamster behind the toy box. It eats the sweets and keeps them in its cheeks. Its parts are painted once and then
/// only turned and moved; only the face is drawn anew in each frame.
/// </summary>
public sealed class Hamster : Puppet<HamsterPose>
{
    /// <summary>The pivot with which the hamster sits exactly on its anchor point.</summary>
    public static readonly Vector2 SeatPivot = V(.5f, .94f);

    private readonly PuppetPart shadow, body, head, snout;
    private readonly PuppetPart[] arms, ears, cheeks;
    private readonly HamsterFace face = new();
    private Vector2 gaze;
    private float shownCheeks, chewStrength;

    public Hamster(float size = 440)
        : base(size, new(-225, -422, 225, 28), HamsterPose.Of(HamsterMood.Calm))
    {
        Touchable = false;
        shadow = Add(new PuppetPart(0, 0, c => c.Shadow(-8, 142, .3f)));
        body = Add(new PuppetPart(0, 0));
        AddPair(body, 66, 0, HamsterBody.DrawFoot);
        body.Add(new PuppetPart(0, 0, HamsterBody.DrawTrunk) { Order = -1 });
        head = body.Add(new PuppetPart(0, -186));
        ears = AddPair(head, 92, -152, HamsterBody.DrawEar);
        head.Add(new PuppetPart(0, 0, HamsterBody.DrawSkull));
        cheeks = AddPair(head, 62, -26, HamsterBody.DrawCheek);
        snout = head.Add(new PuppetPart(0, -22, HamsterBody.DrawSnout));
        head.Add(face);
        arms = AddPair(body, 104, -158, HamsterBody.DrawArm);
    }

    public HamsterMood Mood { get; private set; }
    /// <summary>How full the cheeks are: from 0, empty, to 1, so full that the hamster can hardly carry them.</summary>
    public float Cheeks { get; set; }
    /// <summary>
    /// A point on the screen that the hamster follows with its eyes. Null if there is nothing to look at.
    /// </summary>
    public Vector2? LooksAt { get; set; }
    /// <summary>The point on the screen to which the sweets fly.</summary>
    public Vector2 Mouth => head.ToScreen(V(0, 4));
    /// <summary>The top of the hamster's head, on the screen.</summary>
    public Vector2 HeadTop => head.ToScreen(V(0, -190));

    public void Feel(HamsterMood mood, float seconds = .35f)
    {
        Mood = mood;
        TakePose(HamsterPose.Of(mood), seconds);
    }

    /// <summary>Eats one sweet: the hamster chews, and its cheeks get fuller.</summary>
    public void Eat()
    {
        Cheeks += (1 - Cheeks) * .02f;
        chewStrength = 1;
    }

    protected override void ApplyPose(in HamsterPose pose, float delta)
    {
        chewStrength = MathF.Max(0, chewStrength - delta * 2.4f);
        shownCheeks += (Cheeks - shownCheeks) * MathF.Min(1, delta * 9);
        float breathSpeed = pose.Eyes == 0 ? 1.5f : 2.6f;  // slower in its sleep
        float breath = MathF.Sin(Time * breathSpeed), chew = MathF.Sin(Time * 26) * chewStrength;
        float shiverWidth = pose.Smile > -.8f ? 1.6f : 0;  // a sad hamster cries instead
        float shiver = pose.Worry * shiverWidth * MathF.Sin(Time * 31);
        UpdateGaze(pose.Gaze, delta);
        body.Translation = V(shiver, -pose.Hop);
        body.Rotation = pose.Lean;
        shadow.Scale = 1 - pose.Hop * .003f;
        head.Translation = V(gaze.X * 7, pose.Nod + breath * 2.2f + gaze.Y * 5 + chew * 2);
        head.Rotation = pose.Tilt + gaze.X * .05f + breath * .006f;
        snout.Translation = gaze * 4 + V(0, chew * 3);
        for (int i = 0; i < 2; i++)
        {
            int side = i == 0 ? -1 : 1;
            ears[i].Rotation = -side * (pose.Ears + breath * .025f) + GetEarTwitch(i);
            cheeks[i].Scale = .74f + .98f * shownCheeks + .05f * chew * side + .012f * breath;
            cheeks[i].Translation = V(side * 12 * shownCheeks, 10 * shownCheeks) + gaze * 2;
            arms[i].Rotation = side * (.34f - pose.Arms + breath * .03f);
        }
        face.Show(pose with { Mouth = MathF.Max(0, pose.Mouth - chewStrength * .7f + chew * .2f) }, gaze, Time);
    }

    /// <summary>Returns the rotation of an ear that twitches now and then.</summary>
    private float GetEarTwitch(int ear)
    {
        const float seconds = .32f;
        float time = Time % (4.3f + ear * 2.9f);
        return time < seconds ? .2f * MathF.Sin(time / seconds * MathF.Tau * 2) : 0;
    }

    private void UpdateGaze(float strength, float delta)
    {
        var target = Vector2.Zero;
        if (LooksAt is { } point && IsVisible)
        {
            target = (point - head.ToScreen(V(0, -80))) / 380;
            if (target.Length() > 1) target = Vector2.Normalize(target);
        }
        gaze += (target * strength - gaze) * MathF.Min(1, delta * 10);
    }
}
