using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Simplifies the meshes of distant scenery by merging vertices that are close together.</summary>
internal static class DistantMesh
{
    /// <summary>
    /// Simplification steps: the distance from which a step applies, and the cells within which vertices are merged, in metres. The cells are low to
    /// preserve rails and beams.
    /// </summary>
    private static readonly (float Distance, Vector3 Cell)[] _steps = [(200f, new(1.2f, 0.17f, 1.2f)), (450f, new(2.6f, 0.5f, 2.6f))];

    private const float MinScenerySize = 20f;

    /// <summary>
    /// Meshes with more triangle corners per vertex are surfaces, such as roads. <see cref="DistantSurface"/> simplifies them without opening gaps.
    /// </summary>
    private const float MaxCornersPerVertex = 2.6f;

    // Reused buffers, because meshes are simplified during the race, when they come into view.
    private static readonly Dictionary<long, int> _vertexByCell = [];
    private static long[] _cells = [];
    private static int[] _replacements = [];

    public static int Steps => _steps.Length;

    /// <summary>Returns the step for a squared distance; -1 for near objects.</summary>
    public static int StepAt(float squareDistance)
    {
        int step = _steps.Length - 1;
        while (step >= 0 && squareDistance < _steps[step].Distance * _steps[step].Distance)
            step--;
        return step;
    }

    /// <summary>Returns whether a mesh is large enough to simplify, and static.</summary>
    public static bool IsScenery(Mesh mesh) => !mesh.IsDynamic && mesh.Bounds.Extents.Length * 2f > MinScenerySize;

    public static bool CanSimplify(Mesh mesh, int corners) => IsScenery(mesh) && corners < mesh.VertexCount * MaxCornersPerVertex;

    /// <summary>Writes the indices of the simplified triangles, and returns the number of indices.</summary>
    public static int Find(Mesh mesh, int step, ReadOnlySpan<int> triangles, Span<int> into)
    {
        Vector3 cell = _steps[step].Cell;
        ReadOnlySpan<Vector3> places = mesh.VertexSpan;
        ReadOnlySpan<Vector3> normals = mesh[Channel.Normal].Read<Vector3>();
        ReadOnlySpan<Color32> colors = mesh[Channel.Color] is { Stride: 4 } bytes ? bytes.Read<Color32>() : mesh.Colors32;
        if (_cells.Length < places.Length)
        {
            _cells = new long[places.Length];
            _replacements = new int[places.Length];
        }
        long[] cells = _cells;
        int[] standIns = _replacements;
        _vertexByCell.Clear();
        for (int i = 0; i < places.Length; i++)
        {
            Vector3 place = places[i];
            cells[i] = (Part(place.X / cell.X) << 32) | (Part(place.Y / cell.Y) << 16) | Part(place.Z / cell.Z);
            // Only merge vertices with similar normals and colours.
            long look = 0;
            if (i < normals.Length)
                look = (normals[i].X > 0f ? 1 : 0) | (normals[i].Y > 0f ? 2 : 0) | (normals[i].Z > 0f ? 4 : 0);
            if (i < colors.Length)
                look |= (long)((colors[i].R >> 6 << 4) | (colors[i].G >> 6 << 2) | (colors[i].B >> 6)) << 3;
            ref int first = ref CollectionsMarshal.GetValueRefOrAddDefault(_vertexByCell, (look << 48) | cells[i], out bool isKnown);
            if (!isKnown)
                first = i;
            standIns[i] = first;
        }
        int count = 0;
        for (int i = 0; i + 2 < triangles.Length; i += 3)
        {
            int a = triangles[i];
            int b = triangles[i + 1];
            int c = triangles[i + 2];
            if (cells[a] == cells[b] || cells[b] == cells[c] || cells[c] == cells[a])
                continue;
            into[count] = standIns[a];
            into[count + 1] = standIns[b];
            into[count + 2] = standIns[c];
            count += 3;
        }
        return count;

        static long Part(float cells) => (long)MathF.Floor(cells) & 0xffff;
    }
}
