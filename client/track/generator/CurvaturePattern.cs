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

    // Of the whole bend, in degrees.

    public float MinCurvature { get => _minCurvature; set => _minCurvature = value; }
    public float MaxCurvature { get => _maxCurvature; set => _maxCurvature = value; }

    /// <summary>Beside the pattern's other turns: as a whole it is mirrored by chance.</summary>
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
