using Topten.RichTextKit;

namespace Zimoweave;

/// <summary>
/// A notice that the player's progress can't be saved, and what to do about it. It stays until saving works again or
/// the player closes it.
/// </summary>
public sealed class StorageErrorCard : Card
{
    /// <summary>Watches the save file from the start of the game, and shows the notice when there is trouble.</summary>
    public sealed class Watcher : Owner
    {
        private StorageErrorCard? card;

        public Watcher()
        {
            var preferences = Preferences.Current;
            bool wasRepaired = preferences.Trouble == StorageTrouble.None && preferences.WasDamaged;
            // Shows trouble that occurred before this object existed.
            ShowError(wasRepaired ? StorageTrouble.Damaged : preferences.Trouble);
            Listen(preferences.OnTrouble, ShowError);
        }

        private void ShowError(StorageTrouble trouble)
        {
            // The notice about a damaged file stays until the player has read it.
            if (trouble == StorageTrouble.None && card?.trouble == StorageTrouble.Damaged) return;
            card?.Remove();
            if (trouble != StorageTrouble.None) card = App.Current.Root.Add(new StorageErrorCard(trouble));
        }
    }

    private static readonly Layout columnLayout = Layout.Column(20), rowLayout = Layout.Row(36);
    private readonly StorageTrouble trouble;
    private readonly Label message;

    private StorageErrorCard(StorageTrouble trouble)
    {
        this.trouble = trouble;
        Padding = (36, 28);
        OverlayOrder = ScreenLayers.Notification;
        Children =
        [
            new Icon(trouble == StorageTrouble.Damaged ? "wrench" : "floppy-disk", 150),
            message = new LocalizationComponent(LocalizationTable.Misc, TextKeyFor(trouble))
            {
                Width = Length.Fill, FontSize = 46, MaxLines = 0,
            },
            RoundButton.Close(Remove),
        ];
    }

    /// <summary>
    /// Keeps the notice off the board: a wide window has a free column beside the board, other windows have room at the
    /// top.
    /// </summary>
    protected override void OnArranged()
    {
        var windowSize = App.Current.ScreenSize;
        if (windowSize.IsWide())
        {
            Layout = columnLayout;
            message.Align = TextAlignment.Center;
            Width = MathF.Min(560, (windowSize.X - windowSize.Y) / 2);
            Anchor = Place.BottomLeft;
            Offset = new(16, -28);
        }
        else
        {
            Layout = rowLayout;
            message.Align = TextAlignment.Left;
            Width = 960;
            Anchor = Place.Top;
            Offset = new(0, 210);
        }
        base.OnArranged();
    }

    private static string TextKeyFor(StorageTrouble trouble) => trouble switch
    {
        StorageTrouble.Damaged => "save_damaged",
        StorageTrouble.DiskFull => "save_disk_full",
        StorageTrouble.ReadOnly => "save_read_only",
        StorageTrouble.InUse => "save_in_use",
        _ => "save_fails",
    };

    protected override void OnShow() => Tween(.3f, t =>
    {
        Opacity = Math.Clamp(t, 0, 1);
        Translation = new(0, -120 * (1 - t));
    }, Ease.OutBack);
}
