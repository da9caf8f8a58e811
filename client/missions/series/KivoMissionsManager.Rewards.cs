using Purchase;
using Zorvik.GameManagement;
using Zorvik.Kivo.Analytics;
using Zorvik.Kivo.Player;
using Zorvik.Missions;
using Zorvik.Network;

namespace Zorvik.Kivo.Missions;

// The backend pays the rewards. A mission is only replaced on this device after the backend's response, so that no reward is lost.
public sealed partial class KivoMissionsManager
{
    /// <summary>Missions whose reward was requested, each with the next mission.</summary>
    private readonly List<(IMission Mission, IMission? Next)> _pendingRewards = [];

    /// <summary>
    /// For each requested reward: how many wallet updates the backend had sent before the request. The key is the mission's IdentifierToken.
    /// </summary>
    private readonly Dictionary<string, int> _walletUpdatesBefore = [];

    /// <summary>Requests the reward of a mission.</summary>
    /// <param name="callback">Always called.</param>
    public void RequestReward(IMission mission, IMission.RewardReceivedCallback? callback) => CreditReward(mission, callback);

    public void SaveSynchronizationDate(DateTime date)
    {
        if (Progression is not { } progression)
            return;
        progression.SynchronizationDate = date;
        _hasUnsavedChanges = true;
    }

    public void OnMissionProfileUpdated(bool success)
    {
        if (success)
            KivoPlayerProfile.Current?.MissionsProfile._CleanDirty();
    }

    protected override void CreditReward(IMission mission, IMission.RewardReceivedCallback? callback)
    {
        // The reward has already been requested. A second response would add it to the wallet again.
        bool isEndingThisMission = mission.MissionType == MissionType.ESport && _isEndingEsportMission;
        if (isEndingThisMission || _pendingRewards.Exists(each => each.Mission == mission))
        {
            callback?.Invoke(false, null, null);
            return;
        }
        IsGettingReward = true;
        if (KivoPlayerProfile.Current is not { } player)
        {
            Logger.LogError(nameof(KivoMissionsManager), "No player profile found");
            OnRewardReceived(success: false, null, mission, callback);
        }
        else if (mission.MissionType == MissionType.ESport)
            EndEsportMission(mission, player, callback);
        else if (mission.GetPurchaseContext() is not { } context || QuorPlayerHelper.IsContextAlreadyPossessed(context.GenerateContext()))
        {
            Logger.LogWarning(nameof(KivoMissionsManager), $"Mission {mission.GenerateMissionDetailsString()} has no reward.");
            _pendingRewards.Add((mission, FindSuccessor(mission)));
            OnRewardReceived(success: true, null, mission, callback);
        }
        else
            TryUpdateMissionProfileToReceiveReward(player, context.Purchasable!.GetItemId(), mission, callback);
    }

    protected override void OnRewardReceived(
        bool success,
        List<RewardList>? rewards,
        IMission mission,
        IMission.RewardReceivedCallback? callback
    )
    {
        int index = _pendingRewards.FindIndex(each => each.Mission == mission);
        IMission? next = index < 0 ? null : _pendingRewards[index].Next;
        if (index >= 0)
            _pendingRewards.RemoveAt(index);
        IsGettingReward = _pendingRewards.Count > 0;
        if (success)
        {
            // The next mission may have been assigned in the meantime.
            bool isAssigned = next is not null && (IsCurrentMission(next) || IsDailyMissionActive(next.UniqueID));
            if (isAssigned && next != mission)
                next = FindSuccessor(mission);
            if (IsCurrentMission(mission) || IsCurrentDailyMission(mission))
                next = Replace(mission, next);
            SendMissionRewardCollectedAnalytics(mission);
        }
        else
        {
            Logger.LogError(nameof(KivoMissionsManager), "Mission reward fetching was a failure !");
            // Restore this mission in the profile, where the next one may already have replaced it.
            UpdateMissionProfileFromProgression();
        }
        callback?.Invoke(success, success ? rewards : null, success ? next : null);
    }

