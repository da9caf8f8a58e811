/*
 * Loads, reports, resets and shows achievements through the platform's game service. Most public
 * methods first check IsReady, then run a coroutine as an operation with a timeout, or report a
 * failure immediately. The coroutines start a call to the service, wait for its answer and pass
 * the outcome to the caller's callback. They share the list of achievements, which must be filled
 * with descriptions before progress can be matched to it by ID.
 */
using System.Collections;

namespace Social;

// The achievements of the platform's game service. The game's own achievements are separate.
public abstract partial class PlatformGamesAPI
{
    public void GetAchievements(Action<ResultState, Achievement[]?>? callback)
    {
        OnBeforeRequest();
        if (IsReady("try to get achievements"))
            ExecuteOperation(operation => TryGetAchievements(operation, callback), TimeOutType.NormalTimeOut);
        else
            callback.Alive?.Invoke(ResultState.Failed, null);
    }

    /// <summary>Reveals an achievement by reporting a progress of 0.</summary>
    public void RevealAchievement(Achievement achievement, Action<ResultState, Achievement?>? callback)
    {
        OnBeforeRequest();
        Report("reveal achievement", achievement, 0.0, callback);
    }

    /// <summary>
    /// The progress is a percentage, where 100 means completed.
    /// </summary>
    public void ReportAchievementProgress(Achievement achievement, double progress, Action<ResultState, Achievement?>? callback)
    {
        OnBeforeRequest();
        Report("report achievement progress", achievement, progress, callback);
    }

    public void ResetAllAchievements(Action<ResultState>? callback)
    {
        OnBeforeRequest();
        if (IsReady("reset achievements"))
            ExecuteOperation(Reset, TimeOutType.NormalTimeOut);
        else
            callback.Alive?.Invoke(ResultState.Failed);

        IEnumerator Reset(WaitingOperation operation)
        {
            DebugLog(" Try to reset all achievements.");
            ResetAllAchievementsProgress();
            // Reported as soon as the reset method returns. GooglePlayAPI sends its reports
            // without callbacks, so this doesn't wait for the service's answers.
            callback.Alive?.Invoke(ResultState.Success);
            yield break;
        }
    }

    public void ShowAchievementUI()
    {
        OnBeforeRequest();
        // There is no callback here: if the service isn't ready or doesn't exist, nothing is
        // shown.
        if (!IsReady("try to show achievements UI") || Games is not { } games)
            return;
        DebugLog(" Try to show Achievements.");
        games.ShowAchievements();
    }

    /// <summary>
    /// Does nothing by default. GooglePlayAPI overrides it to report 0 for each loaded achievement.
    /// </summary>
    private protected virtual void ResetAllAchievementsProgress() { }

    private void Report(string wish, Achievement achievement, double progress, Action<ResultState, Achievement?>? callback)
    {
        if (IsReady(wish))
            ExecuteOperation(operation => TryReport(operation, achievement, progress, callback), TimeOutType.NormalTimeOut);
        else
            callback.Alive?.Invoke(ResultState.Failed, null);
    }

    private IEnumerator TryGetAchievements(WaitingOperation operation, Action<ResultState, Achievement[]?>? callback)
    {
        DebugLog(" Try to get achievements.");
        if (Games is not { } games)
        {
            // A platform without a game service isn't an error: the caller gets a success with an
            // empty list.
            callback.Alive?.Invoke(ResultState.Success, []);
            yield break;
        }
        // The boolean given to done tells the operation whether the answer was usable, and the
        // state is checked after the wait.
        yield return Wait(operation, done => games.LoadAchievements(achievements => done(OnAchievementDescriptionReceived(achievements))));
        DebugLog($" Receive achievement description : {operation.State}");
        if (operation.State != OperationState.Success)
        {
            callback.Alive?.Invoke(ResultState.Failed, null);
            yield break;
        }
        yield return TryGetAchievementsProgress(operation, games);
        DebugLog($" Achievements progress received : {operation.State}");
        // The list is passed on even if loading the progress failed. The result tells the caller
        // whether the percentages can be relied on.
        callback.Alive?.Invoke(operation.Result, Achievements);
    }

    private bool OnAchievementDescriptionReceived(Achievement[] achievements)
    {
        // An empty answer counts as a failure and keeps the achievements that were loaded before,
        // so the list is cleared only when there is something to replace it.
        if (achievements.Length > 0)
        {
            _achievements.Clear();
            _achievements.AddRange(achievements);
        }
        else
            OnFailed(" Failed to load achievement descriptions.");
        return achievements.Length > 0;
    }

    private IEnumerator TryGetAchievementsProgress(WaitingOperation operation, IPlatformGames games)
    {
        DebugLog(" Try to get achievements progress.");
        // Returns the enumerator of Wait directly, so this method's log entry is written at the
        // call and not at the first step.
        return Wait(operation, LoadProgress);

        void LoadProgress(Action<bool> done) =>
            games.LoadProgress(entries =>
            {
                foreach (PlatformProgress progress in entries)
                    ParseAchievementProgress(progress);
                // Called after the loop, so that the waiting coroutine sees updated achievements.
                // An empty answer is a success too, since a player may have no progress yet.
                done(true);
            });
    }

    private void ParseAchievementProgress(PlatformProgress progress)
    {
        // Progress for an achievement that isn't in the loaded list is skipped.
        if (GetAchievement(progress.Id) is not { } achievement)
            return;
        achievement.Hidden = progress.Hidden;
        achievement.Completed = progress.Completed;
        achievement.LastReportedDate = progress.LastReportedDate;
        // Set last, because it decides whether the achievement is completed.
        achievement.PercentCompleted = progress.Percent;
    }

    private IEnumerator TryReport(
        WaitingOperation operation,
        Achievement achievement,
        double progress,
        Action<ResultState, Achievement?>? callback
    )
    {
        DebugLog($" Try to report Achievements progress : [{achievement.Id}] = {progress}");
        if (Games is not { } games)
        {
            // Without a service, the achievement is returned unchanged and the report counts as a
            // success.
            callback.Alive?.Invoke(ResultState.Success, achievement);
            yield break;
        }
        // Holds the value while the report is under way. Negative progress is raised to 0, so -5
        // is sent as 0 and 40 stays 40.
        achievement._PercentCompletedSubmitted = MathF.Max(0f, (float)progress);
        yield return Wait(operation, done => games.Report(achievement.Id, achievement._PercentCompletedSubmitted, done));
        DebugLog($" Achievements progress reported : {operation.State}");
        // The visible percentage changes only once the service has accepted the report. After a
        // failure, PercentCompleted keeps its old value.
        if (operation.State == OperationState.Success)
        {
            achievement.PercentCompleted = achievement._PercentCompletedSubmitted;
            achievement._PercentCompletedSubmitted = 0.0;
        }
        callback.Alive?.Invoke(operation.Result, achievement);
    }
}
