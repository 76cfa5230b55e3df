namespace Zimoweave;

/// <summary>
/// The picture before a match: the player's half of the screen and the opponent's, with a seam of cells between them.
/// During the search for an opponent, faces run past in the other half.
/// </summary>
public sealed class DuelVersus : Node
{
    private const float FigureSize = 640;
    private readonly Node mySide, rivalSide;
    private readonly VersusLetters versusLetters = new() { Order = 3 };
    private readonly DuelHalf myHalf = new(DuelSide.Mine), rivalHalf = new(DuelSide.Rival);
    private readonly Particles sparks = new() { Size = Length.Fill, Order = 4 };
    private readonly DuelName rivalName;
    private readonly DuelPlayer myFigure, rivalFigure;
    private Routine? searchRoutine;

    /// <param name="waitingText">The text in place of the opponent's name during the search.</param>
    public DuelVersus((string Name, int Avatar) player, string waitingText)
    {
        Size = Length.Fill;
        rivalName = new DuelName(DuelSide.Rival, waitingText);
        myFigure = new DuelPlayer(player.Avatar, DuelSide.Mine, FigureSize);
        mySide = MakeSide(myFigure, new DuelName(DuelSide.Mine, player.Name));
        rivalFigure = new DuelPlayer(0, DuelSide.Rival, FigureSize);
        rivalSide = MakeSide(rivalFigure, rivalName);
        Children = [rivalHalf, myHalf, rivalSide, mySide, versusLetters, sparks];
    }

    private static Node MakeSide(DuelPlayer player, DuelName name) => new()
    {
        Width = FigureSize, Height = FigureSize + 84, Children = [player, name],
    };

    protected override void OnArranged()
    {
        bool isWide = ActualSize.IsWide();
        float scale = isWide ? 1.5f : Math.Clamp(ActualSize.Y / 2340, .8f, 1);
        versusLetters.Scale = scale;
        rivalSide.Scale = scale;
        mySide.Scale = scale;
        mySide.Offset = ActualSize * (isWide ? V(-.25f, .03f) : V(-.14f, .262f));
        rivalSide.Offset = ActualSize * (isWide ? V(.25f, -.03f) : V(.14f, -.24f));
    }

    protected override void OnShow()
    {
        mySide.Tween(.5f, t => mySide.Translation = V(-900 * (1 - t), 120 * (1 - t)), Ease.Back(1.1f));
        rivalSide.Tween(.5f, t => rivalSide.Translation = V(900 * (1 - t), -120 * (1 - t)), Ease.Back(1.1f), .1f);
        searchRoutine = Start(Search());
    }

    private Steps Search()
    {
        yield return Wait.Seconds(.7f);
        for (int i = 0; ; i++)
        {
            rivalFigure.ShowPassingFace(1 + App.Current.Random.Next(40));
            yield return Wait.LoopPause(.16f);
        }
    }

    /// <summary>
    /// Shows the opponent who was found: both players raise their arms, and the letters V and S strike together between
    /// them.
    /// </summary>
    public Steps ShowOpponent((string Name, int Avatar) opponent)
    {
        searchRoutine?.End();
        rivalFigure.Show(opponent.Avatar);
        rivalName.ShowName(opponent.Name);
        yield return rivalFigure.Tween(.45f, t => rivalFigure.Scale = .6f + .4f * t, Ease.Back(2.4f));
        myFigure.TakePose(DuelPose.Cheer);
        rivalFigure.TakePose(DuelPose.Cheer);
        AudioManager.Instance.PlaySound(AudioType.Duel_Clash);
        yield return versusLetters.Clash();
        sparks.Burst(ActualSize / 2, 46, 1900, 34, 1.1f, DuelSide.Mine.Colour(), DuelSide.Rival.Colour(),
            SKColors.White, Palette.Sun);
        mySide.Tween(.5f, t => mySide.Translation = V(-46 * t, 30 * t), Ease.Punch(1));
        yield return rivalSide.Tween(.5f, t => rivalSide.Translation = V(46 * t, -30 * t), Ease.Punch(1));
        myFigure.TakePose(DuelPose.Stand);
        rivalFigure.TakePose(DuelPose.Stand);
    }
}

/// <summary>A name on a plate in the side's colour.</summary>
internal sealed class DuelName : Box
{
    private readonly Label label;

    public DuelName(DuelSide side, string name)
    {
        Anchor = Engine.Place.Bottom;
        Height = 96;
        Radius = 48;
        Fill = SKColors.White;
        Shadow = 14;
        Padding = (44, 0);
        Layout = Layout.Row();
        label = Add(new NameLabel(name) { FontSize = 60, Weight = 800, Colour = side.Ink() });
    }

    public void ShowName(string name) => label.Text = name;
}

/// <summary>The letters V and S, which come from both sides and strike against each other.</summary>
internal sealed class VersusLetters : Node
{
    private readonly Label v = MakeLetter("V", DuelSide.Mine), s = MakeLetter("S", DuelSide.Rival);

    public VersusLetters()
    {
        Width = 400;
        Height = 300;
        Children = [v, s];
        Active = false;
    }

    private static Label MakeLetter(string letter, DuelSide side) => new(letter)
    {
        FontSize = 380, Weight = 800, Colour = SKColors.White, OutlineColour = side.Ink(), OutlineWidth = 34,
        Offset = side == DuelSide.Mine ? Outlines.V(-100, 8) : Outlines.V(100, -8), Rotation = -.08f,
    };

    private void SpreadLetters(float distance)
    {
        v.Translation = Outlines.V(-distance, 0);
        s.Translation = Outlines.V(distance, 0);
    }

    /// <summary>Lets the letters fly in from beyond the screen's edges.</summary>
    public Tween Clash()
    {
        Active = true;
        float startDistance = MathF.Max(900, Parent!.ActualSize.X / 2);
        SpreadLetters(startDistance);
        return Tween(.26f, t =>
        {
            SpreadLetters(startDistance * (1 - t));
            if (t >= 1) Tween(.4f, rebound => SpreadLetters(34 * rebound), Ease.Punch(3));
        }, Ease.In);
    }
}
