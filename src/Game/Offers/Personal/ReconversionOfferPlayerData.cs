using Newtonsoft.Json;
using System.Runtime.Serialization;

namespace Zimoweave;

/// <summary>The offer for players who haven't bought anything for a long time, as this player got it.</summary>
[Stored("ReconversionOffer")]
public sealed class ReconversionOfferPlayerData : PlayerEventData
{
    public int segmentedIndex;
    /// <summary>When the offer began, in UTC. The pause until the next one is counted from this time.</summary>
    [JsonConverter(typeof(PastTimeConverter), PastTimeConverter.Month)] public DateTime LastActivationDate;
    /// <summary>A copy of the offer as it was when it began, so that it doesn't change before its end.</summary>
    public OfferItemReconversion? CurrentOffer;

    public ReconversionOfferPlayerData() => version = 0;

    public DateTime ExpirationDate =>
        CurrentOffer is { } offer ? LastActivationDate.AddHours(offer.durationHours) : default;

    /// <summary>
    /// Writes the server's copy, which leaves out values that are zero or false. While reading, "ended" therefore
    /// starts as false, although a new record starts with true.
    /// </summary>
    internal override string WriteForServer() => RecordText.WriteWithoutDefaults(this);
    [OnDeserializing] internal void ResetBeforeReading(StreamingContext _) => ended = false;
}
