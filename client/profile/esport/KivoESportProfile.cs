/*
 * Holds the e-sport mission state received as JSON and compares the number of completed missions
 * with a threshold from the game settings catalog. SetFromJSON replaces the state and the getters
 * hand it out. IsPlayerQualified combines that state with the description, which it loads itself
 * on first need. Until SetFromJSON has succeeded, both lists are empty and the count is 0.
 */
using Zorvik.Kivo.Catalogs.ESport;
using Zorvik.Kivo.Catalogs.GameSettings;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Kivo.Player.ESport;

/// <summary>The player's progress towards the e-sport events. Enough completed missions qualify for them.</summary>
public sealed class KivoESportProfile
{
    private string _currentMissionUID = "";
    private string _currentMissionProgressionJSON = "";
    private List<string> _completedOneTimeMissionsUIDs = [];
    private List<string> _completedSkippableMissionsUIDs = [];
    /// <summary>
    /// Comes from the game settings, not from the player's data, so Clear leaves it in place. Once
    /// found it is reused, and a later change of catalog isn't noticed here.
    /// </summary>
    private KivoESportDescription? _esportDescription;

    public string CurrentMissionUID => _currentMissionUID;

    /// <summary>The progress in the current mission, for the component that runs it.</summary>
    public string CurrentMissionProgressionJSON => _currentMissionProgressionJSON;
    /// <summary>
    /// Hands out the list itself, not a copy. Clear and SetFromJSON put a new list in its place, so
    /// a reference kept from before them goes stale.
    /// </summary>
    public List<string> CompletedOneTimeMissionsUIDs => _completedOneTimeMissionsUIDs;
    public List<string> CompletedSkippableMissionsUIDs => _completedSkippableMissionsUIDs;

    public void Clear()
    {
        _currentMissionUID = "";
        _completedOneTimeMissionsUIDs = [];
        _completedSkippableMissionsUIDs = [];
    }

    public bool SetFromJSON(JSONNode? playerJSON)
    {
        if (playerJSON?[Keys.Player.ESportProfile.Value] is not { } profile)
        {
            Logger.LogError(nameof(KivoESportProfile), "An error happened while trying to retrieve player e-sport profile JSON.");
            return false;
        }
        // All three entries are checked before any field is assigned, so incomplete data leaves
        // the earlier state as it was.
        if (
            profile[Keys.ESport.CurrentMissionUID.Value] is not { } mission
            || profile[Keys.ESport.OneTimeMissions.Value] is not { } oneTime
            || profile[Keys.ESport.SkippableMissions.Value] is not { } skippable
        )
        {
            Logger.LogError(
                nameof(KivoESportProfile),
                "An error happened while trying to retrieve a data from the player e-sport profile."
            );
            return false;
        }
        _currentMissionUID = mission.AsText;
        // This entry is optional: without it the progress becomes empty and the read still
        // succeeds.
        _currentMissionProgressionJSON = profile[Keys.ESport.MissionsProgressionJSON.Value]?.ToString() ?? "";
        _completedOneTimeMissionsUIDs = [.. oneTime.AsArray.Select(static id => id.AsText)];
        _completedSkippableMissionsUIDs = [.. skippable.AsArray.Select(static id => id.AsText)];
        return true;
    }

    /// <summary>
    /// Adds the lengths without comparing IDs, so an ID that is listed twice counts twice.
    /// </summary>
    public int GetCompletedMissionsCount() => _completedOneTimeMissionsUIDs.Count + _completedSkippableMissionsUIDs.Count;

    public bool IsPlayerQualified()
    {
        LoadESportDescription();
        // Reaching the threshold exactly is enough: with 3 required, 2 one-time and 1 skippable
        // mission qualify.
        if (_esportDescription is { } settings)
            return GetCompletedMissionsCount() >= settings.QualificationRequiredMissionsCount;
        Logger.LogError(nameof(KivoESportProfile), "E-sport description is null.");
        return false;
    }

    /// <summary>Loads the description once. If it's missing, the next call tries again.</summary>
    public void LoadESportDescription()
    {
        if (_esportDescription is not null)
            return;
        if (DatabaseManager.TryGetInstance is not { } database)
            Logger.LogError(nameof(KivoESportProfile), "No database manager found.");
        else if (database.GetCatalog<KivoGameSettingsCatalog>()?.Description is not { } settings)
            Logger.LogError(nameof(KivoESportProfile), "Unable to get Kivo game settings catalog or description.");
        else
            _esportDescription = settings.KivoESportDescription;
    }
}
