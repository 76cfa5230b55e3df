namespace Zimoweave;

/// <summary>Where the picture of a card is.</summary>
public enum PicturePosition
{
    /// <summary>In the card, above the text, as on a phone.</summary>
    InCard,
    /// <summary>
    /// In the card, at the left of the text and as high. Used in a window of half a screen if it makes the text clearly
    /// larger.
    /// </summary>
    BesideText,
    /// <summary>
    /// In the card, smaller, at the left of its <see cref="PictureCaption" />. Used if the card is too high for the
    /// window.
    /// </summary>
    BesideCaption,
    /// <summary>All over a wide window, with the card at the right.</summary>
    OnScreen,
}

// Decides where the picture of a card goes, and makes room for it in the card.
public partial class Card
{
    /// <summary>The gap between the picture and the text.</summary>
    private const float PictureMargin = 30;
    /// <summary>The gap between the card and the edge of a wide window.</summary>
    private const float EdgeMargin = 130;
    /// <summary>The width that the widest card takes up in a wide window, with the gaps beside it.</summary>
    internal static float MaxWidthTaken => 960 * MaxScale + 2 * EdgeMargin;
    /// <summary>The smallest scale of a picture beside the text.</summary>
    private const float MinPictureScale = .7f;
    /// <summary>
    /// How many times larger the text must become if the picture goes beside it, because the picture itself gets
    /// smaller.
    /// </summary>
    private const float MinTextGain = 1.035f;
    /// <summary>
    /// The smallest height of the text as a part of the height of a picture beside it. A card with less text would look
    /// empty.
    /// </summary>
    private const float MinTextShare = .5f;
    /// <summary>If the card would have to be smaller than this, its picture goes beside the caption.</summary>
    private const float MinScaleWithLargePicture = .84f;

    /// <summary>The pictures of the card: one for each page that has a picture.</summary>
    private readonly List<PictureWindow> pictures = [];
    /// <summary>The picture that is currently not above the text, if any, and where the card was before that.</summary>
    private PictureWindow? movedPicture;
    /// <summary>The last picture that was placed in half a screen, above the text or beside it.</summary>
    private PictureWindow? placedPicture;
    private (Vector2 Anchor, Vector2 Offset) ownPlace;
    /// <summary>The padding that was added at the left and at the top of the card for the picture.</summary>
    private Vector2 addedPadding;
    private Vector2 lastPopupSize;
    private Tween? pictureFade;

    /// <summary>
    /// True if a picture is beside the text or all over the screen, so that it doesn't add to the height of its page.
    /// </summary>
    internal bool HasPictureOutside => movedPicture != null;
    private bool IsPictureOnScreen => movedPicture?.Placement == PicturePosition.OnScreen;
    /// <summary>
    /// The space for the tag with the time left, if the card has one. The tag hangs over a picture above the text;
    /// elsewhere it needs room of its own.
    /// </summary>
    private float TagPadding => Find<TimeTag>() == null ? 0 : 70;

    internal void AddPicture(PictureWindow picture) => pictures.Add(picture);
    internal void RemovePicture(PictureWindow picture) => pictures.Remove(picture);

    /// <summary>
    /// Puts the picture where it belongs in this window. Called before the popup opens and in each frame, because the
    /// page or the window's size may change.
    /// </summary>
    internal void PlacePicture()
    {
        if (pictures.Count == 0 && movedPicture == null) return;
        if (Popup is not { } popup) return;
        bool hasNewSize = lastPopupSize != popup.ActualSize;
        lastPopupSize = popup.ActualSize;
        if (App.Current.IsWide()) ShowOnScreen(popup);
        else ShowBesideText(popup, hasNewSize);
    }

    /// <summary>Puts the picture back above the text, and the card back to its own place.</summary>
    private void ResetPicture()
    {
        if (movedPicture == null) return;
        pictureFade?.Finish();
        if (IsPictureOnScreen) (Anchor, Offset) = ownPlace;
        if (!movedPicture.Ended) movedPicture.PlaceInCard();
        Find<PictureCaption>()?.HasPicture = false;
        movedPicture = null;
        SetAddedPadding(default);
    }

    private void SetAddedPadding(Vector2 padding)
    {
        var change = padding - addedPadding;
        addedPadding = padding;
        Width = Width with { Value = Width.Value + change.X };
        Padding = Padding with { Left = Padding.Left + change.X, Top = Padding.Top + change.Y };
    }

    // ---- in half a screen, and on a phone

