using System.Collections;
using Social;
using SocialGameplay;
using PlatformAchievement = Social.Achievement;

namespace Zorvik.Achievements;

// A platform's game service keeps achievements too. Once for each connection both sides take over what the other is ahead with.
public sealed partial class AchievementManager
{
    private const SocialType PlatformService = SocialType.GooglePlay;

    private List<PlatformAchievement> _socialAchievements = [];
    private Routine? _synchronization;

    public bool IsSynchronizing => _synchronization is { IsDone: false };

    private static SocialGameplayManager? Networks => SocialGameplayManager.TryGetInstance;

    private void FetchSocialAchievements()
    {
        if (Networks is not { } networks) return;
        if (networks.IsConnected(PlatformService)) networks.GetAchievements(PlatformService, OnSocialAchievementsRetrieved);
        else networks.SocialNetworkConnected += OnSocialNetworkConnected;
    }

    private void StopSynchronization()
    {
        if (Networks is { } networks) networks.SocialNetworkConnected -= OnSocialNetworkConnected;
        StopRoutine(_synchronization);
        _synchronization = null;
        _socialAchievements = [];
    }

    /// <summary>Others have no achievements.</summary>
    private void OnSocialNetworkConnected(SocialType network, Result result)
    {
        if (network != PlatformService || result != Result.Success || Networks is not { } networks) return;
        networks.SocialNetworkConnected -= OnSocialNetworkConnected;
        networks.GetAchievements(network, OnSocialAchievementsRetrieved);
    }

    private void OnSocialAchievementsRetrieved(Result result, PlatformAchievement[]? achievements)
    {
        // The player may have gone meanwhile.
        if (result != Result.Success || achievements is null || _playerProfile is null) return;
        StopRoutine(_synchronization);
        _socialAchievements = [.. achievements];
        _synchronization = StartRoutine(SynchronizeAchievementsBetweenStructures());
    }

    /// <summary>One in each frame.</summary>
    private IEnumerator SynchronizeAchievementsBetweenStructures()
    {
        for (int i = 0; i < _achievements.Count; i++)
        {
            Achievement achievement = _achievements[i];
            if (GetAchievementProfile(achievement) is not { } record || !achievement.ShouldBeDisplayedOnSocialNetworks()) continue;
            if (FindOnPlatform(achievement) is not { } remote)
            {
                Log($"Can't find a social achievement corresponding to this local achievement: {achievement.Name}.");
                continue;
            }
            SynchronizeProgress(achievement, record, remote);
            if (remote.Hidden && !record.Hidden) Networks?.RevealAchievement(PlatformService, remote, callback: null);
            else if (record.Hidden && !remote.Hidden) record.Hidden = false;
            yield return null;
        }
        ComputeAchievementsVisibility();
    }

    private void SynchronizeProgress(Achievement achievement, QuorAchievementProfile record, PlatformAchievement remote)
    {
        if (record.Completed)
        {
            if (!remote.Completed) Report(remote, 100.0);
            return;
        }
        int steps = remote.Completed ? achievement.TotalSteps : (int)MathF.Floor((float)(achievement.TotalSteps * remote.PercentCompleted / 100.0));
        if (steps < record.CurrentProgression) Report(remote, record.CurrentProgression / (float)achievement.TotalSteps * 100f);
        else if (steps > record.CurrentProgression)
        {
            Log($"[{achievement.Name}] Local progress increased (Was {record.CurrentProgression} | Is {steps})");
            record.CurrentProgression = steps;
            _hasNewProgress = true;
        }
        if (!remote.Completed) return;
        record.Completed = true;
        if (GetAgent(achievement) is { } agent) StopAchievementAgent(agent);
        _achievementCompleteEvent.Alive?.Invoke(achievement, record);
    }

    /// <summary>What is done while the service isn't there is told with the next connection.</summary>
    private void ReportIncrement(Achievement achievement, QuorAchievementProfile record)
    {
        if (Networks?.IsConnected(PlatformService) != true || !achievement.ShouldBeDisplayedOnSocialNetworks()) return;
        if (FindOnPlatform(achievement) is { } remote) Report(remote, record.CurrentProgression / (float)achievement.TotalSteps * 100f);
        else Logger.LogError(nameof(AchievementManager), $"Trying to report an unknown social achievement. Please provide correct achievement information ({achievement.Name}) on iTunes Connect.");
    }

    private PlatformAchievement? FindOnPlatform(Achievement achievement) => achievement.Id.Length == 0 ? null : _socialAchievements.Find(each => each.Id == achievement.Id);

    private static void Report(PlatformAchievement achievement, double percent) =>
        Networks?.ReportAchievementProgress(PlatformService, achievement, Math.Min(percent, 100.0), callback: null);
}
