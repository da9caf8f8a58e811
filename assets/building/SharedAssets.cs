namespace Zorvik.Assets;

/// <summary>
/// Assets that many pieces use, such as fonts and icons. They are stored once, as built-in resources of this piece, and whatever else holds
/// one of them refers to it there.
/// </summary>
public abstract class SharedAssets : ContentPiece
{
    /// <summary>The assets by their resource paths; the same objects each time.</summary>
    protected abstract IEnumerable<(string Path, EngineObject Asset)> Assets { get; }

    public sealed override void Build(ContentOutput content)
    {
        foreach ((string path, EngineObject asset) in Assets) content.Resource(path, asset);
    }

    internal void Declare()
    {
        foreach ((string path, EngineObject asset) in Assets) AssetAddresses.Set(asset, ContentPaths.ResourcesOf(GetType().Name), path);
    }
}
