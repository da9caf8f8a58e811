using Zorvik.Catalogs;

namespace Zorvik.Odr;

/// <summary>Tells that what a race needs has been fetched, or that the player didn't want to wait for it.</summary>
public delegate void RaceContentLoaded(bool cancelDownload, IRace race, string levelName, IGameModeData gameModeData);

/// <summary>Fetches what the player is about to need. All content of today's races comes with the game.</summary>
public abstract class OdrProgressionManager
{
    public static void LoadOdrTagsFromIRaceHelper(IRace race, string levelName, IGameModeData gameModeData, RaceContentLoaded loadFinished) =>
        loadFinished(false, race, levelName, gameModeData);
}
