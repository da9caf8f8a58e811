/*
 * Shows one colour swatch with optional marks for default, metallic and VIP colours. Init fills in
 * the id, colour and marks, and can be called again to reuse the item for another colour. The
 * colour is also kept in a field, because DisplayBorder later derives a readable border and text
 * colour from it.
 */
namespace Zorvik.Kivo.Customization.UI;

/// <summary>A colour in the list.</summary>
public sealed class CustoColorScrollListItem : ISelectableScrollListItem
{
    // If the colour is brighter than this, its border or text is black instead of white.
    private const float BrightForBorder = 0.9f;
    private const float BrightForText = 0.5f;

    [Authored]
    internal Image _colorImage = null!;

    /// <summary>Marks the default colour.</summary>
    [Authored]
    internal Label _text = null!;

    /// <summary>Only for metallic colours.</summary>
    [Authored]
    internal SceneObject _shineEffectContainer = null!;

    [Authored]
    internal Image _shineEffect1 = null!;

    [Authored]
    internal Image _shineEffect2 = null!;

    [Authored]
    internal SceneObject _vipButton = null!;

    private Color _color = Color.Magenta;

    public int ItemId { get; private set; } = -1;

    public void Init(Color color, int itemId, bool isDefault, bool isShiny, Color shinyColor, bool isVIP)
    {
        ItemId = itemId;
        UpdateColor(color);
        UpdateShinyEffect(isShiny, shinyColor);
        DisplayDefaultText(isDefault);
        DisplayVIPButton(isVIP);
    }

    /// <summary>
    /// The swatch keeps the alpha of its image and ignores the alpha of the given colour.
    /// </summary>
    public void UpdateColor(Color color)
    {
        _color = color;
        _colorImage.Color = color.WithAlpha(_colorImage.Color.A);
    }

    public void UpdateShinyEffect(bool isShiny, Color shinyColor)
    {
        _shineEffectContainer.SetActive(isShiny);
        if (isShiny)
        {
            _shineEffect2.Color = shinyColor;
            _shineEffect1.Color = shinyColor;
        }
    }

    public void DisplayDefaultText(bool isDefault) => _text.Enabled = isDefault;

    public void DisplayVIPButton(bool isVIP) => _vipButton.SetActive(isVIP);

    // Bound to the item's button.
    public void OnItemClicked() => OnClicked();

    public override void OnListDisplayed()
    {
        if (_text.Enabled)
            UiLayout.RebuildNow(_text.UiRect);
    }

    /// <summary>
    /// The base call sets the border's alpha, which is all that deselecting needs. Selecting then
    /// replaces the whole border colour with opaque black or white, depending on brightness. Pure
    /// green gives a grey of 0.587, so the border is white (not above 0.9) but the text is black
    /// (above 0.5).
    /// </summary>
    public override void DisplayBorder(bool isSelected)
    {
        base.DisplayBorder(isSelected);
        if (!isSelected)
            return;
        float grey = 0.299f * _color.R + 0.587f * _color.G + 0.114f * _color.B;
        BorderImage.Color = grey > BrightForBorder ? Color.Black : Color.White;
        _text.Color = grey > BrightForText ? Color.Black : Color.White;
    }
}
