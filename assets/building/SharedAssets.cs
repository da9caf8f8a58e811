namespace Zorvik.Assets;

/// <summary>Assets that many pieces use, such as fonts and icons. They are stored once, and other pieces refer to them.</summary>
public abstract class SharedAssets : ContentPiece
{
    /// <summary>The assets by resource path. Must return the same objects each time.</summary>
    protected abstract IEnumerable<(string Path, EngineObject Asset)> Assets { get; }

    public sealed override void Build(ContentOutput content)
    {
        foreach ((string path, EngineObject asset) in Assets)
            content.Resource(path, asset);
    }

    internal void Declare()
    {
        foreach ((string path, EngineObject asset) in Assets)
            AssetAddresses.Set(asset, ContentPaths.ResourcesOf(GetType().Name), path);
    }
}
