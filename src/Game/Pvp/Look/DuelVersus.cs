using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>
/// The picture before a match: the player's half of the screen and the opponent's, with a seam of cells between them.
/// During the search for an opponent, faces run past in the other half.
/// </summary>
public sealed class DuelVersus : Node
{
    private const float Large = 640;
    private readonly Node mine, rival;
    private readonly VersusLetters versusSign = new() { Order = 3 };
    private readonly DuelHalf blue = new(DuelSide.Mine), orange = new(DuelSide.Rival);
    private readonly Particles sparks = new() { Width = Length.Fill, Height = Length.Fill, Order = 4 };
    private readonly DuelName rivalName;
    private readonly DuelPlayer me, opponent;
    private Routine? searching;

    /// <param name="waits">The text in place of the opponent's name during the search.</param>
    public DuelVersus((string Name, int Avatar) player, string waits)
    {
        (Width, Height) = (Length.Fill, Length.Fill);
        rivalName = new DuelName(DuelSide.Rival, waits);
        me = new DuelPlayer(player.Avatar, DuelSide.Mine, Large);
        mine = Place(me, new DuelName(DuelSide.Mine, player.Name));
        opponent = new DuelPlayer(0, DuelSide.Rival, Large);
        rival = Place(opponent, rivalName);
        Children = [orange, blue, rival, mine, versusSign, sparks];
    }

    private static Node Place(DuelPlayer player, DuelName name) => new()
    {
        Width = Large, Height = Large + 84, Children = [player, name],
    };

    protected override void OnArranged()
    {
        bool isWide = ActualSize.IsWide();
        mine.Scale = rival.Scale = versusSign.Scale = isWide ? 1.5f : Math.Clamp(ActualSize.Y / 2340, .8f, 1);
        mine.Offset = ActualSize * (isWide ? V(-.25f, .03f) : V(-.14f, .262f));
        rival.Offset = ActualSize * (isWide ? V(.25f, -.03f) : V(.14f, -.24f));
    }

    protected override void OnShow()
    {
        mine.Tween(.5f, t => mine.Translation = V(-900 * (1 - t), 120 * (1 - t)), Ease.Back(1.1f));
        rival.Tween(.5f, t => rival.Translation = V(900 * (1 - t), -120 * (1 - t)), Ease.Back(1.1f), .1f);
        searching = Start(Search());
    }

    private Steps Search()
    {
        yield return Wait.Seconds(.7f);
        for (int i = 0; ; i++)
        {
            opponent.ShowPassingFace(1 + App.Current.Random.Next(40));
            yield return Wait.Seconds(.16f);
        }
    }

    /// <summary>
    /// Shows the opponent who was found: both players raise their arms, and the letters V and S strike together between
    /// them.
    /// </summary>
    public Steps ShowOpponent((string Name, int Avatar) found)
    {
        searching?.End();
        opponent.Show(found.Avatar);
        rivalName.Say(found.Name);
        yield return opponent.Tween(.45f, t => opponent.Scale = .6f + .4f * t, Ease.Back(2.4f));
        me.TakePose(DuelPose.Cheer);
        opponent.TakePose(DuelPose.Cheer);
        AudioManager.Instance.PlaySound(AudioType.Duel_Clash);
        yield return versusSign.Clash();
        sparks.Burst(ActualSize / 2, 46, 1900, 34, 1.1f, DuelSide.Mine.Colour(), DuelSide.Rival.Colour(),
            SKColors.White, Palette.Sun);
        mine.Tween(.5f, t => mine.Translation = V(-46 * t, 30 * t), Ease.Punch(1));
        yield return rival.Tween(.5f, t => rival.Translation = V(46 * t, -30 * t), Ease.Punch(1));
        me.TakePose(DuelPose.Stand);
        opponent.TakePose(DuelPose.Stand);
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
        label = Add(new NameLabel(name) { FontSize = 60, Weight = 800, Color = side.Ink() });
    }

    public void Say(string name) => label.Text = name;
}

/// <summary>The letters V and S, which come from both sides and strike against each other.</summary>
internal sealed class VersusLetters : Node
{
    private readonly Label v = MakeLetter("V", DuelSide.Mine), s = MakeLetter("S", DuelSide.Rival);

    public VersusLetters()
    {
        (Width, Height) = (400, 300);
        Children = [v, s];
        Active = false;
    }

    private static Label MakeLetter(string letter, DuelSide side) => new(letter)
    {
        FontSize = 380, Weight = 800, Color = SKColors.White, OutlineColor = side.Ink(), OutlineWidth = 34,
        Offset = side == DuelSide.Mine ? Outlines.V(-100, 8) : Outlines.V(100, -8), Rotation = -.08f,
    };

    private void SpreadLetters(float by) => (v.Translation, s.Translation) = (Outlines.V(-by, 0), Outlines.V(by, 0));

    /// <summary>Lets the letters fly in from beyond the screen's edges.</summary>
    public Tween Clash()
    {
        Active = true;
        float away = MathF.Max(900, Parent!.ActualSize.X / 2);
        SpreadLetters(away);
        return Tween(.26f, t =>
        {
            SpreadLetters(away * (1 - t));
            if (t >= 1) Tween(.4f, back => SpreadLetters(34 * back), Ease.Punch(3));
        }, Ease.In);
    }
}
