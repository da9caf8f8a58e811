/*
 * Describes how the pixels of a new image are combined with those already in the livery: a source
 * and a destination factor for the colour, another pair for alpha, and a mask of the channels to
 * write. `Apply` passes the numbers of the enums to the material, and `Serialize` writes the same
 * numbers to the text. Reading rejects unknown blend factors but only removes unknown mask bits.
 */
using Zorvik.Serialization;

namespace Zorvik.Rendering.Sticker;

/// <summary>Blend factors. Stored liveries contain these numbers.</summary>
public enum StickerBlend
{
    /// <summary>
    /// The numbers also go to the material as they are, so renumbering would change both the
    /// blending and the meaning of stored liveries.
    /// </summary>
    Zero = 0,
    One = 1,
    DstColor = 2,
    SrcColor = 3,
    OneMinusDstColor = 4,
    SrcAlpha = 5,
    OneMinusSrcColor = 6,
    DstAlpha = 7,
    OneMinusDstAlpha = 8,
    SrcAlphaSaturate = 9,
    OneMinusSrcAlpha = 10,
}

[Flags]
public enum StickerColorMask
{
    None = 0,
    Alpha = 1,
    Blue = 2,
    Green = 4,
    Red = 8,
    /// <summary>
    /// All four channel bits together: 8 + 4 + 2 + 1. `Deserialize` also uses it to remove other
    /// bits.
    /// </summary>
    All = 15,
}

/// <summary>Determines how an image is blended with the existing ones.</summary>
public sealed class StickerOperator(
    StickerBlend srcBlend,
    StickerBlend destBlend,
    StickerBlend alphaSrcBlend,
    StickerBlend alphaDestBlend,
    StickerColorMask colorMask
) : StickerPart<StickerOperator>
{
    [DtdSerializeField]
    private StickerBlend _srcBlend = srcBlend;

    [DtdSerializeField]
    private StickerBlend _destBlend = destBlend;

    [DtdSerializeField]
    private StickerBlend _alphaSrcBlend = alphaSrcBlend;

    [DtdSerializeField]
    private StickerBlend _alphaDestBlend = alphaDestBlend;

    [DtdSerializeField]
    private StickerColorMask _colorMask = colorMask;

    /// <summary>
    /// Blends an image whose colour isn't multiplied by its alpha yet: with alpha 0.25 the result
    /// is a quarter of the new colour and three quarters of the old one. A new
    /// `BaseStickerOperation` doesn't use this default but `AlphaBlend`.
    /// </summary>
    public StickerOperator()
        : this(StickerBlend.SrcAlpha, StickerBlend.OneMinusSrcAlpha, StickerColorMask.All) { }

    /// <summary>
    /// Uses the same pair of factors for colour and alpha.
    /// </summary>
    public StickerOperator(StickerBlend srcBlend, StickerBlend destBlend, StickerColorMask colorMask)
        : this(srcBlend, destBlend, srcBlend, destBlend, colorMask) { }

    /// <summary>Draws an image with premultiplied alpha over the existing ones.</summary>
    public static StickerOperator AlphaBlend =>
        new(StickerBlend.One, StickerBlend.OneMinusSrcAlpha, StickerBlend.One, StickerBlend.One, StickerColorMask.All);

    /// <summary>Makes the existing image transparent where the new image is opaque.</summary>
    public static StickerOperator Hole =>
        new(StickerBlend.Zero, StickerBlend.One, StickerBlend.Zero, StickerBlend.OneMinusSrcAlpha, StickerColorMask.Alpha);

    public StickerBlend SrcBlend
    {
        get => _srcBlend;
        set => Set(ref _srcBlend, value);
    }

    public StickerBlend DestBlend
    {
        get => _destBlend;
        set => Set(ref _destBlend, value);
    }

    public StickerBlend AlphaSrcBlend
    {
        get => _alphaSrcBlend;
        set => Set(ref _alphaSrcBlend, value);
    }

    public StickerBlend AlphaDestBlend
    {
        get => _alphaDestBlend;
        set => Set(ref _alphaDestBlend, value);
    }

    public StickerColorMask ColorMask
    {
        get => _colorMask;
        set => Set(ref _colorMask, value);
    }

    /// <summary>
    /// Material properties are set as floats, which represent these small integers exactly.
    /// `AlphaBlend` results in 1, 10, 1, 1 and 15, `Hole` in 0, 1, 0, 10 and 1.
    /// </summary>
    public override void Apply(Material material)
    {
        material.SetFloat("_BlendSrcFactor", (float)_srcBlend);
        material.SetFloat("_BlendDstFactor", (float)_destBlend);
        material.SetFloat("_BlendSrcAlphaFactor", (float)_alphaSrcBlend);
        material.SetFloat("_BlendDstAlphaFactor", (float)_alphaDestBlend);
        material.SetFloat("_ColorMask", (float)_colorMask);
    }

    /// <summary>
    /// Starts from the default blending and uses the setters, so a copy with other values is marked
    /// as changed even if the source isn't. For `AlphaBlend`, the source factor changes from
    /// `SrcAlpha` to `One`.
    /// </summary>
    public override StickerOperator Clone() =>
        new()
        {
            SrcBlend = _srcBlend,
            DestBlend = _destBlend,
            AlphaSrcBlend = _alphaSrcBlend,
            AlphaDestBlend = _alphaDestBlend,
            ColorMask = _colorMask,
        };

    /// <summary>
    /// The format D writes the number of an enum value instead of its name, which `ReadInt` needs
    /// when reading. `AlphaBlend` is stored as the values 1, 10, 1, 1, 15.
    /// </summary>
    public override string Serialize() =>
        StickerText.Join(
            SerializationSeparator,
            $"{_srcBlend:D}",
            $"{_destBlend:D}",
            $"{_alphaSrcBlend:D}",
            $"{_alphaDestBlend:D}",
            $"{_colorMask:D}"
        );

    public override void Deserialize(string text)
    {
        // Five values from index 1 need 6 fields.
        string[] fields = StickerText.Split(text, SerializationSeparator, 6, GetType());
        _srcBlend = ReadBlend(fields[1]);
        _destBlend = ReadBlend(fields[2]);
        _alphaSrcBlend = ReadBlend(fields[3]);
        _alphaDestBlend = ReadBlend(fields[4]);
        // Unknown bits are dropped without an error: 31 becomes 15, and 16 becomes 0, which writes
        // no channel.
        _colorMask = (StickerColorMask)StickerText.ReadInt(fields[5]) & StickerColorMask.All;
    }

    protected override bool HasSameValues(StickerOperator other) =>
        _srcBlend == other._srcBlend
        && _destBlend == other._destBlend
        && _alphaSrcBlend == other._alphaSrcBlend
        && _alphaDestBlend == other._alphaDestBlend
        && _colorMask == other._colorMask;

    /// <summary>
    /// The cast accepts any integer, so the check is needed to keep undefined factors from the
    /// material. A text of 11 throws, and `IStickerDescription.Deserialize` then empties the
    /// livery. A new enum member is accepted without a change here.
    /// </summary>
    private static StickerBlend ReadBlend(string text)
    {
        var blend = (StickerBlend)StickerText.ReadInt(text);
        return Enum.IsDefined(blend) ? blend : throw new FormatException($"There is no blend factor {text}");
    }
}
