using Care = Zimoweave.RavudadeQuestType;

namespace Zimoweave;

// What one does with the pet, and what comes of it. All of it is the player's before it is seen.
public sealed partial class RavudadePopup
{
    /// <summary>It has just hatched, and Zimo is still about to tell what it wants.</summary>
    private bool isNew;
    /// <summary>In this visit: what dinner leaves lies there in the next one.</summary>
    private bool isFed;

    /// <summary>First there is only the egg. Then somebody is glad to be there, and soon hungry.</summary>
    private Steps Hatch()
    {
        Pet.Hatch();
        yield return Start(room.Hatch());
        yield return Start(room.Greet());
        isNew = !Knows(TutorialType.RavudadeHatching);
        Refresh();
        foreach (var part in (Node[])[head, foot])
        {
            part.Touchable = true;
            part.FadeIn(.4f);
        }
    }

    private void CareFor(QuestBarElement task)
    {
        if (task.State != PrizeState.Ahead) Claim(() => Begin(HandlePetBehaviour(task.Care)));
        else ToolTipBubble.ShowToolTip(Text.LiveOps(TipFor(Data.Quest(task.Care)!.RequiredType)),
            task.ToScreen(new(task.Extent.X / 2, 0)));
    }

    /// <summary>After the last level one plays for points.</summary>
    private static string TipFor(ConsumableBase goal) => goal is CoinGainQuest
        && ChampionsLotteryController.Instance.isEventActive ? "ravudade_earn_points" : goal.Tooltip;

    private Steps HandlePetBehaviour(Care care)
    {
        int passed = Data.milestonesPassed;
        var prize = Event.CareFor(care);
        isFed |= care == Care.Feed;
        room.Pet.Mood = PetAct.Glad;                            // whatever else it wants, until the heart has flown
        yield return room.Play(care switch { Care.Feed => PetAct.Eat, Care.Play => PetAct.Play, _ => PetAct.Shower });
        SetupStatusIndicators();
        if (Event.ResetPreviousTotalScore()) yield return Start(GiveHeart(passed));
        if (prize != null) yield return Start(GivePrize(passed, prize));
        Refresh();
    }

    /// <summary>A heart flies from the pet to its way, which goes on by a step.</summary>
    private Steps GiveHeart(int passed)
    {
        room.Pet.Play(PetAct.Glad);
        yield return Flights.Instance.Fly(new Icon("growing-heart", 130), room.Pet.Center, stops[passed]);
        SetProgressText(passed, isNext: true);
        AudioManager.Instance.PlaySound(AudioType.HotStreak_ProgressBarFill);
        yield return growth.Run(passed + Event.NormalizeScore(Data.totalScore, passed), .6f);
    }

    /// <summary>The gift on its way opens, and the pet grows.</summary>
    private Steps GivePrize(int passed, List<Reward> prize)
    {
        var rank = (BoxesRank)Math.Min(passed + 1, (int)BoxesRank.Poor);
        yield return PrizeBox.Open(this, stops[passed].Gift, rank, prize, isTitled: false);
        stops[passed].Show(isReached: true, isSecret: false);
        if (!Data.allRewardsClaimed) yield return Start(room.Grow(Data.Age));
        else if (room.Pet.Shape.Age != Data.Age) room.Welcome(new Pet(Event.PetType, Data.Age, PetRoom.PetSize));
    }
}
