namespace Zorvik.Missions;

/// <summary>All missions that there are.</summary>
public abstract class IMissionsSettings : DataAsset, IAfterLoad
{
    /// <summary>The data as it is stored.</summary>
    [Authored(Optional = true)] internal byte[]? _rawData;

    public byte[]? RawData { get => _rawData; set => _rawData = value; }
    public IMissionsSettingsData? Data { get; set; }

    void IAfterLoad.AfterLoad()
    {
        if (_rawData is not { Length: > 0 }) return;
        DeserializeRawData();
        if (Data is not { } data) return;
        Clean(data.PredefinedMissions);
        OnAfterDeserialize(data);
    }

    protected abstract void DeserializeRawData();

    protected abstract void OnAfterDeserialize(IMissionsSettingsData data);

    /// <summary>Missions of kinds that are no more leave empty places.</summary>
    protected static void Clean(List<IMission?> missions)
    {
        missions.RemoveAll(static mission => mission is null);
        foreach (IMission? mission in missions) mission!.OnAfterDeserialize();
    }
}
