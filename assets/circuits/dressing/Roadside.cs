namespace Zorvik.Assets.Circuits;

/// <summary>
/// The kerbs, run-off areas and barriers beside each point of the road. Sides are 1 (right) and -1 (left). The widths of kerbs and run-off areas are
/// fractions from 0 (none) to 1 (full). Distances are in metres from the road's edge.
/// </summary>
internal sealed class Roadside
{
    /// <summary>Distance behind a barrier at which the road's own ground ends and the land begins.</summary>
    public const float BehindBarrier = 9f;

    public const float KerbWidth = 1.25f;

    private const float MinRoom = 3f;

    private readonly Road _road;
    private readonly float[][] _barriers = new float[2][];
    private readonly float[][] _kerbs = new float[2][];
    private readonly float[][] _gravel = new float[2][];
    private readonly float[][] _paved = new float[2][];

    private readonly int _pitsFrom;
    private readonly int _pitsTo;
    private readonly float _verge;
    private readonly float _runOff;

    /// <param name="pitsFrom">Start of the pits, in metres from the start line. Negative if the pits begin before the line.</param>
    /// <param name="verge">Distance between straights and their barriers, in metres.</param>
    /// <param name="runOff">Scale of the run-off areas on the outside of corners; 1 is generous.</param>
    public Roadside(Road road, float pitsFrom, float pitsTo, float verge = 8f, float runOff = 1f)
    {
        _road = road;
        _verge = verge;
        _runOff = runOff;
        _pitsFrom = Steps(pitsFrom);
        _pitsTo = Steps(pitsTo);
        Corners = Corner.Find(road);
        for (int side = -1; side <= 1; side += 2)
        {
            int slot = Slot(side);
            _barriers[slot] = Barriers(side);
            _kerbs[slot] = new float[road.Count];
            _gravel[slot] = new float[road.Count];
            _paved[slot] = new float[road.Count];
            foreach (Corner corner in Corners)
            {
                if (corner.Side == side)
                    MarkStretch(_kerbs[slot], corner.Start + Steps(4f), corner.End + Steps(6f), 4f);
                else
                {
                    MarkStretch(_kerbs[slot], corner.Start - Steps(34f), corner.Start + Steps(8f), 5f);
                    MarkStretch(_kerbs[slot], corner.End - Steps(18f), corner.End + Steps(42f), 5f);
                    if (!corner.IsSlow)
                        continue;
                    MarkStretch(corner.Radius < 45f ? _paved[slot] : _gravel[slot], corner.Start + Steps(2f), corner.End + Steps(58f), 34f);
                }
            }
        }
    }

    public IReadOnlyList<Corner> Corners { get; }

    public float Barrier(int number, int side) => _barriers[Slot(side)][_road.Wrap(number)];

    /// <summary>Returns the kerb's width, from 0 (none) to 1 (full).</summary>
    public float Kerb(int number, int side) => _kerbs[Slot(side)][_road.Wrap(number)];

    public float Gravel(int number, int side) => _gravel[Slot(side)][_road.Wrap(number)];

    public float Paved(int number, int side) => _paved[Slot(side)][_road.Wrap(number)];

    public bool IsPitWall(int number) => _road.Wrap(number - _pitsFrom) <= _pitsTo - _pitsFrom;

    public int Steps(float metres) => (int)MathF.Round(metres / _road.Step);

    /// <summary>Returns a point on the ground beside the road. The ground continues the road's banking and soon levels out.</summary>
    public Vector3 Ground(int number, int side, float away)
    {
        const float levelling = 7f;
        const float sunk = 0.015f;
        RoadPoint point = _road[number];
        Vector3 edge = point.Beside(side * point.HalfWidth);
        Vector3 outward = new Vector3(point.Right.X, 0f, point.Right.Z).Normalized * side;
        float lean = side * point.Right.Y * levelling * (1f - MathF.Exp(-away / levelling));
        return edge + outward * away + Vector3.Up * (lean - sunk * MathF.Min(1f, away * 4f));
    }

