/*
 * Chooses and runs the pet event's tutorials on top of the popup. NextTutorial picks one from what
 * the player has completed and the state of the pet, and RunTutorial wraps its steps: it blocks
 * closing, adds the PetTutorial layer, records completion and removes the layer. The steps wait on
 * state that other parts of the popup change, such as enteredName, IsBusy and the room's mess, so
 * those must keep changing while a lesson is open.
 */
using static Zimoweave.TutorialType;

namespace Zimoweave;

// Four short tutorials, each of which is shown when it is due.
public sealed partial class RavudadePopup
{
    private string? enteredName;
    /// <summary>
    /// While true, Rename returns before it opens the rename popup, so the hatching lesson alone
    /// judges the name.
    /// </summary>
    private bool asksForName;

    /// <summary>Returns Zimo's place while he talks about the pet. In a wide window he stands close to it.</summary>
    private Vector2 ZimoByPet() => HasTaskColumn ? ZimoByTasks() : new(IsWide ? 230 : 0, 0);
    /// <summary>
    /// Beside the tasks, Zimo stands 430 left of them; otherwise he stands on the footer, as
    /// negative Y is up: a footer 400 high gives 20 - 400 = -380.
    /// </summary>
    private Vector2 ZimoByTasks() => IsWide || HasTaskColumn ? new(taskArea.Bounds.Left - 430, 0)
        : new(0, 20 - footer.ActualSize.Y);

    private static string GetText(string key) => Text.Tutorials($"ravudade_tut_{key}", Event.NameVariable);
    private static bool Knows(TutorialType lesson) => Player.IsTutorialCompleted(lesson);

    /// <summary>
    /// Returns the tutorial that is due now, or null. After the end of the event there is nothing left to learn.
    /// </summary>
    private Steps? NextTutorial()
    {
        if (!Data.IsGrowing || !Event.IsInProgress) return null;
        if (!Knows(RavudadeHatching)) return StartHatchingTutorial();
        // The first match wins: with a ready first task and one heart left, the care lesson runs
        // and the heart lesson waits for a later call.
        if (!Knows(RavudadeQuest) && tasks[0].State == PrizeState.Ready) return StartQuestTutorial();
        if (!Knows(RavudadePoop) && room.IsMessy && Pet.isDirty) return StartPoopTutorial();
        if (!Knows(RavudadeHeart) && Data.petLives == 1) return StartOneHeartTutorial();
        return null;
    }

    private Steps RunTutorial(TutorialType type, Func<PetTutorial, Steps> steps)
    {
        canBeClosed = false;
        var lesson = Add(new PetTutorial());
        yield return Start(steps(lesson));
        // Reached only when the steps have run to their end, so a lesson that is broken off stays
        // due.
        Player.Tutorials.Complete(type);
        yield return Start(lesson.StepAside());
        lesson.Remove();
        canBeClosed = true;
    }

    private Steps StartHatchingTutorial() => RunTutorial(RavudadeHatching, IntroducePet);
    private Steps StartQuestTutorial() => RunTutorial(RavudadeQuest, ExplainCare);
    private Steps StartPoopTutorial() => RunTutorial(RavudadePoop, ExplainTidying);

    private Steps StartOneHeartTutorial()
    {
        // The offer follows once the lesson's layer is gone, and OfferSecondChance skips it if it
        // was already made in this visit.
        yield return Start(RunTutorial(RavudadeHeart, ExplainLastHeart));
        OfferSecondChance();
    }

    private Steps ExplainUntilTap(PetTutorial lesson, string textKey, Func<Vector2> at, params (Node, float)[] about)
    {
        yield return Start(lesson.Explain(GetText(textKey), at, about));
        yield return Start(lesson.WaitForTap());
    }

    private Steps IntroducePet(PetTutorial lesson)
    {
        yield return Start(
            ExplainUntilTap(lesson, "new_pet", ZimoByPet, (room.PetPlace, PetTutorial.CornersInScene(90))));
        yield return Start(lesson.Explain(GetText("name_pet"), ZimoByPet, (namePlate, namePlate.Radius)));
        lesson.PointAt(namePlate.NameField, () => { if (enteredName == null) namePlate.NameField.Focus(); });
        asksForName = true;  // an empty name doesn't count, and neither does the default one
        for (enteredName = null; enteredName is null or "" or RavudadePlayerData.NoName;)
        {
            if (enteredName != null)
            {
                namePlate.NameField.Text = "";
                namePlate.NameField.Focus();
            }
            // Without this reset, the wait below would end at once on the rejected name. Entering
            // "" clears and focuses the field, then waits for another entry.
            enteredName = null;
            yield return Wait.Until(() => enteredName != null);
        }
        asksForName = false;
        // Comes before the next texts, because GetText fills in Event.NameVariable.
        Event.NamePet(enteredName);
        Refresh();
        yield return Start(ExplainUntilTap(lesson, "nurture_pet", ZimoByTasks,
            [(tasks[0].Parent!, 60), .. tasks.Select(task => (task.Badge, 46f))]));
        isNew = false;
        Refresh();
        canBeClosed = true;  // players who leave now will see the whole tutorial again
        yield return Start(ExplainUntilTap(lesson, "pet_hungry", ZimoByTasks, (status.Parent!, 38)));
    }

    private Steps ExplainCare(PetTutorial lesson)
    {
        yield return Start(ExplainUntilTap(lesson, "button_on", ZimoByTasks, (tasks[0], 60)));
        yield return Start(lesson.Explain(GetText("lets_feed"), ZimoByTasks, (tasks[0], 60)));
        // NextTutorial made sure that this task is ready, so CareFor feeds the pet instead of
        // showing a tip.
        lesson.PointAt(tasks[0], () => CareFor(tasks[0]));
        // Care may start only after a sync. Waiting for the start first keeps the later wait for
        // its end from passing immediately.
        yield return Wait.Until(() => IsBusy);
        yield return Start(lesson.StepAside());
        yield return Wait.Until(() => !IsBusy);
        yield return Start(ExplainUntilTap(lesson, "daily_tasks", ZimoByPet, (growth.Parent!, 48)));
        room.Pet.Play(PetAct.Glad);
        canBeClosed = true;
        yield return Start(ExplainUntilTap(lesson, "end", ZimoByPet, (room.PetPlace, PetTutorial.CornersInScene(90))));
    }

    private Steps ExplainLastHeart(PetTutorial lesson)
    {
        yield return Start(
            lesson.Explain(GetText("heart"), ZimoByPet, (room.PetPlace, PetTutorial.CornersInScene(90))));
        // No action is given here, so a tap changes nothing about the pet and only ends the
        // lesson.
        lesson.PointAt(room.PetPlace);
        yield return Start(lesson.WaitForTap());
    }

    private Steps ExplainTidying(PetTutorial lesson)
    {
        yield return Start(
            lesson.Explain(GetText("poop"), ZimoByPet, (room.MessPlace, PetTutorial.CornersInScene(60))));
        lesson.PointAt(room.MessPlace, () => room.Tidy());
        // The lesson ends when the mess is gone, not at a tap.
        yield return Wait.Until(() => !room.IsMessy);
    }
}
