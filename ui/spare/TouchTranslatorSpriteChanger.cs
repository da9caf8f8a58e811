/*
 * Copies one of two authored sets of five sprites into the translator. The caller chooses the set
 * with OnAlternativeSprite; the choice isn't stored here.
 */
namespace Zorvik.UI;

/// <summary>Switches a <see cref="TouchTranslator"/> between two sets of sprites.</summary>
public sealed class TouchTranslatorSpriteChanger : Component
{
    [Authored]
    internal TouchTranslator? _touchTranslator;

    [Authored]
    internal Sprite? _spriteBaseMin;

    [Authored]
    internal Sprite? _spriteBaseMax;

    [Authored]
    internal Sprite? _spriteBaseMinPressed;

    [Authored]
    internal Sprite? _spriteBaseMaxPressed;

    [Authored]
    internal Sprite? _spriteBaseTranslating;

    [Authored]
    internal Sprite? _spriteAlternativeMin;

    [Authored]
    internal Sprite? _spriteAlternativeMax;

    [Authored]
    internal Sprite? _spriteAlternativeMinPressed;

    [Authored]
    internal Sprite? _spriteAlternativeMaxPressed;

    [Authored]
    internal Sprite? _spriteAlternativeTranslating;

    public void OnAlternativeSprite(bool enable)
    {
        // Without a translator or its SwappingImage the call has no effect and isn't repeated
        // later, so both must exist before the call.
        if (_touchTranslator is not { } drawer || drawer == null || drawer.SwappingImage == null)
            return;
        // All five sprites are replaced together, so that the states of the translator don't mix
        // both sets. An unassigned sprite is passed on as null.
        drawer.MinSprite = enable ? _spriteAlternativeMin : _spriteBaseMin;
        drawer.MaxSprite = enable ? _spriteAlternativeMax : _spriteBaseMax;
        drawer.MinPressedSprite = enable ? _spriteAlternativeMinPressed : _spriteBaseMinPressed;
        drawer.MaxPressedSprite = enable ? _spriteAlternativeMaxPressed : _spriteBaseMaxPressed;
        drawer.TranslatingSprite = enable ? _spriteAlternativeTranslating : _spriteBaseTranslating;
    }
}
