/*
 * Sets an image, which StickerResourceManager finds by name, and a tint on a sticker's material.
 * Both values can be cloned, compared and converted to and from text, and developers can choose
 * them in drop-down lists. StickerSymmetryOperation relies on this to mirror a sticker: if the
 * right resource doesn't equal the left one, it is replaced with a clone of the left one.
 */
using Zorvik.Kivo.Rendering.Sticker;
using Zorvik.Serialization;

namespace Zorvik.Rendering.Sticker;

/// <summary>A named image with one tint. The class of the same name in `vehicle/livery` is for players' liveries.</summary>
public sealed class StickerResource(string resourceName, Color color) : StickerPart<StickerResource>
{
    /// <summary>
    /// Separates the parts of the colour inside its own field. It must differ from
    /// SerializationSeparator, or splitting the fields would also cut the colour.
    /// </summary>
    private const char ColorSerializationSeparator = '*';

    private static readonly PropertyId StickerResourceProperty = "_MainTex";
    private static readonly PropertyId StickerColorProperty = "_Color";

    [DtdSerializeField]
    private string _resourceName = resourceName;

    [DtdSerializeField]
    private Color _color = color;
    private DebugComboBox? _resourcesCombo;
    private DebugComboBox? _colorsCombo;

    public StickerResource()
        : this("", Color.White) { }

    public string ResourceName
    {
        get => _resourceName;
        set => Set(ref _resourceName, value);
    }

    public Color Color
    {
        get => _color;
        set => Set(ref _color, value);
    }

    /// <summary>
    /// An early return leaves the material unchanged. A material from
    /// StickerResourceManager.GetMaterial is shared between stickers, so it would then keep the
    /// image and tint that were set last.
    /// </summary>
    public override void Apply(Material material)
    {
        if (!StickerResourceManager.HasInstance)
        {
            Logger.LogError(nameof(StickerResource), "Cannot grab resource as there is no StickerResourceManager in the scene");
            return;
        }
        if (StickerResourceManager.Instance.GetResource(_resourceName) is not { } texture)
        {
            Logger.LogError(nameof(StickerResource), $"Cannot grab resource with name {_resourceName}");
            return;
        }
        material.SetTexture(StickerResourceProperty, texture);
        material.SetColor(StickerColorProperty, _color);
    }

    /// <summary>
    /// The drop-down lists aren't copied, so a clone creates its own in its first DrawUI.
    /// </summary>
    public override StickerResource Clone() => new() { ResourceName = _resourceName, Color = _color };

    public override string Serialize() =>
        StickerText.Join(SerializationSeparator, StickerText.Write(_color, ColorSerializationSeparator), _resourceName);

    public override void Deserialize(string text)
    {
        // The tint comes from the second field and the name from the third. The first isn't read
        // here.
        string[] fields = StickerText.Split(text, SerializationSeparator, 3, GetType());
        _color = StickerText.ReadColor(fields[1], ColorSerializationSeparator);
        _resourceName = fields[2];
    }

    /// <summary>Adds two drop-down lists with which developers choose the image and its tint. The first call selects the first image.</summary>
    /// <param name="anchor">Position from the upper right corner of the screen. Moved to the next row.</param>
    public void DrawUI(SceneObject screen, ref Vector2 anchor)
    {
        // Both lists are created together, so one check is enough. Later calls add the same lists
        // again and keep the chosen image.
        if (_resourcesCombo is null)
        {
            _resourceName = StickerChoices.Resources[0];
            _resourcesCombo = new DebugComboBox("Resource", StickerChoices.Resources);
            _resourcesCombo.Selection += box => _resourceName = StickerChoices.Resources[box.SelectedItemIndex];
            _colorsCombo = new DebugComboBox("Colors", [.. StickerChoices.Colors.Select(static choice => choice.Name)]);
            _colorsCombo.Selection += box => Color = StickerChoices.Colors[box.SelectedItemIndex].Color;
        }
        DeveloperOverlay.AddChoice(screen, _resourcesCombo, ref anchor);
        DeveloperOverlay.AddChoice(screen, _colorsCombo!, ref anchor);
    }

    protected override bool HasSameValues(StickerResource other) => _color.Equals(other._color) && _resourceName == other._resourceName;
}
