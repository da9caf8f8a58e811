using Zorvik.Inputs;

namespace Zorvik.UI;

/// <summary>A button for an answer in a dialog.</summary>
public sealed class UIMessageBoardButton : Component
{
    [Authored(isOptional: false)]
    internal LocalizedRichText? _localizedText;

    /// <summary>For texts that aren't localized.</summary>
    [Authored]
    internal Label _richText = null!;

    [Authored]
    internal ButtonClassic _button = null!;

    /// <summary>Shows the gamepad button for the answer.</summary>
    [Authored(isOptional: false)]
    internal MultiplatformButtonShortcut? _inputIcon;

    public LocalizedRichText? LocalizedText => _localizedText;
    public ButtonClassic Button => _button;
    public MultiplatformButtonShortcut? InputIcon => _inputIcon;

    public void EnableRichText(bool enable) => _richText.Enabled = enable;

    public void SetUnlocalizedText(string text) => _richText.Text = text;

    /// <summary>Releases the sprites, which nothing else uses.</summary>
    public void UnloadSprites()
    {
        _button.Sprites = default;
        if (_button.Image is { } face)
            face.Sprite = null;
    }
}
