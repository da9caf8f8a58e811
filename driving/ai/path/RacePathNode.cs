using Zorvik.TrackNetwork;

namespace Zorvik.Ai;

/// <summary>One point of the path that a driver plans.</summary>
public struct RacePathNode
{
    internal Vector3 _position;

    /// <summary>The node's position along the lap, in metres. It increases along a path, even beyond the end of the lap.</summary>
    internal float _distance;

    /// <summary>
    /// The radius of the last bend between the previous node and this one, in metres; positive to the right. Very large on straights.
    /// </summary>
    internal float _minSignedCurvatureRadius;

    /// <summary>The last racing line item at or before the node.</summary>
    internal RacingLineItem? _racingLineItem;
    internal float _lerpCoef;
    internal float _signedDistanceToRacingLine;

    // The width of the road on each side of the racing line.
    internal float _lerpedTotalLeftWidth;
    internal float _lerpedTotalRightWidth;

    /// <summary>The target distance from the racing line. Nothing reads it.</summary>
    internal float _targetLateralDeviation;

    public void Init(Vector3 position, RacingLineItem item, float minSignedCurvatureRadius, float distance, float lerpCoef)
    {
        _position = position;
        _racingLineItem = item;
        _minSignedCurvatureRadius = minSignedCurvatureRadius;
        _distance = distance;
        _lerpCoef = lerpCoef;
        _signedDistanceToRacingLine = 0f;
        _targetLateralDeviation = 0f;
        RacePathfinderHelper.GetLerpedItemTotalWidths(item, lerpCoef, out _lerpedTotalRightWidth, out _lerpedTotalLeftWidth);
    }

    /// <summary>Copies all values of the other node except <see cref="_targetLateralDeviation"/>, and adds an offset to the distance.</summary>
    public void Copy(in RacePathNode otherNode, float distanceOffset)
    {
        float target = _targetLateralDeviation;
        this = otherNode;
        _distance += distanceOffset;
        _targetLateralDeviation = target;
    }

    /// <summary>Places the node at a distance from the racing line.</summary>
    internal void MoveTo(float signedDistanceToRacingLine)
    {
        _signedDistanceToRacingLine = signedDistanceToRacingLine;
        _position = RacePathfinderHelper.GetUnclampedPositionFromLateralDeviationDistance(
            _racingLineItem!,
            _lerpCoef,
            signedDistanceToRacingLine
        );
    }

    public void Destroy() => _racingLineItem = null;
}
