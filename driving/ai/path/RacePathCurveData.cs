/*
 * Holds one bend as racing line items, with their positions along the lap in rising order. Init
 * stores the items and derives the distances from them through UpdateCurveData; RebaseDistances
 * can then shift these to the lap in which the path counts. The velocities arrive separately
 * through UpdateVelocities, and a bend stays valid from Init until Invalidate.
 */
using Zorvik.TrackNetwork;

namespace Zorvik.Ai;

/// <summary>The bend after a braking point, with its start, apex and end. At the apex the racing line is closest to the inside.</summary>
public sealed class RacePathCurveData
{
    private float _curveSide;
    private RacingLineItem? _curveStartItem;
    private RacingLineItem? _apexItem;
    private RacingLineItem? _curveEndItem;
    private RacingLineItem? _brakingPointItem;
    private int _brakingPointNodeIndex = -1;

    // Positions along the lap. They increase within the bend, even beyond the end of the lap.
    private float _curveStartDistance = float.MinValue;
    private float _apexDistance = float.MinValue;
    private float _curveEndDistance = float.MinValue;

    // float.MinValue until the driver has computed them.
    private float _curveStartVelocity = float.MinValue;
    private float _apexVelocity = float.MinValue;
    private float _curveEndVelocity = float.MinValue;
    private bool _isValid = true;

    /// <summary>The side to which the road bends: 1 for the right, -1 for the left.</summary>
    public float CurveSide => _curveSide;
    public RacingLineItem? CurveStartItem => _curveStartItem;
    public RacingLineItem? ApexItem => _apexItem;
    public RacingLineItem? CurveEndItem => _curveEndItem;
    public RacingLineItem? BrakingPointItem => _brakingPointItem;
    public int BrakingPointNodeIndex => _brakingPointNodeIndex;
    public float CurveStartDistance
    {
        get => _curveStartDistance;
        set => _curveStartDistance = value;
    }

    public float ApexDistance
    {
        get => _apexDistance;
        set => _apexDistance = value;
    }

    public float CurveEndDistance
    {
        get => _curveEndDistance;
        set => _curveEndDistance = value;
    }

    public float CurveStartVelocity => _curveStartVelocity;
    public float ApexVelocity => _apexVelocity;
    public float CurveEndVelocity => _curveEndVelocity;
    public bool IsValid => _isValid;

    public void Init(
        float curveSide,
        RacingLineItem curveStart,
        RacingLineItem apex,
        RacingLineItem curveEnd,
        RacingLineItem brakingPoint,
        float startDistance,
        float raceLapLength,
        int brakingPointNodeIndex
    )
    {
        _curveSide = curveSide;
        _curveStartItem = curveStart;
        _apexItem = apex;
        _curveEndItem = curveEnd;
        _brakingPointItem = brakingPoint;
        UpdateCurveData(startDistance, raceLapLength, brakingPointNodeIndex);
        // An instance can be filled again for another bend, whose speeds must not appear computed
        // already.
        _curveStartVelocity = float.MinValue;
        _apexVelocity = float.MinValue;
        _curveEndVelocity = float.MinValue;
        _isValid = true;
    }

    /// <summary>
    /// Refreshes a known bend and leaves its items, velocities and validity alone. Init must have
    /// run before, since the items are null until then.
    /// </summary>
    public void UpdateCurveData(float startDistance, float raceLapLength, int brakingPointNodeIndex)
    {
        _brakingPointNodeIndex = brakingPointNodeIndex;
        UpdateDistances(startDistance, raceLapLength);
    }

    public void UpdateDistances(float startDistance, float raceLapLength)
    {
        _curveStartDistance = _curveStartItem!.Distance;
        _apexDistance = _apexItem!.Distance;
        // An apex with a smaller distance than the start lies in the next lap. On a 5000 m lap,
        // items at 4950, 20 and 60 give 4950, 5020 and 5060.
        if (_apexDistance < _curveStartDistance)
            _apexDistance += raceLapLength;
        _curveEndDistance = _curveEndItem!.Distance;
        // The apex must be adjusted first: 60 is below 5020, but not below 20.
        if (_curveEndDistance < _apexDistance)
            _curveEndDistance += raceLapLength;
    }

    /// <summary>Shifts the distances by whole laps, to match the distances of the path.</summary>
    internal void RebaseDistances(float pathStartDistance, float raceLapLength)
    {
        // Rounding picks the lap that brings the bend nearest to the start of the path. With a
        // path start of 5010, a bend start of 40 and a 5000 m lap, 4970 / 5000 rounds to 1 and the
        // bend moves to 5040. The shared offset preserves order and spacing.
        float offset = MathF.Round((pathStartDistance - _curveStartDistance) / raceLapLength) * raceLapLength;
        _curveStartDistance += offset;
        _apexDistance += offset;
        _curveEndDistance += offset;
    }

    /// <summary>
    /// One speed is enough to check, because Init and UpdateVelocities set all three together. A
    /// speed of 0 counts as computed.
    /// </summary>
    public bool HasComputedVelocities() => _curveStartVelocity >= 0f;

    public void UpdateVelocities(float curveStartVelocity, float apexVelocity, float curveEndVelocity)
    {
        _curveStartVelocity = curveStartVelocity;
        _apexVelocity = apexVelocity;
        _curveEndVelocity = curveEndVelocity;
    }

    public void Invalidate() => _isValid = false;

    public void Delete() => _curveStartItem = _apexItem = _curveEndItem = null;
}
