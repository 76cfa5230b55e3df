namespace Zimoweave;

/// <summary>What a thousand views of an advertisement would pay, and who showed it.</summary>
public sealed class ECPMRecord
{
    public float ECPM;
    public string? Network;

    /// <summary>From what one view paid; null if it paid nothing.</summary>
    public static ECPMRecord? FromImpressionRevenue(double? revenue, string? network) =>
        revenue > 0 ? new() { ECPM = (float)(revenue.Value * 1000), Network = network } : null;
}
