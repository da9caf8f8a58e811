namespace Zorvik.TrackNetwork;

/// <summary>Which state of each template the tools of a track have seen last.</summary>
public sealed class TrackEditorAssetDatabase : SingletonDataAsset<TrackEditorAssetDatabase>
{
    public sealed class VersionningDictionary : SerializableDictionary<string, string>;

    [Authored] internal VersionningDictionary _versionning = [];

    public VersionningDictionary Versionning => _versionning;
}
