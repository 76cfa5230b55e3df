using Care = Zimoweave.RavudadeQuestType;

namespace Zimoweave;

// What is seen of the pet's record: its hearts and wishes, the tasks, the time.
public sealed partial class RavudadePopup
{
    /// <summary>All of it as the record says.</summary>
    private void Refresh()
    {
        plate.Lives = Data.petLives;
        if (!plate.Field.IsWriting) plate.Field.Text = Data.petName;
        ShowGrowth();
        SetupStatusIndicators();
        SetupQuestButtons();
        SetupTimer();
    }

    private void ShowGrowth()
    {
        growth.Parent!.Active = Data.IsGrowing;
        growth.Reached = Data.milestonesPassed + Event.NormalizeScore(Data.totalScore, Data.milestonesPassed);
        foreach (var (i, stop) in stops.Index())
        {
            stop.Show(isReached: i < Data.milestonesPassed, isSecret: i > Data.milestonesPassed);
            SetProgressText(i, isNext: i == Data.milestonesPassed);
        }
    }

    /// <summary>How much care a prize takes; at the next one also how much there was.</summary>
    private void SetProgressText(int milestone, bool isNext) =>
        growth.Say(milestone, (isNext ? $"{Data.totalScore}/" : "") + Event.Milestones[milestone].Key);

    private void SetupStatusIndicators()
    {
        bool Wants(Care care) => Event.IsInProgress && Data is { IsGrowing: true, isHatched: true } && !isNew
            && Pet.Wants(care);
        room.Want(Wants(Care.Feed), Wants(Care.Play), Wants(Care.Clean));
        room.IsMessy &= !Data.poopRemoved;
        room.Pet.Mood = Wants(Care.Feed) || Wants(Care.Play) ? PetAct.Sad : PetAct.Glad;
    }

    /// <summary>After the end only what was earned before can still be given.</summary>
    private void SetupQuestButtons()
    {
        foreach (var task in tasks)
        {
            task.Refresh(Pet.Wants(task.Care));
            task.Active = Data.IsGrowing && (Event.IsInProgress || task.State == PrizeState.Ready);
        }
        var next = Array.Find(tasks, task => task.State == PrizeState.Ready);
        foreach (var task in tasks) task.Calls = task == next;
        Event.UpdateQuestSaveOnPopupEnter();
    }

    private void SetupTimer()
    {
        day?.End();
        status.Parent!.Active = !Data.petDead && !isNew;
        if (Event.DayEnds is { } end)
            day = Until(end, () => Start(CloseAtMidnight()), left => status.Text = Text.LiveOps(
                Pet.isHungry ? "ravudade_timer_to_feed" : "ravudade_timer_to_reset", Event.Named,
                ("TIME", Util.TimeSpanToString(left))), clock: () => Util.DateUtcNow);
        else status.Text = Text.LiveOps(Data.allRewardsClaimed ? "ravudade_pet_grown" : "ravudade_over", Event.Named);
    }

    /// <summary>The day is over. What is going on is seen to its end.</summary>
    private Steps CloseAtMidnight()
    {
        yield return Wait.Until(() => !IsBusy && !IsTalking && IsInFront);
        Close();
    }
}
