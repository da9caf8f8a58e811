using Zorvik.TrackNetwork;

namespace Zorvik.Driving;

/// <summary>What a race has to know of a circuit: where cars start, which lines count, and how it looks on a small map.</summary>
public sealed class Course : Engine.Component
{
    /// <summary>Holds the places on the grid, the first one first.</summary>
    [Authored] internal Transform _grid = null!;

    /// <summary>Holds the middles of the lines that count, looking along the road: the start line, then the others in driving order.</summary>
    [Authored] internal Transform _checkpoints = null!;

    /// <summary>The circuit from above, north up, and the part of the world that it shows.</summary>
    [Authored] internal Texture? _map;
    [Authored] internal Rect _mapArea;

    /// <summary>What grows or lies beside the road.</summary>
    [Authored] internal Color _verge = Color.White, _gravel = Color.White;

    public Transform Grid => _grid;
    public int CheckpointCount => _checkpoints.ChildCount;
    public Texture? Map => _map;
    public Color Verge => _verge;
    public Color Gravel => _gravel;

    /// <summary>For the cars of one race.</summary>
    public Checkpoint[] MakeCheckpoints()
    {
        var checkpoints = new Checkpoint[CheckpointCount];
        for (int i = 0; i < checkpoints.Length; i++)
        {
            Transform line = _checkpoints.GetChild(i);
            checkpoints[i] = new Checkpoint(line.Position, new Plane(line.Forward, line.Position), isStartCheckpoint: i == 0,
                isEndCheckpoint: false, isReturnCheckpoint: false);
        }
        return checkpoints;
    }

    /// <summary>Where a place is on the map, from 0 to 1.</summary>
    public Vector2 OnMap(Vector3 place) => new((place.X - _mapArea.X) / _mapArea.Width, (place.Z - _mapArea.Y) / _mapArea.Height);
}
