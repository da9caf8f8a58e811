namespace Zorvik.Driving;

/// <summary>The middle of a circuit's road: how far along the lap something is, and where to put a car back.</summary>
public sealed class CircuitLine : Component
{
    [Authored] internal Vector3[] _points = [];
    [Authored] internal Vector3[] _ups = [];
    [Authored] internal float _length;

    /// <summary>Holds the places on the grid, the first one first.</summary>
    [Authored] internal Transform _grid = null!;

    /// <summary>The circuit from above, north up, and the part of the world that it shows.</summary>
    [Authored] internal Texture? _map;
    [Authored] internal Rect _mapArea;

    /// <summary>Of one lap, in metres.</summary>
    public float Length => _length;
    public Transform Grid => _grid;
    public Texture? Map => _map;
    public int PointCount => _points.Length;

    /// <summary>The number of the point nearest to a place, looked for around the last one or, without one, everywhere.</summary>
    public int Find(Vector3 place, int last = -1)
    {
        const int reach = 40;
        int count = _points.Length, nearest = 0;
        float least = float.MaxValue;
        for (int i = last < 0 ? 0 : last - reach; i < (last < 0 ? count : last + reach); i++)
        {
            int number = Wrap(i);
            float square = (_points[number] - place).SquareLength;
            if (square >= least) continue;
            (least, nearest) = (square, number);
        }
        return nearest;
    }

    /// <summary>Metres from the start line, with the fraction of a step.</summary>
    public float DistanceAt(Vector3 place, int number)
    {
        float along = Vector3.Dot(place - _points[number], DirectionAt(number));
        return Maths.Repeat(number * _length / _points.Length + along, _length);
    }

    public Vector3 PointAt(int number) => _points[Wrap(number)];
    public Vector3 DirectionAt(int number) => (_points[Wrap(number + 1)] - _points[Wrap(number - 1)]).Normalized;
    public Quaternion RotationAt(int number) => Quaternion.LookRotation(DirectionAt(number), _ups[Wrap(number)]);

    /// <summary>Where a place is on the map, from 0 to 1.</summary>
    public Vector2 OnMap(Vector3 place) => new((place.X - _mapArea.X) / _mapArea.Width, (place.Z - _mapArea.Y) / _mapArea.Height);

    private int Wrap(int number) => (number % _points.Length + _points.Length) % _points.Length;
}
