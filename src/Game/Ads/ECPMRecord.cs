namespace Zimoweave;

/// <summary>The earnings of 1000 views of an ad in US dollars (eCPM), and the network that showed the ad.</summary>
public sealed class ECPMRecord
{
    public float ECPM;
    public string? Network;

    /// <summary>Calculates the eCPM from the revenue of one view. Returns null if there was none.</summary>
    public static ECPMRecord? FromImpressionRevenue(double? revenue, string? network) =>
        revenue > 0 ? new() { ECPM = (float)(revenue.Value * 1000), Network = network } : null;
}
