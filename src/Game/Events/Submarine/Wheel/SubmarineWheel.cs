using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>A large wheel with eight packages. One is the player's, the others are only there to be seen.</summary>
public sealed class SubmarineWheel : Node
{
    private const float Across = 960;
    private const int Turns = 5, Jackpot = 6;
    private const float Seconds = 4.2f;

    /// <summary>By tower: three times energy, then coins with a rocket, and twice coins.</summary>
    private static readonly int[][] fakes =
    [
        [15, 10, 15, 100, 50, 50], [20, 15, 20, 125, 70, 60], [25, 25, 25, 140, 90, 70], [30, 30, 30, 150, 100, 80],
        [30, 35, 35, 160, 120, 90], [30, 40, 40, 170, 130, 100], [30, 40, 45, 180, 140, 100],
        [30, 40, 50, 200, 150, 100],
    ];

    private readonly Node disc;
    private readonly Node[] fields;
    private readonly Node chestField;
    private readonly List<Reward> inChest;
    /// <summary>The player's field.</summary>
    private readonly int winning = App.Current.Random.Next(2) == 0 ? 2 : 5;

    /// <param name="jackpot">The player gets the best package: it lies in a chest.</param>
    public SubmarineWheel(int skin, List<Reward> won, bool jackpot, List<List<Reward>> others)
    {
        (Width, Height, Anchor, Offset) = (Across, Across, Place.Center, V(0, 40));
        var chest = others[Jackpot];
        var mixed = others.ToArray();
        App.Current.Random.Shuffle(mixed);
        var all = mixed.ToList();
        all.Insert(winning, won);
        fields = [.. all.Select((package, i) => Field(i, package, package == (jackpot ? won : chest)))];
        disc = new Node
        {
            Width = Across, Height = Across, Children = [new SpinWheelSkin(skin, Across), .. fields],
        };
        Children = [disc, new Pointer()];
        (inChest, chestField) = (jackpot ? won : chest, fields[all.IndexOf(jackpot ? won : chest)]);
    }

    /// <summary>Tells what lies in the chest.</summary>
    public void PeekJackpotReview() => RewardPeek.Show(chestField.Children[0], inChest);

    public static List<List<Reward>> GetFakeRewards(int tower)
    {
        int[] of = fakes[Math.Clamp(tower, 0, fakes.Length - 1)];
        Reward rocket = new(Consumable.BoosterRocket, 1), shovel = new(Consumable.BoosterShovel, 1);
        return
        [
            [Energy(of[0])], [Energy(of[1]), rocket], [Energy(of[2]), shovel], [Coins(of[3]), rocket], [shovel],
            [Coins(of[4])], [Coins(of[5])],
        ];
        static Reward Energy(int amount) => new(Consumable.Energy, amount);
        static Reward Coins(int amount) => new(Consumable.Coin, amount);
    }

    private static Node Field(int number, List<Reward> package, bool isChest) => new()
    {
        Width = 230, Height = Across * .43f, Anchor = Place.Center, Pivot = Place.Bottom, Origin = Place.Bottom,
        Turn = number * MathF.Tau / SpinWheelSkin.Fields,
        Children =
        [
            new Node
            {
                Anchor = Place.Top, Offset = V(0, 16), Layout = Layout.Column(0),
                Children = isChest ? [new Icon("treasure-chest", 170)] : [.. package.Take(3).SelectMany(Seen)],
            },
        ],
    };

    private static IEnumerable<Node> Seen(Reward reward, int i)
    {
        yield return new Icon(GameConstants.GetIconFor(reward.type, reward.amount), i == 0 ? 112 : i == 1 ? 84 : 60);
        if (reward.amount < 2) yield break;
        yield return new Label(Numbers.Written(reward.amount)) { FontSize = i == 0 ? 54 : 36, Weight = 800 };
    }

    /// <summary>Until the player's field lies under the pointer.</summary>
    public Clip Spin()
    {
        float way = (Turns - (float)winning / SpinWheelSkin.Fields) * MathF.Tau;
        return new Clip("wheel").Track(0, .25f, t => disc.Turn = -.12f * t, Ease.Out)
            .Track(.25f, Seconds, t => disc.Turn = -.12f + (way + .12f) * t, t => 1 - MathF.Pow(1 - t, 3.2f));
    }

    public Tween ShowSpinRewards()
    {
        AudioManager.Instance.PlaySound(AudioType.HotStreak_Coin);
        return Tween(.6f, t => fields[winning].Children[0].Scale = 1 + .25f * t, Ease.Punch(2));
    }

    private sealed class Pointer : Node
    {
        public Pointer() => (Width, Height, Anchor, Pivot, Offset) = (130, 160, Place.Top, Place.Center, V(0, 6));
        protected override object? PaintKey => typeof(Pointer);
        protected override void Paint(Pen pen) => new Clay(pen, Light.Noon).Form(
            Cut(26, V(4, 4), V(126, 4), V(65, 158)), Palette.Coral, 16);
    }
}
