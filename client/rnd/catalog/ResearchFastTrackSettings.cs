/*
 * Stores the ticket price of each remaining minute; at the default of 0.1, 90 minutes come to 9
 * tickets.
 */
using Zorvik.Catalogs;
using Zorvik.Serialization;

namespace Zorvik.Kivo.ResearchAndDevelopment;

public sealed class ResearchFastTrackSettings : StoredRecord
{
    [DtdSerializeField]
    internal float _fastTrackPricePerMinute = 0.1f;

    /// <summary>Tickets for each remaining minute.</summary>
    public float FastTrackPricePerMinute => _fastTrackPricePerMinute;
}
