using Zorvik.Catalogs;
using Zorvik.Serialization;

namespace Zorvik.Kivo.Catalogs.ESport;

/// <summary>What the way to the e-sport season takes.</summary>
public sealed class KivoESportDescription : StoredRecord
{
    [DtdSerializeField] internal int _missionSkipCreditsCost = 10;
    [DtdSerializeField] internal int _qualificationRequiredMissionsCount = 5;

    public int MissionSkipCreditsCost => _missionSkipCreditsCost;
    public int QualificationRequiredMissionsCount => _qualificationRequiredMissionsCount;
}
