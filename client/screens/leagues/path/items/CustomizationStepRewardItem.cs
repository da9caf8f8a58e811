/*
 * Shows a customization reward as one picture with a text. Textures and sprites arrive through
 * load callbacks, and SetCarImageTexture converts a texture so that both end in SetCarSprite,
 * which hides the raw image and shows _carImage2. OverrideImage loads a sprite by path instead,
 * and OnDestroy gives that sprite back.
 */
using Zorvik.UI;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>A car or cosmetic item on the league path.</summary>
public sealed class CustomizationStepRewardItem : Component
{
    [Authored]
    internal RawImage? _carImage;

    [Authored]
    internal RawImage? _helmetImage;

    [Authored]
    internal Image? _carImage2;

    [Authored]
    internal Label _text = null!;

    private string _imageBundlePath = "";

    public void SetCarImageTexture(Texture? texture, object? context)
    {
        // The load can finish after this item was destroyed, which the comparison of this with
        // null detects.
        if (texture == null || this == null)
            return;
        Logger.Log(nameof(CustomizationStepRewardItem), $"loaded texture: {texture.Name} {texture.Width}");
        SetCarSprite(UIHelpers.Texture2dToSprite(texture));
    }

    internal void SetSprite(Sprite? sprite, object? context)
    {
        if (sprite != null && this != null)
            SetCarSprite(sprite);
    }

    public void SetCarSprite(Sprite sprite)
    {
        if (_carImage != null)
            _carImage.SceneObject.SetActive(false);
        if (_carImage2 == null)
            return;
        _carImage2.Sprite = sprite;
        _carImage2.SceneObject.SetActive(true);
    }

    public void SetHelmetImageTexture(Texture? texture, object? context)
    {
        if (texture != null && _helmetImage != null)
            SetImageTexture(_helmetImage, texture);
    }

    /// <summary>
    /// Disables _carImage2 so that it doesn't show along with the raw image.
    /// </summary>
    public void SetImageTexture(RawImage rawImage, Texture texture)
    {
        rawImage.Texture = texture;
        rawImage.SceneObject.SetActive(true);
        rawImage.Enabled = true;
        if (_carImage2 != null)
            _carImage2.Enabled = false;
    }

    public void SetText(string text) => _text.Text = text;

    public void OverrideImage(string assetBundlePath)
    {
        _imageBundlePath = assetBundlePath;
        SpriteLoaderHelper.LoadAsyncSprite(assetBundlePath, SetCarSprite);
    }

    protected override void OnDestroy()
    {
        // Releases with the same path and callback as the load in OverrideImage. Without an
        // override there is nothing to release.
        if (_imageBundlePath.Length > 0)
            SpriteLoaderHelper.ReleaseSprite(_imageBundlePath, forceUnload: false, SetCarSprite);
    }
}
