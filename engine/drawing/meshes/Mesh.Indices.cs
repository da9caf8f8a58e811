/*
 * Keeps the indices of a mesh in sub-meshes, each with its own topology, and turns them into plain
 * triangles on request. SetIndices checks the indices against VertexCount, so the vertices must be
 * set first; it then stores them, raises IndexVersion and, unless told otherwise, refits the
 * bounds. Copies of a mesh share index arrays until one of them sets new indices.
 */
namespace Engine;

public sealed partial class Mesh
{
    /// <summary>A range of indices that is drawn with one material.</summary>
    internal sealed class SubMesh
    {
        /// <summary>
        /// Set in both holders of an array. The first to call Set takes a new array and clears only
        /// its own flag, so the other allocates once as well.
        /// </summary>
        private bool _isShared;

        /// <summary>
        /// Can be longer than Count. The entries after Count are leftovers, so readers have to cut
        /// the array there.
        /// </summary>
        public int[] Indices = [];
        public int Count;
        public MeshTopology Topology;

        public void Set(ReadOnlySpan<int> indices, MeshTopology topology)
        {
            // A shared array must not be overwritten, as the other mesh still reads it. An own
            // array is reused if it is long enough, and otherwise grows by at least half: 101
            // indices in an array of 100 give 150.
            if (_isShared)
                Indices = new int[indices.Length];
            else if (indices.Length > Indices.Length)
                Indices = new int[Math.Max(indices.Length, Indices.Length * 3 / 2)];
            _isShared = false;
            indices.CopyTo(Indices);
            Count = indices.Length;
            Topology = topology;
        }

        /// <summary>
        /// Leaves the array itself untouched, so a mesh that shares it keeps its indices.
        /// </summary>
        public void Clear() => Count = 0;

        public SubMesh Share()
        {
            _isShared = true;
            return new SubMesh
            {
                Indices = Indices,
                Count = Count,
                Topology = Topology,
                _isShared = true,
            };
        }
    }

    private readonly List<SubMesh> _parts = [];

    internal int IndexVersion { get; private set; }
    internal List<SubMesh> Parts => _parts;

    public int SubMeshCount
    {
        get => _parts.Count;
        set
        {
            while (_parts.Count > value)
                _parts.RemoveAt(_parts.Count - 1);
            while (_parts.Count < value)
                _parts.Add(new SubMesh());
            IndexVersion++;
        }
    }

    /// <summary>The triangles of all sub-meshes. Setting them replaces all sub-meshes by one.</summary>
    public int[] Triangles
    {
        get
        {
            var all = new List<int>();
            for (int i = 0; i < _parts.Count; i++)
                all.AddRange(GetTriangles(i));
            return [.. all];
        }
        set
        {
            SubMeshCount = 1;
            SetIndices(value, MeshTopology.Triangles, 0);
        }
    }

    public void SetTriangles(ReadOnlySpan<int> indices, int subMesh = 0, bool updateBounds = true) =>
        SetIndices(indices, MeshTopology.Triangles, subMesh, updateBounds);

    public void SetIndices(ReadOnlySpan<int> indices, MeshTopology topology, int subMesh = 0, bool updateBounds = true)
    {
        if (!CheckReadable())
            return;
        foreach (int index in indices)
        {
            // As an unsigned number, -1 becomes 4294967295, so one comparison rejects negative
            // indices as well. The check finishes before anything is stored, so a wrong index
            // leaves the sub-mesh as it was.
            if ((uint)index < (uint)VertexCount)
                continue;
            Log.Error($"The mesh {Name} has {VertexCount} vertices, but an index says {index}", this);
            return;
        }
        // Also fills gaps: setting sub-mesh 3 of a mesh with one sub-mesh adds 1 and 2 without
        // indices.
        if (subMesh >= _parts.Count)
            SubMeshCount = subMesh + 1;
        _parts[subMesh].Set(indices, topology);
        IndexVersion++;
        if (updateBounds)
            RecalculateBounds();
    }

    public int[] GetIndices(int subMesh) => CheckReadable() ? _parts[subMesh].Indices[.._parts[subMesh].Count] : [];

    /// <summary>Returns the triangles of a sub-mesh. Quads are split; lines and points give none.</summary>
    public int[] GetTriangles(int subMesh)
    {
        if (!CheckReadable())
            return [];
        SubMesh part = _parts[subMesh];
        if (part.Topology is MeshTopology.Triangles)
            return GetIndices(subMesh);
        if (part.Topology is not MeshTopology.Quads)
            return [];
        // Incomplete quads are dropped: 10 indices make two quads, and so 12 triangle indices.
        var triangles = new int[part.Count / 4 * 6];
        SplitQuads(part.Indices.AsSpan(0, part.Count), triangles);
        return triangles;
    }

    public MeshTopology GetTopology(int subMesh) => _parts[subMesh].Topology;

    internal static void SplitQuads(ReadOnlySpan<int> quads, Span<int> triangles)
    {
        for (int i = 0, k = 0; i + 3 < quads.Length; i += 4, k += 6)
        {
            // The quad 0, 1, 2, 3 becomes the triangles 0, 1, 2 and 0, 2, 3, which keep its
            // winding.
            triangles[k] = triangles[k + 3] = quads[i];
            triangles[k + 1] = quads[i + 1];
            triangles[k + 2] = triangles[k + 4] = quads[i + 2];
            triangles[k + 5] = quads[i + 3];
        }
    }
}
