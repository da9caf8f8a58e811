using System.Collections;
using Zorvik.AsyncResources;

namespace Zorvik.Kivo.Customization;

/// <summary>Loads images, and also reports missing ones.</summary>
internal static class Artwork
{
    /// <param name="bundlePath">Empty for built-in resources.</param>
    /// <param name="loaded">Called with null if the image doesn't exist. Not called if another load has replaced this one.</param>
    public static IEnumerator Load(ResourceData target, string bundlePath, string assetPath, Action<Texture?> loaded)
    {
        bool hasEnded = false;
        Action<Texture?, object?> onLoaded = (texture, _) =>
        {
            hasEnded = true;
            loaded(texture);
        };
        yield return bundlePath.Length == 0
            ? target.LoadAssetRoutine(assetPath, onLoaded, null)
            : target.LoadAssetRoutine(bundlePath, assetPath, onLoaded, null);
        if (!hasEnded && !target.IsLoading && target.ResourceRef is not null)
            loaded(null);
    }
}
