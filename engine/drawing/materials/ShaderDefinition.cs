namespace Engine;

/// <summary>Defines a shader, independently of the graphics card.</summary>
public sealed record ShaderDefinition(string Name, string Source)
{
    /// <summary>Position in the drawing order. Surfaces are opaque up to 2500, and transparent above it.</summary>
    public int Queue { get; init; } = RenderQueue.Geometry;
    public ShaderPass[] Passes { get; init; } = [new("Main")];

    /// <summary>
    /// Index of an additional pass, which is drawn before everything else in the same queue; -1 for none. A transparent object can use it to write
    /// its depths, so that its hidden surfaces aren't drawn.
    /// </summary>
    public int Underlay { get; init; } = -1;
    public ShaderProperty[] Properties { get; init; } = [];
    public ShaderKeyword[] Keywords { get; init; } = [];

    /// <summary>Preprocessor names defined in every pass.</summary>
    public string[] Defines { get; init; } = [];
    public IReadOnlyDictionary<string, string> Tags { get; init; } = new Dictionary<string, string>();
}

/// <summary>A pass of a shader. By default, only the first pass and the underlay are drawn.</summary>
public sealed record ShaderPass(string Name)
{
    public RenderState State { get; init; } = RenderState.Opaque;
    public string[] Defines { get; init; } = [];

    /// <summary>Source file, if not the shader's own.</summary>
    public string? Source { get; init; }
}

/// <summary>A property of a shader, with its default value.</summary>
public sealed record ShaderProperty
{
    internal PropertyId Id { get; private init; }
    internal PropertyValue Default { get; private init; }
    internal Func<Texture>? DefaultTexture { get; private init; }

    public string Name => Id.Name;

    public static ShaderProperty Float(string name, float value = 0f) => Create(name, PropertyKind.Float, new Vector4(value, 0f, 0f, 0f));

    public static ShaderProperty Vector(string name, Vector4 value = default) => Create(name, PropertyKind.Vector, value);

    public static ShaderProperty Color(string name, Color value) => Create(name, PropertyKind.Vector, value);

    /// <summary>Creates a texture property. The texture is white unless another default is given.</summary>
    public static ShaderProperty Texture(string name, Func<Texture>? standIn = null) =>
        new()
        {
            Id = name,
            Default = new PropertyValue { Kind = PropertyKind.Texture },
            DefaultTexture = standIn ?? (static () => Engine.Texture.White),
        };

    private static ShaderProperty Create(string name, PropertyKind kind, Vector4 value) =>
        new()
        {
            Id = name,
            Default = new PropertyValue { Kind = kind, Vector = value },
        };
}

/// <summary>A keyword of a shader. Only one keyword of a group is active. The material's keywords take precedence over the global ones.</summary>
public sealed record ShaderKeyword(string Name, bool IsVariant, string Group)
{
    internal readonly int Number = KeywordSet.NumberOf(Name);

    /// <summary>Creates a keyword with separate programs. They take time to compile, so use this only for keywords with a large effect.</summary>
    public static ShaderKeyword Variant(string name, string group = "") => new(name, true, group);

    /// <summary>Creates a keyword that is a branch in the shader. A graphics card can switch it without another program.</summary>
    public static ShaderKeyword Branch(string name, string group = "") => new(name, false, group);
}

/// <summary>Positions in the drawing order that are used in several places.</summary>
public static class RenderQueue
{
    public const int Background = 1000;
    public const int Geometry = 2000;

    /// <summary>Up to this value surfaces are drawn front to back, above it back to front.</summary>
    public const int LastOpaque = 2500;
    public const int Transparent = 3000;
    public const int Overlay = 4000;
}
