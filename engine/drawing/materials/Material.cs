/*
 * Combines a shader with a material's own property values, keywords, tags and queue, and falls
 * back on the shader where the material has no value, tag or queue of its own. Values are read and
 * written through PropertyAccess, which reaches the table by way of IPropertyHolder. KeywordsFor
 * and StateOf derive the keyword bits and render states for drawing and cache them for the current
 * shader only. The caches are checked against the version counters of the table and the keyword
 * sets, and changing the shader discards them. BeforeStore and AfterLoad convert the live state to
 * and from the stored fields.
 */
namespace Engine;

/// <summary>A shader with property values. Values and keywords are kept when the shader changes.</summary>
public sealed class Material : EngineObject, IPropertyHolder, IBeforeStore, IAfterLoad
{
    private static readonly PropertyId _color = "_Color";
    private static readonly PropertyId _mainTexture = "_MainTex";

    private static int _lastSortNumber;

    [Authored]
    internal string _storedShader = "";

    /// <summary>
    /// A negative number means that the material follows its shader's queue.
    /// </summary>
    [Authored]
    internal int _storedQueue = -1;

    [Authored]
    internal string[] _storedKeywords = [];

    [Authored]
    internal StoredMaterialValue[] _storedValues = [];

    private readonly PropertyTable _values = new();
    private readonly Dictionary<string, string> _tags = [];
    private Shader _shader;
    private int _queue = -1;
    private ulong _keywordMask;
    /// <summary>
    /// The keyword versions for which _keywordMask was computed. KeywordSet versions start at 1, so
    /// 0 here means that there is no valid mask yet.
    /// </summary>
    private int _maskVersion;
    private int _maskGlobalVersion;
    /// <summary>
    /// One entry per pass, with the table version for which it was resolved. New entries have
    /// version 0, which differs from the table's first version, 1, so they are resolved at first
    /// use.
    /// </summary>
    private (int Version, ResolvedState State)[] _states = [];

    public Material(Shader shader)
    {
        _shader = shader.Alive ?? BuiltInShaders.Missing;
        _shader.MarkUsed();
        Name = _shader.Name;
    }

    /// <summary>Copies the name, shader, values, keywords, tags and queue of another material.</summary>
    public Material(Material source)
        : this(source._shader)
    {
        // Replaces the shader's name, which the other constructor has just assigned.
        Name = source.Name;
        // Copies the field and not the property, so a source without its own queue yields a copy
        // that also follows the shader.
        _queue = source._queue;
        CopyPropertiesFrom(source);
        foreach ((string tag, string value) in source._tags)
            _tags[tag] = value;
    }

    private Material()
        : this(BuiltInShaders.Surface) { }

    PropertyTable IPropertyHolder.Own => _values;
    /// <summary>
    /// Read from the current shader at each access, so properties that aren't set take the new
    /// defaults as soon as the shader changes.
    /// </summary>
    PropertyTable IPropertyHolder.Defaults => _shader.Defaults;

    internal PropertyTable Values => _values;

    /// <summary>The only renderer that uses this private copy; null for shared materials.</summary>
    internal Renderer? Owner { get; init; }

    /// <summary>Sort key that groups draw calls of the same material.</summary>
    internal int SortNumber { get; } = ++_lastSortNumber;

    public Shader Shader
    {
        get => _shader;
        set
        {
            _shader = value.Alive ?? BuiltInShaders.Missing;
            _shader.MarkUsed();
            // The versions don't reveal a new shader: with the same number of passes and unchanged
            // values, StateOf would return the old shader's states.
            _states = [];
            // Makes the next KeywordsFor compute the mask again, because each shader assigns the
            // bits in its own keyword order.
            _maskVersion = 0;
        }
    }

    public KeywordSet Keywords { get; } = new();

    /// <summary>Position in the drawing order. Defaults to the shader's; -1 restores the default.</summary>
    public int Queue
    {
        // Zero is a valid position, so only negative numbers fall back: with a shader queue of
        // 2000, -1 gives 2000 and 0 gives 0.
        get => _queue >= 0 ? _queue : _shader.Queue;
        set => _queue = value;
    }

    public Color Color
    {
        get => this.GetColor(_color);
        set => this.SetColor(_color, value);
    }

    public Texture? MainTexture
    {
        get => this.GetTexture(_mainTexture);
        set => this.SetTexture(_mainTexture, value);
    }

    public int PassCount => _shader.PassCount;

    /// <summary>Returns whether the shader declares the property, even if its program doesn't use it.</summary>
    public bool HasProperty(PropertyId id) => _shader.HasProperty(id);

    public int FindPass(string name) => _shader.FindPass(name);

