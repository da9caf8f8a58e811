using Zorvik.Catalogs;
using Zorvik.Serialization;

namespace Zorvik.Kivo.ResearchAndDevelopment;

public sealed class RnDGeneralSettings : StoredRecord
{
    [DtdSerializeField] internal PerformanceStats _baseCarStats = new();
    [DtdSerializeField] internal float _deckChooseDuration = 5f;

    /// <summary>Of a car without any part.</summary>
    public PerformanceStats BaseCarStats => _baseCarStats;

    /// <summary>Seconds before a race in which the player may take another deck.</summary>
    public float DeckChooseDuration => _deckChooseDuration;
}
