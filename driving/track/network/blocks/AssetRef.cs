namespace Zorvik.TrackNetwork;

/// <summary>A reference to an asset in a stored track.</summary>
public abstract class AssetRef
{
    private EngineObject? _asset;

    static AssetRef() => EngineDtdBinder.BindEvent += RegisterSerialization;

    public EngineObject? Asset => _asset.Alive;
    public string Name => Asset?.Name ?? "";

    /// <summary>Creates a reference to an asset, or null for null.</summary>
    public static AssetRef<T>? FromAsset<T>(T? asset)
        where T : EngineObject
    {
        return asset == null ? null : new AssetRef<T>(asset);
    }

    public void CopyFrom(AssetRef? other) => _asset = other?.Asset;

    public void Versionning(EngineObject? asset) => _asset = asset;

    /// <summary>Registers references with the binder. Only the reference is stored, not the asset.</summary>
    public static void RegisterSerialization(EngineDtdBinder binder)
    {
        DtdType type = binder.AddType(
            "AssetRef",
            typeof(AssetRef),
            (writer, type, data) => binder.WriteEngineReference(writer, type, (data as AssetRef)?.Asset),
            (reader, type, ref data) =>
            {
                object? asset = null;
                binder.ReadEngineReference(reader, type, ref asset);
                ((AssetRef)data!)._asset = (EngineObject?)asset;
            },
            binder.SkipEngineReference
        );
        type.IsValueType = true;
    }
}

/// <summary>A reference to an asset of one type. Assets of other types count as null.</summary>
public sealed class AssetRef<T> : AssetRef
    where T : EngineObject
{
    public AssetRef() { }

    public AssetRef(T asset) => Versionning(asset);

    public new T? Asset => base.Asset as T;
}

/// <summary>An object that contains references to assets.</summary>
public interface IAssetRefContainer
{
    /// <summary>Adds the object's references to the list.</summary>
    void GetAssetRefs(List<AssetRef> assetRefs);
}
