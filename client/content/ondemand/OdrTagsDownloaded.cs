using Zorvik.Savegame;

namespace Zorvik.Odr;

/// <summary>The tags fetched so far. A tag is a group of bundles that are fetched together when they are first needed.</summary>
public sealed class OdrTagsDownloaded
{
    private const string CurrentVersion = "1";

    /// <summary>A tag whose content has been fetched, with its version.</summary>
    public sealed class OdrTagsDownloadedData : ISavable
    {
        private const string VersionKey = "_versionDownloaded";
        private const string NameKey = "_odrTagName";

        public OdrTagsDownloadedData() { }

        public OdrTagsDownloadedData(string versionDownloaded, string odrTagName) =>
            (VersionDownloaded, OdrTagName) = (versionDownloaded, odrTagName);

        public string VersionDownloaded { get; set; } = "";
        public string OdrTagName { get; private set; } = "";

        public JSONNode SaveToJSON(Savegame.Savegame.Param? param) =>
            new JSONClass { [VersionKey] = VersionDownloaded, [NameKey] = OdrTagName };

        public bool LoadFromJSON(JSONNode? json, Savegame.Savegame.Param? param) => SetFromJSON(json);

        public bool SetFromJSON(JSONNode? json)
        {
            if (json?[VersionKey] is not { } version || json[NameKey] is not { } name)
                return false;
            VersionDownloaded = version.AsText;
            OdrTagName = name.AsText;
            return true;
        }
    }

    public List<OdrTagsDownloadedData> OdrProgressionDatas { get; private set; } = [];

    public static string GetVersion() => CurrentVersion;

    public OdrTagsDownloadedData? GetOdrTagsDownloadedData(string odrTagName) =>
        OdrProgressionDatas.Find(entry => entry.OdrTagName == odrTagName);

    public bool OdrTagDownloaded(string odrTagName) => GetOdrTagsDownloadedData(odrTagName)?.VersionDownloaded == CurrentVersion;

    public void AddOdrTagsDownloadedData(string odrTagName)
    {
        if (GetOdrTagsDownloadedData(odrTagName) is { } data)
            data.VersionDownloaded = CurrentVersion;
        else
            OdrProgressionDatas.Add(new OdrTagsDownloadedData(CurrentVersion, odrTagName));
    }

    /// <summary>Reads the list, without tags that no longer exist. If an entry is unreadable, returns false and changes nothing.</summary>
    public bool SetFromJSON(JSONNode? json)
    {
        if (json is null)
            return false;
        if (json.Count == 0)
            return true;
        var read = new List<OdrTagsDownloadedData>();
        foreach (JSONNode? element in json.AsArray)
        {
            var entry = new OdrTagsDownloadedData();
            if (!entry.SetFromJSON(element))
                return false;
            if (OdrManager.Instance is { } manager && manager.FindOdrTagByName(entry.OdrTagName, out _))
                read.Add(entry);
        }
        OdrProgressionDatas = read;
        return true;
    }
}
