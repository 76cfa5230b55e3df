using Topten.RichTextKit;

namespace Zimoweave;

/// <summary>
/// A notice that the player's progress can't be saved, and what to do about it. It stays until saving works again or
/// the player closes it.
/// </summary>
public sealed class StoreTroubleCard : Card
{
    /// <summary>Watches the save file from the start of the game, and shows the notice when there is trouble.</summary>
    public sealed class Watch : Owner
    {
        private StoreTroubleCard? card;

        public Watch()
        {
            var store = Preferences.Current;
            bool isMended = store.Trouble == StoreTrouble.None && store.WasDamaged;
            Tell(isMended ? StoreTrouble.Damaged : store.Trouble);  // trouble from before the first frame
            Listen(store.OnTrouble, Tell);
        }

        private void Tell(StoreTrouble trouble)
        {
            // the player still has to read that the file was damaged
            if (trouble == StoreTrouble.None && card?.trouble == StoreTrouble.Damaged) return;
            card?.Remove();
            if (trouble != StoreTrouble.None) card = App.Current.Root.Add(new StoreTroubleCard(trouble));
        }
    }

    private static readonly Layout upright = Layout.Column(20), lying = Layout.Row(36);
    private readonly StoreTrouble trouble;
    private readonly Label words;

    private StoreTroubleCard(StoreTrouble trouble)
    {
        this.trouble = trouble;
        (Padding, Lift) = ((36, 28), Layers.Notice);
        Children =
        [
            new Icon(trouble == StoreTrouble.Damaged ? "wrench" : "floppy-disk", 150),
            words = new Label(Words(trouble)) { Width = Length.Fill, FontSize = 46, Lines = 0 },
            RoundButton.Close(Remove),
        ];
    }

    /// <summary>
    /// Keeps the notice off the board: a wide window has a free column beside the board, other windows have room at the
    /// top.
    /// </summary>
    protected override void OnArranged()
    {
        var window = App.Current.Extent;
        (Layout, words.Align, Width, Anchor, Offset) = window.IsWide()
            ? (upright, TextAlignment.Center, MathF.Min(560, (window.X - window.Y) / 2), Place.BottomLeft,
                new Vector2(16, -28))
            : (lying, TextAlignment.Left, 960, Place.Top, new Vector2(0, 210));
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