    /// <summary>
    /// Puts the picture beside the text, or beside its caption, if that is better. Decided only when the card opens,
    /// the window's size changes or there is another picture, so that nothing jumps while the player looks.
    /// </summary>
    private void ShowBesideText(PopupBase popup, bool hasNewSize)
    {
        bool isStillOpening = popup.IsOpening && movedPicture == null;
        var nextPicture = pictures.Find(picture => picture.MayStandBesideText);
        if (hasNewSize || isStillOpening || nextPicture != placedPicture)
        {
            // If another page opens, its picture takes the place of the last one, so that the card doesn't change.
            bool isOtherPage = !hasNewSize && movedPicture is { Placement: PicturePosition.BesideText };
            Vector2? samePadding = isOtherPage ? addedPadding : null;
            if (IsPictureOnScreen) popup.popuper.fillsScreen = false;
            ResetPicture();
            placedPicture = nextPicture;
            if (MaxScale > 1 && nextPicture != null
                && (samePadding ?? FindPaddingBesideText(nextPicture)) is { } padding)
            {
                movedPicture = nextPicture;
                SetAddedPadding(padding);
                nextPicture.PlaceBesideText(new(PictureMargin, Padding.Top), padding.X - PictureMargin);
            }
            else if (nextPicture != null && ScaleFor(ActualSize) < MinScaleWithLargePicture
                && Find<PictureCaption>() is { } caption)
            {
                movedPicture = nextPicture;
                caption.HasPicture = true;
                nextPicture.PlaceBesideCaption(caption);
            }
            Fit();
        }
        if (movedPicture is { Placement: PicturePosition.BesideText })
            movedPicture.MatchHeight(ActualSize.Y - Padding.Sum.Y);
    }

    /// <summary>
    /// Keeps the card high enough for a picture beside a short text, so that the picture doesn't get flat.
    /// </summary>
    protected override Vector2 MeasureContent(Vector2 available)
    {
        var size = base.MeasureContent(available);
        if (movedPicture is { Placement: PicturePosition.BesideText } picture)
            size.Y = MathF.Max(size.Y, picture.StandardSize.Y * picture.Scale);
        return size;
    }

    /// <summary>
    /// Returns the padding that makes room for a picture beside the text, or null if the picture is better above it.
    /// </summary>
    private Vector2? FindPaddingBesideText(PictureWindow picture)
    {
        var size = picture.StandardSize;
        bool isAboveText = !picture.OnlyBesideText;
        var textSize = ActualSize - new Vector2(0, isAboveText ? size.Y + PictureMargin : 0);
        float textHeight = textSize.Y - Padding.Sum.Y;
        float freeWidth = (App.Current.ScreenSize.X - 2 * SideMargin) / MaxScale - textSize.X - PictureMargin;
        float scale = Math.Clamp(freeWidth / PictureWindow.WidthBesideText, MinPictureScale, 1);
        var padding = new Vector2(PictureWindow.WidthBesideText * scale + PictureMargin, TagPadding);
        float extraHeight = MathF.Max(0, size.Y * scale - textHeight);
        float textGain = ScaleFor(textSize + padding + new Vector2(0, extraHeight)) / ScaleFor(ActualSize);
        if (!isAboveText) return textGain >= 1 && extraHeight == 0 ? padding : null;
        if (textGain < MinTextGain) return null;
        if (textHeight >= size.Y * MinPictureScale)
        {
            // Beside a high text the picture becomes higher, so it may be narrower. But it mustn't lose more of its
            // area than the text gains.
            float textAreaGain = textGain * textGain;
            float pictureAreaGain = textAreaGain * scale * MathF.Max(scale, textHeight / size.Y);
            return textAreaGain * pictureAreaGain >= 1 ? padding : null;
        }
        bool isPictureSmaller = textGain * scale * PictureWindow.WidthBesideText < size.X;
        bool isCardEmpty = textHeight < size.Y * scale * MinTextShare;
        return isPictureSmaller || isCardEmpty ? null : padding;
    }

    // ---- in a wide window

    private void ShowOnScreen(PopupBase popup)
    {
        var nextPicture = pictures.Find(picture => picture.MayFillScreen);
        if (nextPicture != movedPicture || movedPicture != null && !IsPictureOnScreen)
        {
            bool fadesIn = nextPicture != null && !IsPictureOnScreen && !App.Current.HasNewSize
                && popup.popuper.IsOpenFor(0);
            ResetPicture();
            if (nextPicture != null) FillScreenWith(nextPicture, popup);
            if (fadesIn) Start(FadeInPicture(popup));
            else popup.popuper.fillsScreen = nextPicture != null;
        }
        if (movedPicture != null) PlaceBeside(movedPicture, popup.ActualSize);
    }

    private void FillScreenWith(PictureWindow picture, PopupBase popup)
    {
        movedPicture = picture;
        ownPlace = (Anchor, Offset);
        picture.FillScreen(popup);
        SetAddedPadding(new(0, TagPadding));
    }

    /// <summary>
    /// Fades in the picture of a popup that is open already. What is behind the popup stays visible until then.
    /// </summary>
    private Steps FadeInPicture(PopupBase popup)
    {
        pictureFade = movedPicture!.FadeIn();
        yield return pictureFade;
        popup.popuper.fillsScreen = IsPictureOnScreen;
    }

    private void PlaceBeside(PictureWindow picture, Vector2 screen)
    {
        Fit();
        float width = Width.Value;  // not ActualSize: it is rounded to whole pixels, which depends on the card's place
        float scaledWidth = width * Scale;
        Anchor = Place.Right;
        Offset = new(-EdgeMargin - (scaledWidth - width) / 2, ownPlace.Offset.Y);
        picture.LeaveSpaceForCard(screen, scaledWidth + 2 * EdgeMargin);
    }

    protected override void OnLeave()
    {
        if (IsPictureOnScreen && Popup is { Ended: false } popup) popup.popuper.fillsScreen = false;
    }
}
