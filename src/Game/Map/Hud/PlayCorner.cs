namespace Zimoweave;

/// <summary>Where the player is, and the way on. It steps aside for every popup.</summary>
public sealed class PlayCorner : Node
{
    public PlayCorner()
    {
        Layout = Layout.Column(30);
        Children = [new ChapterTitle(), new PlayLevelButtonUi()];
    }

    protected override void OnEnter() => _ = new UiPopupInteraction(this, away: 900);
}
