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
        if (name.IndexOf('_') is >= 0 and var end)
            name = name[..end];
        return DatabaseManager.TryGetInstance?.GetCatalog<KivoRacesCatalog>()?.FindTrack(name, ignoreCase: true) as KivoTrack;
    }
}
