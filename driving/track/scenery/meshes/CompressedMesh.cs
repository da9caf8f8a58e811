/// <summary>Stores a mesh's normals and tangents in compressed form, and restores them when the mesh has been loaded.</summary>
public sealed class CompressedMesh : Component
{
    /// <summary>
    /// The modes for normals and tangents are chosen separately. Float and Byte both keep only x
    /// and y as numbers and reduce z to a sign bit, so they differ in the precision of x and y.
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

    [Authored(isOptional: false)]
    internal Mesh? _mesh;

    /// <summary>
    /// Compress fills at most one of the three fields for normals, which tells Decompress the
    /// format without a stored mode. With EngineCompression all three stay null.
    /// </summary>
    [Authored]
    internal Vector3[]? _normals;

    [Authored]
    internal NormalArrayCompressedToByte2Array? _normalsByte;

    [Authored]
    internal NormalArrayCompressedToFloat2Array? _normalsFloat;

    /// <summary>
    /// The three fields for tangents follow the same rule as those for normals, but their format
    /// can be a different one.
    /// </summary>
    [Authored]
    internal Vector4[]? _tangents;

    [Authored]
    internal TangentArrayCompressedToByte2Array? _tangentsByte;

    [Authored]
    internal TangentArrayCompressedToFloat2Array? _tangentsFloat;

    public Mesh? Mesh => _mesh;

    /// <summary>Restores the mesh's normals and tangents, and releases the compressed data.</summary>
    public void Decompress()
    {
        if (_mesh == null)
            return;
        // Null and empty data is skipped, so a mesh that kept its own normals isn't overwritten
        // with an empty array.
        if (_normals is { Length: > 0 })
            _mesh.Normals = TakeAndClear(ref _normals);
        // For a null field the left side is null, which isn't equal to false, so the field is
        // skipped just like an empty one.
        if (_normalsByte?.IsEmpty() == false)
            _mesh.Normals = TakeAndClear(ref _normalsByte).Decompress();
        if (_normalsFloat?.IsEmpty() == false)
            _mesh.Normals = TakeAndClear(ref _normalsFloat).Decompress();
        if (_tangents is { Length: > 0 })
            _mesh.Tangents = TakeAndClear(ref _tangents);
        if (_tangentsByte?.IsEmpty() == false)
            _mesh.Tangents = TakeAndClear(ref _tangentsByte).Decompress();
        if (_tangentsFloat?.IsEmpty() == false)
            _mesh.Tangents = TakeAndClear(ref _tangentsFloat).Decompress();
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
            if (filter.SharedMesh is not { } mesh)
                continue;
            // An existing component is reused, so a second run doesn't add another one to the same
            // object.
            CompressedMesh compressed = filter.GetComponent<CompressedMesh>() ?? filter.SceneObject.AddComponent<CompressedMesh>();
            compressed._mesh = mesh;
            compressed.Compress(normalCompression, tangentCompression);
        }
    }

    /// <summary>
    /// Moves the mesh's normals and tangents to this component in the given formats. Does nothing in a running game, because only tools compress
    /// meshes.
    /// </summary>
    public bool Compress(CompressionMode normalCompression, CompressionMode tangentCompression)
    {
        if (GameLoop.IsRunning || _mesh == null)
            return true;
        // The arrays are read before anything is reset. The mesh must hold its full normals and
        // tangents here, because data that this component stored earlier is dropped and not
        // merged.
        Vector3[] normals = _mesh.Normals;
        Vector4[] tangents = _mesh.Tangents;
        // All six fields are reset because the mode may have changed since the last call. After a
        // change from Float to Byte, for example, old float data would otherwise be restored last
        // and replace the byte data.
        _normals = null;
        _normalsByte = null;
        _normalsFloat = null;
        _tangents = null;
        _tangentsByte = null;
        _tangentsFloat = null;
        // EngineCompression has no case here or in the next switch, so nothing is stored for it.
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
        // The mesh is emptied only after the values are stored here, and only for data that
        // Decompress can put back.
        if (normalCompression != CompressionMode.EngineCompression)
            _mesh.Normals = [];
        if (tangentCompression != CompressionMode.EngineCompression)
            _mesh.Tangents = [];
        return true;
    }

    /// <summary>Logs an error for each vector that differs after compression.</summary>
    public static void VerifyCompression(Vector4[] source, Vector4[] compressed)
    {
        // Suits values that kept float precision. Bytes restore x and y in steps of 2/255, about
        // 0.008, so most values restored from bytes differ by more than this.
        const float epsilon = 1e-5f;
        if (source.Length != compressed.Length)
            Logger.LogError(nameof(CompressedMesh), "Cannot verify arrays of a different size");
        // After a size mismatch the common part is still compared, without reading past the
        // shorter array.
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
    /// Both comparisons are strict, so NaN is never equal to anything.
    /// </summary>
    public static bool EqualsWithEpsilon(float a, float b, float epsilon) => a < b + epsilon && b - epsilon < a;

    /// <summary>
    /// Enabling the component again does nothing, because the first call has set the fields to
    /// null.
    /// </summary>
    protected override void OnEnable() => Decompress();

    protected override void OnDestroy() => _mesh = null;

    /// <summary>
    /// The caller must have checked that the field isn't null. The field is cleared before the
    /// value is unpacked, so this component no longer holds the packed data and can't restore it
    /// twice.
    /// </summary>
    private static T TakeAndClear<T>(ref T? field)
        where T : class
    {
        T value = field!;
        field = null;
        return value;
    }
}
