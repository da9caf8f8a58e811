/*
 * Turns the bytes stored in a missions asset into mission objects once the asset has loaded.
 * AfterLoad has the subclass fill Data from RawData, cleans the predefined missions, and then
 * hands Data to the subclass for its own lists.
 */
namespace Zorvik.Missions;

/// <summary>Contains all missions.</summary>
public abstract class IMissionsSettings : DataAsset, IAfterLoad
{
    /// <summary>The serialised data.</summary>
    [Authored]
    internal byte[]? _rawData;

    public byte[]? RawData
    {
        get => _rawData;
        set => _rawData = value;
    }

    public IMissionsSettingsData? Data { get; set; }

    void IAfterLoad.AfterLoad()
    {
        // Null or empty bytes leave Data as it was, and neither hook runs.
        if (_rawData is not { Length: > 0 })
            return;
        DeserializeRawData();
        if (Data is not { } data)
            return;
        Clean(data.PredefinedMissions);
        OnAfterDeserialize(data);
    }

    protected abstract void DeserializeRawData();

    protected abstract void OnAfterDeserialize(IMissionsSettingsData data);

    /// <summary>Removes missions and conditions of types that no longer exist.</summary>
    protected static void Clean(List<IMission?> missions)
    {
        // Nulls must go first, because the loop below dereferences every entry.
        missions.RemoveAll(static mission => mission is null);
        foreach (IMission? mission in missions)
            mission!.OnAfterDeserialize();
    }
}
