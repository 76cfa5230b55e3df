namespace Engine;

/// <summary>Shows one of the game's icons, by its name.</summary>
public class Icon : Node
{
    public Icon(string iconName, float size = 100)
    {
        IconName = iconName;
        Size = size;
    }

    public string IconName { get; set { if (Change(ref field, value)) Redraw(); } }

    protected override void Draw(Pen pen) => pen.Icon(IconName, new Rect(0, 0, ActualSize.X, ActualSize.Y));
}
