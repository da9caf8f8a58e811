using Zorvik.Inputs;

namespace Zorvik.UI;

/// <summary>One place for an answer on the board of dialogs.</summary>
public sealed class UIMessageBoardButton : Component
{
    [Authored] internal LocalizedRichText? _localizedText;

    /// <summary>For words that no list of texts knows.</summary>
    [Authored] internal Label _richText = null!;
    [Authored] internal ButtonClassic _button = null!;

    /// <summary>What gamepads answer with.</summary>
    [Authored] internal MultiplatformButtonShortcut? _inputIcon;

    public LocalizedRichText? LocalizedText => _localizedText;
    public ButtonClassic Button => _button;
    public MultiplatformButtonShortcut? InputIcon => _inputIcon;

    public void EnableRichText(bool enable) => _richText.Enabled = enable;
    public void SetUnlocalizedText(string text) => _richText.Text = text;

    /// <summary>Nothing else holds its pictures, so their memory comes back by itself.</summary>
    public void UnloadSprites()
    {
        _button.Sprites = default;
        if (_button.Image is { } face) face.Sprite = null;
    }
}
