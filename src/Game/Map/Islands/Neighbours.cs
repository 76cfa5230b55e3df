using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>
/// The two islands next to the one on the map, out at sea. Only a wide window shows so much of it. They lead to the list
/// of all islands.
/// </summary>
public sealed class Neighbours : Node
{
    private const float Far = .72f;
    private static readonly Vector2 left = V(-480, 560), right = V(1615, 580);

    private readonly int chapter;

    public Neighbours(int chapter) => (this.chapter, Anchor) = (chapter, Place.TopLeft);

    protected override void OnShow()
    {
        if (Children.Count > 0) return;
        var nearest = Player.ChapterModelCache.Keys.Where(other => other != chapter)
            .OrderBy(other => Math.Abs(other - chapter)).Take(2).Order();
        foreach (var (number, at) in nearest.Zip([left, right])) Add(Seen(number, at));
        Tween(.5f, t => Opacity = t);
    }

    /// <summary>Who sails away leaves them behind in the haze.</summary>
    public void Fade() => Tween(.4f, t => Opacity = 1 - t);

    private static Node Seen(int chapter, Vector2 at)
    {
        var island = Island.Of(chapter - 1);
        var landmark = island.Portrait(Island.Places - 1);
        landmark.Offset = default;
        landmark.OnTap = () => BottomButton.Tap(PopupType.Chapters);
        bool isAlive = Player.Chapters.GetChapter(chapter)?.completed == true;
        landmark.Show(isAlive ? SpotLook.Solved : SpotLook.Closed);
        return new Node { Anchor = Place.TopLeft, Offset = at, Scale = Far, Children = [island.Islet(), landmark] };
    }
}
