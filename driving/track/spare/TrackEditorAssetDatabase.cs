namespace Zorvik.TrackNetwork;

/// <summary>The last version of each template that the track tools have used.</summary>
public sealed class TrackEditorAssetDatabase : SingletonDataAsset<TrackEditorAssetDatabase>
{
    public sealed class VersionningDictionary : SerializableDictionary<string, string>;

    [Authored]
    internal VersionningDictionary _versionning = [];

    public VersionningDictionary Versionning => _versionning;
}
