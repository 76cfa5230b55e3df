namespace Zimoweave;

/// <summary>
/// The large wheel with eight packages of rewards. The player wins one of them; the others are only for show.
/// </summary>
public sealed class SubmarineWheel : Node
{
    private const float Diameter = 960;
    private const int Turns = 5;
    /// <summary>
    /// If the player doesn't win the best package, this one of <see cref="GetFakeRewards"/> lies in the treasure chest.
    /// </summary>
    private const int FakeJackpotIndex = 6;
    private const float SpinSeconds = 4.2f;
    /// <summary>
    /// The distance from the wheel's middle, and the diameter, of the largest circle that fits into a field. A package
    /// fills that circle.
    /// </summary>
    private const float PackageDistance = Diameter * .312f, PackageSize = Diameter * .235f;

    /// <summary>
    /// The amounts in the packages that are only for show, for each tower: three times energy, then coins with a
    /// rocket, then twice coins.
    /// </summary>
    private static readonly int[][] fakeAmounts =
    [
        [15, 10, 15, 100, 50, 50], [20, 15, 20, 125, 70, 60], [25, 25, 25, 140, 90, 70], [30, 30, 30, 150, 100, 80],
        [30, 35, 35, 160, 120, 90], [30, 40, 40, 170, 130, 100], [30, 40, 45, 180, 140, 100],
        [30, 40, 50, 200, 150, 100],
    ];

    private readonly Node disc;
    private readonly Node[] fields;
    private readonly Node chestField;
    private readonly List<Reward> chestRewards;
    /// <summary>The number of the field that the player wins.</summary>
    private readonly int winningField;

    /// <param name="isJackpot">True if the player wins the best package, which lies in a treasure chest.</param>
    public SubmarineWheel(int skin, List<Reward> wonRewards, bool isJackpot, List<List<Reward>> otherPackages)
    {
        Size = Diameter;
        Anchor = Place.Center;
        Offset = V(0, 40);
        var chestPackage = isJackpot ? wonRewards : otherPackages[FakeJackpotIndex];
        int chestIndex = PickOne(1, 7);  // here the bubble above the chest hides no other field
        winningField = isJackpot ? chestIndex : PickOne(2, 5);
        var shuffledPackages = otherPackages.Where(package => package != chestPackage).ToArray();
        App.Current.Random.Shuffle(shuffledPackages);
        var packages = shuffledPackages.ToList();
        (int Field, List<Reward> Package)[] placed =
            isJackpot ? [(chestIndex, chestPackage)] : [(chestIndex, chestPackage), (winningField, wonRewards)];
        // The lower field comes first, because inserting a package moves all later ones.
        foreach (var (field, package) in placed.OrderBy(entry => entry.Field)) packages.Insert(field, package);
        fields = [.. packages.Select((package, i) => MakeField(i, package, i == chestIndex))];
        disc = new Node { Size = Diameter, Children = [new SpinWheelSkin(skin, Diameter), .. fields] };
        Children = [disc, new Pointer()];
        Angle = 0;
        chestRewards = chestPackage;
        chestField = fields[chestIndex];
    }

    private static int PickOne(int first, int second) => App.Current.Random.Next(2) == 0 ? first : second;

    /// <summary>Shows a bubble that tells what is in the treasure chest.</summary>
    public void PeekJackpotReview() => RewardPreview.Show(chestField.Children[0], chestRewards);

    /// <summary>
    /// The angle of the wheel. The packages are turned back by the same angle, so that they always stand upright.
    /// </summary>
    private float Angle
    {
        set
        {
            disc.Rotation = value;
            foreach (var package in fields) package.Rotation = -value;
        }
    }

    /// <summary>Returns the seven packages that the wheel of a tower only shows.</summary>
    public static List<List<Reward>> GetFakeRewards(int tower)
    {
        int[] amounts = fakeAmounts[Math.Clamp(tower, 0, fakeAmounts.Length - 1)];
        Reward rocket = new(Consumable.BoosterRocket, 1), shovel = new(Consumable.BoosterShovel, 1);
        return
        [
            [Energy(amounts[0])], [Energy(amounts[1]), rocket], [Energy(amounts[2]), shovel],
            [Coins(amounts[3]), rocket], [shovel], [Coins(amounts[4])], [Coins(amounts[5])],
        ];

        static Reward Energy(int amount) => new(Consumable.Energy, amount);
        static Reward Coins(int amount) => new(Consumable.Coin, amount);
    }

