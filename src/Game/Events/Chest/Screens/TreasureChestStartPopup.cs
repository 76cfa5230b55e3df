namespace Zimoweave;

/// <summary>
/// Introduces the treasure chests. The player chooses whether to fill them alone or in a team, unless the configuration
/// has already decided that.
/// </summary>
public sealed class TreasureChestStartPopup : PopupBase
{
    private static TreasureChestController Chests => EventsManager.Get<TreasureChestController>();
    private static TreasureChest Config => Chests.EventData!;

    protected override Node Build()
    {
        var option = Config.ChoiceOption;
        if (option == TreasureChestChoiceOption.ForceSolo) Chests.ChooseMode(isSolo: true);
        string says = option == TreasureChestChoiceOption.ForceTeam ? "force_team_desc" : "desc";
        return new PopupCard(Text.LiveOps("treasure_chest_title"))
        {
            Width = 960, CardColours = Chests.CardColours,
            Children =
            [
                new PictureWindow(560, new ChestBeach(), Three())
                    { Out = ChestBeach.Parrot(), OutAtCard = ChestBeach.Perch },
                new PopupText(Text.LiveOps("treasure_chest_" + says)),
                .. When(option == TreasureChestChoiceOption.PlayerChoose, () => new PopupText(
                    Text.LiveOps("treasure_chest_choice", ("NUMBER", Config.MaxPlayersInLeaderboard)))
                    { FontSize = 44, Color = Palette.Soft }),
                new TimePill(Chests),
                option == TreasureChestChoiceOption.PlayerChoose ? Doors() : new BigButton(Text.Misc("play"),
                    () => Go(option == TreasureChestChoiceOption.ForceSolo)) { Name = "play" },
            ],
        };
    }

    private static Node Three() => new()
    {
        Anchor = Place.Bottom, Offset = new(0, -76), Layout = Layout.Row(10),
        Children =
        [
            new ChestView(0, 4, 240) { Mood = ChestMood.Hungry, Anchor = Place.Bottom },
            new ChestView(1, 8, 240) { Mood = ChestMood.Asleep, Anchor = Place.Bottom },
            new ChestView(2, 12, 280) { Mood = ChestMood.Open, Anchor = Place.Bottom },
        ],
    };

    private Node Doors() => new()
    {
        Layout = Layout.Row(30),
        Children =
        [
            Door("solo", isSolo: true),
            Door("team", isSolo: false),
        ],
    };

    private BigButton Door(string name, bool isSolo)
    {
        var door = new BigButton(Text.LiveOps("treasure_chest_" + name), () => Go(isSolo))
        {
            Name = name, Width = 400, Tone = isSolo ? Tone.Blue : Tone.Warm,
            IsCostly = true,                                                       // the choice holds for the whole run
        };
        if (!isSolo && Worth(Config.teamChests) > Worth(Config.soloChests))
            door.Add(new Badge(Text.LiveOps("treasure_chest_more_prizes")));
        return door;
    }

    private static int Worth(List<RankRewards> chests) =>
        chests.Sum(chest => chest.Rewards.Sum(reward => reward.amount));

    private void Go(bool isSolo)
    {
        Chests.ChooseMode(isSolo);
        PopupManager.Instance.ShowPopupLaterImmediately(PopupType.TreasureChest, popupInfo: Chests.OpenReason);
        Close();
    }
}
