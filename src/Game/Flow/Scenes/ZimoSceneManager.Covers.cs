namespace Zimoweave;

/// <summary>What covers the screen for a moment: a request that runs, a fade to black.</summary>
public sealed partial class ZimoSceneManager
{
    private LoadingBlocker? blockerObject;

    public bool IsBlockLoaderOn => blockerObject != null;

    /// <summary>Covers the screen while a purchase or a long request runs.</summary>
    public void PopBlockLoader(bool on)
    {
        blockerObject?.Remove();
        blockerObject = on ? App.Current.Root.Add(new LoadingBlocker()) : null;
        InputBlockerController.BlockInput(on, "purchase_blocker");
    }

    /// <summary>Goes to black, acts, and comes back. The delay counts from the beginning.</summary>
    public void FadeToBlack(float intro, float delay, float outro, Action inBetweenAction) =>
        Start(FadeToBlackC(intro, delay, outro, inBetweenAction));

    private static Steps FadeToBlackC(float intro, float delay, float outro, Action inBetweenAction)
    {
        var black = App.Current.Root.Add(new Box
        {
            Width = Length.Fill, Height = Length.Fill, Fill = SKColors.Black, Solid = true, Lift = Layers.Transition,
        });
        yield return black.FadeIn(intro);
        Log.Guard(inBetweenAction, nameof(FadeToBlack));
        yield return Wait.Seconds(delay - intro);
        yield return black.FadeOut(outro);
        black.Remove();
    }

    /// <summary>Zimo flies in place until the answer is there.</summary>
    private sealed class LoadingBlocker : Node
    {
        private readonly Zimo zimo = new(420, Pose.Fly);

        public LoadingBlocker()
        {
            (Width, Height, Solid, Lift) = (Length.Fill, Length.Fill, true, Layers.Transition - 1);
            Children =
            [
                new Box { Width = Length.Fill, Height = Length.Fill, Fill = Palette.Veil },
                new Node
                {
                    Layout = Layout.Column(10),
                    Children = [zimo, new Label(Text.Misc("one_moment")) { FontSize = 56, Color = Palette.Paper }],
                },
            ];
        }

        protected override void OnShow() => this.FadeIn(.2f);
    }
}
