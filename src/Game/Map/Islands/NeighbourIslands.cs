namespace Zimoweave;

/// <summary>
/// The two islands next to the one on the map, far out at sea. Only a wide window shows them. A tap opens the list of
/// all islands; as long as that list is locked, a tooltip tells when the tapped island opens.
/// </summary>
public sealed class NeighbourIslands : Node
{
    /// <summary>
    /// The scale of the two islands, their distance from the main island if there is enough room, and half the width
    /// that each needs.
    /// </summary>
    private const float IslandScale = .72f, MaxDistance = 1050, HalfWidth = 224;
    /// <summary>The width that buttons cover at each edge of the window.</summary>
    private const float ButtonWidth = 206;

    private readonly int chapter;
    private float distance;

    public NeighbourIslands(int chapter)
    {
        this.chapter = chapter;
        Anchor = Place.TopLeft;
    }

    protected override void OnShow()
    {
        if (Children.Count > 0) return;
        var nearest = Player.ChapterModelCache.Keys.Where(other => other != chapter)
            .OrderBy(other => Math.Abs(other - chapter)).Take(2).Order();
        foreach (int number in nearest) Add(CreateNeighbour(number));
        PlaceIslands();
        FadeIn(.5f);
    }

    /// <summary>
    /// Places the islands for a window of this size. They move closer to the main island if buttons would cover them.
    /// </summary>
    public void FitInto(Vector2 window)
    {
        Active = window.IsWide();
        var margins = MapLayout.Wide.Margins;
        float zoom = (window.Y - margins.Top - margins.Bottom) / Island.Frame.Height;
        distance = MathF.Min(MaxDistance, (window.X / 2 - ButtonWidth) / zoom - HalfWidth);
        PlaceIslands();
    }

    private void PlaceIslands()
    {
        for (int i = 0; i < Children.Count; i++)
            Children[i].Offset = V(Island.Frame.MidX + (i == 0 ? -distance : distance), 560 + 20 * i);
    }

    private static Node CreateNeighbour(int chapter)
    {
        var island = Island.Of(chapter - 1);
        var landmark = island.MakeSpot(Island.MissionCount - 1);
        landmark.Offset = default;
        var state = Player.Chapters.GetChapter(chapter);
        bool isListLocked = state == null && Game.currentLevel < GameConstants.unlockLevelChaptersMap;
        landmark.OnTap = () =>
        {
            if (!isListLocked) BottomButton.PressButton(PopupType.Chapters);
            else ToolTipBubble.ShowToolTip(ChapterSegment.UnlockText(chapter), landmark.ToScreen(landmark.Top));
        };
        landmark.Show(state?.completed == true ? MissionSpotLook.Solved : MissionSpotLook.Closed);
        return new Node { Anchor = Place.TopLeft, Scale = IslandScale, Children = [island.MakeIslet(), landmark] };
    }
}
