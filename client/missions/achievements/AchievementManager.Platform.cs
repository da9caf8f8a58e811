/*
 * Fetches the platform's achievements, at once or after the service connects, and then runs a
 * routine that compares them with the local ones. While the routine runs, progress from agents
 * waits in `_pendingProgress`, because the comparison may change the same counters.
 * ApplyPendingProgress empties that queue at the end of the routine or when StopSynchronization
 * interrupts it. The fetched list stays in memory afterwards, because ReportIncrement looks up its
 * targets there.
 */
using System.Collections;
using Social;
using SocialGameplay;
using PlatformAchievement = Social.Achievement;

namespace Zorvik.Achievements;

// Synchronises the achievements with the platform's game service. Both sides keep the higher progress.
public sealed partial class AchievementManager
{
    private const SocialType PlatformService = SocialType.GooglePlay;

    /// <summary>Progress made during the synchronisation. It is added to the result.</summary>
    private readonly List<(AchievementAgent Agent, int Increment)> _pendingProgress = [];
    private List<PlatformAchievement> _socialAchievements = [];
    private Routine? _synchronization;

    /// <summary>
    /// False before the first routine and after ApplyPendingProgress has reset the field.
    /// OnAgentNotification uses it to choose between queueing progress and adding it.
    /// </summary>
    public bool IsSynchronizing => _synchronization is { IsDone: false };

    private static SocialGameplayManager? Networks => SocialGameplayManager.TryGetInstance;

    private void FetchSocialAchievements()
    {
        if (Networks is not { } networks)
            return;
        if (networks.IsConnected(PlatformService))
            networks.GetAchievements(PlatformService, OnSocialAchievementsRetrieved);
        else
            networks.SocialNetworkConnected += OnSocialNetworkConnected;
    }

    /// <summary>
    /// ClearFields calls this before it empties the agents and achievements, because the pending
    /// progress still needs both.
    /// </summary>
    private void StopSynchronization()
    {
        if (Networks is { } networks)
            networks.SocialNetworkConnected -= OnSocialNetworkConnected;
        StopRoutine(_synchronization);
        ApplyPendingProgress();
        // Emptied only after the pending progress is applied: ReportIncrement searches this list
        // and would log an error for each displayed achievement it can't find.
        _socialAchievements = [];
    }

    private void ApplyPendingProgress()
    {
        // Reset first, because the routine calls this method before it is done. Otherwise
        // IsSynchronizing would still be true and OnAgentNotification would put the progress back
        // into the queue.
        _synchronization = null;
        (AchievementAgent Agent, int Increment)[] waiting = [.. _pendingProgress];
        // The loop runs over a copy, so progress that arrives during it can't disturb the
        // enumeration. An agent that knows its total is asked to adjust instead of adding its
        // increment, because the synchronisation may already have raised the counter. For other
        // agents the increment is added: if the platform raised 3 to 5 and 2 are waiting, the
        // result is 7.
        _pendingProgress.Clear();
        foreach ((AchievementAgent agent, int increment) in waiting)
            if (agent.KnowsTotalProgression)
                agent.TryToAdjustCurrentProgression(forceCheck: true);
            else
                OnAgentNotification(agent, increment);
    }

    /// <summary>Requests the achievements of the platform's service. Other networks have no achievements.</summary>
    private void OnSocialNetworkConnected(SocialType network, Result result)
    {
        // A failed attempt or another network leaves the handler subscribed, so a later successful
        // connection still starts the request.
        if (network != PlatformService || result != Result.Success || Networks is not { } networks)
            return;
        networks.SocialNetworkConnected -= OnSocialNetworkConnected;
        networks.GetAchievements(network, OnSocialAchievementsRetrieved);
    }

    private void OnSocialAchievementsRetrieved(Result result, PlatformAchievement[]? achievements)
    {
        // The player may have signed out in the meantime.
        if (result != Result.Success || achievements is null || _playerProfile is null)
            return;
        // A second answer replaces a running routine, so two passes never work on the records at
        // once. Progress that is already queued stays there for the new pass.
        StopRoutine(_synchronization);
        _socialAchievements = [.. achievements];
        _synchronization = StartRoutine(SynchronizeAchievementsBetweenStructures());
    }

