namespace Zimoweave;

/// <summary>Zimo is sorry: over its feelers hangs the sign of the network, struck out.</summary>
public sealed class OfflineZimo : Node
{
    public OfflineZimo()
    {
        Width = 440;
        Height = 470;
        Touchable = false;
        Children =
        [
            new Zimo(400, ZimoPose.Sorry) { Anchor = Place.Bottom },
            new Icon("offline", 140) { Anchor = Place.Top },
        ];
    }
}
