/*
 * Puts one waving figure into the ring and keeps that same object reachable through the property.
 */
namespace Zimoweave;

/// <summary>Zimo in a swimming ring.</summary>
public sealed class SwimmingZimo : SwimmingRing
{
    public Zimo Zimo { get; }

    public SwimmingZimo()
        : this(new Zimo(216, ZimoPose.Wave) { Pivot = Zimo.Feet, Anchor = Place.TopLeft, Offset = V(0, 38) }) { }

    private SwimmingZimo(Zimo zimo) : base(zimo) => Zimo = zimo;
}
