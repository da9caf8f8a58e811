namespace Zorvik.TrackNetwork.Generator;

public enum TurnDirection
{
    Left = 0,
    Right = 1,
}

/// <summary>A bend over some blocks. How many, and how far it turns, is drawn each time.</summary>
[Storable]
public sealed class Turn
{
    [Authored] internal int _minBlockCount = 1, _maxBlockCount = 1;
    [Authored] internal float _minCurvature, _maxCurvature;
    [Authored] internal TurnDirection _localDirection;

    public int MinBlockCount { get => _minBlockCount; set => _minBlockCount = value; }
    public int MaxBlockCount { get => _maxBlockCount; set => _maxBlockCount = value; }

    // How far the whole bend turns, in degrees.

    public float MinCurvature { get => _minCurvature; set => _minCurvature = value; }
    public float MaxCurvature { get => _maxCurvature; set => _maxCurvature = value; }

    /// <summary>The side to which the bend turns beside the pattern's other turns: as a whole the pattern is mirrored by chance.</summary>
    public TurnDirection LocalDirection { get => _localDirection; set => _localDirection = value; }
    public float SignedDirection => _localDirection == TurnDirection.Right ? 1f : -1f;
}

/// <summary>Some turns in a row.</summary>
public sealed class CurvaturePattern : DataAsset, IRoadPattern
{
    [Authored] internal float _difficulty = 100f;
    [Authored] internal List<Turn> _turns = [];

    /// <summary>Straight ones are drawn by it alone.</summary>
    public float Difficulty { get => _difficulty; set => _difficulty = value; }
    public List<Turn> Turns { get => _turns; set => _turns = value; }
}

/// <summary>As patterns were kept before they were assets. Tools show them; no road is made of them.</summary>
[Storable]
public sealed class OldCurvaturePattern
{
    [Authored] internal string _name = "";
    [Authored] internal float _difficulty = 100f;
    [Authored] internal List<Turn> _turns = [];

    public string Name { get => _name; set => _name = value; }
    public float Difficulty { get => _difficulty; set => _difficulty = value; }
    public List<Turn> Turns { get => _turns; set => _turns = value; }
}

public enum SlopeDirection
{
    Up = 0,
    Down = 1,
}

/// <summary>A rise or a fall over some blocks. Tools keep them; roads take their heights from curves.</summary>
[Storable]
public sealed class Slope
{
    [Authored] internal int _minBlockCount, _maxBlockCount;
    [Authored] internal float _minSlope, _maxSlope;
    [Authored] internal SlopeDirection _localDirection;

    public int MinBlockCount { get => _minBlockCount; set => _minBlockCount = value; }
    public int MaxBlockCount { get => _maxBlockCount; set => _maxBlockCount = value; }
    public float MinSlope { get => _minSlope; set => _minSlope = value; }
    public float MaxSlope { get => _maxSlope; set => _maxSlope = value; }
    public SlopeDirection LocalDirection { get => _localDirection; set => _localDirection = value; }
    public float SignedDirection => _localDirection == SlopeDirection.Down ? -1f : 1f;
}
