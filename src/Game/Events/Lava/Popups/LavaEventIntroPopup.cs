/*
 * Builds one of three cards from the state that the opener passes as the parameter. AfterOnSnow
 * stores that state, Build picks the content by it, and Open closes the popup again if there was
 * no valid state. The start card closes by its button or when the event's state changes, while the
 * others have an ok button. Building the card for a lost run can also end the event.
 */
namespace Zimoweave;

public enum LavaEventIntroState { None = -1, AvailableLater = 0, Start = 1, Fail = 2 }

/// <summary>Tells the player that a run begins, that it was lost, or that the next one comes later.</summary>
public sealed class LavaEventIntroPopup : PopupBase
{
    private LavaEventIntroState popupState;

    private static LavaEventController Lava => EventsManager.Get<LavaEventController>();
    private static LavaEventPlayerData Data => Lava.PlayerData;

    /// <summary>
    /// Anything but a LavaEventIntroState, null included, becomes None, which Open relies on.
    /// </summary>
    protected override void AfterOnSnow(object? param) =>
        popupState = param is LavaEventIntroState state ? state : LavaEventIntroState.None;

    protected override Node Build()
    {
        bool isStart = popupState == LavaEventIntroState.Start;
        canBeClosed = !isStart;
        if (isStart) Listen(Lava.stateChanged, Close);  // the time may run out while the player is reading
        return new PopupCard(LavaEventTheme.GetText("lava_event_title"), closes: !isStart)
        {
            Width = 960, CardColours = CardColours.Lava,
            Children = popupState switch
            {
                LavaEventIntroState.Start => MakeStartContent(),
                LavaEventIntroState.Fail => MakeFailContent(),
                _ => MakePauseContent(),
            },
        };
    }

    private Node[] MakeStartContent() =>
    [
        new PictureWindow(620, new LavaLake(), new LavaTreasurePicture()),
        new LavaTreasure(Lava.WithTokens(Data.TotalRewards)),
        new PopupText(LavaEventTheme.GetText("lava_started_levels", ("X", Data.TotalLevels))),
        new TimePill(Lava),
        new BigButton(Text.Misc("start"), Close) { Name = "start" },
    ];

    /// <summary>
    /// Returns the content for a lost run. If no other run can follow, the event ends for the player at this moment.
    /// </summary>
    private Node[] MakeFailContent()
    {
        var picture = new PictureWindow(620, new LavaLake(), new LavaSwimmerPicture());
        // The check comes before Finish, because only a player without time for another run may be
        // taken out of the event here.
        if (Lava.HasTimeForNextRun)
            return MakeContent(picture, new(LavaEventTheme.GetText("lava_failed_desc_new_soon")));
        Lava.Finish("ended");
        return MakeContent(picture, new(LavaEventTheme.GetText("lava_failed_desc")));
    }

    private Node[] MakePauseContent()
    {
        var picture = new PictureWindow(620, new LavaPausePicture(Data.TotalLevels));
        var text = new PopupText("");
        // The text is made anew each second, so it counts down and changes by itself when the
        // cooldown completes.
        RepeatEverySecond(() => text.Text = GetPauseText());
        return MakeContent(picture, text, [.. When(Lava.IsCooldownComplete, () => new TimePill(Lava))]);
    }

    private static string GetPauseText()
    {
        if (Lava.IsCooldownComplete) return LavaEventTheme.GetText("lava_start_level", ("X", 0));
        var timeLeft = Lava.GetCooldownTimeLeft;
        // TotalHours includes whole days, while Minutes is only the rest: 25 hours and 10 minutes
        // give 25 and 10. Below one hour the hours are left out.
        string hours = timeLeft.TotalHours < 1 ? "" : Util.TimeUnit((int)timeLeft.TotalHours, "hour");
        return $"{LavaEventTheme.GetText("lava_available_timer")} {hours}{Util.TimeUnit(timeLeft.Minutes, "minute")}";
    }

    private Node[] MakeContent(PictureWindow picture, PopupText text, params Node[] extraNodes) =>
    [
        picture, text, .. extraNodes,
        new BigButton(Text.Misc("ok"), Close) { Name = "ok" },
    ];

    public override void Open()
    {
        base.Open();
        // Build has no case of its own for None and would show the pause card, so the popup closes
        // at once.
        if (popupState == LavaEventIntroState.None) Close();
    }
}
