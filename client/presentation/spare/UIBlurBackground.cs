using Zorvik.Graphics;

namespace Zorvik.UI;

/// <summary>Blurs what is behind an image, if the graphics quality is above medium.</summary>
public sealed class UIBlurBackground : Component
{
    [Authored]
    internal Material _blurMat = null!;

    [Authored]
    internal Color _imgColor = Color.White;

    protected override void OnFirstFrame()
    {
        if (
            GraphicsQualityManager.TryGetInstance is not { } quality
            || quality.CurrentGraphicsQualityMode is GraphicsQualityMode.Low or GraphicsQualityMode.Medium
            || GetComponent<Image>() is not { } image
        )
            return;
        image.Material = _blurMat;
        image.Color = _imgColor;
    }
}
