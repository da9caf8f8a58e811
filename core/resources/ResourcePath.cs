using Zorvik.Serialization;

namespace Zorvik.AsyncResources;

/// <summary>The path of an asset in a bundle. If the bundle path is empty, the asset has a bundle of its own or is built into the game.</summary>
[Storable]
public sealed class ResourcePath
{
    [Authored, DtdSerializeField]
    internal string _bundlePath = "";

    [Authored, DtdSerializeField]
    internal string _assetPath = "";

    public ResourcePath() { }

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

    /// <summary>Returns the hash of the object, not of its paths. Equal paths are therefore separate keys in a dictionary.</summary>
    public override int GetHashCode() => base.GetHashCode();
}
