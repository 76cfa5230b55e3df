using System.Text;
using System.Text.RegularExpressions;

namespace Engine;

/// <summary>
/// Decides where lines may end. Korean breaks only at spaces, and Japanese only where a phrase begins: after kana,
/// before another script. Everywhere else an invisible word joiner keeps the letters together; the round fonts contain
/// it as an empty character. French "prends-la" isn't broken at the hyphen.
/// </summary>
internal static partial class LineBreaks
{
    /// <summary>Two characters that join words, because each font contains only one of them.</summary>
    private const char Joiner = '\u2060', LatinJoiner = '\u200D';
    private const char NoBreakSpace = '\u00A0', FirstAsianLetter = '\u2E80';
    /// <summary>The characters after which a speaker pauses, and those that can't begin a line.</summary>
    private const string Pauses = "、，。！？：；…", Closing = Pauses + "」）”ー";

    /// <summary>Returns the text with joiners wherever no line may end.</summary>
    /// <param name="atPauses">True if lines may end only after a comma, a full stop and the like.</param>
    public static string AddJoiners(string text, bool atPauses = false)
    {
        if (text.Any(IsHangul)) text = UnbreakableSpace().Replace(text, $"{NoBreakSpace}");
        bool isJapanese = text.Any(IsKana);
        if (!isJapanese && !atPauses && !text.Any(IsHangul)) return ShortTail().Replace(text, $"-{LatinJoiner}");
        var result = new StringBuilder();
        for (int i = 0; i < text.Length; i++)
        {
            bool followsPause = i > 0 && IsPause(text[i - 1], ' ');
            bool isJoined = atPauses && text[i] == ' ' && !followsPause;
            result.Append(isJoined ? NoBreakSpace : text[i]);

            bool isLast = i + 1 == text.Length;
            if (isLast || char.IsHighSurrogate(text[i])) continue;
            if (char.IsWhiteSpace(text[i]) || char.IsWhiteSpace(text[i + 1])) continue;
            bool mayEnd = atPauses ? IsPause(text[i], text[i + 1]) : isJapanese && BeginsPhrase(text, i);
            if (!mayEnd) result.Append(Joiner);
        }
        return result.ToString();
    }

    /// <summary>True for Chinese, Japanese or Korean text with a comma or full stop in the middle.</summary>
    public static bool HasPauses(string text)
    {
        if (!text.Any(c => c >= FirstAsianLetter)) return false;
        for (int i = 1; i < text.Length; i++)
            if (IsPause(text[i - 1], text[i])) return true;
        return false;
    }

    /// <summary>
    /// True if no line may end between these two characters, because they belong to one word or are joined.
    /// </summary>
    public static bool InsideWord(int last, int next)
    {
        if (last is Joiner or NoBreakSpace && next != ' ') return true;
        if (next is Joiner or NoBreakSpace && last is not (' ' or '\n' or '\u2029')) return true;
        if (last >= FirstAsianLetter || next >= FirstAsianLetter) return false;
        return IsLetter(last) && (IsLetter(next) || ",.:;!?".Contains((char)next));
    }

    private static bool IsPause(char last, char next) =>
        Pauses.Contains(last) && !Closing.Contains(next) || next == ' ' && last is (',' or '.' or '!' or '?' or ':');

    private static bool BeginsPhrase(string text, int i)
    {
        char last = text[i], next = text[i + 1];
        if (!IsHiragana(last) && last is not ('」' or '）')) return IsPause(last, next);
        return !IsHiragana(next) && !Closing.Contains(next) && !StaysWithNext(text, i);
    }

    /// <summary>True for beginnings that mustn't be separated from the next word, as in お茶 and この絵.</summary>
    private static bool StaysWithNext(string text, int i) =>
        text[i] is 'お' or 'ご' || text[i] == 'の' && i > 0 && "こそあど".Contains(text[i - 1]);

    private static bool IsLetter(int c) => Rune.IsValid(c) && Rune.IsLetterOrDigit(new Rune(c));
    private static bool IsHiragana(char c) => c is >= '\u3041' and <= '\u309F';
    private static bool IsKana(char c) => c is >= '\u3041' and <= '\u30FF';
    private static bool IsHangul(char c) => c is >= '\uAC00' and <= '\uD7A3';

    /// <summary>
    /// Finds the spaces between short Korean words and the neighbour with which they must stay:
    /// 이 칸, 한 번, 쳐 줘요; 할 수, 꺼낼 때.
    /// </summary>
    [GeneratedRegex(@"(?<=(?<![^\s(""])[이그저한두세네몇첫새안못쳐X]) (?=\p{L})|(?<=\p{L}) (?=[수때](도|는|만|마다|에)?(?!\p{L}))")]
    private static partial Regex UnbreakableSpace();

    /// <summary>Finds the hyphens before short endings, as in "prends-la".</summary>
    [GeneratedRegex(@"(?<=\p{L})-(?=\p{L}{1,4}\b)")]
    private static partial Regex ShortTail();
}
