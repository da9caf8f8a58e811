using System.Collections;
using Zorvik.AsyncResources;

namespace Zorvik.Kivo.Customization;

/// <summary>
/// The image of a sticker, and the mask that defines its colour areas. If a car has the sticker several times, the image is loaded only once.
/// </summary>
public sealed class StickerResourceData(int stickerId) : IDeletable
{
    private const string MaskSuffix = "_mask";

    private ResourceData? _textureResourceData = new();
    private ResourceData? _maskResourceData = new();

    public int StickerId => stickerId;
    public ResourceData? TextureResourceData => _textureResourceData;
    public ResourceData? MaskResourceData => _maskResourceData;
    public bool IsStickerTextureLoaded => _textureResourceData?.IsAssetLoaded() == true;
    public bool IsStickerMaskLoaded => _maskResourceData?.IsAssetLoaded() == true;

    /// <summary>Whether the image doesn't exist. The other stickers are drawn without it.</summary>
    public bool IsMissing { get; set; }

    /// <param name="loaded">Called with null if the image doesn't exist.</param>
    public IEnumerator LoadStickerTextureRoutine(ResourcePath path, Action<Texture?> loaded) =>
        LoadStickerTextureRoutine(path.BundlePath, path.AssetPath, loaded);

    /// <inheritdoc cref="LoadStickerTextureRoutine(ResourcePath, Action{Texture?})"/>
    public IEnumerator LoadStickerTextureRoutine(string bundlePath, string assetPath, Action<Texture?> loaded) =>
        Artwork.Load(_textureResourceData!, bundlePath, assetPath, loaded);

    /// <summary>Loads the mask, which is stored next to the image.</summary>
    /// <inheritdoc cref="LoadStickerTextureRoutine(ResourcePath, Action{Texture?})"/>
    public IEnumerator LoadStickerMaskRoutine(ResourcePath path, Action<Texture?> loaded) =>
        Artwork.Load(_maskResourceData!, path.BundlePath, path.AssetPath + MaskSuffix, loaded);

    /// <summary>Unloads the images. They can be loaded again afterwards.</summary>
    public void UnloadAll()
    {
        _textureResourceData?.UnloadAll();
        _maskResourceData?.UnloadAll();
    }

    public void Delete()
    {
        _textureResourceData?.Delete();
        _maskResourceData?.Delete();
        _textureResourceData = null;
        _maskResourceData = null;
    }
}
