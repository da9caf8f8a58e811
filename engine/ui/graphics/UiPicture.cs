namespace Engine;

/// <summary>What a canvas or a text hands to the graphics card: one mesh with a part for each draw.</summary>
internal sealed class UiPicture
{
    private static readonly PropertyId _mainTexture = "_MainTex", _clipRect = "_ClipRect", _letters = "_LetterTex";

    private readonly Mesh _mesh = new("UI");
    private readonly List<PropertyBlock> _blocks = [];

    /// <summary>Lists of materials by how many they are: while a list scrolls, the number of draws goes up and down.</summary>
    private readonly List<Material?[]?> _materialsByCount = [];
    private Material?[] _materials = [];
    private int _version;

    public UiPicture() => _mesh.MarkDynamic();

    /// <summary>The material with which canvases draw unless a graphic brings its own.</summary>
    public static Material StandardMaterial { get; } = new(BuiltInShaders.Ui);

    public Mesh Mesh => _mesh;
    public Material?[] Materials => _materials;
    public PropertyBlock BlockOf(int part) => _blocks[part];

    /// <summary>The letters' sheet is one for all; it changes when it grows.</summary>
    public static void ShareLetters() => Shader.Globals.SetTexture(_letters, GlyphSheet.Texture);

    /// <summary>Takes over newly packed draws. Answers false when they are the same as before.</summary>
    public bool Take(UiBatches packed)
    {
        if (_version == packed.Version) return false;
        _version = packed.Version;
        _mesh.SetVertices(packed.Positions);
        _mesh.SetUv(0, packed.Uvs);
        _mesh.SetColors(packed.Colors);
        ReadOnlySpan<UiBatch> batches = packed.Batches;
        if (_mesh.SubMeshCount < batches.Length) _mesh.SubMeshCount = batches.Length;
        if (_materials.Length != batches.Length) _materials = MaterialsFor(batches.Length);
        for (int i = 0; i < _mesh.SubMeshCount; i++)
        {
            if (i >= batches.Length)
            {
                _mesh.SetIndices(default, MeshTopology.Triangles, i, updateBounds: false);
                continue;
            }
            ref readonly UiBatch batch = ref batches[i];
            _mesh.SetIndices(packed.Indices.Slice(batch.FirstIndex, batch.IndexCount), MeshTopology.Triangles, i, updateBounds: false);
            _materials[i] = batch.Material != null ? batch.Material : StandardMaterial;
            if (_blocks.Count == i) _blocks.Add(new PropertyBlock());
            PropertyBlock block = _blocks[i];
            block.Clear();
            if (batch.Texture != null) block.SetTexture(_mainTexture, batch.Texture);
            if (batch.Clip is { } clip) block.SetVector(_clipRect, new Vector4(clip.XMin, clip.YMin, clip.XMax, clip.YMax));
        }
        _mesh.Bounds = packed.Bounds;
        return true;
    }

    private Material?[] MaterialsFor(int count)
    {
        while (_materialsByCount.Count <= count) _materialsByCount.Add(null);
        return _materialsByCount[count] ??= new Material?[count];
    }
}
