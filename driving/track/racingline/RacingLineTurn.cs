namespace Zorvik.TrackNetwork;

/// <summary>A section of the racing line that bends in one direction.</summary>
public readonly struct RacingLineTurn : IEquatable<RacingLineTurn>
{
    private readonly float _length = -1f;
    private readonly float _angleInDeg = -1f;
    private readonly RacingLineItem? _firstItem;
    private readonly RacingLineItem? _lastItem;
    private readonly RacingLineItem? _apexItem;
    private readonly RacingLineItem? _centralItem;
    private readonly float _distance;
    private readonly float _minAbsCurvatureRadius;

    /// <param name="items">The items of the turn, or null if its central item and minimum radius aren't needed.</param>
    public RacingLineTurn(
        RacingLineItem? firstItem,
        RacingLineItem? lastItem,
        float distance,
        float length,
        float angleInDeg,
        RacingLineItem? apexItem,
        List<RacingLineItem>? items
    )
    {
        _firstItem = firstItem;
        _lastItem = lastItem;
        _distance = distance;
        _length = length;
        _angleInDeg = angleInDeg;
        _apexItem = apexItem;
        _minAbsCurvatureRadius = float.MaxValue;
        if (items is not { Count: > 0 })
            return;
        _centralItem = items[items.Count / 2];
        foreach (RacingLineItem item in items)
            _minAbsCurvatureRadius = MathF.Min(_minAbsCurvatureRadius, MathF.Abs(item.CurvatureRadius));
    }

    /// <summary>Represents that there is no turn.</summary>
    public static RacingLineTurn Null { get; } = new(null, null, -1f, -1f, -1f, null, null);

    public RacingLineItem? FirstItem => _firstItem;

    /// <summary>The first item after the turn. If the search ended within the turn, the last item that was checked.</summary>
    public RacingLineItem? LastItem => _lastItem;

    /// <summary>
    /// The length of the straight before the turn, in metres. If the search for turns began on the straight, the length from there.
    /// </summary>
    public float Distance => _distance;
    public float Length => _length;

    /// <summary>The angle of the turn, positive to the right.</summary>
    public float AngleInDeg => _angleInDeg;
    public float Angle => _angleInDeg * Constants.DegToRad;

    /// <summary>The item nearest to the inside of the turn.</summary>
    public RacingLineItem? ApexItem => _apexItem;
    public RacingLineItem? CentralItem => _centralItem;
    public float MinAbsCurvatureRadius => _minAbsCurvatureRadius;

    /// <summary>The radius of a circular arc with this length and angle, in metres; negative to the left.</summary>
    public float CurvatureRadius => _length / Angle;

    public bool IsValid => !Equals(Null);

    public bool Equals(RacingLineTurn other) =>
        ReferenceEquals(_firstItem, other._firstItem)
        && ReferenceEquals(_lastItem, other._lastItem)
        && _length == other._length
        && _angleInDeg == other._angleInDeg;

    public override bool Equals(object? obj) => obj is RacingLineTurn other && Equals(other);

    public override int GetHashCode() => HashCode.Combine(_firstItem, _lastItem, _length, _angleInDeg);
}
