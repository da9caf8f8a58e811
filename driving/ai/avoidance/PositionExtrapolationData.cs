using Zorvik.TrackNetwork;

namespace Zorvik.Ai;

/// <summary>The predicted position of a car.</summary>
public struct PositionExtrapolationData
{
    public static readonly PositionExtrapolationData Null = default;

    /// <summary>Seconds from now.</summary>
    public readonly float _extrapolationTime;
    public readonly Matrix4x4 _extrapolatedMatrix;

    // The predicted position on the racing line.
    public readonly RacingLineItem? _racingLineItem;
    public readonly float _racingLineLerpCoef;

    /// <summary>The width of the road there, in metres.</summary>
    public readonly float _racingLineTotalWidth;

    /// <summary>The width of the free road to the left of the car (X) and to the right (Y), in metres.</summary>
    public Vector2 _freeRacingLineDistances;
    public bool _isValid;

    public PositionExtrapolationData(
        float extrapolationTime,
        Matrix4x4 extrapolatedMatrix,
        RacingLineItem racingLineItem,
        float racingLineLerpCoef
    )
    {
        _extrapolationTime = extrapolationTime;
        _extrapolatedMatrix = extrapolatedMatrix;
        _racingLineItem = racingLineItem;
        _racingLineLerpCoef = racingLineLerpCoef;
        _racingLineTotalWidth = RacePathfinderHelper.GetTotalWidth(racingLineItem, racingLineLerpCoef);
        _isValid = true;
    }

    public void SetRacingLineDistanceRange(float distanceFromLeftSide, float distanceFromRightSide) =>
        _freeRacingLineDistances = new Vector2(distanceFromLeftSide, distanceFromRightSide);

    public void Invalidate() => _isValid = false;
}
