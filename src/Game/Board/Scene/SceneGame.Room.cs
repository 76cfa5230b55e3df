namespace Zimoweave;

// How the board and Zimo share the room that the screen has.
public sealed partial class SceneGame
{
    private const float ZimoSize = 440, Gap = 40;
    private static readonly Layout oneBelowTheOther = Layout.Column(Gap);

    private readonly HashSet<string> zimoIsAwayFor = [];
    private Tween? fadingZimo;

    /// <summary>Along the upper edge of the card: worms and bosses need the room.</summary>
    private static Vector2 ZimoPlace()
    {
        if (Game.CurrentModel?.GetBossName() != null) return new(.14f, 0);
        return new(Game.CurrentModel?.GetWormsCount() > 0 ? .2f : .5f, 0);
    }

    /// <summary>A lesson may need the room below the switch, and its board is seen for a moment after it.</summary>
    private readonly bool teaches = Game.IsTutorial;

    private static bool IsShort(Vector2 screen, bool teaches) => screen.IsLow() && !teaches;
    private static bool IsFilled(Vector2 screen, bool teaches) => IsShort(screen, teaches) && !screen.IsTablet();

    private static Backdrop Behind() => new(CosmeticLoader.LevelScenery)
    {
        IsCrowded = ZimoPlace().X < .5f || Game.IsTutorial,
        IsBare = IsFilled(App.Current.Root.Extent, Game.IsTutorial),
    };

    /// <summary>
    /// Where one plays: behind the board that is open, also when what led there has ended, as a run over the lava does.
    /// </summary>
    public static Scenery Surroundings =>
        App.Current.Root.Find<SceneGame>()?.backdrop.Scenery ?? CosmeticLoader.LevelScenery;

    /// <summary>The place behind the next level: never seen, but its picture is there when the level needs it.</summary>
    public static Node PlaceAhead()
    {
        var place = Behind();
        (place.ComesWhole, place.Opacity, place.Touchable) = (true, 0, false);
        return place;
    }

    private static bool IsLarge => Game.CurrentModel?.levelPattern.GetLength(0) > 10;

    protected override void OnArranged()
    {
        backdrop.IsBare = IsFilled(Extent, teaches);
        if (Extent.IsWide()) LieBeside();
        else LieAbove();
        bar.CountersEnd = (Extent.IsWide() ? tools.CrossButtonHelper.Find<KeyCap>()! : desk).Bounds.Top;
    }

    private static readonly (Vector2 Anchor, Vector2 Offset) besideGear = (Place.TopRight, new(-150, 70));

    private void SetSkipButton((Vector2 Anchor, Vector2 Offset) place) =>
        (tools.skipTutButton!.Anchor, tools.skipTutButton.Offset) = place;

    /// <summary>
    /// The board takes the width that there is, up to a tablet's, or more if the tools can stand beside it. On a short
    /// screen Zimo is as small as the room above the board asks.
    /// </summary>
    private void LieAbove()
    {
        bool isShort = IsShort(Extent, teaches), teachesBelow = teaches && ZimoPlace().X < .5f;
        bool isAside = Extent.IsHalf() && !teachesBelow;
        float side = isAside ? SideBesideTools
            : Math.Clamp(Extent.X - (IsLarge ? 8 : 44), 1036, isShort ? MostAbove : 1072);
        // The bar is as wide as board and tools; in a lesson its counters keep off what is said.
        Length across = isAside ? side + ToolsAside + 2 * LevelBar.Edge : teaches ? Length.Fill : Length.Stage;
        (stack.Layout, stack.Padding, perch.Active) = (oneBelowTheOther, new(0, Head, 0, Foot), true);
        (Column, tools.Scale, tools.Loose) = (0, 1, isAside);
        if (isAside) StandAside(side);
        else StandBelow(inOneRow: isShort);
        bar.LieAbove(across);
        focus.description.LieAbove();
        options.Across = skip.Width = across;
        SetSkipButton(Game.Mode.RefillsBoard ? (Place.TopLeft, new(36, 186)) : besideGear);     // there is a clock
        (desk.Width, desk.Height) = (side, Math.Max(side, 1060) + (IsLarge && !isShort ? 36 : 0));
        float most = ZimoPlace().X < .5f ? 330 : ZimoSize;
        (zimo.Anchor, zimo.Offset) = (ZimoPlace(), new(0, 12));
        zimo.Scale = Math.Clamp((perch.Extent.Y + 30) / ZimoSize, .3f, most / ZimoSize);
    }

    /// <summary>Beside a board his words keep to his column.</summary>
    public void LetZimoSay(string words, float seconds)
    {
        var head = zimo.ToScreen(new(zimo.Extent.X / 2, 0));
        SpeechBubbleManager.Say(Column == 0 ? new SpeechBubble(head, words, seconds)
            : new SpeechBubble(head, words, seconds, lean: .5f, widest: (Column - 140) / Bubble.Larger));
    }

    /// <summary>So long he takes to step aside.</summary>
    public const float ZimoGoes = .2f;

    /// <summary>
    /// There is one Zimo on the screen: he steps aside while he teaches, and when a popup brings him along.
    /// </summary>
    public void ShowZimo(bool show, string why, float seconds = ZimoGoes)
    {
        if (!(show ? zimoIsAwayFor.Remove(why) : zimoIsAwayFor.Add(why)) || !zimo.InTree) return;
        bool comes = zimoIsAwayFor.Count == 0;
        fadingZimo?.End();
        zimo.Active = true;
        float from = zimo.Opacity, to = comes ? 1 : 0;
        fadingZimo = zimo.Tween(seconds, t =>
        {
            zimo.Opacity = from + (to - from) * t;
            zimo.Active = comes || t < 1;
        });
    }
}
