namespace Zorvik.TrackNetwork;

/// <summary>A stretch of the racing line that bends one way.</summary>
public readonly struct RacingLineTurn : IEquatable<RacingLineTurn>
{
    private readonly float _length = -1f;
    private readonly float _angleInDeg = -1f;

    /// <param name="items">The items of the turn, for its middle and its tightest place; may be missing.</param>
    public RacingLineTurn(RacingLineItem? firstItem, RacingLineItem? lastItem, float distance, float length, float angleInDeg,
        RacingLineItem? apexItem, List<RacingLineItem>? items)
    {
        FirstItem = firstItem;
        LastItem = lastItem;
        Distance = distance;
        _length = length;
        _angleInDeg = angleInDeg;
        ApexItem = apexItem;
        MinAbsCurvatureRadius = float.MaxValue;
        if (items is not { Count: > 0 }) return;
        CentralItem = items[items.Count / 2];
        foreach (RacingLineItem item in items) MinAbsCurvatureRadius = MathF.Min(MinAbsCurvatureRadius, MathF.Abs(item.CurvatureRadius));
    }

    /// <summary>No turn.</summary>
    public static RacingLineTurn Null { get; } = new(null, null, -1f, -1f, -1f, null, null);

    public RacingLineItem? FirstItem { get; }

    /// <summary>The first item behind the turn.</summary>
    public RacingLineItem? LastItem { get; }

    /// <summary>Metres of straight line before the turn.</summary>
    public float Distance { get; }
    public float Length => _length;

    /// <summary>Above zero to the right.</summary>
    public float AngleInDeg => _angleInDeg;
    public float Angle => _angleInDeg * Constants.DegToRad;

    /// <summary>The item nearest to the turn's inside.</summary>
    public RacingLineItem? ApexItem { get; }
    public RacingLineItem? CentralItem { get; }
    public float MinAbsCurvatureRadius { get; }

    /// <summary>Of an arc as long as the turn that turns as far, with the sign of the angle.</summary>
    public float CurvatureRadius => _length / Angle;

    public bool IsValid => !Equals(Null);

    public bool Equals(RacingLineTurn other) => ReferenceEquals(FirstItem, other.FirstItem) && ReferenceEquals(LastItem, other.LastItem)
        && _length == other._length && _angleInDeg == other._angleInDeg;

    public override bool Equals(object? obj) => obj is RacingLineTurn other && Equals(other);
    public override int GetHashCode() => HashCode.Combine(FirstItem, LastItem, _length, _angleInDeg);
}
