using Zorvik.DownloadableData;
using Zorvik.Kivo.Catalogs;

namespace Zorvik.Kivo.DownloadableData;

/// <summary>The series' downloads: its circuits.</summary>
public sealed class KivoDownloadableDataManager : DownloadableDataManager
{
    /// <summary>The circuit that a bundle holds: the bundle is called like its level, up to a "_".</summary>
    public static KivoTrack? GetTrack(DownloadableDataTag? tag)
    {
        if (tag is null) return null;
        string name = tag.Path[(tag.Path.LastIndexOf('/') + 1)..];
        if (name.IndexOf('_') is >= 0 and var end) name = name[..end];
        return DatabaseManager.TryGetInstance?.GetCatalog<KivoRacesCatalog>()?.FindTrack(name, ignoreCase: true) as KivoTrack;
    }
}
