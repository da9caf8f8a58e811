namespace Zorvik.TrackNetwork;

public sealed partial class ShadowProbes
{
    /// <summary>Gets the amount of light at a position, interpolated between the surrounding probes. Returns false if there are no probes.</summary>
    public bool GetIntensity(Vector3 position, out float intensity)
    {
        intensity = 1f;
        if (_probes is null || _probePositions is not { Length: > 0 } positions)
            return false;
        int nearest = 0;
        float least = float.MaxValue;
        for (int i = 0; i < positions.Length; i++)
        {
            float square = Vector3.SquareDistance(positions[i], position);
            if (square < least)
            {
                nearest = i;
                least = square;
            }
        }
        intensity = BilinearInterpolation(nearest, position with { Y = 0f });
        return true;
    }

    /// <summary>Interpolates between the four probes around the position.</summary>
    /// <param name="index">The index of the nearest probe.</param>
    private float BilinearInterpolation(int index, Vector3 position)
    {
        GetGridPosition(index, out int x, out int y);
        Vector3 way = position - GetFlatPosition(index);
        int row = IsAhead(GetPosition(x, y + 1) - GetPosition(x, y - 1)) ? y : y - 1;
        int column = IsAhead(GetPosition(x + 1, y) - GetPosition(x - 1, y)) ? x : x - 1;
        int a = GetGridIndex(column, row);
        int b = GetGridIndex(column + 1, row);
        int c = GetGridIndex(column, row + 1);
        int d = GetGridIndex(column + 1, row + 1);
        float first = Blend(a, b, GetIntensity(a), GetIntensity(b), position);
        float second = Blend(c, d, GetIntensity(c), GetIntensity(d), position);
        return Blend(a, c, first, second, position);

        bool IsAhead(Vector3 along) => Vector3.Dot(way, along) >= 0f;
    }

    /// <summary>Interpolates the light of two probes by the position between them.</summary>
    private float Blend(int from, int to, float atFrom, float atTo, Vector3 position)
    {
        Vector3 start = GetFlatPosition(from);
        Vector3 way = GetFlatPosition(to) - start;
        float square = way.SquareLength;
        return square <= float.Epsilon ? atFrom : Maths.Lerp(atFrom, atTo, Maths.Clamp01(Vector3.Dot(position - start, way) / square));
    }
}
