namespace Zimoweave;

/// <summary>Where a card has its picture.</summary>
public enum PicturePlace
{
    /// <summary>Above the words, as on a phone.</summary>
    InCard,
    /// <summary>At their left, as high as they are: in half a screen, if they are clearly larger so.</summary>
    BesideWords,
    /// <summary>It fills a wide window, and the card stands at its right.</summary>
    OnScreen,
}

// Only the card knows what room there is: it says where its picture lies, and makes room for that.
public partial class Card
{
    /// <summary>Between picture and words; between the card and the edge of a wide window.</summary>
    private const float Margin = 30, FromEdge = 130;
    /// <summary>Of a wide window, by the widest card.</summary>
    internal static float MostTaken => 960 * Most + 2 * FromEdge;
    /// <summary>The time that is left hung over the picture.</summary>
    private const float Tag = 70;
    /// <summary>A picture is shown at least so large beside the words: they have the more room.</summary>
    private const float Smallest = .7f;
    /// <summary>So many times as large the words have to become there: the picture becomes smaller.</summary>
    private const float Clearly = 1.035f;

    /// <summary>One on each page that has some.</summary>
    private readonly List<PictureWindow> pictures = [];
    /// <summary>The one that doesn't lie above the words, and where the card stood when it still did.</summary>
    private PictureWindow? picture;
    private (Vector2 Anchor, Vector2 Offset) alone;
    /// <summary>So much more room it has at its left and its top than its popup gave it.</summary>
    private Vector2 added;
    private Vector2 chosenFor;
    private Tween? coming;
    private bool IsFilling => picture?.Lies == PicturePlace.OnScreen;

    internal void Hang(PictureWindow picture) => pictures.Add(picture);
    internal void TakeDown(PictureWindow picture) => pictures.Remove(picture);

    /// <summary>Before the popup comes, and in each frame: a page may be turned, the window have a new size.</summary>
    internal void PlacePicture()
    {
        if (pictures.Count == 0 && picture == null || Popup is not { } popup) return;
        bool hasNewSize = chosenFor != popup.Extent;
        chosenFor = popup.Extent;
        if (App.Current.IsWide()) ShowOnScreen(popup);
        else ShowBesideWords(popup, hasNewSize);
    }

    /// <summary>It lies above the words again, and the card as its popup put it.</summary>
    private void TakeBack()
    {
        if (picture == null) return;
        coming?.Finish();
        if (IsFilling) (Anchor, Offset) = alone;
        if (!picture.Ended) picture.LieInCard();
        picture = null;
        MakeRoom(default);
    }

    private void MakeRoom(Vector2 room)
    {
        var more = room - added;
        added = room;
        Width = Width with { Value = Width.Value + more.X };
        Padding = Padding with { Left = Padding.Left + more.X, Top = Padding.Top + more.Y };
    }

    // ---- in half a screen

    /// <summary>Chosen as the card comes in, or in a new window: nothing leaps while one looks at it.</summary>
    private void ShowBesideWords(PopupBase popup, bool hasNewSize)
    {
        if (hasNewSize || picture is { Ended: true } || popup.IsArriving && picture == null)
        {
            if (IsFilling) popup.popuper.fillsScreen = false;
            TakeBack();
            var next = pictures.Find(one => one.Parent == this && !one.OnlyWide);
            if (Most > 1 && next != null && RoomBeside(next) is { } room)
            {
                picture = next;
                MakeRoom(room);
                next.LieBesideWords(new(Margin, Padding.Top), room.X - Margin);
            }
            Fit();
        }
        picture?.BeAsHighAs(Extent.Y - Padding.Sum.Y);
    }

    /// <summary>What the words leave free, or none if they aren't clearly larger so.</summary>
    private Vector2? RoomBeside(PictureWindow next)
    {
        var (size, isAbove) = (next.Made, !next.OnlyAside);
        var words = Extent - new Vector2(0, isAbove ? size.Y + Margin : 0);
        float high = words.Y - Padding.Sum.Y,
            wide = (App.Current.Extent.X - 2 * Side) / Most - words.X - Margin,
            part = Math.Clamp(MathF.Min(high / size.Y, wide / PictureWindow.Page), Smallest, 1);
        var room = new Vector2(PictureWindow.Page * part + Margin, Find<TimeTag>() == null ? 0 : Tag);
        float gain = ScaleFor(words + room) / ScaleFor(Extent);
        return high >= size.Y * Smallest && gain >= (isAbove ? Clearly : 1) ? room : null;
    }

    // ---- in a wide window

    private void ShowOnScreen(PopupBase popup)
    {
        var next = pictures.Find(one => one.MayFillScreen);
        if (next != picture || picture != null && !IsFilling)
        {
            bool comes = next != null && !IsFilling && !App.Current.HasNewSize && popup.popuper.StandsFor(0);
            TakeBack();
            if (next != null) GiveScreenTo(next, popup);
            if (comes) Start(ComeLater(popup));
            else popup.popuper.fillsScreen = next != null;
        }
        if (picture != null) StandBeside(picture, popup.Extent);
    }

    private void GiveScreenTo(PictureWindow next, PopupBase popup)
    {
        (picture, alone) = (next, (Anchor, Offset));
        next.FillScreen(popup);
        MakeRoom(new(0, Find<TimeTag>() == null ? 0 : Tag));
    }

    /// <summary>The popup stands already: what is behind it is seen until its picture has come.</summary>
    private Steps ComeLater(PopupBase popup)
    {
        yield return coming = picture!.FadeIn();
        popup.popuper.fillsScreen = IsFilling;
    }

    private void StandBeside(PictureWindow scene, Vector2 screen)
    {
        Fit();
        float width = Width.Value;          // not its extent: rounded to whole pixels, that depends on its place
        float wide = width * Scale;
        (Anchor, Offset) = (Place.Right, new(-FromEdge - (wide - width) / 2, alone.Offset.Y));
        scene.LeaveRoom(screen, wide + 2 * FromEdge);
    }

    protected override void OnLeave()
    {
        if (IsFilling && Popup is { Ended: false } popup) popup.popuper.fillsScreen = false;
    }
}
