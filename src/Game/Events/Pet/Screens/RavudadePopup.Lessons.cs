using static Zimoweave.TutorialType;

namespace Zimoweave;

// Four short tutorials, each of which is shown when it is due.
public sealed partial class RavudadePopup
{
    private string? written;
    private bool asksForName;

    /// <summary>Returns Zimo's place while he talks about the pet. In a wide window he stands close to it.</summary>
    private Vector2 ByPet() => TasksStand ? ByTasks() : new(IsWide ? 230 : 0, 0);
    private Vector2 ByTasks() => IsWide || TasksStand ? new(wishes.Bounds.Left - 430, 0)
        : new(0, 20 - foot.Extent.Y);

    private static string Says(string key) => Text.Tutorials($"ravudade_tut_{key}", Event.Named);
    private static bool Knows(TutorialType lesson) => Player.IsTutorialCompleted(lesson);

    /// <summary>
    /// Returns the tutorial that is due now, or null. After the end of the event there is nothing left to learn.
    /// </summary>
    private Steps? NextLesson()
    {
        if (!Data.IsGrowing || !Event.IsInProgress) return null;
        if (!Knows(RavudadeHatching)) return StartHatchingTutorial();
        if (!Knows(RavudadeQuest) && tasks[0].State == PrizeState.Ready) return StartQuestTutorial();
        if (!Knows(RavudadePoop) && room.IsMessy && Pet.isDirty) return StartPoopTutorial();
        if (!Knows(RavudadeHeart) && Data.petLives == 1) return StartOneHeartTutorial();
        return null;
    }

    private Steps Teach(TutorialType what, Func<PetLesson, Steps> steps)
    {
        canBeClosed = false;
        var lesson = Add(new PetLesson());
        yield return Start(steps(lesson));
        Player.Tutorials.Complete(what);
        yield return Start(lesson.StepAside());
        lesson.Remove();
        canBeClosed = true;
    }

    private Steps StartHatchingTutorial() => Teach(RavudadeHatching, Introducing);
    private Steps StartQuestTutorial() => Teach(RavudadeQuest, TeachingCare);
    private Steps StartPoopTutorial() => Teach(RavudadePoop, TeachingTidying);

    private Steps StartOneHeartTutorial()
    {
        yield return Start(Teach(RavudadeHeart, TellingOfLastHeart));
        OfferSecondChance();
    }

    private Steps Telling(PetLesson lesson, string what, Func<Vector2> at, params (Node, float)[] about)
    {
        yield return Start(lesson.Tell(Says(what), at, about));
        yield return Start(lesson.AwaitTap());
    }

    private Steps Introducing(PetLesson lesson)
    {
        yield return Start(Telling(lesson, "new_pet", ByPet, (room.PetPlace, PetLesson.InScene(90))));
        yield return Start(lesson.Tell(Says("name_pet"), ByPet, (plate, plate.Radius)));
        lesson.PointAt(plate.Field, () => { if (written == null) plate.Field.Focus(); });
        asksForName = true;  // an empty name doesn't count, and neither does the default one
        for (written = null; written is null or "" or RavudadePlayerData.NoName;)
        {
            if (written != null)
            {
                plate.Field.Text = "";
                plate.Field.Focus();
            }
            written = null;
            yield return Wait.Until(() => written != null);
        }
        asksForName = false;
        Event.NamePet(written);
        Refresh();
        yield return Start(Telling(lesson, "nurture_pet", ByTasks,
            [(tasks[0].Parent!, 60), .. tasks.Select(task => (task.Badge, 46f))]));
        isNew = false;
        Refresh();
        canBeClosed = true;  // players who leave now will see the whole tutorial again
        yield return Start(Telling(lesson, "pet_hungry", ByTasks, (status.Parent!, 38)));
    }

    private Steps TeachingCare(PetLesson lesson)
    {
        yield return Start(Telling(lesson, "button_on", ByTasks, (tasks[0], 60)));
        yield return Start(lesson.Tell(Says("lets_feed"), ByTasks, (tasks[0], 60)));
        lesson.PointAt(tasks[0], () => CareFor(tasks[0]));
        yield return Wait.Until(() => IsBusy);
        yield return Start(lesson.StepAside());
        yield return Wait.Until(() => !IsBusy);
        yield return Start(Telling(lesson, "daily_tasks", ByPet, (growth.Parent!, 48)));
        room.Pet.Play(PetAct.Glad);
        canBeClosed = true;
        yield return Start(Telling(lesson, "end", ByPet, (room.PetPlace, PetLesson.InScene(90))));
    }

    private Steps TellingOfLastHeart(PetLesson lesson)
    {
        yield return Start(lesson.Tell(Says("heart"), ByPet, (room.PetPlace, PetLesson.InScene(90))));
        lesson.PointAt(room.PetPlace);
        yield return Start(lesson.AwaitTap());
    }

    private Steps TeachingTidying(PetLesson lesson)
    {
        yield return Start(lesson.Tell(Says("poop"), ByPet, (room.MessPlace, PetLesson.InScene(60))));
        lesson.PointAt(room.MessPlace, () => room.Tidy());
        yield return Wait.Until(() => !room.IsMessy);
    }
}
