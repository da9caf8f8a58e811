namespace Zorvik.Assets.Circuits;

/// <summary>A vertex of a surface along the road.</summary>
internal readonly record struct Spot(Vector3 At, Color Color, Vector2 Uv = default);

/// <summary>Builds surfaces from rows of vertices across the road. An additional row at each end keeps the lighting smooth between pieces.</summary>
internal static class Ribbon
{
    /// <param name="rowAt">Returns the row with this number, from left to right. All rows have the same length.</param>
    /// <param name="piece">Provides the coordinates in the light texture, or null if the surface doesn't use one.</param>
    public static MeshBuilder AddRibbon(this MeshBuilder mesh, int from, int to, Func<int, Spot[]> rowAt, GroundPiece? piece = null)
    {
        Spot[][] rows = [.. Enumerable.Range(from - 1, to - from + 3).Select(rowAt)];
        int width = rows[0].Length;
        int first = mesh.VertexCount;
        for (int i = 1; i + 1 < rows.Length; i++)
        {
            for (int j = 0; j < width; j++)
            {
                Vector3 along = rows[i + 1][j].At - rows[i - 1][j].At;
                Vector3 across = rows[i][Math.Min(j + 1, width - 1)].At - rows[i][Math.Max(j - 1, 0)].At;
                mesh.Color = rows[i][j].Color;
                if (piece is not null)
                    mesh.Uv2 = piece.GetLightCoordinates(from + i - 1, rows[i][j].At);
                mesh.Add(rows[i][j].At, Vector3.Cross(along, across).Normalized, rows[i][j].Uv);
            }
        }
        for (int i = 0; i < to - from; i++)
        {
            for (int j = 0; j + 1 < width; j++)
            {
                int a = first + i * width + j;
                int b = a + width;
                // Where a band narrows to a point, omit the triangle without an area.
                if ((rows[i + 1][j].At - rows[i + 1][j + 1].At).SquareLength > 1e-6f)
                    mesh.Face(a, b + 1, a + 1);
                if ((rows[i + 2][j].At - rows[i + 2][j + 1].At).SquareLength > 1e-6f)
                    mesh.Face(a, b, b + 1);
            }
        }
        return mesh;
    }
}
