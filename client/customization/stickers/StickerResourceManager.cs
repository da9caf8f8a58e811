namespace Zorvik.Rendering.Sticker;

/// <summary>Caches the resources for drawing stickers. Belongs to the scene that draws them.</summary>
public sealed class StickerResourceManager : Singleton<StickerResourceManager>
{
    [Authored]
    internal StickerBankData? _stickerBankData;

    private readonly Dictionary<string, Texture> _resources = [];
    private readonly Dictionary<string, Material> _materials = [];
    private Mesh? _baseMesh;

    public StickerBankData? StickerBankData
    {
        get => _stickerBankData;
        set => _stickerBankData = value;
    }

    /// <summary>Returns the sticker with this name, or null if the name is unknown.</summary>
    public StickerBankData.StickerData? GetStickerData(string stickerName) =>
        _stickerBankData.Alive?.StickerBank.Find(sticker => sticker.StickerName == stickerName);

    /// <summary>Returns a texture. Logs an error and returns null if the resource doesn't exist.</summary>
    public Texture? GetResource(string resourceName)
    {
        if (_resources.TryGetValue(resourceName, out Texture? cached))
            return cached;
        if (Resources.Load<Texture>(resourceName) is { } texture)
        {
            _resources[resourceName] = texture;
            return texture;
        }
        Logger.LogError(nameof(StickerResourceManager), $"Cannot load resource : {resourceName}");
        return null;
    }

    /// <summary>Returns the material that is shared by all stickers with this shader.</summary>
    public Material? GetMaterial(string shaderName)
    {
        if (_materials.TryGetValue(shaderName, out Material? cached))
            return cached;
        if (Shader.Find(shaderName) is { } shader)
        {
            var material = new Material(shader);
            _materials[shaderName] = material;
            return material;
        }
        Logger.LogError(nameof(StickerResourceManager), $"Cannot find shader {shaderName}");
        return null;
    }

    /// <summary>Returns a mesh that covers the whole render target, from -1 to 1.</summary>
    public Mesh GetBaseMesh() =>
        _baseMesh ??= new Mesh
        {
            Name = "StickerBaseMesh",
            Vertices = [new Vector3(-1f, -1f, 0f), new Vector3(-1f, 1f, 0f), new Vector3(1f, 1f, 0f), new Vector3(1f, -1f, 0f)],
            Uv = [new Vector2(0f, 0f), new Vector2(0f, 1f), new Vector2(1f, 1f), new Vector2(1f, 0f)],
            Triangles = [0, 1, 2, 0, 2, 3],
        };

    public void Clear()
    {
        _materials.Clear();
        _resources.Clear();
        _baseMesh = null;
    }

    protected override void OnWake()
    {
        ReportIfDisabled();
        base.OnWake();
    }

    protected override void OnDestroy()
    {
        Clear();
        base.OnDestroy();
    }
}
