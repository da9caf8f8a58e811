using Zorvik.Localization;

namespace Zorvik.UI;

/// <summary>One of the choices that a <see cref="MultiStateToggleButton"/> steps through.</summary>
[Storable]
public sealed class ToggleState
{
    [Authored(Optional = true)] internal Sprite? _backgroundSprite;
    [Authored] internal LocalizedString _localizedText = new();
    [Authored] internal string _text = "";

    public ToggleState()
    {
    }

    public ToggleState(Sprite? backgroundSprite, LocalizedString localizedText, object? customData) =>
        (_backgroundSprite, _localizedText, CustomData) = (backgroundSprite, localizedText, customData);

    public ToggleState(Sprite? backgroundSprite, string text, object? customData) => (_backgroundSprite, _text, CustomData) = (backgroundSprite, text, customData);

    public Sprite? BackgroundSprite => _backgroundSprite;
    public LocalizedString LocalizedText => _localizedText;

    /// <summary>Shown when there is no text of the game.</summary>
    public string Text => _text;

    /// <summary>What the choice means to whoever asks for it.</summary>
    public object? CustomData { get; set; }

    public void ChangeBackgroundSprite(Sprite? sprite) => _backgroundSprite = sprite;
    public void Delete() => (CustomData, _backgroundSprite, _localizedText) = (null, null, new LocalizedString());
}
