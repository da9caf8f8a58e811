namespace Zorvik.UI;

/// <summary>Switches a <see cref="TouchTranslator"/> between two sets of sprites.</summary>
public sealed class TouchTranslatorSpriteChanger : Component
{
    [Authored(Optional = true)]
    internal TouchTranslator? _touchTranslator;

    [Authored(Optional = true)]
    internal Sprite? _spriteBaseMin;

    [Authored(Optional = true)]
    internal Sprite? _spriteBaseMax;

    [Authored(Optional = true)]
    internal Sprite? _spriteBaseMinPressed;

    [Authored(Optional = true)]
    internal Sprite? _spriteBaseMaxPressed;

    [Authored(Optional = true)]
    internal Sprite? _spriteBaseTranslating;

    [Authored(Optional = true)]
    internal Sprite? _spriteAlternativeMin;

    [Authored(Optional = true)]
    internal Sprite? _spriteAlternativeMax;

    [Authored(Optional = true)]
    internal Sprite? _spriteAlternativeMinPressed;

    [Authored(Optional = true)]
    internal Sprite? _spriteAlternativeMaxPressed;

    [Authored(Optional = true)]
    internal Sprite? _spriteAlternativeTranslating;

    public void OnAlternativeSprite(bool enable)
    {
        if (_touchTranslator is not { } drawer || drawer == null || drawer.SwappingImage == null)
            return;
        drawer.MinSprite = enable ? _spriteAlternativeMin : _spriteBaseMin;
        drawer.MaxSprite = enable ? _spriteAlternativeMax : _spriteBaseMax;
        drawer.MinPressedSprite = enable ? _spriteAlternativeMinPressed : _spriteBaseMinPressed;
        drawer.MaxPressedSprite = enable ? _spriteAlternativeMaxPressed : _spriteBaseMaxPressed;
        drawer.TranslatingSprite = enable ? _spriteAlternativeTranslating : _spriteBaseTranslating;
    }
}
