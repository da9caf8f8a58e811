using Zorvik.Catalogs;
using Zorvik.Serialization;

namespace Vehicle;

/// <summary>Corrects the drawn racing line on one stretch of a track, from one item of the line to another.</summary>
public sealed class RacingLineDistanceRangeRatio : StoredRecord
{
    [DtdSerializeField] internal int _minRacingLineItemId;
    [DtdSerializeField] internal int _maxRacingLineItemId;
    [DtdSerializeField] internal float _turnCurvatureCoefficient = 1f;
    [DtdSerializeField] internal float _turnMaxVelocityCoefficient = 1f;

    public int MinRacingLineItemId => _minRacingLineItemId;
    public int MaxRacingLineItemId => _maxRacingLineItemId;
    public float TurnCurvatureCoefficient => _turnCurvatureCoefficient;
    public float TurnMaxVelocityCoefficient => _turnMaxVelocityCoefficient;
}
