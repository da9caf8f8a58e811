namespace Zorvik.UI;

/// <summary>Switches a <see cref="TouchTranslator"/> between two sets of sprites.</summary>
public sealed class TouchTranslatorSpriteChanger : Component
{
    [Authored(Optional = true)] internal TouchTranslator? _touchTranslator;
    [Authored(Optional = true)] internal Sprite? _spriteBaseMin, _spriteBaseMax, _spriteBaseMinPressed, _spriteBaseMaxPressed, _spriteBaseTranslating;
    [Authored(Optional = true)]
    internal Sprite? _spriteAlternativeMin, _spriteAlternativeMax, _spriteAlternativeMinPressed, _spriteAlternativeMaxPressed,
        _spriteAlternativeTranslating;

    public void OnAlternativeSprite(bool enable)
    {
        if (_touchTranslator is not { } drawer || drawer == null || drawer.SwappingImage == null) return;
        drawer.MinSprite = enable ? _spriteAlternativeMin : _spriteBaseMin;
        drawer.MaxSprite = enable ? _spriteAlternativeMax : _spriteBaseMax;
        drawer.MinPressedSprite = enable ? _spriteAlternativeMinPressed : _spriteBaseMinPressed;
        drawer.MaxPressedSprite = enable ? _spriteAlternativeMaxPressed : _spriteBaseMaxPressed;
        drawer.TranslatingSprite = enable ? _spriteAlternativeTranslating : _spriteBaseTranslating;
    }
}
