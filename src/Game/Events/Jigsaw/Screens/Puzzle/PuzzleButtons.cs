/*
 * Two buttons of the jigsaw popup that keep no copy of the event's state: Refresh reads the
 * controller anew and sets their look and whether they are enabled. Each constructor calls it
 * once; after that the owner must call it when duplicates or pieces change, since nothing here
 * listens for changes.
 */
namespace Zimoweave;

/// <summary>Shows how many duplicates the player has, and how many buy a new piece. A click exchanges them.</summary>
public sealed class DuplicatesButton : ZimoButton
{
    private readonly Icon icon = new("puzzle-twins", 92);
    private readonly Label count = new() { FontSize = 54, Weight = 800 };

    private static JigsawEventController Jigsaw => EventsManager.Get<JigsawEventController>();
    /// <summary>
    /// With a rate of 5, 5 duplicates are enough and 4 are not.
    /// </summary>
    private static bool HasEnoughDuplicates =>
        !Jigsaw.AllPiecesCollected && Jigsaw.PlayerData.duplicates >= Jigsaw.DuplicatesExchangeRate;

    public DuplicatesButton(Action tap)
    {
        Height = 120;
        Radius = 60;
        Shadow = 16;
        Padding = new(22, 0, 40, 0);
        Layout = Layout.Row(14);
        Children = [icon, count];
        SetOnClickEvent(tap);
        Refresh();
    }

    public void Refresh()
    {
        count.Active = !Jigsaw.AllPiecesCollected;
        // Stays enabled with too few duplicates, because the popup then answers the tap by telling
        // the exchange rate.
        IsEnabled = !Jigsaw.AllPiecesCollected;
        count.Text = $"{Jigsaw.PlayerData.duplicates}/{Jigsaw.DuplicatesExchangeRate}";
        bool isReady = HasEnoughDuplicates;
        Fill = isReady ? Tone.Warm.Face : Palette.Glass;
        icon.Opacity = isReady ? 1 : .5f;
        count.Colour = isReady ? Palette.Paper : Palette.Ink;
        count.OutlineColour = isReady ? Tone.Warm.Rim : Palette.Paper;
        count.OutlineWidth = isReady ? 6 : 0;
    }
}

/// <summary>Opens the barter corner. It works as long as pieces are missing.</summary>
public sealed class BarterButton : RoundButton
{
    private readonly Badge badge = new("!");

    public BarterButton(Action tap) : base("puzzle-stall", tap, 120)
    {
        Name = "barter";
        Add(badge);
        Refresh();
    }

    /// <summary>
    /// The popup also calls this when there is nothing to barter and the button was left out of the
    /// row.
    /// </summary>
    public void Refresh()
    {
        var jigsaw = EventsManager.Get<JigsawEventController>();
        badge.Active = jigsaw.IsBarterUnvisited;
        IsEnabled = !jigsaw.AllPiecesCollected;
    }
}
