/*
 * Applies the colours chosen by the base classes to a label. Without a label, the switcher for two
 * colours logs an error, while the one for several does nothing.
 */
namespace Zorvik.UI;

public sealed class TextColorSwitcher : ColorSwitcher
{
    [Authored]
    internal Label _richText = null!;

    public override void SetColor(Color color)
    {
        if (_richText != null)
            _richText.Color = color;
        else
            Logger.LogError(GetType().FullName, "Text not set !");
    }
}

public sealed class TextColorMultiSwitcher : ColorMultiSwitcher
{
    [Authored]
    internal Label? _richText;

    public override void SetColor(Color color)
    {
        if (_richText != null)
            _richText.Color = color;
    }
}
