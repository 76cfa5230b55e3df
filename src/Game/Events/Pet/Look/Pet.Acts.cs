namespace Zimoweave;

/// <summary>The animations of a pet. Glad, Sad and Sleep can also be its mood, which lasts.</summary>
public enum PetAct { Hatch, Eat, Play, Shower, Glad, Sad, Wave, Sleep }

/// <summary>What a pet says. Each kind of pet has its own voice.</summary>
public enum PetVoice { Greet, Eat, Play, Shower, Hatch }

public sealed partial class Pet
{
    /// <summary>
    /// The poses of each animation, each with the seconds in which the pet moves into it, and those for which it stays.
    /// </summary>
    private static readonly Dictionary<PetAct, Keyframe<PetPose>[]> animations = new()
    {
        [PetAct.Hatch] = [new(PetPose.Crouch, 0, .25f), new(PetPose.Leap, .26f, .12f), new(PetPose.Crouch, .2f, .04f),
            new(PetPose.Dry, .2f, .45f), new(PetPose.Glad, .3f, .8f)],
        [PetAct.Eat] = [new(PetPose.Bite, .3f, .12f), new(PetPose.Munch, .18f, .62f), new(PetPose.Bite, .2f, .08f),
            new(PetPose.Munch, .18f, .75f), new(PetPose.Glad, .25f, .7f)],
        [PetAct.Play] =
            [new(PetPose.Ready, .3f, .15f), new(PetPose.HeadBall, .14f, .05f), new(PetPose.Ready, .25f, .3f),
            new(PetPose.HeadBall, .14f, .05f), new(PetPose.Ready, .25f, .3f), new(PetPose.Leap, .25f, .2f),
            new(PetPose.Glad, .25f, .6f)],
        [PetAct.Shower] = [new(PetPose.Bathe, .35f, .4f), new(PetPose.Scrub, .3f, .3f), new(PetPose.Bathe, .3f, .3f),
            new(PetPose.Scrub, .3f, .3f), new(PetPose.Dry, .25f, .5f), new(PetPose.Glad, .3f, .6f)],
        [PetAct.Glad] = [new(PetPose.Crouch, .14f, .03f), new(PetPose.Leap, .24f, .1f), new(PetPose.Crouch, .16f, .02f),
            new(PetPose.Glad, .22f, 1.2f)],
        [PetAct.Sad] = [new(PetPose.Sad, .6f, 4)],
        [PetAct.Wave] = [new(PetPose.Wave, .35f, 0), new(PetPose.WaveBack, .2f, 0), new(PetPose.Wave, .2f, 0),
            new(PetPose.WaveBack, .2f, 0), new(PetPose.Wave, .2f, .4f)],
        [PetAct.Sleep] = [new(PetPose.Yawn, .5f, .8f), new(PetPose.Sleep, .7f, 3)],
    };

    /// <summary>The poses that a happy pet takes now and then.</summary>
    private static readonly PetPose[] idlePoses =
    [
        PetPose.Stand with { Tilt = .13f, Ears = .2f, Nose = .4f }, PetPose.Glad, PetPose.Yawn,
        PetPose.Stand with { Hop = 22, Ears = .2f, Wag = 1, Smile = 1, LeftArm = .6f, RightArm = .6f },
    ];

    private readonly PickRandomState idlePosePicker = new(idlePoses.Length);
    private bool isActing;

    /// <summary>The pet's mood between two animations: Glad, Sad or Sleep.</summary>
    public PetAct Mood
    {
        get;
        set
        {
            field = value;
            if (IsVisible && !isActing) Play(PlayIdle());
        }
    } = PetAct.Glad;

    /// <summary>True if the pet yawns now and then, because it is late in the evening.</summary>
    public bool IsTired { get; set; }
    /// <summary>True if the pet makes no sound, because it only illustrates an explanation.</summary>
    public bool IsQuiet { get; set; }

    protected override void OnShow()
    {
        isActing = false;
        Play(PlayIdle());
    }

    public void Say(PetVoice voice)
    {
        if (!IsQuiet)
            AudioManager.Instance.PlaySoundWithIndex(AudioType.Ravudade_Pet_Dino + (int)Shape.Kind, (int)voice);
    }

    /// <summary>
    /// Starts an animation at once. Afterwards the pet goes back to its mood by itself, even if nobody waits for the
    /// end.
    /// </summary>
    public Routine Play(PetAct act) => Play(PlayAnimation(act));

    private Steps PlayAnimation(PetAct act)
    {
        isActing = true;
        yield return Start(PlayKeyframes(animations[act]));
        isActing = false;
        Play(PlayIdle());
    }

    private Steps PlayIdle()
    {
        while (true)
        {
            if (Shape.IsGhost) yield return Start(PlayKeyframes(animations[PetAct.Wave]));
            var pose = Mood switch { PetAct.Sad => PetPose.Sad, PetAct.Sleep => PetPose.Sleep, _ => PetPose.Stand };
            TakePose(pose, .5f);
            yield return Wait.LoopPause(4 + 3 * App.Current.Random.NextSingle());
            if (Mood != PetAct.Glad || Shape.IsGhost) continue;
            TakePose(IsTired ? PetPose.Yawn : idlePoses[idlePosePicker.GetRandomState() - 1], .35f);
            yield return Wait.Seconds(1.2f);
        }
    }
}
