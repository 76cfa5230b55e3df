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

    /// <summary>Off the board: a wide window leaves a column beside that, as high as the window.</summary>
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
