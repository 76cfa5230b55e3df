namespace Zimoweave;

/// <summary>
/// A tower in the sea, pale until it has been won. The tower can rise out of the water, and dips when a player lands on
/// it.
/// </summary>
internal sealed class DuelTower : Node
{
    /// <summary>The middle of the platform, measured from the top of the tower.</summary>
    public const float PlatformOffset = 64;
    /// <summary>The colours of the towers, by their number.</summary>
    private static readonly Color[] colours = [new(0xFFFFB08A), new(0xFF5CCFA2), new(0xFF45C6D8), new(0xFF6AA2FA),
        new(0xFF9C83F5), new(0xFFFF86B4), new(0xFFFFC445)];

    private readonly Node body, colouredWall, foam;
    private readonly Node portraitHolder = new() { Anchor = Place.Top, Size = 140, Offset = V(0, 122) };
    private readonly DuelRipple ripple = new();
    private readonly int number;

    public DuelTower(int number)
    {
        this.number = number;
        var colour = colours[number];
        body = new Node
        {
            Size = Length.Fill,
            Children =
            [
                new DuelWall(number, colour, isWon: false),
                colouredWall = new DuelWall(number, colour, isWon: true) { Opacity = 0 }, portraitHolder,
            ],
        };
        Anchor = Place.TopLeft;
        Pivot = Place.Top;
        Children =
        [
            new Node { Size = Length.Fill, Clips = true, Children = [body] },
            foam = new DuelFoam { Width = Length.Fill, Height = 70, Anchor = Place.Bottom, Pivot = Place.Center },
            ripple,
        ];
    }

    /// <summary>How far the tower has risen: 0 is under water, 1 is its full height.</summary>
    public float RisenFraction
    {
        get;
        set
        {
            field = value;
            UpdateParts();
        }
    } = 1;

    /// <summary>How far a landing player presses the tower down.</summary>
    public float Dip
    {
        get;
        set
        {
            field = value;
            UpdateParts();
        }
    }

    /// <summary>How much colour the tower has: 0 is pale, 1 is won.</summary>
    public float WonFraction
    {
        get;
        set
        {
            field = value;
            colouredWall.Opacity = value;
        }
    }

    private void UpdateParts()
    {
        body.Translation = V(0, (1 - RisenFraction) * ActualSize.Y + Dip);
        foam.Opacity = Math.Clamp(RisenFraction * 4, 0, 1);
    }

    /// <summary>
    /// Hangs the rival's portrait on the wall, crossed out if the player has beaten the rival. Null shows that the
    /// rival isn't known yet.
    /// </summary>
    public void HangPortrait((string Name, int Avatar)? rival, bool isBeaten)
    {
        var portrait = new Portrait(rival?.Avatar ?? 0, DuelSide.Rival.Colour(), 128) { IsBeaten = isBeaten };
        portraitHolder.ReplaceChildren(portrait);
        if (rival != null)
            portraitHolder.Add(new NameLabel(rival.Value.Name)
            {
                Anchor = Place.Bottom, Offset = V(0, 40), Width = 200, FontSize = 40, Weight = 800,
                Colour = SKColors.White, OutlineColour = DuelSide.Mine.Ink(), OutlineWidth = 7,
            });
        if (portraitHolder.IsVisible) portrait.GrowIn(.35f, overshoot: 2);
    }

    public void RemovePortrait() => portraitHolder.ReplaceChildren();

    public void Splash() => ripple.Spread();

    public override string ToString() => $"tower {number}";
}
