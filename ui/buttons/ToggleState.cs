using Zorvik.Localization;

namespace Zorvik.UI;

/// <summary>An option of a <see cref="MultiStateToggleButton"/>.</summary>
[Storable]
public sealed class ToggleState
{
    [Authored]
    internal Sprite? _backgroundSprite;

    [Authored]
    internal LocalizedString _localizedText = new();

    [Authored]
    internal string _text = "";

    public ToggleState() { }

    public ToggleState(Sprite? backgroundSprite, LocalizedString localizedText, object? customData) =>
        (_backgroundSprite, _localizedText, CustomData) = (backgroundSprite, localizedText, customData);

    public ToggleState(Sprite? backgroundSprite, string text, object? customData) =>
        (_backgroundSprite, _text, CustomData) = (backgroundSprite, text, customData);

    public Sprite? BackgroundSprite => _backgroundSprite;
    public LocalizedString LocalizedText => _localizedText;

    /// <summary>The text to display if there is no localised text.</summary>
    public string Text => _text;

    /// <summary>Data with which the caller identifies the option.</summary>
    public object? CustomData { get; set; }

    public void ChangeBackgroundSprite(Sprite? sprite) => _backgroundSprite = sprite;

    public void Delete()
    {
        CustomData = null;
        _backgroundSprite = null;
        _localizedText = new LocalizedString();
    }
}
