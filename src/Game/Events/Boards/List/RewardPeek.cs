/*
 * Shows prizes as one line of icons and amounts in a bubble; the app-wide Current remembers the
 * last one, so that Show and Hide can send it away.
 */
namespace Zimoweave;

/// <summary>A look at a prize that is still to be won, for as long as the finger stays.</summary>
public sealed class RewardPeek : Bubble
{
    private sealed class Current { public RewardPeek? Shown; }

    private RewardPeek(string rewards, Vector2 at) : base(rewards, at, .5f, false, 900) { }

    public static void Show(Node at, List<Reward>? rewards)
    {
        // Runs before the check below, so that an empty prize still closes the previous bubble.
        Hide();
        if (rewards is not { Count: > 0 }) return;
        string line = string.Join("   ", rewards.Select(Written));
        App.One<Current>().Shown = App.Current.Root.Add(new RewardPeek(line, at.ToScreen(new(at.Extent.X / 2, 0))));
    }

    public static void Hide() => App.One<Current>().Shown?.Leave();

    private static string Written(Reward reward)
    {
        var icon = new RewardIcon().Setup(reward);
        return $"<size=76><icon={icon.Icon.Picture}></size> {icon.Amount.Text}";
    }

    protected override void OnEnter()
    {
        base.OnEnter();
        Appear();
    }

    protected override void Leave()
    {
        // Shown is not cleared, so Hide can reach an earlier bubble again.
        if (!Ended) Start(Leaving());
    }

    private Steps Leaving()
    {
        yield return Vanish();
        Remove();
    }
}
