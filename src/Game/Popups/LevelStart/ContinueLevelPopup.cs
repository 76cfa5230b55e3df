namespace Zimoweave;

/// <summary>
/// Opens at the start of the game if a level was left unfinished. Asks whether to continue it or to give it up.
/// </summary>
public sealed class ContinueLevelPopup : PopupBase
{
    private readonly Zimo zimo = new(360) { Anchor = Place.Bottom, Offset = new(0, -36), Opacity = 0 };

    private static SnapshotSave Snapshots => SaveSystem.GetData<SnapshotSave>();

    public ContinueLevelPopup() => canBeClosed = false;
    protected override bool IsCostly => true;

    protected override Node Build()
    {
        var stakes = new StakesRow(FindStakes());
        Game.LoadNextLevelModel();
        Game.ApplyTrialCosmetics();  // the popup shows the scenery of that level
        return new PopupCard(Text.Misc("welcome_back"), closes: false)
        {
            Children =
            [
                new SceneryWindow(650, zimo),
                .. When(!stakes.IsEmpty, () => new PopupText(Text.Misc("if_you_give_up_you_lose"))),
                .. When(!stakes.IsEmpty, () => stakes),
                new BigButton(Text.Misc("continue"), Continue) { Name = "continue" },
                new QuietButton(Text.Misc("give_up"), Abandon) { Name = "quit" },
            ],
        };
    }

    /// <summary>
    /// Returns what the player would lose by giving up. If the level was resumed before, it counts as lost, with
    /// everything at stake. Otherwise only the streaks that grow from board to board are lost.
    /// </summary>
    private static Stake[] FindStakes()
    {
        Game.levelStats = Snapshots.RegularSnapshot!.levelStats;  // the features read from it what is at stake
        if (Game.levelStats.continueLevelTries > 0) return Stakes.Instance.GetStakes();
        return Stakes.Instance.GetLines(kind => kind is StakeKind.HoneyStreak or StakeKind.FlowerStreak);
    }

    /// <summary>
    /// When the popup has opened, Zimo appears and says which level is waiting. When a message over the popup has gone,
    /// he only says it again.
    /// </summary>
    protected override void OnArrived() => Start(Greet());

    private Steps Greet()
    {
        if (zimo.Opacity == 0)
        {
            zimo.Play(ZimoAct.EnterLevel);
            yield return zimo.FadeIn();
            if (!IsInFront) yield break;  // the bubble would lie over the message that has just come
        }
        var tip = zimo.ToScreen(new(zimo.ActualSize.X / 2, 0));
        string greeting = MakeGreeting(Snapshots.RegularSnapshot!.levelStats);
        SpeechBubbleManager.Say(new SpeechBubble(tip, greeting, tailPosition: .5f));
    }

    public override void Close(bool shouldDestroy)
    {
        SpeechBubbleManager.Say(default, "");  // removes Zimo's speech bubble
        base.Close(shouldDestroy);
    }

    /// <summary>Returns what Zimo says. Levels of the raffle have no number that the player knows.</summary>
    private static string MakeGreeting(LevelStats stats)
    {
        if (!stats.Mode.AdvancesMap) return Text.LiveOps("champions_raffle_waits");
        return Text.Misc("Continue_Zimo", ("number", stats.levelNumber));
    }

    private void Continue()
    {
        if (Game.ContinueSavedLevel())
            ZimoSceneManager.Instance.transitionType = ZimoSceneManager.TransitionType.continueLevel;
        Close(true);
    }

    private void Abandon()
    {
        Game.GiveUpSavedLevel();
        Close(true);
    }
}
