using Zorvik.Kivo.Catalogs.GameSettings;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Kivo.Player.ESport;

/// <summary>How far the player is on the way to the e-sport events: enough missions qualify.</summary>
public sealed class KivoESportProfile
{
    public string CurrentMissionUID { get; private set; } = "";

    /// <summary>For whoever runs the mission.</summary>
    public string CurrentMissionProgressionJSON { get; private set; } = "";
    public List<string> CompletedOneTimeMissionsUIDs { get; private set; } = [];
    public List<string> CompletedSkippableMissionsUIDs { get; private set; } = [];

    public void Clear()
    {
        CurrentMissionUID = "";
        CompletedOneTimeMissionsUIDs = [];
        CompletedSkippableMissionsUIDs = [];
    }

    public bool SetFromJSON(JSONNode? playerJSON)
    {
        if (playerJSON?[Keys.Player.ESportProfile.Value] is not { } profile)
        {
            Logger.LogError(nameof(KivoESportProfile), "An error happened while trying to retrieve player e-sport profile JSON.");
            return false;
        }
        if (profile[Keys.ESport.CurrentMissionUID.Value] is not { } mission || profile[Keys.ESport.OneTimeMissions.Value] is not { } oneTime
            || profile[Keys.ESport.SkippableMissions.Value] is not { } skippable)
        {
            Logger.LogError(nameof(KivoESportProfile), "An error happened while trying to retrieve a data from the player e-sport profile.");
            return false;
        }
        CurrentMissionUID = mission.AsText;
        CurrentMissionProgressionJSON = profile[Keys.ESport.MissionsProgressionJSON.Value]?.ToString() ?? "";
        CompletedOneTimeMissionsUIDs = [.. oneTime.AsArray.Select(static id => id.AsText)];
        CompletedSkippableMissionsUIDs = [.. skippable.AsArray.Select(static id => id.AsText)];
        return true;
    }

    public int GetCompletedMissionsCount() => CompletedOneTimeMissionsUIDs.Count + CompletedSkippableMissionsUIDs.Count;

    public bool IsPlayerQualified()
    {
        if (DatabaseManager.TryGetInstance?.GetCatalog<KivoGameSettingsCatalog>()?.Description is { } settings)
            return GetCompletedMissionsCount() >= settings.KivoESportDescription.QualificationRequiredMissionsCount;
        Logger.LogError(nameof(KivoESportProfile), "E-sport description is null.");
        return false;
    }
}
