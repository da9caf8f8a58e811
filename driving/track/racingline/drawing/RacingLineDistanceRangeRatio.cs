using Zorvik.Catalogs;
using Zorvik.Serialization;

namespace Vehicle;

/// <summary>Corrects the displayed racing line for one stretch of a track. The item ids are indices of points on the line.</summary>
public sealed class RacingLineDistanceRangeRatio : StoredRecord
{
    [DtdSerializeField]
    internal int _minRacingLineItemId;

    [DtdSerializeField]
    internal int _maxRacingLineItemId;

    [DtdSerializeField]
    internal float _turnCurvatureCoefficient = 1f;

    [DtdSerializeField]
    internal float _turnMaxVelocityCoefficient = 1f;

    public int MinRacingLineItemId => _minRacingLineItemId;
    public int MaxRacingLineItemId => _maxRacingLineItemId;
    public float TurnCurvatureCoefficient => _turnCurvatureCoefficient;
    public float TurnMaxVelocityCoefficient => _turnMaxVelocityCoefficient;
}
