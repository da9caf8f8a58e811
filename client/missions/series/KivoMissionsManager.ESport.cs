using System.Globalization;
using Zorvik.Kivo.Analytics;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Player.ESport;
using Zorvik.Missions;
using Zorvik.Network;

namespace Zorvik.Kivo.Missions;

// The mission that leads to the e-sport events. The backend chooses it and stores its progress.
public sealed partial class KivoMissionsManager
{
    /// <summary>Seconds without a change after which the progress is sent.</summary>
    private const float ESPORT_PROGRESSION_DELAY = 1f;

    private readonly List<IMission> _esportMissions = new(ESPORT_MISSIONS_COUNT);

    /// <summary>Time of the last unsent change; float.MaxValue if everything has been sent.</summary>
    private float _esportProgressionUpdatedTime = float.MaxValue;

    /// <summary>Whether the backend has been asked to end the current mission. A second request would end the next one.</summary>
    private bool _isEndingEsportMission;

    public IReadOnlyList<IMission> EsportMissions => _esportMissions;

    public int GetFinishedEsportMissionsCount() => _esportMissions.Count(static mission => mission.IsFinished());

    public bool InitEsportMissionsFromProfile()
    {
        if (KivoPlayerProfile.Current?.ESportProfile is not { } profile || _esportMissions.Count > 0)
            return false;
        if (ReadId(profile.CurrentMissionUID) is { } uid && MissionsSettingsData?.GetEsportMission(uid) is { } mission)
            AddEsportMission(mission, profile);
        return true;
    }

    public void LoadEsportMissionsProgression(KivoESportProfile profile)
    {
        if (profile.CurrentMissionProgressionJSON.Length > 0 && _esportMissions.FirstOrDefault() is { } mission)
            LoadEsportMission(mission, profile.CurrentMissionProgressionJSON);
    }

    /// <summary>Loads the progress of a mission. Starts without progress if the JSON is invalid.</summary>
    public void LoadEsportMission(IMission mission, string json)
    {
        IMissionData data = mission.MakeData();
        data.ReadJSON(JSONNode.Parse(json));
        DeactivateMission(mission);
        mission.LoadData(data);
        ActivateMission(mission);
    }

    public string SerializeEsportMissionProgression(IMission mission) => (mission.Data ?? mission.MakeData()).WriteJSON().ToString();

    public void SendEsportMissionProgression()
    {
        if (KivoPlayerProfile.Current is not { } player || _esportMissions.FirstOrDefault() is not { } mission)
            return;
        _esportProgressionUpdatedTime = float.MaxValue;
        GSManager.Instance.AddRequest(
            new GSUpdateESportMissionsProgressionRequest(
                player,
                SerializeEsportMissionProgression(mission),
                OnEsportMissionUpdateRequestCompleted
            )
        );
    }

    /// <summary>Skips a mission for a price.</summary>
    public void SkipEsportMission(IMission mission, Action<bool, IMission?, IMission?> callback)
    {
        if (KivoPlayerProfile.Current is not { } player)
        {
            callback(false, null, null);
            return;
        }
        if (_isEndingEsportMission)
        {
            callback(false, mission, null);
            return;
        }
        ReportLatestEsportProgression();
        _isEndingEsportMission = true;
        GSManager.Instance.AddRequest(new GSSkipESportMissionRequest(player, (success, _, _) =>
            {
                _isEndingEsportMission = false;
                IMission? next = success ? ReplaceMissionFromProfile(mission) : null;
                callback(success, mission, next);
                if (success)
                    SendMissionSkippedAnalytics(mission);
                else
                    Logger.LogError(nameof(KivoMissionsManager), "Esport Mission skip was a failure !");
            }));
    }

    /// <summary>
    /// Returns whether a mission can be skipped. The first <see cref="KivoMissionsSettingsData.OneTimeEsportMissionsCount"/> missions in the settings
    /// can't be skipped, and neither can the last remaining mission.
    /// </summary>
    public bool IsEsportMissionSkippable(IMission mission) =>
        KivoPlayerProfile.Current?.ESportProfile is { } profile
        && GetAvailableEsportMissionsCount(profile) > 1
        && MissionsSettingsData is { } settings
        && settings.EsportMissions.IndexOf(mission) >= settings.OneTimeEsportMissionsCount;