    /// <summary>Synchronises one achievement per frame.</summary>
    private IEnumerator SynchronizeAchievementsBetweenStructures()
    {
        if (_debugMode && _socialAchievements.Count > _achievements.Count)
        {
            Logger.LogError(
                nameof(AchievementManager),
                "We can't have more Social achievements than local ones. This shouldn't happens, but sometimes it will because we're maintaining two systems at a time."
            );
        }
        // The routine pauses between frames, and the list may be rebuilt in the meantime. An index
        // with a fresh Count tolerates that, while a foreach enumerator would throw.
        for (int i = 0; i < _achievements.Count; i++)
        {
            Achievement achievement = _achievements[i];
            if (GetAchievementProfile(achievement) is not { } record)
                continue;
            if (FindOnPlatform(achievement) is not { } remote)
            {
                Log(
                    $"Can't find a social achievement corresponding to this local achievement: {achievement.Name}. It's okay, it's probably because we didn't decided to display this one on Google Play. Or we didn't register it on iTunes Connect."
                );
                continue;
            }
            if (!achievement.ShouldBeDisplayedOnSocialNetworks())
                continue;
            SynchronizeProgress(achievement, record, remote);
            // An achievement that is visible on one side is revealed on the other. If both sides
            // hide it, it stays hidden.
            if (remote.Hidden && !record.Hidden)
            {
                Log($"Social Achievement: {achievement.Name} should be revealed now");
                Networks?.RevealAchievement(PlatformService, remote, callback: null);
            }
            else if (record.Hidden && !remote.Hidden)
            {
                Log($"Local Achievement: {achievement.Name} should be revealed now");
                record.Hidden = false;
            }
            yield return null;
        }
        // Hidden flags may have changed above, and ShouldBeDisplayed depends on them.
        ComputeAchievementsVisibility();
        ApplyPendingProgress();
    }

    private void SynchronizeProgress(Achievement achievement, QuorAchievementProfile record, PlatformAchievement remote)
    {
        // Converts the platform's percentage to local steps: 30 percent of 50 steps gives 15.
        double remoteSteps = achievement.TotalSteps * remote.PercentCompleted / 100.0;
        if (record.Completed)
        {
            if (remote.Completed)
                return;
            Log(
                $"[{achievement.Name}] Local is completed but Social isn't. It should be completed now (Was {remoteSteps} | Is {achievement.TotalSteps})"
            );
            Log($"[{achievement.Name}] Social progress was {remote.PercentCompleted}");
            Report(remote, 100.0);
            return;
        }
        // Rounds down, so a partly finished step isn't credited: half of 7 steps is 3.5 and counts
        // as 3. A completed remote achievement counts as all steps, whatever its percentage is.
        int steps = remote.Completed ? achievement.TotalSteps : (int)MathF.Floor((float)remoteSteps);
        if (remote.Completed)
        {
            Log(
                $"[{achievement.Name}] Social is completed but Local isn't. It should be completed now (Was {record.CurrentProgression} | Is {steps})"
            );
        }
        if (steps < record.CurrentProgression)
        {
            Log($"[{achievement.Name}] Social progress increased (Was {steps} | Is {record.CurrentProgression})");
            // The cast avoids an integer division, which would give 0 below the total. With 20 of
            // 50 steps, 40 percent is reported.
            Report(remote, record.CurrentProgression / (float)achievement.TotalSteps * 100f);
        }
        else if (steps > record.CurrentProgression)
        {
            Log($"[{achievement.Name}] Local progress increased (Was {record.CurrentProgression} | Is {steps})");
            // The setter also stores the value on the device. The flag below lets
            // StopAchievementAgents send it to the backend when a game mode ends.
            record.CurrentProgression = steps;
            _hasNewProgress = true;
        }
        if (!remote.Completed)
            return;
        // Set before the event, so listeners already see the achievement as completed. The reward
        // isn't claimed here; that remains the task of ConsumeAchievement.
        record.Completed = true;
        if (GetAgent(achievement) is { } agent)
            StopAchievementAgent(agent);
        _achievementCompleteEvent.Alive?.Invoke(achievement, record);
    }

    /// <summary>Reports progress to the platform's service. If the service isn't connected, the next synchronisation reports the progress.</summary>
    private void ReportIncrement(Achievement achievement, QuorAchievementProfile record)
    {
        if (Networks?.IsConnected(PlatformService) != true || !achievement.ShouldBeDisplayedOnSocialNetworks())
            return;
        if (FindOnPlatform(achievement) is { } remote)
        {
            // Sends the total percentage, not the increment, so the caller must have updated
            // CurrentProgression before.
            Report(remote, record.CurrentProgression / (float)achievement.TotalSteps * 100f);
        }
        else
        {
            Logger.LogError(
                nameof(AchievementManager),
                $"Trying to report an unknown social achievement. Please provide correct achievement information ({achievement.Name}) on iTunes Connect."
            );
        }
    }

    private PlatformAchievement? FindOnPlatform(Achievement achievement) =>
        achievement.Id.Length == 0 ? null : _socialAchievements.Find(each => each.Id == achievement.Id);

    /// <summary>
    /// Local progress can exceed the total, since increments aren't capped: 55 of 50 steps would be
    /// 110 percent and is sent as 100.
    /// </summary>
    private static void Report(PlatformAchievement achievement, double percent) =>
        Networks?.ReportAchievementProgress(PlatformService, achievement, Math.Min(percent, 100.0), callback: null);
}
