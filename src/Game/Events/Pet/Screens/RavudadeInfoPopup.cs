namespace Zimoweave;

/// <summary>The popup that explains the pet event: levels earn care, and care lets the pet grow.</summary>
public sealed class RavudadeInfoPopup() : EventInfoPopup(EventName.Ravudade)
{
    private static RavudadeController Event => EventsManager.Get<RavudadeController>();

    protected override Node[] MakeExplanation() =>
    [
        new PictureWindow(560,
            new PetRoom(new Pet(Event.PetType, Event.PlayerData.Age, PetRoom.PetSize)) { IsDemo = true }),
        new Node { Layout = Layout.Row(26), Children = [.. Enum.GetValues<Care>().Select(MakeCareRow)] },
        new PopupText(Text.LiveOps("ravudade_info_care")),
        new PopupText(Text.LiveOps("ravudade_info_grow")) { Colour = Palette.Soft },
    ];

    /// <summary>Returns a row of pictures: what the player does in levels, and what the pet gets for it.</summary>
    private static Node MakeCareRow(Care care) => new Box
    {
        Width = 250, Height = 150, Radius = 40, Fill = Palette.Mist, Layout = Layout.Row(4),
        Children =
        [
            new Icon(Event.PlayerData.GetGoalIcon(care), 74), new Icon("play-button", 44), new CareIcon(care, 96),
        ],
    };
}
