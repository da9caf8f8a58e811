using System.Collections;
using Zorvik.AsyncResources;

namespace Zorvik.Kivo.Customization;

/// <summary>Loads pictures, and tells of those that there aren't.</summary>
internal static class Artwork
{
    /// <param name="bundlePath">Empty for a picture among the built-in resources.</param>
    /// <param name="loaded">Hears of none when there is no such picture, and nothing when another load took its place.</param>
    public static IEnumerator Load(ResourceData target, string bundlePath, string assetPath, Action<Texture?> loaded)
    {
        bool hasEnded = false;
        Action<Texture?, object?> onLoaded = (texture, _) =>
        {
            hasEnded = true;
            loaded(texture);
        };
        yield return bundlePath.Length == 0 ? target.LoadAssetRoutine(assetPath, onLoaded, null) : target.LoadAssetRoutine(bundlePath, assetPath, onLoaded, null);
        if (!hasEnded && !target.IsLoading && target.ResourceRef is not null) loaded(null);
    }
}
