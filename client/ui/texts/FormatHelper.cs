using Zorvik.Catalogs;
using Zorvik.Kivo.Catalogs;

namespace Zorvik.Common;

/// <summary>Values as players read them.</summary>
public static partial class FormatHelper
{
    /// <summary>The event and the track.</summary>
    public static string FormatRaceName(IRace race, IRaceEvent? raceEvent) => $"{raceEvent?.Name ?? "Unkown Race Event"} - "
        + DatabaseManager.TryGetInstance?.GetCatalog<KivoRacesCatalog>()?.GetTrackName(race.TrackUID);
}
