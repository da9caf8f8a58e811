using System.Text;
using Zorvik.DownloadableData;
using Zorvik.Kivo.DownloadableData;
using Zorvik.Network;
using EnginePlatform = Engine.Platform;

namespace Zorvik.Assets;

// Lists the content that players download, and stores its version.
internal sealed partial class AssetsBuild
{
    private const int VersionLength = 12;

    // Downloads are the same on all of these platforms.
    private static readonly EnginePlatform[] _systems =
    [
        EnginePlatform.LinuxPlayer,
        EnginePlatform.WindowsPlayer,
        EnginePlatform.OSXPlayer,
    ];

    private IEnumerable<BundleState> Downloads =>
        _state
            .Pieces.Values.SelectMany(static piece => piece.Bundles)
            .Where(static bundle => bundle.Arrival != DownloadableDataDownloadType.PreInstalled)
            .OrderBy(static bundle => bundle.Name, StringComparer.Ordinal);

    /// <summary>
    /// Returns the path of a download with this file name from any piece except the given one, or null. On the player's device, downloads with the
    /// same file name would overwrite each other.
    /// </summary>
    public string? FindDownload(string shortName, string except) =>
        _state
            .Pieces.Where(piece => piece.Key != except)
            .SelectMany(static piece => piece.Value.Bundles)
            .FirstOrDefault(bundle => bundle.Arrival != DownloadableDataDownloadType.PreInstalled && bundle.ShortName == shortName)
            ?.Name;

    /// <summary>Writes the list of all downloads and its version. Must run last, because the version depends on all downloads.</summary>
    private void WriteDownloads()
    {
        string managerFile = ContentPaths.ResourcesOf(nameof(Downloads)) + ContentFolder.BundleExtension;
        string versionFile = $"{DownloadFolder.Name}/{DownloadFolder.VersionFile}";
        BundleState[] downloads = [.. Downloads];
        if (downloads.Length == 0)
        {
            Delete([managerFile, versionFile]);
            return;
        }

        string hashes = string.Join('\n', downloads.Select(static bundle => $"{bundle.Name} {bundle.Hash}"));
        string version = ContentHash.Of(Encoding.UTF8.GetBytes(hashes)).ToString()[..VersionLength];
        var sums = new JSONArray(
            downloads.Select(static bundle => new JSONClass
            {
                [DownloadFolder.BundleKey] = bundle.Name,
                [DownloadFolder.SumKey] = JSONNode.Text(bundle.CheckSum),
            })
        );
        var list = new JSONClass { [DownloadFolder.VersionKey] = version, [DownloadFolder.SumsKey] = sums };
        WriteList(versionFile, Encoding.UTF8.GetBytes(list.ToString()));

        var manager = new KivoDownloadableDataManager { Name = $"Singleton_{nameof(DownloadableDataManager)}", _enableLog = false };
        foreach (EnginePlatform system in _systems)
            manager.AddVersionInfo(system, "", DownloadFolder.VersionFile, version);
        manager._tags = downloads
            .Select(static bundle => new DownloadableDataTag("", bundle.Name, bundle.Name, bundle.Arrival, default)
            {
                _guid = Guid.Parse(ContentHash.Of(Encoding.UTF8.GetBytes(bundle.Name)).ToString()).ToString(),
            })
            .ToList();
        var writer = new BundleWriter(ContentPaths.ResourcesOf(nameof(Downloads)));
        writer.Add($"Singletons/{manager.Name}", manager);
        WriteList(managerFile, writer.Write());
    }
}
