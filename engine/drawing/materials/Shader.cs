using System.Collections.Concurrent;

namespace Engine;

/// <summary>
/// How surfaces are drawn: passes, render state, declared properties. It exists without a graphics card, since game rules read materials too.
/// There is one shader object per name.
/// </summary>
public sealed partial class Shader : EngineObject
{
    private static readonly Dictionary<string, Shader> _byName = [];

    private static readonly ConcurrentQueue<Shader> _awaitingWarmUp = new();

    private readonly PropertyTable _defaults = new();
    private int _isUsed;

    static Shader() => StoredTypes.FindByName<Shader>(Find);

    private Shader(ShaderDefinition sheet)
    {
        Definition = sheet;
        Name = sheet.Name;
        MarkAsStoredAsset();
        foreach (ShaderProperty property in sheet.Properties)
        {
            _defaults.Set(property.Id, property.Default);
            // Each texture can be tiled and moved: scale in x and y, offset in z and w.
            if (property.DefaultTexture is not null) _defaults.SetVector((PropertyId)$"{property.Name}_ST", PropertyKind.Vector, new Vector4(1f, 1f, 0f, 0f));
        }
        ReadsDepths = Array.Exists(sheet.Properties, static property => property.Name == CameraPass.DepthTextureName);
        if (sheet.Keywords.Length > 32) throw new ArgumentException($"The shader {sheet.Name} has more than 32 keywords");
        for (int i = 0; i < sheet.Keywords.Length; i++)
            if (sheet.Keywords[i].IsVariant) VariantMask |= 1ul << i;
    }

    /// <summary>Values and switches that every shader sees unless its material or renderer has its own.</summary>
    public static PropertyBlock Globals { get; } = new();
    public static KeywordSet GlobalKeywords { get; } = new();

    /// <summary>The sheet by which the shader was defined; others can be made like it.</summary>
    public ShaderDefinition Definition { get; }
    public int Queue => Definition.Queue;
    public int PassCount => Definition.Passes.Length;

    /// <summary>Drawing copes with it; false only for the stand-in of a missing shader.</summary>
    public bool IsSupported => !ReferenceEquals(this, BuiltInShaders.Missing);

    /// <summary>Surfaces fade where they meet what a camera has drawn already.</summary>
    internal bool ReadsDepths { get; }

    internal PropertyTable Defaults => _defaults;
    internal ulong VariantMask { get; }

    /// <summary>The programs on the graphics card; the device's own business.</summary>
    internal object? OnDevice { get; set; }

    /// <summary>Adds a shader to the table. A second one of the same name is refused: materials compare shaders by identity.</summary>
    public static Shader Define(ShaderDefinition sheet)
    {
        var shader = new Shader(sheet);
        lock (_byName)
        {
            if (!_byName.TryAdd(sheet.Name, shader)) throw new ArgumentException($"There is a shader {sheet.Name} already");
        }
        return shader;
    }

    /// <summary>The shader of exactly this name, or none.</summary>
    public static Shader? Find(string name)
    {
        BuiltInShaders.Load();
        lock (_byName) return _byName.GetValueOrDefault(name);
    }

    /// <summary>Every shader of the table, by name.</summary>
    public static Shader[] GetAll()
    {
        BuiltInShaders.Load();
        lock (_byName) return [.. _byName.Values.OrderBy(shader => shader.Name, StringComparer.Ordinal)];
    }

    /// <summary>The number of a pass, or -1. Case doesn't matter.</summary>
    public int FindPass(string name)
    {
        for (int i = 0; i < Definition.Passes.Length; i++)
            if (string.Equals(Definition.Passes[i].Name, name, StringComparison.OrdinalIgnoreCase)) return i;
        return -1;
    }

    public string GetPassName(int pass) => Definition.Passes[pass].Name;
    public string GetTag(string name) => Definition.Tags.GetValueOrDefault(name, "");

    /// <summary>Whether the shader declares the property, used or not.</summary>
    public bool HasProperty(PropertyId id) => _defaults.Has(id);

    /// <summary>Compiles every variant now, so that none stalls the race later.</summary>
    public void WarmUp() => GraphicsDevice.Current.WarmUp(this);

    /// <summary>A material took this shader: its programs are compiled before the next picture, while things are still loading.</summary>
    internal void MarkUsed()
    {
        if (_isUsed == 0 && Interlocked.Exchange(ref _isUsed, 1) == 0) _awaitingWarmUp.Enqueue(this);
    }

    internal static void WarmUpUsed()
    {
        while (_awaitingWarmUp.TryDequeue(out Shader? shader)) shader.WarmUp();
    }

    /// <summary>The switches that are on for a material, as bits in the order of the table.</summary>
    internal ulong Resolve(KeywordSet own)
    {
        ulong mask = 0;
        ShaderKeyword[] keywords = Definition.Keywords;
        for (int i = 0; i < keywords.Length; i++)
        {
            ShaderKeyword keyword = keywords[i];
            if (keyword.Group.Length == 0)
            {
                if (own.Has(keyword.Number) || GlobalKeywords.Has(keyword.Number)) mask |= 1ul << i;
            }
            else if (Chosen(keyword.Group, own) == i) mask |= 1ul << i;
        }
        return mask;

        int Chosen(string group, KeywordSet own)
        {
            int global = -1;
            for (int i = 0; i < keywords.Length; i++)
            {
                if (keywords[i].Group != group) continue;
                if (own.Has(keywords[i].Number)) return i;
                if (global < 0 && GlobalKeywords.Has(keywords[i].Number)) global = i;
            }
            return global;
        }
    }
}
