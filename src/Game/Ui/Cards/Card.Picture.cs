namespace Zimoweave;

/// <summary>Where the picture of a card is.</summary>
public enum PicturePlace
{
    /// <summary>In the card, above the text, as on a phone.</summary>
    InCard,
    /// <summary>
    /// In the card, at the left of the text and as high. Used in a window of half a screen if it makes the text clearly
    /// larger.
    /// </summary>
    BesideWords,
    /// <summary>All over a wide window, with the card at the right.</summary>
    OnScreen,
}

// Decides where the picture of a card goes, and makes room for it in the card.
public partial class Card
{
    /// <summary>The gap between picture and text, and the gap between the card and the edge of a wide window.</summary>
    private const float Margin = 30, FromEdge = 130;
    /// <summary>The width that the widest card takes up in a wide window, with the gaps beside it.</summary>
    internal static float MaxWidthTaken => 960 * MaxScale + 2 * FromEdge;
    /// <summary>
    /// The height of the tag with the time left. It hangs over a picture above the text; elsewhere it needs room of its
    /// own.
    /// </summary>
    private const float Tag = 70;
    /// <summary>The smallest scale of a picture beside the text.</summary>
    private const float Smallest = .7f;
    /// <summary>
    /// How many times larger the text must become if the picture goes beside it, because the picture itself gets
    /// smaller.
    /// </summary>
    private const float MinTextGain = 1.035f;

    /// <summary>The pictures of the card: one for each page that has a picture.</summary>
    private readonly List<PictureWindow> pictures = [];
    /// <summary>The picture that is currently not above the text, if any, and where the card was before that.</summary>
    private PictureWindow? picture;
    private (Vector2 Anchor, Vector2 Offset) alone;
    /// <summary>The padding that was added at the left and at the top of the card for the picture.</summary>
    private Vector2 added;
    private Vector2 chosenFor;
    private Tween? coming;
    private bool IsFilling => picture?.Placement == PicturePlace.OnScreen;

    internal void AddPicture(PictureWindow picture) => pictures.Add(picture);
    internal void RemovePicture(PictureWindow picture) => pictures.Remove(picture);

    /// <summary>
    /// Puts the picture where it belongs in this window. Called before the popup opens and in each frame, because the
    /// page or the window's size may change.
    /// </summary>
    internal void PlacePicture()
    {
        if (pictures.Count == 0 && picture == null || Popup is not { } popup) return;
        bool hasNewSize = chosenFor != popup.ActualSize;
        chosenFor = popup.ActualSize;
        if (App.Current.IsWide()) ShowOnScreen(popup);
        else ShowBesideText(popup, hasNewSize);
    }

    /// <summary>Puts the picture back above the text, and the card back to its own place.</summary>
    private void ResetPicture()
    {
        if (picture == null) return;
        coming?.Finish();
        if (IsFilling) (Anchor, Offset) = alone;
        if (!picture.Ended) picture.PlaceInCard();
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

    /// <summary>
    /// Puts the picture beside the text if that is better. Decided only when the card opens or the window's size
    /// changes, so that nothing jumps while the player looks.
    /// </summary>
    private void ShowBesideText(PopupBase popup, bool hasNewSize)
    {
        if (hasNewSize || picture is { Ended: true } || popup.IsOpening && picture == null)
        {
            if (IsFilling) popup.popuper.fillsScreen = false;
            ResetPicture();
            var next = pictures.Find(one => one.Parent == this && !one.OnlyOnWideScreen);
            if (MaxScale > 1 && next != null && RoomBeside(next) is { } room)
            {
                picture = next;
                MakeRoom(room);
                next.PlaceBesideText(new(Margin, Padding.Top), room.X - Margin);
            }
            Fit();
        }
        picture?.MatchHeight(ActualSize.Y - Padding.Sum.Y);
    }

    /// <summary>
    /// Returns the room for a picture beside the text, or null if the text wouldn't become clearly larger.
    /// </summary>
    private Vector2? RoomBeside(PictureWindow next)
    {
        var (size, isAbove) = (next.StandardSize, !next.OnlyBesideText);
        var words = ActualSize - new Vector2(0, isAbove ? size.Y + Margin : 0);
        float high = words.Y - Padding.Sum.Y,
            wide = (App.Current.ScreenSize.X - 2 * Side) / MaxScale - words.X - Margin,
            part = Math.Clamp(MathF.Min(high / size.Y, wide / PictureWindow.WidthBesideText), Smallest, 1);
        var room = new Vector2(PictureWindow.WidthBesideText * part + Margin, Find<TimeTag>() == null ? 0 : Tag);
        float gain = ScaleFor(words + room) / ScaleFor(ActualSize);
        return high >= size.Y * Smallest && gain >= (isAbove ? MinTextGain : 1) ? room : null;
    }

    // ---- in a wide window

    private void ShowOnScreen(PopupBase popup)
    {
        var next = pictures.Find(one => one.MayFillScreen);
        if (next != picture || picture != null && !IsFilling)
        {
            bool comes = next != null && !IsFilling && !App.Current.HasNewSize && popup.popuper.IsOpenFor(0);
            ResetPicture();
            if (next != null) FillScreenWith(next, popup);
            if (comes) Start(FadeInPicture(popup));
            else popup.popuper.fillsScreen = next != null;
        }
        if (picture != null) PlaceBeside(picture, popup.ActualSize);
    }

    private void FillScreenWith(PictureWindow next, PopupBase popup)
    {
        (picture, alone) = (next, (Anchor, Offset));
        next.FillScreen(popup);
        MakeRoom(new(0, Find<TimeTag>() == null ? 0 : Tag));
    }

    /// <summary>
    /// Fades in the picture of a popup that is open already. What is behind the popup stays visible until then.
    /// </summary>
    private Steps FadeInPicture(PopupBase popup)
    {
        yield return coming = picture!.FadeIn();
        popup.popuper.fillsScreen = IsFilling;
    }

    private void PlaceBeside(PictureWindow scene, Vector2 screen)
    {
        Fit();
        float width = Width.Value;  // not ActualSize: it is rounded to whole pixels, which depends on the card's place
        float wide = width * Scale;
        Anchor = Place.Right;
        Offset = new(-FromEdge - (wide - width) / 2, alone.Offset.Y);
        scene.LeaveRoom(screen, wide + 2 * FromEdge);
    }

    protected override void OnLeave()
    {
        if (IsFilling && Popup is { Ended: false } popup) popup.popuper.fillsScreen = false;
    }
}
