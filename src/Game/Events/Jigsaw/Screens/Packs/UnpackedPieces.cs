namespace Zimoweave;

/// <summary>
/// Shows the pieces that came out of packs, side by side. New pieces have a badge, and golden ones shine.
/// </summary>
public sealed class UnpackedPieces : Node
{
    private const float CellsPerPiece = 1.6f, MaxHeight = 1080;
    /// <summary>The greatest size of a cell, which depends on the width of the window.</summary>
    internal static float MaxCellSize => Math.Clamp(.122f * App.Current.ScreenSize.X, 175, 250);

    private readonly (Node Node, bool IsNew)[] slots;

    public UnpackedPieces((int Index, bool IsNew)[] drawn)
    {
        var cardboard = JigsawCardboardCache.Current;
        float screenWidth = App.Current.ScreenSize.X, maxWidth = Math.Clamp(.7f * screenWidth, 990, 2200);
        // A few pieces lie in one row. More of them fill a rectangle with the proportions of the free space.
        int maxInOneRow = Math.Clamp((int)(screenWidth / 480), 3, 5);
        int columns = drawn.Length <= maxInOneRow ? drawn.Length
            : (int)MathF.Ceiling(MathF.Sqrt(drawn.Length * maxWidth / MaxHeight));
        int rows = (drawn.Length + columns - 1) / Math.Max(1, columns);
        float cellSize = MathF.Min(MaxCellSize, MathF.Min(maxWidth / columns, MaxHeight / rows) / CellsPerPiece);
        float slotSize = cellSize * CellsPerPiece;
        Offset = V(0, -120);
        Layout = Layout.Column();
        Touchable = false;
        slots = [.. drawn.Select(piece => (MakeSlot(piece.Index, piece.IsNew), piece.IsNew))];
        foreach (var row in slots.Chunk(Math.Max(1, columns)))
            Add(new Node { Layout = Layout.Row(), Children = [.. row.Select(slot => slot.Node)] });

        Node MakeSlot(int piece, bool isNew) => new()
        {
            Size = slotSize, Opacity = 0,
            Children =
            [
                .. When(cardboard.GoldenPieces.Contains(piece), () => new Halo(slotSize * 1.5f)),
                new JigsawPiece(cardboard, piece, cellSize) { Touchable = false },
                .. When(isNew, () => new Badge(Text.Misc("new"))
                {
                    Offset = V(-slotSize * .2f, slotSize * .17f), Scale = MathF.Min(1, slotSize / 230),
                }),
            ],
        };
    }

    /// <summary>Makes everything smaller if the window has become narrower since the pieces were laid out.</summary>
    protected override void OnArranged() => Scale = MathF.Min(1, App.Current.ScreenSize.X / ActualSize.X);

    /// <summary>Lets the pieces leap out of the pack to their places.</summary>
    public Steps LeapOut(Node pack)
    {
        yield return Wait.Layout;
        float pause = MathF.Min(.12f, 1.4f / Math.Max(1, slots.Length));
        foreach (var (slot, _) in slots)
        {
            var start = slot.ToLocal(pack.Center) - slot.ActualSize / 2;
            slot.Tween(.46f, t =>
            {
                slot.Translation = start * (1 - t) - V(0, 300 * t * MathF.Max(0, 1 - t));
                slot.Scale = .3f + .7f * t;
                slot.Opacity = MathF.Min(1, 5 * t);
            }, Ease.OutBack);
            AudioManager.Instance.PlaySound(AudioType.Jigsaw_PieceTaken);
            yield return Wait.Seconds(pause);
        }
        yield return Wait.Seconds(.4f);
    }

    /// <summary>Lets new pieces fly to the tray, and duplicates to their counter.</summary>
    public Steps FlyAway(DuplicateCounter duplicates, Vector2 tray)
    {
        float pause = MathF.Min(.12f, 1.6f / Math.Max(1, slots.Length));
        Routine? last = null;
        foreach (var (slot, isNew) in slots)
        {
            if (isNew) last = Start(Fly(slot, tray));
            else last = Start(Fly(slot, duplicates.Icon.Center, duplicates));
            yield return Wait.Seconds(pause);
        }
        yield return last;
    }

    /// <param name="counter">Counts the piece when it has arrived. Null for a new piece.</param>
    private static Steps Fly(Node slot, Vector2 to, DuplicateCounter? counter = null)
    {
        var from = slot.Center;
        yield return slot.Tween(.55f, t =>
        {
            slot.Center = Vector2.Lerp(from, to, t) - V(0, 320 * t * (1 - t));
            slot.Scale = 1 - .55f * t;
            slot.Opacity = MathF.Min(1, 6 * (1 - t));
        }, Ease.InOut);
        counter?.Add();
    }
}

/// <summary>Shows how many duplicates the player has, and how many buy a new piece.</summary>
public sealed class DuplicateCounter : Box
{
    private readonly Label text = new() { FontSize = 54, Weight = 800 };
    private int count;

    public readonly Icon Icon = new("puzzle-twins", 92);

    public DuplicateCounter(int count)
    {
        this.count = count;
        this.MakePill(112);
        Padding = new(20, 0, 40, 0);
        Layout = Layout.Row(12);
        Children = [Icon, text];
        Refresh();
    }

    /// <summary>Counts another duplicate.</summary>
    public void Add()
    {
        count++;
        Refresh();
        if (IsVisible) Icon.Pulse(.22f, growth: .22f);
    }

    private void Refresh()
    {
        int rate = EventsManager.Get<JigsawEventController>().DuplicatesExchangeRate;
        text.Text = $"{count}/{rate}";
        Icon.Opacity = count < rate ? .55f : 1;
    }
}
