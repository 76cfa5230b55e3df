using Topten.RichTextKit;

namespace Engine;

/// <summary>
/// Makes the text fit into the available width: the letters shrink until no word is broken and there are few enough
/// lines, and then the lines get similar lengths.
/// </summary>
public partial class Label
{
    private const float MinFontScale = .4f, ShrinkStep = .93f;
    private const int MaxBalancedLines = 6;

    private float fontScale;
    /// <summary>The available width for which the text is laid out.</summary>
    private float layoutWidth = -1;
    /// <summary>The width of the block in which the lines are aligned. It can be wider than the text.</summary>
    private float blockWidth;
    /// <summary>The last available width that was enough for the text as it is laid out now.</summary>
    private float sufficientWidth;
    /// <summary>True while lines may end only after a comma, a full stop and the like.</summary>
    private bool breaksAtPauses;

    /// <summary>
    /// True if the letters of a single line can't shrink any more: if it is still too long, it ends in "…".
    /// </summary>
    private bool IsTruncated => MaxLines == 1 && FontSize * fontScale * ShrinkStep < MinFontSize;

    /// <summary>
    /// Keeps the text as it is laid out if it also fits into this width. Returns false if it must be laid out again. A
    /// difference of one pixel doesn't count, because rounding to whole pixels can cause it. That can happen twice: a
    /// width that is already a little less than the text's may be rounded once more. So this method also compares with
    /// the last width that was enough.
    /// </summary>
    private bool TryKeepLayout(float availableWidth)
    {
        if (block == null) return false;
        if (layoutWidth == availableWidth) return true;
        float pixel = 1 / App.Current.PixelScale;
        if (availableWidth + pixel >= block.MeasuredWidth) sufficientWidth = availableWidth;
        else if (availableWidth + pixel < sufficientWidth) return false;
        // A line that has shrunk may grow again. Several lines may need another number of lines if there is more space.
        return block.LineCount <= 1 ? fontScale == 1 : availableWidth < layoutWidth;
    }

    private void FitText(float availableWidth)
    {
        ShrinkToFit(availableWidth);
        blockWidth = float.IsFinite(availableWidth) ? availableWidth : block!.MeasuredWidth;
        if (block!.LineCount is < 2 or > MaxBalancedLines || !float.IsFinite(availableWidth)) return;
        Balance();
        if (LineBreaks.HasPauses(Text)) BreakAtPauses(availableWidth);
    }

    private void ShrinkToFit(float availableWidth)
    {
        layoutWidth = availableWidth;
        sufficientWidth = float.MaxValue;
        for (fontScale = 1; ; fontScale *= ShrinkStep)
        {
            BuildBlock(availableWidth);
            if (fontScale < MinFontScale || IsTruncated) return;
            bool fits = MaxLines == 0 || block!.LineCount <= MaxLines && block.MeasuredWidth <= availableWidth + .5f;
            if (fits && !BreaksWord()) return;
        }
    }

    /// <summary>True if a word is wider than the label and was broken in the middle.</summary>
    private bool BreaksWord()
    {
        for (int i = 1; i < block!.LineCount; i++)
        {
            if (block.Lines[i - 1].Runs is not [.., var before] || block.Lines[i].Runs is not [var after, ..]) continue;
            if (before.CodePoints.Length == 0 || after.CodePoints.Length == 0) continue;
            if (LineBreaks.InsideWord(before.CodePoints[^1], after.CodePoints[0])) return true;
        }
        return false;
    }

    /// <summary>
    /// Makes the text as narrow as it can be with the same number of lines, so that no single word stands alone in the
    /// last one.
    /// </summary>
    private void Balance()
    {
        int lines = block!.LineCount;
        float tooNarrow = blockWidth / lines, wideEnough = blockWidth;
        for (int i = 0; i < 6; i++)  // each step halves the difference between the two widths
        {
            float middle = (tooNarrow + wideEnough) / 2;
            block.MaxWidth = middle;
            if (block.LineCount > lines || block.MeasuredWidth > middle || BreaksWord()) tooNarrow = middle;
            else wideEnough = middle;
        }
        blockWidth = wideEnough;
        block.MaxWidth = wideEnough;
    }

    /// <summary>
    /// Ends Chinese and Japanese lines where a speaker pauses, after a comma or a full stop, if that takes no
    /// additional line and not much more width.
    /// </summary>
    private void BreakAtPauses(float availableWidth)
    {
        TextBlock oldBlock = block!;
        float oldWidth = blockWidth;
        var oldIcons = icons.ToArray();
        breaksAtPauses = true;
        BuildBlock(availableWidth);
        breaksAtPauses = false;
        blockWidth = availableWidth;
        if (block!.LineCount == oldBlock.LineCount && !BreaksWord())
        {
            Balance();
            if (blockWidth <= oldWidth * 1.4f) return;
        }
        block = oldBlock;
        blockWidth = oldWidth;
        icons.Clear();
        icons.AddRange(oldIcons);
    }
}
