// The methods for tools.
public sealed partial class CompressedMesh
{
    /// <summary>
    /// Selects how Compress stores the normals or the tangents, each with a mode of its own. Every
    /// mode except EngineCompression takes the vectors out of the mesh.
    /// </summary>
    public enum CompressionMode
    {
        /// <summary>This component stores the values unchanged.</summary>
        None = 0,
        Float = 1,
        Byte = 2,

        /// <summary>The values stay in the mesh.</summary>
        EngineCompression = 3,
    }

    /// <summary>Compresses the normals and tangents of all active meshes in an object and its children.</summary>
    public static void TryCreateCompressedMeshs(
        SceneObject sceneObject,
        CompressionMode normalCompression,
        CompressionMode tangentCompression
    )
    {
        foreach (MeshFilter filter in sceneObject.GetComponentsInChildren<MeshFilter>())
        {
            // Filters without a mesh get no component.
            if (filter.SharedMesh is not { } mesh)
                continue;
            // An existing component is reused, so calling this again doesn't add a second one.
            CompressedMesh compressed = filter.GetComponent<CompressedMesh>() ?? filter.SceneObject.AddComponent<CompressedMesh>();
            // Has to be set first, because Compress reads the mesh from this field and returns
            // early if it is null.
            compressed._mesh = mesh;
            compressed.Compress(normalCompression, tangentCompression);
        }
    }

    /// <summary>Moves the mesh's normals and tangents to this component in the given formats. Does nothing in a running game.</summary>
    public bool Compress(CompressionMode normalCompression, CompressionMode tangentCompression)
    {
        // Also stops if there is no mesh. The result is true here as well, so it doesn't tell
        // whether anything was compressed.
        if (GameLoop.IsRunning || _mesh == null)
            return true;
        // Both are read before the mesh is emptied at the end.
        Vector3[] normals = _mesh.Normals;
        Vector4[] tangents = _mesh.Tangents;
        // Removes the data of an earlier mode, so that at most one field for normals and one for
        // tangents is set afterwards.
        _normals = null;
        _normalsByte = null;
        _normalsFloat = null;
        _tangents = null;
        _tangentsByte = null;
        _tangentsFloat = null;
        // EngineCompression has no case, so its fields stay null. With Byte for normals and
        // EngineCompression for tangents, _normalsByte is filled, and the mesh loses its normals
        // but keeps its tangents.
        switch (normalCompression)
        {
            case CompressionMode.None:
                _normals = normals;
                break;
            case CompressionMode.Float:
                _normalsFloat = new();
                _normalsFloat.Compress(normals);
                break;
            case CompressionMode.Byte:
                _normalsByte = new();
                _normalsByte.Compress(normals);
                break;
        }
        switch (tangentCompression)
        {
            case CompressionMode.None:
                _tangents = tangents;
                break;
            case CompressionMode.Float:
                _tangentsFloat = new();
                _tangentsFloat.Compress(tangents);
                break;
            case CompressionMode.Byte:
                _tangentsByte = new();
                _tangentsByte.Compress(tangents);
                break;
        }
        if (normalCompression != CompressionMode.EngineCompression)
            _mesh.Normals = [];
        if (tangentCompression != CompressionMode.EngineCompression)
            _mesh.Tangents = [];
        return true;
    }

    /// <summary>Logs an error for each vector that differs after compression.</summary>
    public static void VerifyCompression(Vector4[] source, Vector4[] compressed)
    {
        const float epsilon = 1e-5f;
        // The common part is still compared after this error: with 10 and 8 vectors, the first 8.
        if (source.Length != compressed.Length)
            Logger.LogError(nameof(CompressedMesh), "Cannot verify arrays of a different size");
        for (int i = 0; i < Math.Min(source.Length, compressed.Length); i++)
        {
            Vector4 a = source[i];
            Vector4 b = compressed[i];
            bool isEqual =
                EqualsWithEpsilon(a.X, b.X, epsilon)
                && EqualsWithEpsilon(a.Y, b.Y, epsilon)
                && EqualsWithEpsilon(a.Z, b.Z, epsilon)
                && EqualsWithEpsilon(a.W, b.W, epsilon);
            if (!isEqual)
                Logger.LogError(nameof(CompressedMesh), $"Values are not equals for i = {i} : {a.X} != {b.X}");
        }
    }

    /// <summary>
    /// Both limits are exclusive. With an epsilon of 1e-5, 1 and 1.000005 count as equal. An
    /// epsilon of 0 or a NaN gives false.
    /// </summary>
    public static bool EqualsWithEpsilon(float a, float b, float epsilon) => a < b + epsilon && b - epsilon < a;
}
