namespace Engine;

/// <summary>The mesh of a canvas on the graphics card, with a submesh for each draw call.</summary>
internal sealed class UiDrawData
{
    private static readonly PropertyId _mainTexture = "_MainTex";
    private static readonly PropertyId _clipRect = "_ClipRect";
    private static readonly PropertyId _glyphTexture = "_LetterTex";

    private readonly Mesh _mesh = new("UI");
    private readonly List<PropertyBlock> _blocks = [];

    /// <summary>Material arrays by length. They are reused because the number of draw calls often changes.</summary>
    private readonly List<Material?[]?> _materialsByCount = [];
    private Material?[] _materials = [];
    private int _version;

    public UiDrawData() => _mesh.MarkDynamic();

    /// <summary>The default material of canvases.</summary>
    public static Material StandardMaterial { get; } = new(BuiltInShaders.Ui);

    public Mesh Mesh => _mesh;
    public Material?[] Materials => _materials;

    public PropertyBlock BlockOf(int part) => _blocks[part];

    /// <summary>Passes the shared glyph sheet to all shaders. Its texture is replaced when the sheet grows.</summary>
    public static void BindGlyphTexture() => Shader.Globals.SetTexture(_glyphTexture, GlyphSheet.Texture);

    /// <summary>Updates the mesh from new batches. Returns false if they haven't changed.</summary>
    public bool Update(UiBatches packed)
    {
        if (_version == packed.Version)
            return false;
        _version = packed.Version;
        _mesh.SetVertices(packed.Positions);
        _mesh.SetUv(0, packed.Uvs);
        _mesh.SetColors(packed.Colors);
        ReadOnlySpan<UiBatch> batches = packed.Batches;
        if (_mesh.SubMeshCount < batches.Length)
            _mesh.SubMeshCount = batches.Length;
        if (_materials.Length != batches.Length)
            _materials = MaterialsFor(batches.Length);
        for (int i = 0; i < _mesh.SubMeshCount; i++)
        {
            if (i >= batches.Length)
            {
                _mesh.SetIndices(default, MeshTopology.Triangles, i, updateBounds: false);
                continue;
            }
            ref readonly UiBatch batch = ref batches[i];
            _mesh.SetIndices(packed.Indices.Slice(batch.FirstIndex, batch.IndexCount), MeshTopology.Triangles, i, updateBounds: false);
            _materials[i] = batch.Material.Alive ?? StandardMaterial;
            if (_blocks.Count == i)
                _blocks.Add(new PropertyBlock());
            PropertyBlock block = _blocks[i];
            block.Clear();
            if (batch.Texture != null)
                block.SetTexture(_mainTexture, batch.Texture);
            if (batch.Clip is { } clip)
                block.SetVector(_clipRect, new Vector4(clip.XMin, clip.YMin, clip.XMax, clip.YMax));
        }
        _mesh.Bounds = packed.Bounds;
        return true;
    }

    private Material?[] MaterialsFor(int count)
    {
        while (_materialsByCount.Count <= count)
            _materialsByCount.Add(null);
        return _materialsByCount[count] ??= new Material?[count];
    }
}
