namespace Zimoweave;

// The time is up: the prize, and the way out.
public abstract partial class BoardPopup
{
    private const float LongestSilence = 5, Result = 1;
    private bool isAsking;

    /// <summary>The player goes on to the prize, or has it.</summary>
    protected bool IsFinishing { get; private set; }

    protected void BeginFinish()
    {
        IsFinishing = true;
        Finish();
    }

    protected virtual void Finish()
    {
        if (isAsking)                           // the player has waited long enough: the prize finds them on the map
        {
            Close();
            return;
        }
        (isAsking, Touchable) = (true, false);
        var waiting = Start(LetGo());
        Ranked.Finish(won =>
        {
            waiting.End();
            (isAsking, Touchable) = (false, true);
            if (Ended || IsClosing) ShowLater(won);
            else if (won != null) OnPaid(won);
            else if (WebServiceController.Instance.NewsWaits) ComeAgain();     // another device may have paid it
            else if (Ranked.Board.IsFinal) Close();
            else Notice.Say(Text.Misc("you_are_offline"), "offline");
        });
    }

    /// <summary>A silent server keeps nobody here: the prize comes whenever it answers.</summary>
    private Steps LetGo()
    {
        yield return Wait.RealSeconds(LongestSilence);
        Touchable = true;
        Notice.Say(Text.Misc("you_are_offline"), "offline");
    }

    private static void ShowLater(List<Reward>? won)
    {
        if (won is { Count: > 0 }) PopupManager.Instance.ShowPopupLater(PopupType.Reward, new RewardParam(won));
    }

    protected bool HasWon => IsOver && Ranked.CanWin
        && Ranked.PrizeAt(Ranked.Board.GetPlayerRank()) is { Count: > 0 };

    /// <summary>Whoever has won something needn't ask for it, and sees first how it ended.</summary>
    protected void FinishIfWon() => Start(FinishWhenSeen());

    private Steps FinishWhenSeen()
    {
        if (!HasWon) yield break;
        yield return Wait.Seconds(Result);
        if (!IsFinishing) BeginFinish();
    }

    /// <summary>The box of the player's place, if it is to be seen.</summary>
    protected virtual RankBox? MyBox => All<RankBox>().FirstOrDefault(box => box.IsMine);

    protected virtual bool IsPrizeTitled => true;

    /// <summary>It flies out and opens.</summary>
    private void OnPaid(List<Reward> won)
    {
        void Done()
        {
            if (!Ended) Start(Leave());
        }

        if (won.Count == 0) Done();
        else if (MyBox is { } box)
            PrizeBox.Open(this, box, box.Dress, won, ShowsOthersFirst ? null : Done, isTitled: IsPrizeTitled);
        else PopupManager.Instance.ShowPopupNow(PopupType.Reward,
            new RewardParam(won) { heading = IsPrizeTitled ? null : "" }, onHideCallback: Done,
            showOverCurrentPopup: true);
    }

    /// <summary>Whoever closes the result before the prize has come gets it all the same.</summary>
    protected override void OnLeave()
    {
        if (IsOver && !IsFinishing) Ranked.Finish(ShowLater);
    }

    /// <summary>Everything is paid and told.</summary>
    protected virtual Steps Leave()
    {
        Close();
        yield break;
    }
}
