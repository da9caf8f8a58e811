using Zorvik.Catalogs;
using Zorvik.Serialization;

/// <summary>Whole cars that stand ready for the rivals of one kind of road.</summary>
public sealed class VehicleProfileDatabase : StoredRecord
{
    [DtdSerializeField] internal RoadType _roadType;

    public RoadType RoadType => _roadType;
}
