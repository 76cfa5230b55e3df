namespace Zimoweave;

public enum LavaEventIntroState { None = -1, AvailableLater = 0, Start = 1, Fail = 2 }

/// <summary>Tells the player that a run begins, that it was lost, or that the next one comes later.</summary>
public sealed class LavaEventIntroPopup : PopupBase
{
    private LavaEventIntroState popupState;

    private static LavaEventController Lava => EventsManager.Get<LavaEventController>();
    private static LavaEventPlayerData Data => Lava.PlayerData;

    protected override void AfterOnSnow(object? param) =>
        popupState = param is LavaEventIntroState state ? state : LavaEventIntroState.None;

    protected override Node Build()
    {
        bool starts = popupState == LavaEventIntroState.Start;
        canBeClosed = !starts;
        if (starts) Listen(Lava.stateChanged, Close);                  // the time ran out while the player was reading
        return new PopupCard(LavaEventTheme.GetText("lava_event_title"), closes: !starts)
        {
            Width = 960, CardColours = CardColours.Lava,
            Children = popupState switch
            {
                LavaEventIntroState.Start => Begin(),
                LavaEventIntroState.Fail => MakeContent(new LavaSwimmerPicture(), FailText()),
                _ when Lava.IsCooldownComplete =>
                    MakeContent(new LavaPausePicture(), LavaEventTheme.GetText("lava_start_level", ("X", 0)),
                    new TimePill(Lava)),
                _ => MakeContent(new LavaPausePicture(),
                    $"{LavaEventTheme.GetText("lava_available_timer")} {FormatPause()}"),
            },
        };
    }

    private static string FormatPause()
    {
        var left = Lava.GetCooldownTimeLeft;
        string hours = left.TotalHours < 1 ? "" : (int)left.TotalHours + Text.Misc("date_format_hour");
        return hours + left.Minutes + Text.Misc("date_format_minute");
    }

    private Node[] Begin() =>
    [
        new PictureWindow(620, new LavaLake(), new LavaTreasurePicture()),
        new LavaTreasure(Lava.WithTokens(Data.TotalRewards)),
        new PopupText(LavaEventTheme.GetText("lava_started_levels", ("X", Data.TotalLevels))),
        new TimePill(Lava),
        new BigButton(Text.Misc("start"), Close) { Name = "start" },
    ];

    private Node[] MakeContent(Node scene, string words, params Node[] more) =>
    [
        new PictureWindow(620, new LavaLake(), scene),
        new PopupText(words), .. more,
        new BigButton(Text.Misc("ok"), Close) { Name = "ok" },
    ];

    /// <summary>
    /// Returns the text for a lost run. If no other run can follow, the event ends for the player at this moment.
    /// </summary>
    private static string FailText()
    {
        if (Lava.HasTimeForNextRun) return LavaEventTheme.GetText("lava_failed_desc_new_soon");
        Lava.Finish("ended");
        return LavaEventTheme.GetText("lava_failed_desc");
    }

    public override void Open()
    {
        base.Open();
        if (popupState == LavaEventIntroState.None) Close();
    }
}
