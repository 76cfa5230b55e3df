namespace Zimoweave;

// What the player does with the pet, and what that brings. Everything is saved before it is shown.
public sealed partial class RavudadePopup
{
    /// <summary>True if the pet has just hatched, and Zimo still has to explain what it wants.</summary>
    private bool isJustHatched;
    /// <summary>True if the pet was fed during this visit. The mess that it leaves appears at the next visit.</summary>
    private bool wasFed;

    /// <summary>Lets the pet hatch and greet the player. The other parts of the popup only appear after that.</summary>
    private Steps Hatch()
    {
        Pet.Hatch();
        yield return Start(room.Hatch());
        yield return Start(room.Greet());
        isJustHatched = !IsCompleted(TutorialType.RavudadeHatching);
        Refresh();
        foreach (var part in (Node[])[header, footer])
        {
            part.Touchable = true;
            part.FadeIn(.4f);
        }
    }

    /// <summary>Cares for the pet. If the task isn't done yet, tells the player what to do for it.</summary>
    private void CareFor(QuestBarElement task)
    {
        if (task.State != PrizeState.Ahead)
        {
            RunWhenSynced(() => StartAnimation(HandlePetBehaviour(task.Care)));
            return;
        }
        string tip = Text.LiveOps(GetTipKey(Data.Quest(task.Care)!.RequiredType));
        ToolTipBubble.ShowToolTip(tip, task.ToScreen(new(task.ActualSize.X / 2, 0)));
    }

    /// <summary>
    /// Returns the key of the text that tells what to do for a task. After the last level of the game, players earn
    /// points in place of coins.
    /// </summary>
    private static string GetTipKey(ConsumableBase requirement)
    {
        bool earnsPoints = requirement is CoinGainQuest && ChampionsLotteryController.Instance.isEventActive;
        return earnsPoints ? "ravudade_earn_points" : requirement.Tooltip;
    }

    /// <summary>
    /// Gives the pet one kind of care, and shows what that brings: a heart, a prize, or a bigger pet.
    /// </summary>
    private Steps HandlePetBehaviour(Care care)
    {
        int milestone = Data.milestonesPassed;
        var prize = Event.CareFor(care);
        if (care == Care.Feed) wasFed = true;
        room.Pet.Mood = PetAct.Glad;  // looks happy until the heart has arrived, even if it wants something else
        yield return room.Play(care switch { Care.Feed => PetAct.Eat, Care.Play => PetAct.Play, _ => PetAct.Shower });
        SetupStatusIndicators();
        if (Data.IsGrowing)  // that the pet has grown up is told only after its last gift
        {
            SetupQuestButtons();
            SetupTimer();
        }
        if (Event.ResetPreviousTotalScore()) yield return Start(GiveHeart(milestone));
        if (prize != null) yield return Start(GivePrize(milestone, prize));
        Refresh();
    }

    /// <summary>Lets a heart fly from the pet to its progress bar, which moves on by a step.</summary>
    private Steps GiveHeart(int milestone)
    {
        room.Pet.Play(PetAct.Glad);
        yield return WalletFlights.Instance.Fly(new Icon("growing-heart", 130), room.Pet.Center, milestones[milestone]);
        SetProgressText(milestone, isNext: true);
        AudioManager.Instance.PlaySound(AudioType.HotStreak_ProgressBarFill);
        yield return prizeTrack.AnimateTo(milestone + Event.NormalizeScore(Data.totalScore, milestone), .6f);
    }

    /// <summary>Opens the gift on the progress bar, and lets the pet grow.</summary>
    private Steps GivePrize(int milestone, List<Reward> prize)
    {
        var rank = (BoxesRank)Math.Min(milestone + 1, (int)BoxesRank.Poor);
        yield return PrizeBox.Open(this, milestones[milestone].Gift, rank, prize, hasTitle: false);
        milestones[milestone].Show(isReached: true, isSecret: false);
        if (!Data.allRewardsClaimed) yield return Start(room.Grow(Data.Age));
        else if (room.Pet.Shape.Age != Data.Age) room.ReplacePet(new Pet(Event.PetType, Data.Age, PetRoom.PetSize));
    }
}
