namespace Engine;

/// <summary>
/// Simplifies distant roads and their surroundings by leaving out rows of vertices. Neighbouring pieces leave out the same rows, to avoid gaps.
/// </summary>
internal static class DistantSurface
{
    /// <summary>How many rows are merged into one at each simplification step of <see cref="DistantMesh"/>.</summary>
    private static readonly int[] _rows = [3, 5];

    /// <summary>For each vertex, the number of vertices in its row; 0 if no square between two rows begins at the vertex.</summary>
    private static int[] _widths = [];

    /// <summary>Writes the indices of the simplified triangles, and returns the number of indices. Keeps triangles that don't form rows.</summary>
    public static int Find(int vertices, int step, ReadOnlySpan<int> triangles, Span<int> into)
    {
        if (_widths.Length < vertices)
            _widths = new int[vertices];
        Span<int> widths = _widths.AsSpan(0, vertices);
        widths.Clear();
        int count = 0;
        int i = 0;
        while (i < triangles.Length)
        {
            if (WidthOf(triangles[i..]) is > 0 and int width && widths[triangles[i]] == 0)
            {
                widths[triangles[i]] = width;
                i += 6;
                continue;
            }
            triangles.Slice(i, 3).CopyTo(into[count..]);
            i += 3;
            count += 3;
        }
        for (int first = 0; first < vertices; first++)
        {
            int width = widths[first];
            if (width == 0 || (first >= width && widths[first - width] == width))
                continue;
            for (int a = first, b; a + width < vertices && widths[a] == width; a = b)
            {
                b = a + width;
                for (int row = 1; row < _rows[step] && b + width < vertices && widths[b] == width; row++)
                    b += width;
                ((ReadOnlySpan<int>)[a, b + 1, a + 1, a, b, b + 1]).CopyTo(into[count..]);
                count += 6;
            }
        }
        return count;
    }

    /// <summary>Returns the width of a row if the next two triangles form a square between two rows, otherwise 0.</summary>
    private static int WidthOf(ReadOnlySpan<int> triangles)
    {
        if (triangles.Length < 6)
            return 0;
        int a = triangles[0];
        int b = triangles[4];
        return b > a + 1 && triangles[1] == b + 1 && triangles[2] == a + 1 && triangles[3] == a && triangles[5] == b + 1 ? b - a : 0;
    }
}
