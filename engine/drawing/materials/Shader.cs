using System.Collections.Concurrent;

namespace Engine;

/// <summary>Describes how surfaces are drawn: passes, render state, properties. There is one instance per name.</summary>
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
            // Each texture has a scale (x, y) and an offset (z, w).
            if (property.DefaultTexture is not null)
                _defaults.SetVector((PropertyId)$"{property.Name}_ST", PropertyKind.Vector, new Vector4(1f, 1f, 0f, 0f));
        }
        ReadsDepths = Array.Exists(sheet.Properties, static property => property.Name == CameraPass.DepthTextureName);
        if (sheet.Keywords.Length > 32)
            throw new ArgumentException($"The shader {sheet.Name} has more than 32 keywords");
        for (int i = 0; i < sheet.Keywords.Length; i++)
            if (sheet.Keywords[i].IsVariant)
                VariantMask |= 1ul << i;
    }

    /// <summary>Values for all shaders. Materials and renderers can override them.</summary>
    public static PropertyBlock Globals { get; } = new();
    public static KeywordSet GlobalKeywords { get; } = new();

    /// <summary>The definition from which the shader was created. Other definitions can be derived from it.</summary>
    public ShaderDefinition Definition { get; }
    public int Queue => Definition.Queue;
    public int PassCount => Definition.Passes.Length;

    /// <summary>Whether the shader is available. False only for the replacement of a missing shader.</summary>
    public bool IsSupported => !ReferenceEquals(this, BuiltInShaders.Missing);

    /// <summary>Whether the shader reads the depth texture, to fade surfaces where they intersect others.</summary>
    internal bool ReadsDepths { get; }

    internal PropertyTable Defaults => _defaults;
    internal ulong VariantMask { get; }

    /// <summary>The compiled programs; used by the graphics device only.</summary>
    internal object? OnDevice { get; set; }

    /// <summary>Registers a shader, so that <see cref="Find"/> returns it. Throws if the name is taken.</summary>
    public static Shader Define(ShaderDefinition sheet)
    {
        var shader = new Shader(sheet);
        lock (_byName)
        {
            if (!_byName.TryAdd(sheet.Name, shader))
                throw new ArgumentException($"There is already a shader {sheet.Name}");
        }
        return shader;
    }

    /// <summary>Returns the shader with exactly this name, or null.</summary>
    public static Shader? Find(string name)
    {
        BuiltInShaders.Load();
        lock (_byName)
            return _byName.GetValueOrDefault(name);
    }

    /// <summary>Returns all shaders, sorted by name.</summary>
    public static Shader[] GetAll()
    {
        BuiltInShaders.Load();
        lock (_byName)
            return [.. _byName.Values.OrderBy(shader => shader.Name, StringComparer.Ordinal)];
    }

    /// <summary>Returns the index of a pass, ignoring case, or -1.</summary>
    public int FindPass(string name)
    {
        for (int i = 0; i < Definition.Passes.Length; i++)
            if (string.Equals(Definition.Passes[i].Name, name, StringComparison.OrdinalIgnoreCase))
                return i;
        return -1;
    }

    public string GetPassName(int pass) => Definition.Passes[pass].Name;

    public string GetTag(string name) => Definition.Tags.GetValueOrDefault(name, "");

    /// <summary>Returns whether the shader declares the property, even if its program doesn't use it.</summary>
    public bool HasProperty(PropertyId id) => _defaults.Has(id);

    /// <summary>Compiles all variants now, to avoid stalls during the race.</summary>
    public void WarmUp() => GraphicsDevice.Current.WarmUp(this);

    /// <summary>Marks the shader as used, so that its programs are compiled before the next frame.</summary>
    internal void MarkUsed()
    {
        if (_isUsed == 0 && Interlocked.Exchange(ref _isUsed, 1) == 0)
            _awaitingWarmUp.Enqueue(this);
    }

    internal static void WarmUpUsed()
    {
        while (_awaitingWarmUp.TryDequeue(out Shader? shader))
            shader.WarmUp();
    }

    /// <summary>Returns the enabled keywords as bits, in the order of the definition.</summary>
    internal ulong Resolve(KeywordSet own)
    {
        ulong mask = 0;
        ShaderKeyword[] keywords = Definition.Keywords;
        for (int i = 0; i < keywords.Length; i++)
        {
            ShaderKeyword keyword = keywords[i];
            if (keyword.Group.Length == 0)
            {
                if (own.Has(keyword.Number) || GlobalKeywords.Has(keyword.Number))
                    mask |= 1ul << i;
            }
            else if (Chosen(keyword.Group, own) == i)
                mask |= 1ul << i;
        }
        return mask;

        int Chosen(string group, KeywordSet own)
        {
            int global = -1;
            for (int i = 0; i < keywords.Length; i++)
            {
                if (keywords[i].Group != group)
                    continue;
                if (own.Has(keywords[i].Number))
                    return i;
                if (global < 0 && GlobalKeywords.Has(keywords[i].Number))
                    global = i;
            }
            return global;
        }
    }
}
