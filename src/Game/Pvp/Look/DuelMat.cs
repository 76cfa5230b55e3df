namespace Zimoweave;

/// <summary>
/// A player's place mat on the table: name, moves left and points. It lights up during that player's turn.
/// </summary>
public sealed class DuelMat : Node
{
    public const float FullWidth = 1000;

    private readonly Node glow, score;
    private readonly DuelMoveLight[] moveLights;
    private readonly Icon offlineIcon = new("electric-plug", 78)
    {
        Anchor = Place.Right, Offset = V(-226, 0), Active = false,
    };
    private readonly Label scoreLabel = new("0")
    {
        FontSize = 84, Weight = 800, Colour = SKColors.White, OutlineWidth = 8, Width = 190,
    };

    public DuelMat(DuelSide side, string name)
    {
        Width = FullWidth;
        Height = 104;
        PlayerName = name;
        moveLights = [new DuelMoveLight(), new DuelMoveLight()];
        scoreLabel.OutlineColour = side.Ink();
        // The player's own name gets less room, because the player's portrait covers the middle of that mat.
        var nameLabel = new NameLabel(name)
        {
            FontSize = 50, Weight = 800, Colour = SKColors.White, OutlineColour = side.Ink(), OutlineWidth = 7,
            Width = side == DuelSide.Mine ? 220 : 420, Align = Topten.RichTextKit.TextAlignment.Left,
        };
        score = new Node
        {
            Anchor = Place.Right, Offset = V(-24, 0), Width = 200, Height = 100, Children = [scoreLabel],
        };
        Children =
        [
            new DuelFelt(side, isLit: false), glow = new DuelFelt(side, isLit: true) { Opacity = 0 },
            new Node
            {
                Anchor = Place.Left, Offset = V(34, 0), Layout = Layout.Row(12),
                Children = [.. moveLights, new Node { Width = 6 }, nameLabel],
            },
            offlineIcon, score,
        ];
    }

    public string PlayerName { get; }

    /// <summary>The score that the mat shows.</summary>
    public int Points
    {
        get;
        set
        {
            field = value;
            scoreLabel.Text = $"{value}";
        }
    }
    /// <summary>The node that flying points land on.</summary>
    internal Node Score => score;

    /// <summary>True while this player is offline.</summary>
    public bool IsOffline { get => offlineIcon.Active; set => offlineIcon.Active = value; }

    /// <summary>The number of moves left. Each is a glowing cell.</summary>
    public int Moves
    {
        set
        {
            for (int i = 0; i < moveLights.Length; i++) moveLights[i].IsOn = i < value;
        }
    }

    public bool IsLit { set => glow.FadeTo(value ? 1 : 0, .3f); }

    /// <summary>Felt with a seam.</summary>
    private sealed class DuelFelt(DuelSide side, bool isLit) : ClayPicture
    {
        protected override object? PaintKey => (side, isLit);
        protected override void Paint(ClayPen c)
        {
            float w = ActualSize.X, h = ActualSize.Y;
            var colour = isLit ? side.Colour() : side.Colour().Mix(SKColors.White, .42f);
            var felt = RoundRect(0, 0, w, h, 40);
            if (isLit) c.Blur(felt, 16, side.Colour().Lighter().Fade(.9f));
            c.Flat(felt.Moved(0, 5), side.Ink().Fade(.45f));
            c.Shape(felt, colour, 9, .6f, .25f);
            c.Dashes(RoundRect(11, 11, w - 22, h - 22, 30), 4, SKColors.White.Fade(isLit ? .7f : .4f), 14, 12);
        }
    }
}
