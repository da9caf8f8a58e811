using Zorvik.Catalogs;
using Zorvik.Serialization;

namespace Zorvik.Kivo.Catalogs.ESport;

/// <summary>The number of missions that a player must complete for the e-sport season, and the price of skipping one.</summary>
public sealed class KivoESportDescription : StoredRecord
{
    [DtdSerializeField]
    internal int _missionSkipCreditsCost = 10;

    [DtdSerializeField]
    internal int _qualificationRequiredMissionsCount = 5;

    public int MissionSkipCreditsCost => _missionSkipCreditsCost;
    public int QualificationRequiredMissionsCount => _qualificationRequiredMissionsCount;
}
