/*
 * Holds the image name, three colours and texture area of one sticker, and writes them to the
 * material that draws it. `Apply` uses the two textures set on the object if both are present, and
 * otherwise asks `StickerResourceManager` for the image and its mask by name; both ways end in
 * `ApplyToMaterial`. The property setters go through `Set`, which marks the part as changed, while
 * `Deserialize` writes the fields directly. The text form and the comparison cover the name and
 * the colours.
 */
using Zorvik.Rendering.Sticker;
using Zorvik.Serialization;

namespace Zorvik.Kivo.Rendering.Sticker;

/// <summary>
/// Texture and colours of a sticker in the car's texture. A mask defines where each of the three colours is used. The class of the same name in
/// `customization/stickers` is for stickers that are projected onto the car.
/// </summary>
public sealed class StickerResource(string resourceName, Color color0, Color color1, Color color2, Rect textureRect)
    : StickerPart<StickerResource>
{
    /// <summary>
    /// Separates the components within one colour. It must differ from the `~` between the values
    /// of a part, the `&amp;` between parts and the `#` between operations, because each level is
    /// split before the one inside it.
    /// </summary>
    private const char ColorSerializationSeparator = '*';
    private const string RessourceMaskSuffix = "_Mask";

    /// <summary>
    /// The names are converted once, when the type is initialised, and not at each `Apply`. They
    /// must match the properties of the shader that `BaseStickerOperation.StickerShaderName`
    /// selects.
    /// </summary>
    private static readonly PropertyId StickerResourceProperty = "_MainTex";
    private static readonly PropertyId StickerResourceMaskProperty = "_MainTexMask";
    private static readonly PropertyId StickerColor0Property = "_Color0";
    private static readonly PropertyId StickerColor1Property = "_Color1";
    private static readonly PropertyId StickerColor2Property = "_Color2";
    private static readonly PropertyId StickerRectProperty = "_Rect";

    /// <summary>
    /// The default area: it starts at 0, 0 and has width and height 1.
    /// </summary>
    private static readonly Rect FullRect = new(0f, 0f, 1f, 1f);

    [DtdSerializeField]
    private string _resourceName = resourceName;

    [DtdSerializeField]
    private Color _color0 = color0;

    [DtdSerializeField]
    private Color _color1 = color1;

    [DtdSerializeField]
    private Color _color2 = color2;

    [DtdSerializeField]
    private Rect _textureRect = textureRect;

    /// <summary>
    /// `BaseStickerOperation` needs a constructor without parameters for its initial resource, and
    /// `Clone` starts from it too.
    /// </summary>
    public StickerResource()
        : this("", Color.White, Color.White, Color.White) { }

    public StickerResource(string resourceName, Color color0, Color color1, Color color2)
        : this(resourceName, color0, color1, color2, FullRect) { }

    public string ResourceName
    {
        get => _resourceName;
        set => Set(ref _resourceName, value);
    }

    /// <summary>
    /// Built from the current name at each read, so it follows a change of `ResourceName`. The name
    /// Flame gives Flame_Mask.
    /// </summary>
    public string ResourceMaskName => _resourceName + RessourceMaskSuffix;
    public Color Color0
    {
        get => _color0;
        set => Set(ref _color0, value);
    }

    public Color Color1
    {
        get => _color1;
        set => Set(ref _color1, value);
    }

    public Color Color2
    {
        get => _color2;
        set => Set(ref _color2, value);
    }

    // `Serialize` omits these properties. If the texture or the mask is missing, `Apply` finds both by the resource's name.

    public Rect TextureRect
    {
        get => _textureRect;
        set => Set(ref _textureRect, value);
    }

    public Texture? StickerTexture { get; set; }
    public Texture? StickerMask { get; set; }

    public void Delete() => OnBeforeTexturesChanged();

    /// <summary>
    /// Only drops the references and doesn't release the textures. The next `Apply` then looks both
    /// up by name.
    /// </summary>
    public void OnBeforeTexturesChanged() => StickerTexture = StickerMask = null;

    public override void Apply(Material material)
    {
        // Textures that were set directly need no manager, so this check comes before the one for
        // the manager.
        if (StickerTexture is not null && StickerMask is not null)
        {
            ApplyToMaterial(material, StickerTexture, StickerMask);
            return;
        }
        // This failure and a failed lookup below only log an error and leave the material as it
        // was. `BaseStickerOperation.Apply` gets no result from this call and still adds its draw
        // command.
        if (!StickerResourceManager.HasInstance)
        {
            Logger.LogError(nameof(StickerResource), "Cannot grab resource as there is no StickerResourceManager in the scene");
            return;
        }
        StickerResourceManager manager = StickerResourceManager.Instance;
        if (manager.GetResource(_resourceName) is { } texture && manager.GetResource(ResourceMaskName) is { } mask)
            ApplyToMaterial(material, texture, mask);
        else
            Logger.LogError(nameof(StickerResource), $"Cannot grab resource with name {_resourceName} or its mask {ResourceMaskName}");
    }

    /// <summary>
    /// Uses the given textures without storing them, so `StickerTexture` and `StickerMask` stay as
    /// they are.
    /// </summary>
    public void ApplyToMaterial(Material material, Texture texture, Texture mask)
    {
        material.SetTexture(StickerResourceProperty, texture);
        material.SetTexture(StickerResourceMaskProperty, mask);
        material.SetColor(StickerColor0Property, _color0);
        material.SetColor(StickerColor1Property, _color1);
        material.SetColor(StickerColor2Property, _color2);
        // Packs the area as x, y, width, height. The full area becomes 0, 0, 1, 1.
        material.SetVector(StickerRectProperty, new Vector4(_textureRect.X, _textureRect.Y, _textureRect.Width, _textureRect.Height));
    }

    /// <summary>
    /// The copy gets the name and colours through the setters, so it is marked as changed if one of
    /// them differs from the default. It has no textures of its own and finds them by name.
    /// </summary>
    public override StickerResource Clone() =>
        new()
        {
            ResourceName = _resourceName,
            Color0 = _color0,
            Color1 = _color1,
            Color2 = _color2,
        };

    /// <summary>
    /// The order must match the indices in `Deserialize`: three colours, then the name.
    /// </summary>
    public override string Serialize() =>
        StickerText.Join(SerializationSeparator, SerializeColor(_color0), SerializeColor(_color1), SerializeColor(_color2), _resourceName);

    public override void Deserialize(string text)
    {
        // Values start at index 1, so three colours and a name need 5 fields.
        string[] fields = StickerText.Split(text, SerializationSeparator, 5, GetType());
        _color0 = DeserializeColor(fields[1]);
        _color1 = DeserializeColor(fields[2]);
        _color2 = DeserializeColor(fields[3]);
        _resourceName = fields[4];
    }

    /// <summary>
    /// `BaseStickerOperation` uses this comparison to decide whether a newly assigned resource
    /// counts as a change.
    /// </summary>
    protected override bool HasSameValues(StickerResource other) =>
        _resourceName == other._resourceName
        && _color0.Equals(other._color0)
        && _color1.Equals(other._color1)
        && _color2.Equals(other._color2);

    private static string SerializeColor(Color color) => StickerText.Write(color, ColorSerializationSeparator);

    private static Color DeserializeColor(string text) => StickerText.ReadColor(text, ColorSerializationSeparator);
}
