using Zorvik.Serialization;

namespace Zorvik.AsyncResources;

/// <summary>Names an asset inside a bundle, or a bundle with a single asset when the bundle's own path is empty.</summary>
[Storable]
public sealed class ResourcePath
{
    [Authored, DtdSerializeField] internal string _bundlePath = "";
    [Authored, DtdSerializeField] internal string _assetPath = "";

    public ResourcePath()
    {
    }

    public ResourcePath(string bundlePath, string assetPath) => (_bundlePath, _assetPath) = (bundlePath, assetPath);

    public string BundlePath
    {
        get => _bundlePath;
        set => _bundlePath = value;
    }

    public string AssetPath
    {
        get => _assetPath;
        set => _assetPath = value;
    }

    public override bool Equals(object? obj) =>
        obj is ResourcePath other && other._assetPath == _assetPath && other._bundlePath == _bundlePath;

    /// <summary>The hash of the object, not of its paths: screens keep equal paths as separate keys of what they still load.</summary>
    public override int GetHashCode() => base.GetHashCode();
}
