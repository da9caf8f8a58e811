namespace Zorvik.TrackNetwork;

/// <summary>A stretch of the racing line that bends one way.</summary>
public readonly struct RacingLineTurn : IEquatable<RacingLineTurn>
{
    private readonly float _length = -1f;
    private readonly float _angleInDeg = -1f;
    private readonly RacingLineItem? _firstItem, _lastItem, _apexItem, _centralItem;
    private readonly float _distance, _minAbsCurvatureRadius;

    /// <param name="items">The items of the turn, for its middle and its tightest place; may be missing.</param>
    public RacingLineTurn(RacingLineItem? firstItem, RacingLineItem? lastItem, float distance, float length, float angleInDeg,
        RacingLineItem? apexItem, List<RacingLineItem>? items)
    {
        _firstItem = firstItem;
        _lastItem = lastItem;
        _distance = distance;
        _length = length;
        _angleInDeg = angleInDeg;
        _apexItem = apexItem;
        _minAbsCurvatureRadius = float.MaxValue;
        if (items is not { Count: > 0 }) return;
        _centralItem = items[items.Count / 2];
        foreach (RacingLineItem item in items) _minAbsCurvatureRadius = MathF.Min(_minAbsCurvatureRadius, MathF.Abs(item.CurvatureRadius));
    }

    /// <summary>Stands for no turn.</summary>
    public static RacingLineTurn Null { get; } = new(null, null, -1f, -1f, -1f, null, null);

    public RacingLineItem? FirstItem => _firstItem;

    /// <summary>The first item behind the turn.</summary>
    public RacingLineItem? LastItem => _lastItem;

    /// <summary>Metres of straight line before the turn.</summary>
    public float Distance => _distance;
    public float Length => _length;

    /// <summary>How far the line turns, above zero to the right.</summary>
    public float AngleInDeg => _angleInDeg;
    public float Angle => _angleInDeg * Constants.DegToRad;

    /// <summary>The item nearest to the turn's inside.</summary>
    public RacingLineItem? ApexItem => _apexItem;
    public RacingLineItem? CentralItem => _centralItem;
    public float MinAbsCurvatureRadius => _minAbsCurvatureRadius;

    /// <summary>The radius of an arc as long as the turn that turns as far, with the sign of the angle.</summary>
    public float CurvatureRadius => _length / Angle;

    public bool IsValid => !Equals(Null);

    public bool Equals(RacingLineTurn other) => ReferenceEquals(_firstItem, other._firstItem) && ReferenceEquals(_lastItem, other._lastItem)
        && _length == other._length && _angleInDeg == other._angleInDeg;

    public override bool Equals(object? obj) => obj is RacingLineTurn other && Equals(other);
    public override int GetHashCode() => HashCode.Combine(_firstItem, _lastItem, _length, _angleInDeg);
}
