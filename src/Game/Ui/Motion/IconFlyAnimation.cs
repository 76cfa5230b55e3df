namespace Zimoweave;

/// <summary>Lets icons fly to a node, one after another. The node pulses whenever one arrives.</summary>
public sealed class IconFlyAnimation(Node target, string icon, float size = 84)
{
    /// <summary>How far a path bends at most.</summary>
    private const float Bend = 200;
    private Tween? punchTween;

    public int maxFlyers = 20;
    /// <summary>
    /// The time of a flight and between two starts, in seconds, and how much the node grows at an arrival.
    /// </summary>
    public float flightTime = .7f, stagger = .08f, landPunch = .2f;

    /// <summary>Starts the flight.</summary>
    /// <param name="onLanded">Called for each arrival, with the number of icons that have arrived, and of all that
    /// fly.</param>
    public void Fly(Node from, int amount, Action<int, int>? onLanded = null)
    {
        int flyers = Math.Min(amount, maxFlyers), landed = 0;
        for (int i = 0; i < flyers; i++)
        {
            var random = App.Current.Random;
            var flyer = new Icon(icon, size);
            WalletFlights.PutOnTop(flyer, from.Center, target);
            new ItemLerper3(flyer)
            {
                endPosition = target, delayAmmount = stagger * i, transitionTime = flightTime,
                xOffsetMultiplier = Bend * (random.NextSingle() * 2 - 1),
                yOffsetMultiplier = Bend * (.5f + random.NextSingle()),
                OnLerpEnd = () =>
                {
                    flyer.Remove();
                    punchTween?.Finish();
                    if (target.IsVisible)
                        punchTween = target.Pulse(.25f, growth: landPunch, swings: 3);
                    landed++;
                    onLanded?.Invoke(landed, flyers);
                },
            }.StartLerping();
        }
    }
}
