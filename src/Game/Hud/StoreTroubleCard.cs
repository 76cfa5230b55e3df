using Topten.RichTextKit;

namespace Zimoweave;

/// <summary>
/// Tells the player that their progress can't be kept, and what helps. It stays until that has helped, or it is tapped.
/// </summary>
public sealed class StoreTroubleCard : Card
{
    /// <summary>Watches the store from the start of the game on.</summary>
    public sealed class Watch : Owner
    {
        private StoreTroubleCard? card;

        public Watch()
        {
            var store = Preferences.Current;
            bool isMended = store.Trouble == StoreTrouble.None && store.WasDamaged;
            Tell(isMended ? StoreTrouble.Damaged : store.Trouble);                  // since the first frame
            Listen(store.OnTrouble, Tell);
        }

        private void Tell(StoreTrouble trouble)
        {
            if (trouble == StoreTrouble.None && card?.trouble == StoreTrouble.Damaged) return;      // that has to be read
            card?.Remove();
            if (trouble != StoreTrouble.None) card = App.Current.Root.Add(new StoreTroubleCard(trouble));
        }
    }

    private readonly StoreTrouble trouble;

    private StoreTroubleCard(StoreTrouble trouble)
    {
        this.trouble = trouble;
        (Padding, Layout, Lift) = (new(44, 40, 60, 40), Layout.Row(36), Layers.Notice);
        Children =
        [
            new Icon(trouble == StoreTrouble.Damaged ? "wrench" : "floppy-disk", 150),
            new Label(Words(trouble)) { Width = Length.Fill, FontSize = 46, Lines = 0, Align = TextAlignment.Left },
            RoundButton.Close(Remove),
        ];
    }

    /// <summary>Off the board: in a wide window that has numbers up to the upper edge.</summary>
    protected override void OnArranged()
    {
        (Width, Anchor, Offset) = App.Current.IsWide()
            ? (720, Place.BottomLeft, new Vector2(36, -36)) : (960, Place.Top, new Vector2(0, 210));
        base.OnArranged();
    }

    private static string Words(StoreTrouble trouble) => trouble switch
    {
        StoreTrouble.Damaged => Text.Misc("save_damaged"),
        StoreTrouble.DiskFull => Text.Misc("save_disk_full"),
        StoreTrouble.ReadOnly => Text.Misc("save_read_only"),
        StoreTrouble.InUse => Text.Misc("save_in_use"),
        _ => Text.Misc("save_fails"),
    };

    protected override void OnShow() =>
        Tween(.3f, t => (Opacity, Shift) = (Math.Clamp(t, 0, 1), new(0, -120 * (1 - t))), Ease.Settle);
}
