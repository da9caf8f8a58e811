using Zorvik.TrackNetwork;

namespace Zorvik.Ai;

/// <summary>One point of the path that a driver plans.</summary>
public struct RacePathNode
{
    internal Vector3 _position;

    /// <summary>The node's place along the lap, in metres. It grows along a path, also beyond the end of the lap.</summary>
    internal float _distance;

    /// <summary>The tightest bend of the racing line on the way here.</summary>
    internal float _minSignedCurvatureRadius;

    /// <summary>The node lies beside the racing line, at this item or between it and the next one.</summary>
    internal RacingLineItem? _racingLineItem;
    internal float _lerpCoef;
    internal float _signedDistanceToRacingLine;

    // The width of the road on each side of the racing line.
    internal float _lerpedTotalLeftWidth;
    internal float _lerpedTotalRightWidth;

    /// <summary>Where the node was last wanted beside the racing line.</summary>
    internal float _targetLateralDeviation;

    public void Init(Vector3 position, RacingLineItem item, float minSignedCurvatureRadius, float distance, float lerpCoef)
    {
        _position = position;
        _racingLineItem = item;
        _minSignedCurvatureRadius = minSignedCurvatureRadius;
        _distance = distance;
        _lerpCoef = lerpCoef;
        _signedDistanceToRacingLine = _targetLateralDeviation = 0f;
        RacePathfinderHelper.GetLerpedItemTotalWidths(item, lerpCoef, out _lerpedTotalRightWidth, out _lerpedTotalLeftWidth);
    }

    /// <summary>Takes over everything but where the other was wanted.</summary>
    public void Copy(in RacePathNode otherNode, float distanceOffset)
    {
        float target = _targetLateralDeviation;
        this = otherNode;
        _distance += distanceOffset;
        _targetLateralDeviation = target;
    }

    /// <summary>Puts the node so far beside the racing line.</summary>
    internal void MoveTo(float signedDistanceToRacingLine)
    {
        _signedDistanceToRacingLine = signedDistanceToRacingLine;
        _position = RacePathfinderHelper.GetUnclampedPositionFromLateralDeviationDistance(
            _racingLineItem!, _lerpCoef, signedDistanceToRacingLine);
    }

    public void Destroy() => _racingLineItem = null;
}
