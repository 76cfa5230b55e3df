namespace Zimoweave;

/// <summary>
/// An animated pet: <c>new Pet(RavudadePetType.Dino, PetAge.Baby, 500)</c>. It breathes, blinks, looks at the pointer,
/// and leans towards a hand that strokes it.
/// </summary>
public sealed partial class Pet : Puppet<PetPose>
{
    /// <summary>The pivot that puts the pet's feet on a point.</summary>
    public static readonly Vector2 Feet = V(.5f, 430f / 480);
    internal static readonly Rect DrawingArea = new(-220, -430, 220, 50);

    private readonly PuppetPart shadow, body, torso, head, faceParts;
    private readonly PuppetPart[] legs, arms, eyes, ears, trunk;
    private readonly PuppetPart? crest, tail;
    private PuppetPart? hat;
    private readonly PetFace face;
    private readonly Swing earSwing = new(13, .2f), headSwing = new(11, .22f);
    private readonly Swing tailSwing = new(9, .3f), trunkSwing = new(10, .25f);
    private float lastHop, wagPhase;

    public PetShape Shape { get; }

    /// <param name="ghost">True if the pet has died. It is then a friendly ghost that floats and waves.</param>
    public Pet(RavudadePetType kind, PetAge age, float size, bool ghost = false)
        : base(size, DrawingArea, PetPose.Stand)
    {
        Time = 10 * App.Current.Random.NextSingle();
        var shape = new PetShape(kind, age, ghost);
        var recipe = shape.Recipe;
        Shape = shape;
        shadow = Add(new PuppetPart(0, 0, c => c.Shadow(-6, shape.WaistWidth * 1.25f + 14, .3f)));
        body = Add(new PuppetPart(0, 0));
        if (recipe.Tail != null)
            tail = body.Add(new PuppetPart(shape.TailJoint.X, shape.TailJoint.Y, c =>
            {
                c.Canvas.Scale(recipe.TailSide, 1);
                recipe.Tail(c, shape);
            }));
        legs = ghost ? [] : AddPair(body, shape.LegJoint.X, shape.LegJoint.Y, c => PetBody.DrawLeg(c, shape));
        torso = body.Add(new PuppetPart(0, -shape.LegLength, c => PetBody.DrawTorso(c, shape)));
        arms = AddPair(body, shape.ArmJoint.X, shape.ArmJoint.Y, c => PetBody.DrawArm(c, shape));
        head = body.Add(new PuppetPart(0, shape.NeckY) { Order = 2 });
        ears = recipe.Ear == null ? []
            : AddPair(head, shape.EarJoint.X, shape.EarJoint.Y, c => recipe.Ear(c, shape));
        if (recipe.Crest != null) crest = head.Add(new PuppetPart(0, shape.CrestY, c => recipe.Crest(c, shape)));
        head.Add(new PuppetPart(0, 0, c => PetBody.DrawBareHead(c, shape)));
        if (recipe.Snout != null) head.Add(new PuppetPart(0, 0, c => recipe.Snout(c, shape)));
        faceParts = head.Add(new PuppetPart(0, 0));
        // The eyes aren't mirrored like other pairs, because the light comes from one side.
        eyes = [.. new[] { -1, 1 }.Select(side => faceParts.Add(
            new PuppetPart(side * shape.EyeDistance, shape.EyeY, c => PetBody.DrawEye(c, shape))))];
        face = faceParts.Add(new PetFace(shape));
        trunk = recipe.HasTrunk ? PetTrunk.Build(faceParts, shape, AddChain) : [];
    }

    /// <summary>
    /// The upper end of the head, and (below) the mouth, as y positions above the feet, in the units of the parent.
    /// </summary>
    public float TopY => (Shape.NeckY - Shape.HeadHeight * 1.9f) * Width.Value / DrawingArea.Width;
    public float MouthY => (Shape.NeckY - Shape.HeadHeight * .3f) * Width.Value / DrawingArea.Width;

