/// <summary>Stores a mesh's normals and tangents in compressed form, and restores them when the mesh has been loaded.</summary>
public sealed partial class CompressedMesh : Component
{
    [Authored(Optional = false)]
    internal Mesh? _mesh;

    [Authored]
    internal Vector3[]? _normals;

    [Authored]
    internal NormalArrayCompressedToByte2Array? _normalsByte;

    [Authored]
    internal NormalArrayCompressedToFloat2Array? _normalsFloat;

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
        if (_normals is { Length: > 0 })
            _mesh.Normals = TakeAndClear(ref _normals);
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

    protected override void OnEnable() => Decompress();

    protected override void OnDestroy() => _mesh = null;

    private static T TakeAndClear<T>(ref T? field)
        where T : class
    {
        T value = field!;
        field = null;
        return value;
    }
}
