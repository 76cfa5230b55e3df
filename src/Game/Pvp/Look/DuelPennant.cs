/*
 * Slides a ribbon in from one side, holds it in the middle for .75 seconds, sends it out on the
 * other side and removes it.
 */
namespace Zimoweave;

/// <summary>A banner that crosses the board with a few words, such as who begins.</summary>
internal sealed class DuelPennant : Node
{
    public DuelPennant()
    {
        Width = Length.Fill;
        Height = 150;
        Touchable = false;
    }

    public Steps CrossBoard(DuelSide side, string text)
    {
        var cloth = new Ribbon(text, 660)
        {
            Title = { IsPlainText = true }, Tone = side.Tone(), Anchor = Place.Center, Pivot = Place.Center,
            Offset = default,
        };
        ReplaceChildren(cloth);
        // The player's ribbon starts at -1300 and leaves at +1300, while the rival's runs the
        // other way.
        int startDirection = side == DuelSide.Mine ? -1 : 1;
        yield return cloth.Tween(.4f, t => cloth.Translation = V(startDirection * 1300 * (1 - t), 0), Ease.Back(1.1f));
        yield return Wait.Seconds(.75f);
        yield return cloth.Tween(.28f, t => cloth.Translation = V(-startDirection * 1300 * t, 0), Ease.In);
        cloth.Remove();
    }
}
