using Zorvik.Catalogs;
using Zorvik.Odr;

namespace Zorvik.DownloadableData;

/// <summary>Downloads what a race needs before it is loaded. All data of today's races comes with the game.</summary>
public abstract class DownloadableDataProgressionManager
{
    public static void DownloadDataTagsFromIRaceHelper(IRace race, string levelName, IGameModeData gameModeData, RaceContentLoaded loadFinished) =>
        loadFinished(false, race, levelName, gameModeData);
}
