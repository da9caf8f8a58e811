using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Kivo.Shop.UI;

/// <summary>A tile's button with the price, and beside it the price before a promotion.</summary>
public sealed class ShopTileFooter : Component
{
    [Authored]
    internal LocalizedRichText _footerTextCentered = null!;

    [Authored]
    internal LocalizedRichText _footerTextLeft = null!;

    [Authored]
    internal UISoundPlayer _soundPlayer = null!;

    /// <summary>Colour of a reduced price.</summary>
    [Authored]
    internal Color _promoTextColor = Color.Magenta;

    [Authored]
    internal Color _enabledColor = Color.Red;

    [Authored]
    internal Color _disabledColor = Color.White;

    [Authored]
    internal UiRect _imageRt = null!;

    private Button? _button;

    public LocalizedRichText FooterTextLeft => _footerTextLeft;
    public LocalizedRichText FooterTextCentered => _footerTextCentered;
    public Button Button => _button != null ? _button : _button = GetComponent<Button>()!;
    public bool IsInteractable { get; private set; } = true;
    public Color DisabledColor => _disabledColor;
    public float ImageHeight => _imageRt != null ? _imageRt.Rect.Height : 0f;

    /// <param name="leftText">The previous price; empty if there is none.</param>
    public void Initialize(string centeredText, string leftText, bool forcePricePromoColor)
    {
        bool isLower = leftText.Length > 0;
        Write(_footerTextCentered, centeredText);
        Write(_footerTextLeft, isLower ? $"<s>{leftText}</s>" : "");
        _footerTextLeft.SceneObject.SetActive(isLower);
        _footerTextCentered.GetLabel()!.Color = isLower || forcePricePromoColor ? _promoTextColor : Color.White;
    }

    /// <summary>Shows texts instead of a price.</summary>
    public void Initialize(LocalizedString centeredText, LocalizedString? leftText)
    {
        SetText(_footerTextCentered, centeredText);
        _footerTextCentered.GetLabel()!.Color = Color.White;
        if (leftText is not null)
            SetText(_footerTextLeft, leftText);
        else
            Write(_footerTextLeft, "");
        _footerTextLeft.SceneObject.SetActive(leftText is not null);
    }

    /// <summary>Copies the texts and the behaviour of another footer.</summary>
    public void Initialize(ShopTileFooter? footer)
    {
        if (footer == null)
            return;
        Copy(footer._footerTextCentered, _footerTextCentered);
        Copy(footer._footerTextLeft, _footerTextLeft);
        Button.Clicked = footer.Button.Clicked;
        _disabledColor = footer._disabledColor;
        SetInteractable(footer.IsInteractable);
    }

    public void SetInteractable(bool interactable)
    {
        IsInteractable = interactable;
        Apply(interactable);
    }

    public void HideContent() => ShowTexts(false);

    public void ShowContent() => ShowTexts(true);

    public void Hide() => SceneObject.SetActive(false);

    public void Show() => SceneObject.SetActive(true);

    protected override void OnWake() => Button.Clicked.AddListener(_soundPlayer.PlayCustomSound);

    private static void Write(LocalizedRichText text, string written)
    {
        text.Enabled = false;
        text.GetLabel()!.Text = written;
    }

    private static void SetText(LocalizedRichText text, LocalizedString words)
    {
        text.SetUniqueId(words.Identifier);
        text.Enabled = true;
    }

    private static void Copy(LocalizedRichText source, LocalizedRichText target)
    {
        Label from = source.GetLabel()!;
        bool isShown = from.Text.Length > 0 && source.SceneObject.ActiveSelf;
        target.SceneObject.SetActive(isShown);
        if (!isShown)
            return;
        // Localised texts are looked up again, because the label of a hidden footer may contain an outdated text.
        if (source is { Enabled: true, Identifier.Length: > 0 })
            SetText(target, source.String);
        else
            Write(target, from.Text);
        target.GetLabel()!.Color = from.Color;
    }

    private void ShowTexts(bool areShown)
    {
        _footerTextCentered.GetLabel()!.Enabled = _footerTextLeft.GetLabel()!.Enabled = areShown;
        Apply(areShown && IsInteractable);
    }

    private void Apply(bool isUsable)
    {
        Button.Interactable = isUsable;
        if (_imageRt != null && _imageRt.GetComponent<Image>() is { } image)
            image.Color = IsInteractable ? _enabledColor : _disabledColor;
    }
}
