namespace Zimoweave;

/// <summary>A label that counts from one number to another.</summary>
public class TextScrubber : Label
{
    private Tween? countTween;

    /// <summary>The first and the last number.</summary>
    public int min, max = 1;
    /// <summary>How long the label counts, in seconds.</summary>
    public float time;
    public string prefix = "", postfix = "";

    /// <summary>Starts to count.</summary>
    public void Scrub()
    {
        countTween?.End();
        countTween = Tween(time, t => Show(t < 1 ? (int)(min + t * (max - min)) : max), Ease.Linear);
    }

    private void Show(int number) => Text = prefix + number + postfix;
}
