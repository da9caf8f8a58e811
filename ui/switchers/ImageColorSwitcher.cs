/*
 * Applies the colours chosen by the base classes to an image. Without an image, the switcher for
 * two colours logs an error, while the one for several does nothing.
 */
namespace Zorvik.UI;

public sealed class ImageColorSwitcher : ColorSwitcher
{
    [Authored(isOptional: false)]
    internal Image? _image;

    public override void SetColor(Color color)
    {
        if (_image != null)
            _image.Color = color;
        else
            Logger.LogError(GetType().FullName, "Image not set !");
    }
}

public sealed class ImageColorMultiSwitcher : ColorMultiSwitcher
{
    [Authored]
    internal Image? _image;

    public override void SetColor(Color color)
    {
        if (_image != null)
            _image.Color = color;
    }
}
