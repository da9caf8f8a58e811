/*
 * Shows one currency amount as text and enables only the matching one of three pictures. A Set
 * method picks the picture and writes the text; OverrideImage puts a loaded sprite into the
 * credits picture and shows that one instead. Set the amount first, because a later Set call
 * enables the picture of its own currency again.
 */
using System.Globalization;
using Zorvik.UI;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>An amount of a currency on the league path.</summary>
public sealed class CurrenciesStepRewardItem : Component
{
    [Authored]
    internal Graphic? _resourcePointsImage;

    [Authored]
    internal Graphic? _creditsImage;

    [Authored]
    internal Graphic? _experiencePointsImage;

    [Authored]
    internal Label _text = null!;

    /// <summary>
    /// Kept because OnDestroy has to release the sprite by the path it was requested with.
    /// </summary>
    private string _imageBundlePath = "";

    public void SetCreditsAmount(int amount) => Show(_creditsImage, TextIcon.KIVO_TICKETS, amount);

    public void SetResourcePointsAmount(int amount) => Show(_resourcePointsImage, TextIcon.RESOURCE_POINTS, amount);

    public void SetExperiencePointsAmount(int amount) => Show(_experiencePointsImage, "XP", amount);

    /// <summary>Replaces the picture of the currency.</summary>
    public void OverrideImage(string assetBundlePath)
    {
        _imageBundlePath = assetBundlePath;
        SpriteLoaderHelper.LoadAsyncSprite(assetBundlePath, OnImageLoaded);
    }

    protected override void OnDestroy()
    {
        if (_imageBundlePath.Length > 0)
            SpriteLoaderHelper.ReleaseSprite(_imageBundlePath, forceUnload: false, OnImageLoaded);
    }

    private void OnImageLoaded(Sprite sprite)
    {
        if (_creditsImage is not Image picture || picture == null)
            return;
        picture.Sprite = sprite;
        Show(picture);
    }

    private void Show(Graphic? image, string sign, int amount)
    {
        Show(image);
        // For 50 experience points, the text is "XP x50".
        _text.Text = $"{sign} x{amount.ToString(CultureInfo.InvariantCulture)}";
    }

    private void Show(Graphic? image)
    {
        ReadOnlySpan<Graphic?> images = [_resourcePointsImage, _creditsImage, _experiencePointsImage];
        // If the wanted picture isn't set, image is null and the others are all hidden.
        foreach (Graphic? each in images)
            if (each != null)
                each.Enabled = ReferenceEquals(each, image);
    }
}