    private static Node MakeField(int number, List<Reward> package, bool isChest) => new()
    {
        Size = PackageSize, Anchor = Place.Center,
        Offset = OvalPoint((float)number / SpinWheelSkin.FieldCount - .25f, PackageDistance, PackageDistance),
        Children =
        [
            isChest ? new Icon("treasure-chest", 180) : new Node
            {
                Layout = Layout.Row(4),
                Children = [.. package.Take(3).Select(reward => MakeRewardIcon(reward, package.Count))],
            },
        ],
    };

    /// <summary>
    /// Returns the picture of one reward. All rewards in a package have the same size, because they are won together.
    /// </summary>
    private static Node MakeRewardIcon(Reward reward, int packageSize)
    {
        (string icon, string text) = reward.GetIconAndText();
        return new()
        {
            Layout = Layout.Column(0),
            Children =
            [
                new Icon(icon, packageSize switch { 1 => 146, 2 => 106, _ => 76 }),
                .. When(text is not ("" or "1"), () => new Label(text)
                {
                    FontSize = packageSize switch { 1 => 68, 2 => 54, _ => 40 }, Weight = 800,
                }),
            ],
        };
    }

    /// <summary>Spins the wheel until the player's field is under the pointer.</summary>
    public Clip Spin()
    {
        float totalAngle = (Turns - (float)winningField / SpinWheelSkin.FieldCount) * MathF.Tau;
        return new Clip("wheel").Track(0, .25f, t => Angle = -.12f * t, Ease.Out)
            .Track(.25f, SpinSeconds, t => TurnTo(-.12f + (totalAngle + .12f) * t), t => 1 - MathF.Pow(1 - t, 3.2f));
    }

    /// <summary>Turns the wheel, with a tick whenever an edge between two fields passes the pointer.</summary>
    private void TurnTo(float angle)
    {
        if (CountPassedEdges(angle) != CountPassedEdges(disc.Rotation))
            AudioManager.Instance.PlaySound(AudioType.Duel_Tick);
        Angle = angle;
    }

    private static int CountPassedEdges(float angle) =>
        (int)MathF.Round(angle * SpinWheelSkin.FieldCount / MathF.Tau);

    private IReadOnlyList<Node> WonIcons
    {
        get
        {
            var content = fields[winningField].Children[0];
            return content is Icon chest ? [chest] : content.Children;
        }
    }

    /// <summary>
    /// Lets the rewards fly to the middle of the wheel. They start one after the other and arrive together.
    /// </summary>
    public Clip ShowSpinRewards()
    {
        const float StartDelay = .24f, EndTime = 1, Interval = .2f, Spacing = 250;
        var field = fields[winningField];
        var icons = WonIcons;
        field.Order = 1;
        var clip = new Clip("what was won").Track(StartDelay, EndTime, FadeOtherFields);
        foreach (var (i, icon) in icons.Index())
        {
            float start = StartDelay + Interval * i, sideways = (i - (icons.Count - 1) / 2f) * Spacing;
            var path = field.ToLocal(Center) - field.ToLocal(icon.Center) + V(sideways, 0);
            clip.Call(start, () => AudioManager.Instance.PlaySound(AudioType.HotStreak_Coin));
            clip.Track(start, EndTime, t =>
            {
                icon.Translation = path * t;
                icon.Scale = 1 + t;
            }, Ease.InOut);
        }
        return clip;
    }

    /// <summary>Fades all fields but the one that the player has won, because the rewards fly over them.</summary>
    private void FadeOtherFields(float t)
    {
        foreach (var field in fields)
            if (field != fields[winningField]) field.Opacity = 1 - .85f * t;
    }

    /// <summary>Empties the field that the player has won.</summary>
    public void Clear() => fields[winningField].Active = false;

    private sealed class Pointer : Node
    {
        public Pointer()
        {
            Width = 130;
            Height = 160;
            Anchor = Place.Top;
            Pivot = Place.Center;
            Offset = V(0, 6);
        }

        protected override object? PaintKey => typeof(Pointer);
        protected override void Paint(Pen pen) => new ClayPen(pen, Light.Noon).Shape(
            Polygon(26, V(4, 4), V(126, 4), V(65, 158)), Palette.Coral, 16);
    }
}
