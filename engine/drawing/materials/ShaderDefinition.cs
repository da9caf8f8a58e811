namespace Engine;

/// <summary>One row of the shader table: everything that is known about a shader before any graphics card sees it.</summary>
public sealed record ShaderDefinition(string Name, string Source)
{
    /// <summary>The surfaces' place in the order of drawing: below 2500 opaque, above transparent.</summary>
    public int Queue { get; init; } = RenderQueue.Geometry;
    public ShaderPass[] Passes { get; init; } = [new("Main")];

    /// <summary>A pass that draws before all else in the same queue, so that the first pass finds its depths there; -1 for none.</summary>
    public int Underlay { get; init; } = -1;
    public ShaderProperty[] Properties { get; init; } = [];
    public ShaderKeyword[] Keywords { get; init; } = [];

    /// <summary>Names that the source sees as defined, in every pass.</summary>
    public string[] Defines { get; init; } = [];
    public IReadOnlyDictionary<string, string> Tags { get; init; } = new Dictionary<string, string>();
}

/// <summary>One way to draw a surface. Beyond the first and the underlay, a pass draws only when it is asked for by name or number.</summary>
public sealed record ShaderPass(string Name)
{
    public RenderState State { get; init; } = RenderState.Opaque;
    public string[] Defines { get; init; } = [];

    /// <summary>Another source file than the shader's own.</summary>
    public string? Source { get; init; }
}

/// <summary>A value that a shader takes, with what it is when nobody sets it.</summary>
public sealed record ShaderProperty
{
    internal PropertyId Id { get; private init; }
    internal PropertyValue Default { get; private init; }
    internal Func<Texture>? DefaultTexture { get; private init; }

    public string Name => Id.Name;

    public static ShaderProperty Float(string name, float value = 0f) => Create(name, PropertyKind.Float, new Vector4(value, 0f, 0f, 0f));
    public static ShaderProperty Vector(string name, Vector4 value = default) => Create(name, PropertyKind.Vector, value);
    public static ShaderProperty Color(string name, Color value) => Create(name, PropertyKind.Vector, value);

    /// <summary>A texture; white unless another stand-in is given.</summary>
    public static ShaderProperty Texture(string name, Func<Texture>? standIn = null) => new()
    {
        Id = name, Default = new PropertyValue { Kind = PropertyKind.Texture }, DefaultTexture = standIn ?? (static () => Engine.Texture.White),
    };

    private static ShaderProperty Create(string name, PropertyKind kind, Vector4 value) =>
        new() { Id = name, Default = new PropertyValue { Kind = kind, Vector = value } };
}

/// <summary>A switch of a shader. Of those in one group a single one counts, and the material's choice beats the global one.</summary>
public sealed record ShaderKeyword(string Name, bool IsVariant, string Group)
{
    internal readonly int Number = KeywordSet.NumberOf(Name);

    /// <summary>A program of its own, compiled while loading. For few switches that change much.</summary>
    public static ShaderKeyword Variant(string name, string group = "") => new(name, true, group);

    /// <summary>A branch on a uniform. Switching costs nothing.</summary>
    public static ShaderKeyword Branch(string name, string group = "") => new(name, false, group);
}

/// <summary>The places in the order of drawing that more than one part of the game names.</summary>
public static class RenderQueue
{
    public const int Background = 1000;
    public const int Geometry = 2000;

    /// <summary>Up to here surfaces draw front to back, above back to front.</summary>
    public const int LastOpaque = 2500;
    public const int Transparent = 3000;
    public const int Overlay = 4000;
}
