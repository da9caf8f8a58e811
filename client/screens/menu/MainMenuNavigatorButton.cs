using System.Globalization;
using Zorvik.UI;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>Opens a page of the main menu, and shows notifications about it. The button is larger while the page is open.</summary>
public sealed class MainMenuNavigatorButton : Component
{
    [Authored]
    internal Button _button = null!;

    /// <summary>Active while the page is open.</summary>
    [Authored]
    internal UiRect _HighlightedAppearance = null!;

    [Authored]
    internal MainMenuPanel? _previewPanel;

    /// <summary>Invoked when the button is pressed while its page is already open.</summary>
    [Authored]
    internal EngineEvent _openAction = new();

    [Authored]
    internal MainMenuPage _page = MainMenuPage.Undefined;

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

    private MainMenuNavigator _navigator = null!;
    private Image _buttonImage = null!;
    private bool _focused;
    private bool _glows;
    private bool _transition;

    /// <summary>Progress of the size transition, from 0 to 1.</summary>
    private float _t = 1f;
    private float _scale = 1f;
    private float _sizeTarget = 1f;
    private Listeners<Action<MainMenuNavigatorButton>> _transitionEndEvent;

    /// <summary>Raised when the button has reached its new size.</summary>
    public event Action<MainMenuNavigatorButton> TransitionEndEvent
    {
        add => _transitionEndEvent.Add(value);
        remove => _transitionEndEvent.Remove(value);
    }

    public MainMenuPage Page => _page;
    public Button? Button => _button.Alive;
    public bool Focused => _focused;
    public EngineEvent OpenAction => _openAction;
    public MainMenuPanel? PreviewPanel => _previewPanel.Alive;
    public bool IsInteractable => Button?.Interactable ?? false;

    private float Normal => _navigator.ButtonNormalSize.X;
    private float Expanded => _navigator.ButtonExpandSize.X;

    public void Initialize(MainMenuNavigator navigator)
    {
        _navigator = navigator;
        _button = GetComponent<Button>()!;
        _scale = Normal;
        Transform.LocalScale = new Vector3(_scale, _scale, _scale);
        _buttonImage = (Image)_button.TargetGraphic!;
        UnFocus();
        HidePreview();
    }

    public void Focus()
    {
        if (!IsInteractable)
            return;
        _sizeTarget = Expanded;
        _focused = true;
        _t = (Transform.LocalScale.X - Normal) / (Expanded - Normal);
        _HighlightedAppearance.SceneObject.SetActive(true);
        ColorText();
        Transform.SetAsLastSibling();
    }

    public void UnFocus()
    {
        _sizeTarget = Normal;
        _focused = false;
        _t = (Expanded - Transform.LocalScale.X) / (Expanded - Normal);
        _HighlightedAppearance.SceneObject.SetActive(false);
        ColorText();
        Transform.SetAsFirstSibling();
    }

    public void HidePreview() => PreviewPanel?.Hide();

    /// <summary>Prevents the player from opening the page. It can still be opened by code.</summary>
    public void Lock() => _button.Interactable = false;

    public void Unlock() => _button.Interactable = true;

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
                banner.GetComponent<Label>()!.Text = text;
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

    /// <summary>Scales the button smoothly to its new size.</summary>
    protected override void OnFrame()
    {
        if (_t < 1f)
        {
            _transition = true;
            _t = Maths.Clamp01(_t + Clock.FrameTime);
            _scale = Maths.Lerp(_scale, _sizeTarget, _t);
            Transform.LocalScale = new Vector3(_scale, _scale, _scale);
        }
        else if (_transition)
        {
            _transition = false;
            _transitionEndEvent.Alive?.Invoke(this);
        }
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
