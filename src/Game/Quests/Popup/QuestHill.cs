namespace Zimoweave;

/// <summary>
/// The hill that Zimo climbs to the gift of the day, one stair for each completed quest. A tap on the gift shows what
/// is in it.
/// </summary>
public sealed class QuestHill : Node
{
    internal const float FullWidth = 860, FullHeight = 340;
    private const float StairSize = 104, ZimoSize = 186;

    /// <summary>Where Zimo stands at the foot of the hill, on the first stair and on the last one.</summary>
    private static readonly Vector2 bottom = V(92, 312), firstStair = V(238, 288), lastStair = V(604, 226);
    /// <summary>The top of the hill, where the gift stands.</summary>
    private static readonly Vector2 top = V(756, 216);

    private readonly List<Stair> stairs = [];
    private readonly Rays rays = new() { Opacity = 0 };
    private readonly Zimo zimo = new(ZimoSize) { Anchor = Place.TopLeft, Pivot = Zimo.Feet };
    private readonly BarLabel progress = new(size: 40) { Anchor = Place.TopLeft, Pivot = Place.Center };
    private readonly Icon flag = new("triangular-flag", 150)
    {
        Anchor = Place.TopLeft, Pivot = Place.Bottom, Offset = top + V(14, 14), Active = false,
    };
    private int currentStair;

    public readonly Button Gift;
    public Node Climber => zimo;

    /// <param name="questCount">The number of stairs.</param>
    /// <param name="completedCount">The number of stairs that the player has already seen Zimo climb.</param>
    public QuestHill(int questCount, int completedCount, Action onGiftTap)
    {
        Width = FullWidth;
        Height = FullHeight;
        currentStair = completedCount;
        Add(rays);
        rays.Anchor = Place.TopLeft;
        rays.Offset = top - V(0, 70);
        for (int i = 1; i <= questCount; i++)
        {
            stairs.Add(Add(new Stair
            {
                Size = StairSize, Anchor = Place.TopLeft,
                Offset = PositionOf(i, questCount) - V(StairSize / 2, 34), IsDone = i <= completedCount,
            }));
        }
        Gift = Add(new Button
        {
            Size = 190, Anchor = Place.TopLeft, Offset = top - V(95, 172), OnTap = onGiftTap,
            Children = [new RewardBoxSkin(190, BoxesRank.Bronze)],
        });
        Add(flag);
        Add(progress);
        progress.Offset = top + V(0, 52);
        Add(zimo);
        zimo.Offset = PositionOf(completedCount);
        ShowProgress();
    }

    public PictureWindow MakeWindow() =>
        new(V(FullWidth, FullHeight), 48, new QuestMeadow(), this) { CoveredHeight = QuestMeadow.MapButtonsHeight };

    private void ShowProgress() => progress.Text = $"{currentStair}/{stairs.Count}";

    /// <summary>True when Zimo has climbed to the stair of the last completed quest.</summary>
    public bool HasClimbed { get; private set; }
    /// <summary>The point on the screen where Zimo's speech bubble begins.</summary>
    public Vector2 SpeechPosition => zimo.ToScreen(new(zimo.ActualSize.X / 2, 10));

    public RewardBoxSkin GiftBox => Gift.Find<RewardBoxSkin>()!;

    /// <summary>Returns where Zimo stands on a stair. Stair 0 is the foot of the hill.</summary>
    private Vector2 PositionOf(int stair) => PositionOf(stair, stairs.Count);

    private static Vector2 PositionOf(int stair, int stairCount)
    {
        if (stair == 0) return bottom;
        return Vector2.Lerp(firstStair, lastStair, (stair - 1) / Math.Max(1, stairCount - 1f));
    }

    /// <summary>Lets Zimo climb to the stair of the last completed quest.</summary>
    public Steps Climb(int completedCount)
    {
        yield return PopupBase.ArrivalAround(this);
        yield return Wait.Seconds(.1f);
        while (currentStair < Math.Min(completedCount, stairs.Count))
        {
            Vector2 from = PositionOf(currentStair), to = PositionOf(currentStair + 1);
            zimo.TakePose(ZimoPose.Up, .15f);
            yield return zimo.Tween(.38f,
                t => zimo.Offset = Vector2.Lerp(from, to, t) - V(0, 170 * t * (1 - t)), Ease.InOut);
            var stair = stairs[currentStair];
            currentStair++;
            stair.IsDone = true;
            ShowProgress();
            stair.Pulse(.3f, growth: .16f, swings: 2);
            AudioManager.Instance.PlaySound(AudioType.GAMEPLAY_TileFilledCorrect);
            zimo.TakePose(ZimoPose.Stand);
            yield return Wait.Seconds(.12f);
        }
        HasClimbed = true;
    }

    /// <summary>Shows that all quests are completed: the gift trembles until it is opened.</summary>
    public void OfferGift()
    {
        rays.FadeIn(.5f);
        zimo.Play(ZimoAct.LevelWin);
        Start(Tremble());
    }

    private Steps Tremble()
    {
        while (true)
        {
            yield return Gift.Shake(.6f, angle: .09f, swings: 5);
            yield return Wait.LoopPause(1.1f);
        }
    }

    /// <summary>Replaces the gift by a flag after it was opened.</summary>
    public void ReplaceGiftByFlag()
    {
        Gift.Active = false;
        flag.Active = true;
        rays.Opacity = 0;
        zimo.Play(ZimoAct.Idle);
    }

    /// <summary>A stair on the hill. It is pale until its quest is completed.</summary>
    private sealed class Stair : ClayPicture
    {
        public bool IsDone { get; set { field = value; Repaint(); } }
        protected override object? PaintKey => (typeof(Stair), IsDone);
        protected override void Paint(ClayPen clay)
        {
            clay.Shape(RoundRect(0, 14, StairSize, StairSize - 30, 26), IsDone ? new(0xFF2F66D8) : new(0xFFB5C9A0), 6);
            clay.Shape(RoundRect(0, 0, StairSize, StairSize - 30, 26), IsDone ? Materials.Cell : new(0xFFF3F7E6), 8);
        }
    }
}
