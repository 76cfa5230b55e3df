namespace Zimoweave;

/// <summary>
/// A player at the kitchen counter: a plate with avatar, name and points, and the player's burger above it.
/// </summary>
public sealed class AvatarWithBurger : Node
{
    public const float FullWidth = 168, SeatHeight = 212;
    /// <summary>The height of the counter at which the players sit.</summary>
    public const float CounterHeight = SeatHeight + 14;

    private readonly NameLabel playerName = new() { FontSize = 32, Width = 136, Colour = Palette.Soft };
    private readonly Label playerScore = new() { FontSize = 46, Weight = 800 };
    /// <summary>The medal of the first three players. All others have a badge with their rank instead.</summary>
    private readonly Icon placement = new("", 66)
    {
        Anchor = Place.TopLeft, IgnoresLayout = true, Offset = new(-10, -14), Active = false,
    };
    private readonly Badge rankBadge = new("", Palette.Grape)
    {
        Anchor = Place.TopLeft, Offset = new(20, 18), Scale = .8f, Active = false,
    };
    private readonly Burger burger;

    public Standing Standing { get; }
    /// <summary>True while layers still fall on the player's burger.</summary>
    public bool IsGrowing => burger.IsGrowing;

    public AvatarWithBurger(Standing standing, float height)
    {
        Standing = standing;
        Width = FullWidth;
        Height = height;
        Touchable = false;
        playerName.Text = standing.Name;
        playerScore.Active = false;
        Children =
        [
            burger = new Burger(height - SeatHeight - 130)
            {
                Anchor = Place.Bottom, Offset = new(0, -SeatHeight - 14), Active = false, PlaysSound = standing.IsMe,
            },
            MakeSeat(standing.IsMe ? Palette.Cream : Palette.Paper, 10,
                new Portrait(standing, 92), playerName, playerScore, placement, rankBadge),
        ];
    }

    private static Box MakeSeat(Color fill, float shadow, params Node[] children) => new()
    {
        Anchor = Place.Bottom, Offset = new(0, -14), Width = FullWidth - 16, Height = SeatHeight - 22,
        Radius = 34, Fill = fill, Shadow = shadow, Layout = Layout.Column(0), Children = children,
    };

    /// <summary>Returns empty seats at the counter, for players who haven't joined yet.</summary>
    public static Node MakeFreeSeats(int count) => new()
    {
        Size = Length.Fill, Layout = Layout.Row(spread: 0), Touchable = false,
        Children = [.. Enumerable.Range(0, count).Select(_ => new Node
        {
            Width = FullWidth, Height = Length.Fill,
            Children = [MakeSeat(Palette.Paper.Fade(.3f), 0, new Portrait(0, Palette.Grey, 92) { Opacity = .7f })],
        })],
    };

    /// <summary>
    /// Shows the points, and a burger that grows from the previous number of layers to the current one.
    /// </summary>
    public void SetScore(int layers, int previousLayers)
    {
        playerScore.Text = $"{Standing.Score}";
        playerScore.Active = true;
        burger.Active = true;
        burger.SetScore(layers, previousLayers);
    }

    public void SetRank(int rank)
    {
        burger.IsLeading = rank == 1 && Standing.Score != 0;
        placement.Active = rank <= RankMedals.Icons.Length;
        if (placement.Active) placement.IconName = RankMedals.Icons[rank - 1];
        rankBadge.Active = !placement.Active;
        rankBadge.Text = $"{rank}";
    }

    /// <summary>Begins a round: the lower bun falls on the player's plate.</summary>
    public void Begin() => burger.Begin();

    /// <summary>Lets the player pop up from behind the counter.</summary>
    public void PopUp() =>
        Tween(.45f, t =>
        {
            Translation = new(0, 260 * (1 - t));
            Opacity = Math.Clamp(t * 2, 0, 1);
        }, Ease.OutBack);

    /// <summary>Shows that this player has won the round: with a crown on the burger, and a spotlight.</summary>
    public void Win()
    {
        burger.WearCrown();
        var light = Add(new Spotlight { Order = -1 });
        light.Tween(.5f, t => light.Opacity = t, Ease.Linear);
    }

    private sealed class Spotlight : ClayPicture
    {
        public Spotlight()
        {
            Touchable = false;
            IgnoresLayout = true;
            Opacity = 0;
        }

        protected override void Paint(ClayPen c)
        {
            float w = ActualSize.X, h = ActualSize.Y;
            using var beam = Polyline(V(w * .37f, -130), V(w * .63f, -130),  // begins at the height of the lamp
                V(w * 1.25f, h - SeatHeight), V(-w * .25f, h - SeatHeight));
            c.Gradient(beam, new(0xD0FFF3C0), new(0x60FFE9A0));
            c.Blur(Oval(w / 2, h - SeatHeight, w * .75f, 26), 10, new(0x90FFF3C0));
        }
    }
}
