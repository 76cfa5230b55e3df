using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>
/// The two islands next to the one on the map, out at sea. Only a wide window shows so much of it. They lead to the list
/// of all islands; before that opens, they tell when one comes to them.
/// </summary>
public sealed class Neighbours : Node
{
    /// <summary>How far each lies from the island where there is room, and what it needs to each side.</summary>
    private const float Far = .72f, Away = 1050, Half = 224;
    /// <summary>So much of the window lies under the buttons at each edge.</summary>
    private const float Buttons = 206;

    private readonly int chapter;
    private float away;

    public Neighbours(int chapter) => (this.chapter, Anchor) = (chapter, Place.TopLeft);

    protected override void OnShow()
    {
        if (Children.Count > 0) return;
        var nearest = Player.ChapterModelCache.Keys.Where(other => other != chapter)
            .OrderBy(other => Math.Abs(other - chapter)).Take(2).Order();
        foreach (int number in nearest) Add(Seen(number));
        Lay();
        Tween(.5f, t => Opacity = t);
    }

    /// <summary>Clear of the buttons, if it has to be closer to the island.</summary>
    public void LieIn(Vector2 window)
    {
        Active = window.IsWide();
        var around = MapPlan.Wide.Around;
        float zoom = (window.Y - around.Top - around.Bottom) / Island.Frame.Height;
        away = MathF.Min(Away, (window.X / 2 - Buttons) / zoom - Half);
        Lay();
    }

    private void Lay()
    {
        for (int i = 0; i < Children.Count; i++)
            Children[i].Offset = V(Island.Frame.MidX + (i == 0 ? -away : away), 560 + 20 * i);
    }

    /// <summary>Who sails away leaves them behind in the haze.</summary>
    public void Fade() => Tween(.4f, t => Opacity = 1 - t);

    private static Node Seen(int chapter)
    {
        var island = Island.Of(chapter - 1);
        var landmark = island.Portrait(Island.Places - 1);
        landmark.Offset = default;
        var state = Player.Chapters.GetChapter(chapter);
        bool isTold = state == null && Game.currentLevel < GameConstants.unlockLevelChaptersMap;
        landmark.OnTap = () =>
        {
            if (isTold) ToolTipBubble.ShowToolTip(ChapterSegment.OpensAt(chapter), landmark.ToScreen(landmark.Top));
            else BottomButton.Tap(PopupType.Chapters);
        };
        landmark.Show(state?.completed == true ? SpotLook.Solved : SpotLook.Closed);
        return new Node { Anchor = Place.TopLeft, Scale = Far, Children = [island.Islet(), landmark] };
    }
}
