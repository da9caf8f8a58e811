namespace Zorvik.Assets;

/// <summary>The faces between consecutive outlines.</summary>
internal sealed class LoftSkin
{
    private readonly IReadOnlyList<Vector3[]> _outlines;
    private readonly Vector3[,] _normals;
    private readonly bool _closed;
    private readonly bool _endsMeet;
    private readonly float _softest;
    private readonly Vector2 _repeat;

    public LoftSkin(IReadOnlyList<Vector3[]> outlines, bool closed, float soft, Vector2 repeat)
    {
        _outlines = outlines;
        _closed = closed;
        _repeat = repeat;
        _softest = MathF.Cos(soft * Maths.ToRadians);
        _endsMeet = outlines.Count > 2 && outlines[0].Zip(outlines[^1]).All(static pair => pair.First == pair.Second);
        _normals = new Vector3[outlines.Count - 1, outlines[0].Length - (closed ? 0 : 1)];
        for (int i = 0; i < _normals.GetLength(0); i++)
        {
            for (int j = 0; j < _normals.GetLength(1); j++)
                // Uses the diagonals, because two corners of a face may coincide. Large faces get longer normals, which gives them more weight.
                _normals[i, j] = Vector3.Cross(At(i + 1, j + 1) - At(i, j), At(i + 1, j) - At(i, j + 1));
        }
    }

    public void AddTo(MeshBuilder builder)
    {
        float[] along = Shares(_outlines.Count, i => Vector3.Distance(Middle(i), Middle(i - 1)));
        for (int i = 0; i < _normals.GetLength(0); i++)
        {
            float[] around = Shares(_normals.GetLength(1) + 1, j => Vector3.Distance(At(i, j), At(i, j - 1)));
            for (int j = 0; j < _normals.GetLength(1); j++)
            {
                int a = Corner(i, j);
                int b = Corner(i, j + 1);
                int c = Corner(i + 1, j + 1);
                int d = Corner(i + 1, j);
                if (At(i, j) != At(i, j + 1))
                    builder.Face(a, b, c);
                if (At(i + 1, j) != At(i + 1, j + 1))
                    builder.Face(a, c, d);

                int Corner(int row, int column) =>
                    builder.Add(At(row, column), SoftNormal(i, j, row, column), new Vector2(around[column], along[row]) * _repeat);
            }
        }
    }

    private Vector3 At(int row, int column) => _outlines[row][column % _outlines[row].Length];

    private Vector3 Middle(int row) => _outlines[row].Aggregate(Vector3.Zero, static (sum, point) => sum + point) / _outlines[row].Length;

    /// <summary>Returns the mean normal of the faces around a corner. Faces at a sharp angle to the current face are left out.</summary>
    private Vector3 SoftNormal(int i, int j, int row, int column)
    {
        Vector3 own = _normals[i, j].Normalized;
        Vector3 sum = default;
        int rows = _normals.GetLength(0);
        int columns = _normals.GetLength(1);
        for (int r = row - 1; r <= row; r++)
        {
            for (int c = column - 1; c <= column; c++)
            {
                if (!_endsMeet && (r < 0 || r >= rows))
                    continue;
                if (!_closed && (c < 0 || c >= columns))
                    continue;
                Vector3 other = _normals[(r + rows) % rows, (c + columns) % columns];
                if (Vector3.Dot(other.Normalized, own) >= _softest)
                    sum += other;
            }
        }
        return sum == Vector3.Zero ? own : sum.Normalized;
    }

    /// <summary>Returns the position of each point along the whole length, from 0 to 1.</summary>
    private static float[] Shares(int count, Func<int, float> step)
    {
        var shares = new float[count];
        for (int i = 1; i < count; i++)
            shares[i] = shares[i - 1] + step(i);
        float whole = shares[^1];
        for (int i = 1; i < count; i++)
            shares[i] = whole > 0f ? shares[i] / whole : (float)i / (count - 1);
        return shares;
    }
}