    /// <summary>Puts something on the pet's head, such as foam or a piece of shell. Null takes it off.</summary>
    public void SetHat(Action<ClayPen>? draw)
    {
        hat?.Remove();
        hat = draw == null ? null : head.Add(new PuppetPart(0, -Shape.HeadHeight * 1.72f, draw));
    }

    protected override void ApplyPose(in PetPose pose, float delta)
    {
        float breath = MathF.Sin(Time * 2.3f), shake = pose.Shake * MathF.Sin(Time * 42);
        // Ears, tail and trunk lag behind when the pet hops.
        float lag = (pose.Hop - lastHop) / MathF.Max(delta, .004f) * .0011f;
        lastHop = pose.Hop;
        var gaze = UpdateGaze(pose.Gaze, delta);

        float hop = pose.Hop + (Shape.IsGhost ? 62 + 13 * MathF.Sin(Time * 1.6f) : 0);
        shadow.Scale = Math.Clamp(1 - hop * .004f, .25f, 1.1f);
        body.Translation = V(shake * 4, -hop);
        body.Rotation = pose.Lean + lean + shake * .02f;
        body.Squash(pose.Stretch + breath * .012f);
        torso.Squash(breath * .014f);
        head.Translation = V(gaze.X * .35f, pose.Nod + breath * 1.8f + gaze.Y * .25f);
        head.Rotation = pose.Tilt + lean * 1.4f + gaze.X * .006f + shake * .05f;
        faceParts.Translation = gaze;

        float earAngle = earSwing.Follow(pose.Ears - lag + shake * .5f, delta);
        float sway = headSwing.Follow(head.Rotation, delta) - head.Rotation;
        for (int i = 0; i < 2; i++)
        {
            int direction = i == 0 ? 1 : -1;  // the direction in which a limb on this side turns to rise
            if (ears.Length > 0)
            {
                ears[i].Rotation = direction * (earAngle + breath * .02f) + sway;
                ears[i].Translation = gaze * -.25f;
            }
            if (legs.Length > 0) legs[i].Rotation = direction * pose.Legs;
            RaiseArm(arms[i], direction, (i == 0 ? pose.LeftArm : pose.RightArm) + breath * .04f);
        }
        if (crest != null)
        {
            crest.Rotation = sway * 1.3f;
            crest.Translation = gaze * -.3f;
        }
        wagPhase += delta * (2 + 8 * pose.Wag);
        if (tail != null)
            tail.Rotation = tailSwing.Follow(lag * .6f - pose.Tail + pose.Wag * .26f * MathF.Sin(wagPhase), delta);
        PetTrunk.ApplyPose(trunk, trunkSwing.Follow(pose.Nose - lag * .8f, delta), Time, sway);
        Blink(pose);
    }

    private void RaiseArm(PuppetPart arm, int direction, float angle)
    {
        float reach = .4f * Math.Clamp(angle - .3f, 0, 1);
        arm.Rotation = direction * angle;
        arm.Scale = 1 + reach;
        arm.Order = angle > 1 ? 3 : 1;  // a raised arm is in front of the head
        arm.Translation = V(-direction * Shape.HeadWidth * .55f * reach, 0);
    }

    private void Blink(in PetPose pose)
    {
        float eyeOpening = pose.Eyes, blinkTime = Time % 3.7f;
        bool blinksTwice = Time % 3 < 1;
        bool isBlinking = blinkTime < .13f || blinksTwice && blinkTime is > .3f and < .4f;
        if (eyeOpening > .5f && isBlinking) eyeOpening = .08f;
        foreach (var eye in eyes)
        {
            eye.Active = eyeOpening >= .15f;
            eye.Stretch(1 + .1f * pose.Worry, MathF.Max(eyeOpening, .15f) * (1 + .1f * pose.Worry));
        }
        face.Show(pose, eyeOpening, Time);
    }
}
