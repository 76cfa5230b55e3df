namespace Zimoweave;

/// <summary>Tells why a timed level was lost: because the time ran out, or because the lives did.</summary>
public sealed record TimedLevelQuitParam(bool timeIsUp);

/// <summary>The popup after a lost timed level. It leads back to the map.</summary>
public sealed class TimedLevelQuitPopup : PopupBase<TimedLevelQuitParam>
{
    public TimedLevelQuitPopup() => canBeClosed = false;

    protected override Node Build() => new PopupCard(Text.Misc("out_of_lives"), closes: false)
    {
        Ribbon = { Tone = Tone.Red },
        Children =
        [
            new SceneryWindow(460,
                new Zimo(340, ZimoPose.Sorry) { Offset = new(-130, 20) },
                new StandingIcon(Param.timeIsUp ? "alarm-clock" : "broken-heart", 260) { Offset = new(170, 30) }),
            new Label(Text.Features(Param.timeIsUp ? "timed_level_lost_on_time" : "timed_level_lost_on_lives"))
            {
                FontSize = 54, MaxLines = 0, Width = 760,
            },
            new BigButton(Text.Misc("to_the_map"), BackButtonClose) { Name = "quit" },
        ],
    };

    public override void BackButtonClose()
    {
        // Analytics gets this reason even if the lives ran out.
        Game.levelStats.failReason = "time_is_up";
        Game.LeaveLostLevel();
        Close(true);
    }
}