    /// <summary>Sends the next missions to the backend and requests a reward. Returns whether the request was sent.</summary>
    private bool TryUpdateMissionProfileToReceiveReward(
        KivoPlayerProfile player,
        string rewardUID,
        IMission mission,
        IMission.RewardReceivedCallback? callback
    )
    {
        if (IsTamperedWith())
        {
            Logger.LogError(nameof(KivoMissionsManager), "Hack detected");
            RaiseProgressionError();
            OnRewardReceived(success: false, null, mission, callback);
            return false;
        }
        _pendingRewards.Add((mission, FindSuccessor(mission)));
        _walletUpdatesBefore.TryAdd(mission.IdentifierToken, player.WalletProfile.ServerUpdateCount);
        UpdateMissionProfileFromProgression();
        KivoMissionsProfile profile = player.MissionsProfile;
        profile.CollectedMissionUID = mission.UniqueID;
        GSManager.Instance.AddRequest(
            new GSUpdateMissionsProfileRequest(
                profile,
                rewardUID,
                (success, rewards) =>
                {
                    if (success)
                    {
                        SaveSynchronizationDate(profile.SynchronizationDate);
                        SkipReportedRewards(player, mission.IdentifierToken, rewards);
                    }
                    OnRewardReceived(success, rewards, mission, callback);
                },
                mission.IdentifierToken
            )
        );
        return true;
    }

    /// <summary>
    /// Prevents rewards from being added twice. If the backend has sent a new wallet since the request, the wallet may already contain them.
    /// </summary>
    private void SkipReportedRewards(KivoPlayerProfile player, string run, List<RewardList>? rewards)
    {
        if (!_walletUpdatesBefore.Remove(run, out int words) || words == player.WalletProfile.ServerUpdateCount)
            return;
        rewards?.ForEach(static list => list.AlreadyConsumed = true);
        GSManager.Instance.AddRequest(new GSUpdatePlayerProfileRequest(player, null));
    }

    /// <summary>Copies the progression to the player's profile. There, missions whose reward was requested are already replaced.</summary>
    private void UpdateMissionProfileFromProgression()
    {
        if (KivoPlayerProfile.Current?.MissionsProfile is not { } profile || Progression is not { } progression)
            return;
        if (IsTamperedWith())
        {
            Logger.LogWarning(nameof(KivoMissionsManager), "Hack attempt detected");
            return;
        }
        profile.UpdateFromMissionProgression(progression);
        foreach ((IMission mission, IMission? next) in _pendingRewards)
            profile.Replace(mission, next);
    }

    /// <summary>
    /// Replaces the progression with the backend's data if the progression is invalid or outdated. Returns whether it was replaced.
    /// </summary>
    private bool TryOverrideProgressionFromProfile()
    {
        if (
            KivoPlayerProfile.Current?.MissionsProfile is not { } profile
            || Progression is not { } progression
            || MissionsSettingsData is not { } settings
            || !ShouldOverrideProgressionFromProfile(profile)
        )
            return false;
        // Deactivate all current missions, because the backend's data may contain others.
        ClearMissions();
        OnPreLoadProgression();
        progression.UpdateFromMissionProfile(profile, settings);
        Save(SaveProgressionOrigin.Init);
        InitializeFromProgression();
        return true;
    }

    private bool ShouldOverrideProgressionFromProfile(KivoMissionsProfile profile)
    {
        if (!profile.IsValid)
            return false;
        string reason;
        if (IsTamperedWith())
            reason = "completed one time missions was tampered with";
        else if (profile.CompletedOneTimeMissionsIds.Count > Progression!.CompletedOneTimeMissions.Count)
            reason = "completed one time missions count is higher on profile";
        else if (profile.SynchronizationDate != Progression.SynchronizationDate)
            reason = "synchronization dates don't match (potential hack attempt)";
        else
            return false;
        Logger.LogWarning(nameof(KivoMissionsManager), $"Overriding progression from profile because {reason}");
        return true;
    }

    private bool IsNextMission(IMission mission) => _pendingRewards.Exists(each => each.Next == mission);

    private bool IsTamperedWith() =>
        Progression is { } progression
        && (progression.IsContainingFalseCompletedMissions() || progression.IsContainingDoubleCompletedMissions());

    private static void RaiseProgressionError() =>
        GameManager
            .TryGetInstance?.GetGameContext<IErrorGameContext>()
            ?.RaiseError(NetworkError.NetworkErrorType.ProgressionUpdateError, replaceIfAny: false);
}
