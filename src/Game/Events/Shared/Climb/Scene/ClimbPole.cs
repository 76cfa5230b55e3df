namespace Zimoweave;

/// <summary>A pole of a climb, with a light for each level and the milestone on its top.</summary>
public abstract class ClimbPole : Node
{
    protected ClimbPole(float width, float height)
    {
        Width = width;
        Height = height;
        Anchor = Place.TopLeft;
        Pivot = Place.Top;
    }

    /// <summary>
    /// The part of the pole that is hidden as a whole when a card or a button would cover a piece of it.
    /// </summary>
    protected Node Milestone { get; } = new() { Size = Length.Fill };
    /// <summary>The upper and the lower end of the milestone, measured downwards from the top of the pole.</summary>
    public abstract (float From, float To) MilestoneSpan { get; }

    /// <summary>True if nothing covers the milestone. When this changes, the milestone fades in or out.</summary>
    public bool IsMilestoneVisible
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            Milestone.FadeTo(value ? 1 : 0);
        }
    } = true;

    /// <summary>
    /// Shows or hides the milestone at once. Called when the scene has just been arranged, since nothing should seem to
    /// come or go then.
    /// </summary>
    public void EndFade() => Milestone.FadeTo(IsMilestoneVisible ? 1 : 0, seconds: 0);

    /// <summary>How many of the pole's levels are won, from 0 to 1.</summary>
    public abstract float Progress { set; }

    /// <summary>Creates a sign with the number of wins that the milestone takes.</summary>
    protected static Box MakeSign(int wins, float offset) => new()
    {
        Anchor = Place.Top, Offset = new(0, offset), Width = 132, Height = 76, Radius = 38, Fill = Palette.Paper,
        Children = [new Label($"{wins}") { FontSize = 56, Weight = 800 }],
    };

    /// <summary>Creates the flag that stands on the last pole.</summary>
    protected static Icon MakeFlag(Vector2 foot) =>
        new("triangular-flag", 190) { Anchor = Place.Top, Pivot = Place.Bottom, Offset = foot };
}
