/*
 * Runs before the main chest popup, for as long as no mode has been picked. Build takes its lower
 * half from MakeChoice while the event is in progress and from MakeEnd afterwards. The buttons of
 * MakeChoice lead to StartWithMode, which stores the mode in the controller, queues the main popup
 * and closes this one.
 */
namespace Zimoweave;

/// <summary>
/// Introduces the treasure chests. The player chooses whether to fill them alone or in a team, unless the configuration
/// has already decided that.
/// </summary>
public sealed class TreasureChestStartPopup : PopupBase
{
    private static TreasureChestController Event => EventsManager.Get<TreasureChestController>();
    /// <summary>
    /// EventData is nullable, so only the content for a running event reads this; MakeEnd does
    /// without it.
    /// </summary>
    private static TreasureChest Config => Event.EventData!;

    /// <summary>
    /// Build looks at IsInProgress just once, so the buttons would stay after the end without this
    /// rebuild.
    /// </summary>
    protected override void OnEnter() => Listen(Event.stateChanged, () => { if (!Event.IsInProgress) Rebuild(); });

    protected override Node Build() => new PopupCard(Text.LiveOps("treasure_chest_title"))
    {
        Width = 960, CardColours = Event.CardColours,
        Children =
        [
            new PictureWindow(560, new ChestBeach { LargestThing = 1 }, MakeChests())
            {
                LeaningOut = ChestBeach.MakeParrot(), LeaningOutOffset = ChestBeach.ParrotOffset,
            },
            .. Event.IsInProgress ? MakeChoice() : MakeEnd(),
        ],
    };

    /// <summary>Returns the content for an event that has ended while the player was looking at this popup.</summary>
    private Node[] MakeEnd() =>
    [
        new PopupText(Text.LiveOps("treasure_chest_time_up")), new TimePill(Event),
        new BigButton(Text.Misc("finish"), Close) { Name = "finish" },
    ];

    private Node[] MakeChoice()
    {
        bool isSolo = Config.ChoiceOption == TreasureChestChoiceOption.ForceSolo;
        // Affects the description only. A forced team starts through the same play button as
        // forced solo, with isSolo false.
        bool isTeam = Config.ChoiceOption == TreasureChestChoiceOption.ForceTeam;
        bool canChoose = Config.ChoiceOption == TreasureChestChoiceOption.PlayerChoose;
        // Picks solo while the content is being built, so wins count even if the player closes the
        // popup without pressing play.
        if (isSolo) Event.ChooseMode(isSolo: true);
        return
        [
            new PopupText(Text.LiveOps(isTeam ? "treasure_chest_force_team_desc" : "treasure_chest_desc")),
            .. When(canChoose, MakeChoiceText),
            new TimePill(Event),
            canChoose ? MakeModeButtons()
                : new BigButton(Text.Misc("play"), () => StartWithMode(isSolo)) { Name = "play" },
        ];
    }

    private static PopupText MakeChoiceText() =>
        new(Text.LiveOps("treasure_chest_choice", ("NUMBER", Config.MaxPlayersInLeaderboard)))
        {
            FontSize = 44, Colour = Palette.Soft,
        };

    /// <summary>
    /// Samples with fixed sizes, independent of the configuration. The 8 cells stand in 4 columns
    /// and 2 rows, because 3 columns would leave a gap; the open chest draws no cells.
    /// </summary>
    private static Node MakeChests() => new()
    {
        Anchor = Place.Bottom, Offset = new(0, -76), Layout = Layout.Row(10),
        Children =
        [
            new ChestView(0, 4, 240) { Mood = ChestMood.Hungry, Anchor = Place.Bottom },
            new ChestView(1, 8, 240) { Mood = ChestMood.Asleep, Anchor = Place.Bottom },
            new ChestView(2, 12, 280) { Mood = ChestMood.Open, Anchor = Place.Bottom },
        ],
    };

    private Node MakeModeButtons() => new()
    {
        Layout = Layout.Row(30),
        Children =
        [
            MakeModeButton("solo", isSolo: true),
            MakeModeButton("team", isSolo: false),
        ],
    };

    private BigButton MakeModeButton(string name, bool isSolo)
    {
        var button = new BigButton(Text.LiveOps("treasure_chest_" + name), () => StartWithMode(isSolo))
        {
            Name = name, Width = 400, Tone = isSolo ? Tone.Blue : Tone.Warm,
            IsCostly = true,  // the choice holds for the whole run
        };
        // Equal totals give no badge.
        if (!isSolo && CountRewards(Config.teamChests) > CountRewards(Config.soloChests))
            button.Add(new Badge(Text.LiveOps("treasure_chest_more_prizes")));
        return button;
    }

    /// <summary>
    /// Adds amounts across different kinds of reward: one of 100 and one of 2 make 102.
    /// </summary>
    private static int CountRewards(List<RankRewards> chests) =>
        chests.Sum(chest => chest.Rewards.Sum(reward => reward.amount));

    private void StartWithMode(bool isSolo)
    {
        // Has to come first, because OpenReason depends on the picked mode and would otherwise
        // still name the start popup.
        Event.ChooseMode(isSolo);
        PopupManager.Instance.ShowPopupLaterImmediately(PopupType.TreasureChest, popupInfo: Event.OpenReason);
        Close();
    }
}
