using System.Globalization;
using System.Text.RegularExpressions;
using Zorvik.Network;

namespace Zorvik.DownloadableData;

/// <summary>The server's file with the latest content version. The file can also contain the checksums of the bundles.</summary>
public sealed partial class DownloadableDataVersionFile
{
    private readonly OrderedDictionary<string, uint> _assetBundleNameCRCs = [];
    private string _versionAssetBundle = "";

    /// <summary>The folder of this version's bundles. Empty until a file was read.</summary>
    public string VersionAssetBundle => _versionAssetBundle;

    /// <summary>Reads the file, which is a JSON object or only the version. Returns false for other content, such as a web page.</summary>
    public bool SetFromFile(string content)
    {
        JSONNode? json = JSONNode.Parse(content);
        if (json is JSONClass && json.HasKey(DownloadFolder.VersionKey))
            return SetFromJSON(json);
        string version = content.Trim();
        if (!IsVersion(version))
            return false;
        _versionAssetBundle = version;
        return true;
    }

    public bool SetFromJSON(JSONNode? json)
    {
        // Only a valid version is accepted, because it becomes part of every URL.
        if (json is null || !json.HasKey(DownloadFolder.VersionKey) || !IsVersion(json[DownloadFolder.VersionKey].AsText))
            return false;
        _versionAssetBundle = json[DownloadFolder.VersionKey].AsText;
        _assetBundleNameCRCs.Clear();
        foreach (JSONNode? bundle in json[DownloadFolder.SumsKey].AsArray)
            _assetBundleNameCRCs[bundle?[DownloadFolder.BundleKey].AsText ?? ""] = bundle?[DownloadFolder.SumKey].AsUInt ?? 0;
        return true;
    }

    /// <summary>Returns the checksum of a bundle; 0 if the bundle isn't listed.</summary>
    public uint GetCRC(string assetBundleName) => _assetBundleNameCRCs.GetValueOrDefault(assetBundleName);

    public JSONNode ToJSON() =>
        new JSONClass
        {
            [DownloadFolder.VersionKey] = _versionAssetBundle,
            [DownloadFolder.SumsKey] = new JSONArray(
                _assetBundleNameCRCs.Select(static bundle => new JSONClass
                {
                    [DownloadFolder.BundleKey] = bundle.Key,
                    [DownloadFolder.SumKey] = JSONNode.Text(bundle.Value),
                })
            ),
        };

    public override string ToString() => ToJSON().ToString();

    /// <summary>Returns the checksum in a manifest; 0 if the text isn't a manifest.</summary>
    public static uint ReadCRCInManifest(string manifest) =>
        uint.TryParse(ReadManifest(manifest, line: 2), NumberStyles.None, CultureInfo.InvariantCulture, out uint sum) ? sum : 0;

    /// <summary>Returns the hash in a manifest; none if the text isn't a manifest.</summary>
    internal static ContentHash ReadHashInManifest(string manifest) => ContentHash.Parse(ReadManifest(manifest, line: 6));

    /// <summary>Returns the value in a line of a manifest; null if the text isn't a supported manifest.</summary>
    private static string? ReadManifest(string manifest, int line)
    {
        string[] lines = manifest.Split('\n');
        if (lines.Length < line || !lines[0].Contains("ManifestFileVersion"))
            return null;
        bool isSupported = int.TryParse(ValueOf(lines[0]), CultureInfo.InvariantCulture, out int version) && version == 0;
        return isSupported ? ValueOf(lines[line - 1]) : null;

        static string? ValueOf(string line) => line.Split(':') is [_, var value, ..] ? value.Trim() : null;
    }

    private static bool IsVersion(string text) => Version().IsMatch(text);

    [GeneratedRegex(@"^(?=.*[A-Za-z0-9])[A-Za-z0-9._-]{1,64}\z")]
    private static partial Regex Version();
}
