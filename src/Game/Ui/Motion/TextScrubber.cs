namespace Zimoweave;

/// <summary>A label that counts from one number to another.</summary>
public class TextScrubber : Label
{
    private Tween? countTween;

    public int min, max = 1;
    public float time;
    public string prefix = "", postfix = "";

    public void Scrub()
    {
        countTween?.End();
        countTween = Tween(time, t => Show(t < 1 ? (int)(min + t * (max - min)) : max), Ease.Linear);
    }

    private void Show(int number) => Text = prefix + number + postfix;
}
