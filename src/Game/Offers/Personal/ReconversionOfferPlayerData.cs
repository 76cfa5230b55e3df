using Newtonsoft.Json;
using System.Runtime.Serialization;

namespace Zimoweave;

[Stored("ReconversionOffer")]
public sealed class ReconversionOfferPlayerData : PlayerEventData
{
    public int segmentedIndex;
    /// <summary>UTC. The pause until the next one counts from here.</summary>
    [JsonConverter(typeof(NotAhead), NotAhead.Month)] public DateTime LastActivationDate;
    /// <summary>As it was then: the offer stays the same to its end.</summary>
    public OfferItemReconversion? CurrentOffer;

    public ReconversionOfferPlayerData() => version = 0;

    public DateTime ExpirationDate =>
        CurrentOffer is { } offer ? LastActivationDate.AddHours(offer.durationHours) : default;

    /// <summary>The server's copy leaves out what is zero or false; a new record doesn't begin so.</summary>
    internal override string ForServer() => RecordText.WriteOnlyWhatIsSet(this);
    [OnDeserializing] internal void BeginEmpty(StreamingContext _) => ended = false;
}