    /// <summary>Returns a transform for objects beside the road: z along it, x away from it, y straight up.</summary>
    public Matrix4x4 Place(int number, int side, float away)
    {
        Vector3 forward = _road[number].Forward;
        return Matrix4x4.Compose(
            Ground(number, side, away),
            Quaternion.LookRotation(new Vector3(forward.X, 0f, forward.Z)),
            new Vector3(side, 1f, 1f)
        );
    }

    private static int Slot(int side) => side > 0 ? 1 : 0;

    /// <summary>Raises the values of a stretch to 1, with slopes at its ends.</summary>
    private void MarkStretch(float[] values, int from, int to, float slope)
    {
        for (int i = from; i <= to; i++)
        {
            float fromEnd = MathF.Min(i - from, to - i) * _road.Step;
            ref float value = ref values[_road.Wrap(i)];
            value = MathF.Max(value, Maths.SmoothStep(0f, 1f, fromEnd / slope));
        }
    }

    private float[] Barriers(int side)
    {
        int count = _road.Count;
        var widths = new float[count];
        Array.Fill(widths, _verge);
        foreach (Corner corner in Corners)
        {
            bool isInside = corner.Side == side;
            float outsideRoom =
                corner.Radius < 60f ? 34f
                : corner.Radius < 95f ? 27f
                : 15f;
            float room = isInside ? _verge + 1f : outsideRoom * _runOff;
            int from = corner.Start - Steps(isInside ? 10f : 25f);
            int to = corner.End + Steps(isInside ? 10f : 60f);
            for (int i = from; i <= to; i++)
                widths[_road.Wrap(i)] = MathF.Max(widths[_road.Wrap(i)], room);
        }
        if (side > 0)
            for (int i = _pitsFrom; i <= _pitsTo; i++)
                widths[_road.Wrap(i)] = 4f;

        widths = Blend(widths, Steps(24f), MathF.Min);
        for (int i = 0; i < count; i++)
            widths[i] = GetRoom(i, side, widths[i]);
        // Smooths abrupt changes, which would put the barrier across the road.
        return Blend(Blend(widths, Steps(14f), MathF.Min), Steps(14f), null);
    }

    /// <summary>Combines the values around each point with a function, or averages them.</summary>
    private float[] Blend(float[] values, int reach, Func<float, float, float>? choose) =>
        values
            .Select(
                (_, i) =>
                {
                    float result = choose is null ? 0f : float.MaxValue;
                    for (int j = -reach; j <= reach; j++)
                    {
                        float value = values[_road.Wrap(i + j)];
                        result = choose is null ? result + value / (2 * reach + 1) : choose(result, value);
                    }
                    return result;
                }
            )
            .ToArray();

    /// <summary>
    /// Returns the room beside the road, from <see cref="MinRoom"/> to <paramref name="width"/>. Other parts of the road and the corner's centre
    /// limit the room.
    /// </summary>
    private float GetRoom(int number, int side, float width)
    {
        const float betweenRoads = 7f;
        RoadPoint point = _road[number];
        float inward = point.Curvature * side;
        if (inward > 1e-4f)
            width = MathF.Min(width, 0.7f / inward - point.HalfWidth);
        for (; width > MinRoom; width -= 0.5f)
        {
            float offset = point.HalfWidth + width;
            Vector3 at = point.Beside(side * offset);
            bool isFree = true;
            for (int i = 0; i < _road.Count && isFree; i += 3)
            {
                bool isOther = _road.StepsBetween(i, number) * _road.Step > 90f;
                Vector3 way = _road[i].Position - at;
                float least = isOther ? offset + betweenRoads : offset * 0.93f;
                isFree = way.X * way.X + way.Z * way.Z >= least * least;
            }
            if (isFree)
                return width;
        }
        return MinRoom;
    }
}
