namespace Zimoweave;

/// <summary>Tells what the selected booster does, above the board or beside it.</summary>
public sealed class BoosterDescription : Box
{
    private static readonly Layout rowLayout = Layout.Row(28), columnLayout = Layout.Column(20);
    private readonly Icon icon = new("shovel", 110);
    private readonly Label text = new() { Width = Length.Fill };

    public BoosterDescription()
    {
        Fill = Palette.Glass;
        Radius = 60;
        Shadow = 24;
        Active = false;
        Touchable = false;
        Children = [icon, text];
        PlaceAboveBoard();
    }

    public void PlaceAboveBoard()
    {
        Width = 900;
        Height = 170;
        Padding = (40, 16);
        Layout = rowLayout;
        text.MaxLines = 2;
        Anchor = Place.Top;
        Pivot = null;
        Offset = new(0, 190);
        text.FontSize = 46;
    }

    /// <summary>Places the description above the booster buttons, where the player has just clicked.</summary>
    public void PlaceBesideBoard(SideColumn column, Node boosters)
    {
        Width = column.Width - 40;
        Height = Length.Fit;
        Padding = 32;
        Layout = columnLayout;
        text.MaxLines = 0;
        Anchor = Place.Top;
        Pivot = Place.Bottom;
        Offset = new(column.Middle, boosters.Bounds.Top - 40);
        text.FontSize = 58;
    }

    public void Show(Consumable booster)
    {
        icon.IconName = GameConstants.GetIconFor(booster);
        FadeActive(true, seconds: 0);
        text.Text = BoosterTexts.Of(booster).Description;
        GrowIn();
    }

    /// <summary>Fades out together with the dark around the board.</summary>
    public void Hide() => FadeActive(false, .15f);
}
