namespace Zorvik.TrackNetwork.Generator;

public enum TurnDirection
{
    Left = 0,
    Right = 1,
}

/// <summary>A bend over several blocks. Their number and the angle are random.</summary>
[Storable]
public sealed class Turn
{
    [Authored]
    internal int _minBlockCount = 1;

    [Authored]
    internal int _maxBlockCount = 1;

    [Authored]
    internal float _minCurvature;

    [Authored]
    internal float _maxCurvature;

    [Authored]
    internal TurnDirection _localDirection;

    public int MinBlockCount
    {
        get => _minBlockCount;
        set => _minBlockCount = value;
    }

    public int MaxBlockCount
    {
        get => _maxBlockCount;
        set => _maxBlockCount = value;
    }

    // The angle of the whole bend in degrees.

    public float MinCurvature
    {
        get => _minCurvature;
        set => _minCurvature = value;
    }

    public float MaxCurvature
    {
        get => _maxCurvature;
        set => _maxCurvature = value;
    }

    /// <summary>The direction of the bend. The generator may mirror the whole pattern.</summary>
    public TurnDirection LocalDirection
    {
        get => _localDirection;
        set => _localDirection = value;
    }

    public float SignedDirection => _localDirection == TurnDirection.Right ? 1f : -1f;
}

/// <summary>A sequence of turns.</summary>
public sealed class CurvaturePattern : DataAsset, IRoadPattern
{
    [Authored]
    internal float _difficulty = 100f;

    [Authored]
    internal List<Turn> _turns = [];

    /// <summary>How hard the turns are. In the generator's patterns for straights, this is the weight in the random selection instead.</summary>
    public float Difficulty
    {
        get => _difficulty;
        set => _difficulty = value;
    }

    public List<Turn> Turns
    {
        get => _turns;
        set => _turns = value;
    }
}

/// <summary>The old form of patterns, from before they were assets. The generator doesn't use it.</summary>
[Storable]
public sealed class OldCurvaturePattern
{
    [Authored]
    internal string _name = "";

    [Authored]
    internal float _difficulty = 100f;

    [Authored]
    internal List<Turn> _turns = [];

    public string Name
    {
        get => _name;
        set => _name = value;
    }

    public float Difficulty
    {
        get => _difficulty;
        set => _difficulty = value;
    }

    public List<Turn> Turns
    {
        get => _turns;
        set => _turns = value;
    }
}

public enum SlopeDirection
{
    Up = 0,
    Down = 1,
}

/// <summary>A rise or fall over several blocks. The generator doesn't use it: the heights of roads come from curves.</summary>
[Storable]
public sealed class Slope
{
    [Authored]
    internal int _minBlockCount;

    [Authored]
    internal int _maxBlockCount;

    // The slopes are stored, but nothing reads them.
    [Authored]
    internal float _minSlope;

    [Authored]
    internal float _maxSlope;

    [Authored]
    internal SlopeDirection _localDirection;

    public int MinBlockCount
    {
        get => _minBlockCount;
        set => _minBlockCount = value;
    }

    public int MaxBlockCount
    {
        get => _maxBlockCount;
        set => _maxBlockCount = value;
    }

    public float MinSlope
    {
        get => _minSlope;
        set => _minSlope = value;
    }

    public float MaxSlope
    {
        get => _maxSlope;
        set => _maxSlope = value;
    }

    public SlopeDirection LocalDirection
    {
        get => _localDirection;
        set => _localDirection = value;
    }

    public float SignedDirection => _localDirection == SlopeDirection.Down ? -1f : 1f;
}
