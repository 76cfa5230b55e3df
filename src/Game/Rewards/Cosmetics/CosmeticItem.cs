namespace Zimoweave;

/// <summary>Something to choose, with a mark when it is chosen and a sign while it is new.</summary>
public sealed class CosmeticItem : ZimoButton
{
    private const float Side = 236, Wide = 374;
    private readonly Icon checkmark = new("check-mark-button", 72)
    {
        Loose = true, Anchor = Place.BottomRight, Offset = new(10, 10), Touchable = false,
    };
    private readonly Badge pulseImage = new(Text.Misc("new")) { Offset = new(-30, 14) };

    public readonly string id;

    public bool IsChosen
    {
        get;
        set
        {
            field = checkmark.Active = value;
            Fill = value ? Palette.Sun : Palette.Mist;
            foreach (var corners in this.All<Corners>()) corners.Colour = value ? Palette.Sun : Palette.Mist;
        }
    }

    /// <summary>It is still to be won, and tells where.</summary>
    public CosmeticItem Lock(string where)
    {
        Children[0].Opacity = .42f;
        Add(new Icon("locked", 84) { Loose = true, Touchable = false });
        SetOnClickEvent(() => ToolTipBubble.ShowToolTip(where, ToScreen(new(Extent.X / 2, 0))));
        return this;
    }

    private CosmeticItem(string id, Node picture, float width = Side)
    {
        this.id = id;
        (Width, Height, Radius, Padding) = (width, Side, 48, 12);
        Children = [picture, checkmark, pulseImage];
        pulseImage.Active = id != CosmeticsSave.Default && Player.CosmeticsSave.HasUnseenCosmetics(id);
        IsChosen = false;
    }

    /// <summary>It was looked at.</summary>
    public void MarkAsSeen()
    {
        pulseImage.Active = false;
        Player.CosmeticsSave.MarkAsSeen(id);
    }

    public static CosmeticItem Avatar(Avatar avatar) => new(avatar.avatarType.ToString(), new Icon(avatar.icon, 176));

    public static CosmeticItem Theme(string id) => new(id, new Node
    {
        Width = Length.Fill, Height = Length.Fill, Touchable = false,
        Children = [new ThemePicture(id, 1326), new Corners(36, Palette.Mist)],
    }, Wide);

    public static CosmeticItem Tiles(string id) =>
        new(id, new TilePattern(CosmeticLoader.GetThemeTiles(id), ["###", "###"], 92), Wide);
}

/// <summary>A piece of a theme's scenery.</summary>
public sealed class ThemePicture : Camera
{
    private const float Screen = 1980;

    public ThemePicture(string id, float top = 900, float bottom = Screen)
    {
        (Width, Height, Clips, Touchable) = (Length.Fill, Length.Fill, true, false);
        Fit = new Rect(0, top, 1080, bottom);
        Add(new Node
        {
            Width = 1080, Height = Screen, Anchor = Place.TopLeft,
            Children = [new Backdrop(CosmeticLoader.GetThemePreview(id))],
        });
    }
}

/// <summary>Rounds the corners of the picture beneath, in the colour of what lies around it.</summary>
public sealed class Corners : Node
{
    private readonly float radius;

    public Color Colour { get; set { field = value; Repaint(); } }

    public Corners(float radius, Color colour)
    {
        (this.radius, Colour) = (radius, colour);
        Width = Length.Fill;
        Height = Length.Fill;
        Touchable = false;
    }

    protected override void Paint(Pen pen)
    {
        using var all = Outlines.Slab(-1, -1, Extent.X + 2, Extent.Y + 2);
        using var inside = Outlines.Slab(0, 0, Extent.X, Extent.Y, radius);
        using var corners = all.Without(inside);
        pen.Path(corners, Colour);
    }
}

/// <summary>A few cells of the board in a tile set.</summary>
public sealed class TilePattern : Node
{
    private readonly TileSet tiles;
    private readonly string[] rows;
    private readonly float step;

    public TilePattern(TileSet tiles, string[] rows, float step)
    {
        (this.tiles, this.rows, this.step, Touchable) = (tiles, rows, step, false);
        (Width, Height) = (step * rows[0].Length, step * rows.Length);
    }

    protected override void Paint(Pen pen)
    {
        for (int row = 0; row < rows.Length; row++)
            for (int column = 0; column < rows[row].Length; column++)
            {
                var cell = Rect.Create(column * step + 3, row * step + 3, step - 6, step - 6);
                if (rows[row][column] == '#') tiles.Paint(pen, cell);
                else pen.Box(cell, step * .15f, Palette.OpenCell);
            }
    }
}