    public void EnableKeyword(string keyword) => Keywords[keyword] = true;

    public void DisableKeyword(string keyword) => Keywords[keyword] = false;

    public bool IsKeywordEnabled(string keyword) => Keywords[keyword];

    /// <summary>Returns the material's tag, otherwise the shader's. Setting an empty tag removes the material's own.</summary>
    public string GetTag(string name) => _tags.TryGetValue(name, out string? own) ? own : _shader.GetTag(name);

    public void SetTag(string name, string value)
    {
        if (value.Length == 0)
            _tags.Remove(name);
        else
            _tags[name] = value;
    }

    /// <summary>Copies another material's values and keywords, but not its shader.</summary>
    public void CopyPropertiesFrom(Material source)
    {
        // Equal values don't raise the table's version, so copying identical values keeps the
        // cached states.
        _values.CopyFrom(source._values);
        Keywords.CopyFrom(source.Keywords);
    }

    void IBeforeStore.BeforeStore()
    {
        _storedShader = _shader.Name;
        _storedQueue = _queue;
        _storedKeywords = Keywords.ToArray();
        _storedValues = new StoredMaterialValue[_values.Count];
        for (int i = 0; i < _storedValues.Length; i++)
        {
            PropertyValue value = _values.Values[i];
            // Only the field that fits the kind carries the value: Numbers is null for vectors and
            // textures, and Texture is null for the rest.
            _storedValues[i] = new StoredMaterialValue
            {
                Name = ((PropertyId)_values.Ids[i]).Name,
                Kind = value.Kind,
                Vector = value.Vector,
                Texture = value.Texture,
                Numbers = value.Reference as float[],
            };
        }
    }

    void IAfterLoad.AfterLoad()
    {
        Shader? shader = Shader.Find(_storedShader);
        if (shader == null)
            Log.Error($"The material {Name} uses the shader {_storedShader}, which doesn't exist", this);
        // Assigned through the property, which also marks the shader as used and discards both
        // caches.
        Shader = shader!;
        _queue = _storedQueue;
        // The set and the table are created once per material, so they are emptied and filled
        // again instead of being replaced.
        Keywords.Clear();
        foreach (string keyword in _storedKeywords)
            Keywords[keyword] = true;
        _values.Clear();
        foreach (StoredMaterialValue stored in _storedValues)
        {
            _values.Set(
                (PropertyId)stored.Name,
                new PropertyValue
                {
                    Kind = stored.Kind,
                    Vector = stored.Vector,
                    Reference = (object?)stored.Texture ?? stored.Numbers,
                }
            );
        }
        // The live state now holds everything, and BeforeStore builds these arrays anew, so they
        // needn't stay in memory.
        _storedKeywords = [];
        _storedValues = [];
    }

    /// <summary>Returns the bits of the shader's keywords that are enabled.</summary>
    internal ulong KeywordsFor(Shader shader)
    {
        // The cached mask only fits the material's own shader. For another one, the bits are
        // computed at each call.
        if (!ReferenceEquals(shader, _shader))
            return shader.Resolve(Keywords);
        // Resolve also looks at the global keywords, so a change in either set makes the mask
        // outdated.
        if (_maskVersion == Keywords.Version && _maskGlobalVersion == Shader.GlobalKeywords.Version)
            return _keywordMask;
        _maskVersion = Keywords.Version;
        _maskGlobalVersion = Shader.GlobalKeywords.Version;
        return _keywordMask = _shader.Resolve(Keywords);
    }

    internal ResolvedState StateOf(Shader shader, int pass)
    {
        // Another shader's state isn't cached. Property names in it are looked up in this
        // material's values, then in the defaults of this material's shader.
        if (!ReferenceEquals(shader, _shader))
            return shader.Definition.Passes[pass].State.Resolve(this);
        if (_states.Length != _shader.PassCount)
            _states = new (int, ResolvedState)[_shader.PassCount];
        // A reference, so that the assignment below changes the array's entry and not a copy of
        // the tuple.
        ref (int Version, ResolvedState State) place = ref _states[pass];
        // A state may depend on property values, so each change to the table outdates all passes:
        // an entry resolved at version 6 is resolved again once the table is at 7.
        if (place.Version != _values.Version)
            place = (_values.Version, _shader.Definition.Passes[pass].State.Resolve(this));
        return place.State;
    }
}

/// <summary>One value of a stored material.</summary>
[Storable]
internal struct StoredMaterialValue
{
    [Authored]
    public string Name;

    [Authored]
    public PropertyKind Kind;

    [Authored]
    public Vector4 Vector;

    [Authored]
    public Texture? Texture;

    [Authored]
    public float[]? Numbers;
}
