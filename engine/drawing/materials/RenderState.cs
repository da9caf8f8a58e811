/*
 * Describes the blending, depth, culling and colour mask settings of a pass, each either fixed or
 * read from a material property. A RenderState holds them as StateValues, to which numbers, enum
 * members and property names convert implicitly. Resolve looks up the properties in a material and
 * returns a ResolvedState with plain values, which Material caches per pass.
 */
namespace Engine;

/// <summary>
/// Materials can select members by number through a property, so their order matters: 5 is
/// SourceAlpha and 10 is OneMinusSourceAlpha. The same holds for the enums below.
/// </summary>
public enum BlendFactor
{
    Zero,
    One,
    DestinationColor,
    SourceColor,
    OneMinusDestinationColor,
    SourceAlpha,
    OneMinusSourceColor,
    DestinationAlpha,
    OneMinusDestinationAlpha,
    SourceAlphaSaturate,
    OneMinusSourceAlpha,
}

public enum CullMode
{
    Off,
    Front,
    Back,
}

public enum DepthTest
{
    Off,
    Never,
    Less,
    Equal,
    LessOrEqual,
    Greater,
    NotEqual,
    GreaterOrEqual,
    Always,
}

[Flags]
public enum ColorMask
{
    None = 0,
    Alpha = 1,
    Blue = 2,
    Green = 4,
    Red = 8,
    /// <summary>
    /// The sum of the four bits, 1 + 2 + 4 + 8. Red and green alone would be 12.
    /// </summary>
    All = 15,
}

/// <summary>Part of a render state: a fixed value, or the name of the material property that contains it.</summary>
public readonly struct StateValue
{
    private readonly int _value;
    /// <summary>
    /// Zero marks a fixed value. This can't clash with a named property, because PropertyId numbers
    /// names from 1.
    /// </summary>
    private readonly int _property;

    private StateValue(int value, int property) => (_value, _property) = (value, property);

    /// <summary>
    /// GetInt rounds the stored float and falls back on the defaults of the material's shader. A
    /// property found in neither gives 0, for example CullMode.Off.
    /// </summary>
    internal int Resolve(Material material) => _property == 0 ? _value : material.GetInt(_property);

    public static implicit operator StateValue(int value) => new(value, 0);

    public static implicit operator StateValue(BlendFactor value) => new((int)value, 0);

    public static implicit operator StateValue(CullMode value) => new((int)value, 0);

    public static implicit operator StateValue(DepthTest value) => new((int)value, 0);

    public static implicit operator StateValue(ColorMask value) => new((int)value, 0);

    public static implicit operator StateValue(string property) => new(0, (PropertyId)property);
}

/// <summary>The render state of a pass.</summary>
public sealed record RenderState
{
    /// <summary>
    /// Uses the initial values below: source times one plus destination times zero, so the pass
    /// overwrites the target.
    /// </summary>
    public static readonly RenderState Opaque = new();

    /// <summary>Alpha blending.</summary>
    public static readonly RenderState Transparent = new()
    {
        SourceBlend = BlendFactor.SourceAlpha,
        DestinationBlend = BlendFactor.OneMinusSourceAlpha,
        DepthWrite = 0,
    };

    /// <summary>Additive blending.</summary>
    public static readonly RenderState Additive = new()
    {
        SourceBlend = BlendFactor.SourceAlpha,
        DestinationBlend = BlendFactor.One,
        DepthWrite = 0,
    };

    /// <summary>The state for passes that fill the whole target.</summary>
    public static readonly RenderState FullScreen = new()
    {
        DepthWrite = 0,
        DepthTest = Engine.DepthTest.Always,
        Cull = CullMode.Off,
    };

    public StateValue SourceBlend { get; init; } = BlendFactor.One;
    public StateValue DestinationBlend { get; init; } = BlendFactor.Zero;

    /// <summary>Blend factors for alpha. If null, the colour's factors apply.</summary>
    public StateValue? SourceAlphaBlend { get; init; }
    /// <summary>
    /// Falls back separately, so setting only SourceAlphaBlend leaves this factor equal to
    /// DestinationBlend.
    /// </summary>
    public StateValue? DestinationAlphaBlend { get; init; }

    /// <summary>
    /// Zero turns depth writing off and other numbers turn it on.
    /// </summary>
    public StateValue DepthWrite { get; init; } = 1;
    /// <summary>
    /// The enum needs its namespace here, because the plain name means the property.
    /// </summary>
    public StateValue DepthTest { get; init; } = Engine.DepthTest.LessOrEqual;
    public StateValue Cull { get; init; } = CullMode.Back;
    public StateValue ColorMask { get; init; } = Engine.ColorMask.All;

    /// <summary>
    /// Moves depths away from the viewer, more on steeper surfaces. Negative values move them closer and keep decals from flickering.
    /// </summary>
    public float DepthSlopeOffset { get; init; }
    /// <summary>
    /// A plain number, so unlike the settings above it can't come from a material property.
    /// </summary>
    public float DepthOffset { get; init; }

    internal ResolvedState Resolve(Material material)
    {
        // Resolved first, because the alpha factors reuse these results when they are null.
        int source = SourceBlend.Resolve(material);
        int destination = DestinationBlend.Resolve(material);
        return new ResolvedState(
            (byte)source,
            (byte)destination,
            (byte)(SourceAlphaBlend?.Resolve(material) ?? source),
            (byte)(DestinationAlphaBlend?.Resolve(material) ?? destination),
            DepthWrite.Resolve(material) != 0,
            (DepthTest)DepthTest.Resolve(material),
            (CullMode)Cull.Resolve(material),
            (ColorMask)ColorMask.Resolve(material),
            DepthSlopeOffset,
            DepthOffset
        );
    }
}

/// <summary>A pass's state with the material's values applied.</summary>
internal readonly record struct ResolvedState(
    byte SourceBlend,
    byte DestinationBlend,
    byte SourceAlphaBlend,
    byte DestinationAlphaBlend,
    bool DepthWrite,
    DepthTest DepthTest,
    CullMode Cull,
    ColorMask ColorMask,
    float DepthSlopeOffset,
    float DepthOffset
);
