using System.Collections;
using Zorvik.AsyncResources;

namespace Zorvik.Kivo.Customization;

/// <summary>A sticker's picture, and its mask, which says where its colours go. A car loads each once, however often it shows it.</summary>
/// <param name="stickerId">Whose they are.</param>
public sealed class StickerResourceData(int stickerId) : IDeletable
{
    private const string MaskSuffix = "_mask";

    private ResourceData? _textureResourceData = new(), _maskResourceData = new();

    public int StickerId => stickerId;
    public ResourceData? TextureResourceData => _textureResourceData;
    public ResourceData? MaskResourceData => _maskResourceData;
    public bool IsStickerTextureLoaded => _textureResourceData?.IsAssetLoaded() == true;
    public bool IsStickerMaskLoaded => _maskResourceData?.IsAssetLoaded() == true;

    /// <summary>There is no such picture: nobody waits for it.</summary>
    public bool IsMissing { get; set; }

    /// <param name="loaded">Hears of none when there is no such picture.</param>
    public IEnumerator LoadStickerTextureRoutine(ResourcePath path, Action<Texture?> loaded) => LoadStickerTextureRoutine(path.BundlePath, path.AssetPath, loaded);

    /// <inheritdoc cref="LoadStickerTextureRoutine(ResourcePath, Action{Texture?})"/>
    public IEnumerator LoadStickerTextureRoutine(string bundlePath, string assetPath, Action<Texture?> loaded) =>
        Artwork.Load(_textureResourceData!, bundlePath, assetPath, loaded);

    /// <summary>It lies beside the picture.</summary>
    /// <inheritdoc cref="LoadStickerTextureRoutine(ResourcePath, Action{Texture?})"/>
    public IEnumerator LoadStickerMaskRoutine(ResourcePath path, Action<Texture?> loaded) =>
        Artwork.Load(_maskResourceData!, path.BundlePath, path.AssetPath + MaskSuffix, loaded);

    /// <summary>Both may be loaded again.</summary>
    public void UnloadAll()
    {
        _textureResourceData?.UnloadAll();
        _maskResourceData?.UnloadAll();
    }

    public void Delete()
    {
        _textureResourceData?.Delete();
        _maskResourceData?.Delete();
        (_textureResourceData, _maskResourceData) = (null, null);
    }
}
