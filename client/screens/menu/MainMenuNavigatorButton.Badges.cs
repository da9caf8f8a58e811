using System.Globalization;
using Zorvik.UI;

namespace Zorvik.Kivo.MainMenu.UI;

// Notifications on the button.
public sealed partial class MainMenuNavigatorButton
{
    // A banner above the button, in two layers.
    [Authored]
    internal LocalizedRichText? _bannerMaskedText;

    [Authored]
    internal LocalizedRichText? _bannerHighlightedText;

    [Authored]
    internal SceneObject? _notifyNumberObject;

    [Authored]
    internal Label? _notifyNumberText;

    [Authored]
    internal Image? _notifyNumberBackground;

    [Authored]
    internal Label _buttonText = null!;

    [Authored]
    internal ClipPlayer? _glowAnimation;

    private Image _buttonImage = null!;
    private bool _glows;

    public void ShowButtonGlow()
    {
        _buttonImage.Color = _navigator.ButtonHighlightColor;
        _glows = true;
        ColorText();
        if (_glowAnimation != null)
            _glowAnimation.SceneObject.SetActive(true);
    }

    public void HideButtonGlow()
    {
        _buttonImage.Color = _navigator.ButtonDefaultColor;
        _glows = false;
        ColorText();
        if (_glowAnimation != null)
            _glowAnimation.SceneObject.SetActive(false);
    }

    /// <summary>Shows the number of new items. The button glows.</summary>
    public void ShowNumberedNotification(int number)
    {
        if (ShowNumber(number, _navigator.NotificationColors.Red))
            ShowButtonGlow();
    }

    /// <summary>Shows the number in another colour, which doesn't make the button glow.</summary>
    public void ShowNumberedNotification(int number, Color overrideColor)
    {
        if (ShowNumber(number, overrideColor))
            HideButtonGlow();
    }

    public void HideNumberedNotification()
    {
        if (_notifyNumberObject != null)
            _notifyNumberObject.SetActive(false);
        HideButtonGlow();
    }

    /// <param name="reservedString">
    /// Placeholder that <paramref name="newText"/> replaces. If the placeholder is empty, the banner isn't shown.
    /// </param>
    /// <param name="text">Shown without localization. If it's empty, the text with the id is used.</param>
    public void ShowMessage(string reservedString, ReadOnlySpan<char> newText, string text, string uniqueID)
    {
        ReadOnlySpan<LocalizedRichText?> banners = [_bannerMaskedText, _bannerHighlightedText];
        foreach (LocalizedRichText? banner in banners)
        {
            if (banner == null)
                continue;
            if (text.Length > 0)
                banner!.GetComponent<Label>()!.Text = text;
            else if (uniqueID.Length > 0)
                banner.SetUniqueId(uniqueID);
            if (reservedString.Length == 0)
                continue;
            banner.AddReplacementString(reservedString, newText);
            banner.SceneObject.SetActive(true);
        }
    }

    public void HideMessage()
    {
        if (_bannerMaskedText != null)
            _bannerMaskedText.SceneObject.SetActive(false);
        if (_bannerHighlightedText != null)
            _bannerHighlightedText.SceneObject.SetActive(false);
    }

    /// <summary>Updates the colour of the text, which depends on the button's background.</summary>
    private void ColorText() =>
        _buttonText.Color = _glows && !_focused ? _navigator.ButtonHighlightTextColor : _navigator.ButtonDefaultTextColor;

    private bool ShowNumber(int number, Color color)
    {
        if (number < 1)
        {
            HideNumberedNotification();
            return false;
        }
        if (_notifyNumberObject != null)
            _notifyNumberObject.SetActive(true);
        if (_notifyNumberText != null)
            _notifyNumberText.Text = number.ToString(CultureInfo.InvariantCulture);
        if (_notifyNumberBackground != null)
            _notifyNumberBackground.Color = color;
        return true;
    }
}
