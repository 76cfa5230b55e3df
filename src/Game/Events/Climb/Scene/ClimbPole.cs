namespace Zimoweave;

/// <summary>A pole of a climb: a light for each level, and on its top the milestone.</summary>
public abstract class ClimbPole : Node
{
    protected ClimbPole(float width, float height) =>
        (Width, Height, Anchor, Pivot) = (width, height, Place.TopLeft, Place.Top);

    /// <summary>What isn't shown by halves when a card or a button lies over it.</summary>
    protected Node Milestone { get; } = new() { Width = Length.Fill, Height = Length.Fill };
    /// <summary>From where to where it reaches, below the pole's top.</summary>
    public abstract (float From, float To) Reach { get; }

    /// <summary>Nothing lies over the milestone.</summary>
    public bool IsClear
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            fade?.End();
            fade = Milestone.FadeTo(value ? 1 : 0);
        }
    } = true;

    private Tween? fade;

    /// <summary>The scene has only just found its place: nothing is seen to come and go.</summary>
    public void EndFade() => fade?.Finish();

    /// <summary>Such a part of its levels is won.</summary>
    public abstract float Progress { set; }

    /// <summary>The wins that it takes.</summary>
    protected static Box Number(int wins, float down) => new()
    {
        Anchor = Place.Top, Offset = new(0, down), Width = 132, Height = 76, Radius = 38, Fill = Palette.Paper,
        Children = [new Label($"{wins}") { FontSize = 56, Weight = 800 }],
    };

    /// <summary>On the last one.</summary>
    protected static Icon Flag(Vector2 foot) =>
        new("triangular-flag", 190) { Anchor = Place.Top, Pivot = Place.Bottom, Offset = foot };
}