    public int GetAvailableEsportMissionsCount(KivoESportProfile profile) =>
        MissionsSettingsData?.EsportMissions.Count(mission =>
            mission is not null
            && !IsMissionIdInList(mission.UniqueID, profile.CompletedOneTimeMissionsUIDs)
            && !IsMissionIdInList(mission.UniqueID, profile.CompletedSkippableMissionsUIDs)
        )
        ?? 0;

    /// <summary>Always true, because each e-sport mission is assigned only once, even if it can be skipped.</summary>
    public static bool IsOneTimeEsportMission(int uid) => true;

    public static bool IsMissionIdInList(int uid, List<string> uids) => uids.Exists(text => ReadId(text) == uid);

    public bool TryAddEsportMission(string uid, out IMission? mission)
    {
        mission = null;
        if (ReadId(uid) is not { } id)
            return false;
        mission = MissionsSettingsData?.GetEsportMission(id);
        if (mission is not null)
            AddEsportMission(mission, profile: null);
        else
            Logger.LogError(nameof(KivoMissionsManager), $"Could not find esport mission with id : {uid}");
        return mission is not null;
    }

    public bool TryRemoveEsportMission(IMission mission) => _esportMissions.Remove(mission);

    /// <summary>Adds and activates an e-sport mission.</summary>
    /// <param name="profile">Contains the player's progress in the mission.</param>
    public void AddEsportMission(IMission mission, KivoESportProfile? profile)
    {
        ActivateMission(mission);
        _esportMissions.Add(mission);
        if (profile is not null)
            LoadEsportMissionsProgression(profile);
        // There is no new progress to send yet.
        _esportProgressionUpdatedTime = float.MaxValue;
    }

    public void FinishEsportMission(IMission mission)
    {
        DeactivateMission(mission);
        TryRemoveEsportMission(mission);
    }

    private static int? ReadId(string uid) => int.TryParse(uid, NumberStyles.Integer, CultureInfo.InvariantCulture, out int id) ? id : null;

    private static void OnEsportMissionUpdateRequestCompleted(bool success)
    {
        if (!success)
            Logger.LogError(nameof(KivoMissionsManager), "could not update the esport mission progression on the server");
    }

    /// <summary>Sends the latest progress before the mission is replaced. Later, the backend would count the progress for the next mission.</summary>
    private void ReportLatestEsportProgression()
    {
        if (_esportProgressionUpdatedTime < float.MaxValue)
            SendEsportMissionProgression();
    }

    private void EndEsportMission(IMission mission, KivoPlayerProfile player, IMission.RewardReceivedCallback? callback)
    {
        string run = mission.IdentifierToken;
        _walletUpdatesBefore.TryAdd(run, player.WalletProfile.ServerUpdateCount);
        ReportLatestEsportProgression();
        _isEndingEsportMission = true;
        GSManager.Instance.AddRequest(
            new GSCompleteESportMissionRequest(
                player,
                (success, _, rewards) =>
                {
                    _isEndingEsportMission = false;
                    IsGettingReward = _pendingRewards.Count > 0;
                    if (success)
                        SkipReportedRewards(player, run, rewards);
                    IMission? next = success ? ReplaceMissionFromProfile(mission) : null;
                    callback?.Invoke(success, rewards, next);
                    if (success)
                        SendMissionRewardCollectedAnalytics(mission);
                    else
                        Logger.LogError(nameof(KivoMissionsManager), "Mission reward fetching was a failure !");
                },
                run
            )
        );
    }

    private IMission? ReplaceMissionFromProfile(IMission finished)
    {
        FinishEsportMission(finished);
        // Clear the progress, because another player who signs in may get the same mission object.
        finished.LoadData(null);
        return KivoPlayerProfile.Current is { } player && TryAddEsportMission(player.ESportProfile.CurrentMissionUID, out IMission? next)
            ? next
            : null;
    }
}
