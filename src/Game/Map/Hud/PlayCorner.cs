namespace Zimoweave;

/// <summary>Where the player is, and the way on. It steps aside for every popup.</summary>
public sealed class PlayCorner : Node
{
    private readonly PlayLevelButtonUi play = new();
    private readonly Label theEnd = new(Text.Misc("new_levels_coming_soon"))
    {
        Width = 860, Height = 190, FontSize = 48, Lines = 3, Color = Palette.Paper, Outline = new(0x70204A90),
        OutlineWidth = 7,
    };

    public PlayCorner()
    {
        Layout = Layout.Column(30);
        Children = [new ChapterTitle(), play, theEnd];
    }

    protected override void OnEnter()
    {
        _ = new UiPopupInteraction(this, away: 900);
        Listen(ChapterObject.refreshExternalUi, Refresh);
        Refresh();
    }

    /// <summary>After the last level there is nothing to play, but something to look forward to.</summary>
    private void Refresh()
    {
        theEnd.Active = Game.LastLevelReached && !ChampionsLotteryController.Instance.isEventActive;
        play.Active = !theEnd.Active;
    }
}
