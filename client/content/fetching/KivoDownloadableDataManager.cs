using Zorvik.DownloadableData;
using Zorvik.Kivo.Catalogs;

namespace Zorvik.Kivo.DownloadableData;

/// <summary>Downloads the game's circuits.</summary>
public sealed class KivoDownloadableDataManager : DownloadableDataManager
{
    /// <summary>Returns the circuit in a bundle. The bundle's name begins with the name of the circuit's level.</summary>
    public static KivoTrack? GetTrack(DownloadableDataTag? tag)
    {
        if (tag is null)
            return null;
        string name = tag.Path[(tag.Path.LastIndexOf('/') + 1)..];
        int end = name.IndexOf('_');
        if (end >= 0)
            name = name[..end];
        return DatabaseManager.TryGetInstance?.GetCatalog<KivoRacesCatalog>()?.FindTrack(name, ignoreCase: true) as KivoTrack;
    }
}
