/*
 * Runs the life cycle of achievements, from connection to reward. A signed connection loads the
 * achievements and starts the platform synchronisation; each game mode then starts and stops the
 * matching agents. Agents report through OnAgentNotification, which raises the progress and
 * completes the achievement at its total. ConsumeAchievement claims the reward, and the backend's
 * answer in OnAchievementConsumed confirms or reverts it. `_hasNewProgress` collects unsent
 * changes until a game mode stops, and ClearFields resets the player's data on disconnection.
 */
using Analytics;
using Network;
using Zorvik.Common.Player;
using Zorvik.GameManagement;
using Zorvik.Kivo.Achievements;
using Zorvik.Network;

namespace Zorvik.Achievements;

/// <summary>
/// Not stored anywhere: GetAchievementState derives it from the Completed and Unlocked flags of the
/// record.
/// </summary>
public enum AchievementState
{
    OnGoing = 0,

    /// <summary>The reward can be collected.</summary>
    Complete = 1,
    /// <summary>
    /// The reward is claimed. This already applies while the backend's answer is outstanding.
    /// </summary>
    Consumed = 2,
}

/// <summary>Manages the player's achievements: their agents, their completion and the rewards.</summary>
public sealed partial class AchievementManager : Singleton<AchievementManager>
{
    [Authored]
    internal bool _debugMode;

    /// <summary>
    /// Filled by the first access to AchievementAgentTypes, so the reflection search runs once.
    /// </summary>
    private static List<Type>? _achievementAgentTypes;

    /// <summary>
    /// Holds agents for achievements that were unfinished at the last refresh. An agent whose
    /// achievement completes later is stopped but stays here until the next refresh or ClearFields.
    /// </summary>
    private readonly List<AchievementAgent> _currentAgents = [];
    private IAchievementManager _internal = new KivoAchievementManager();
    /// <summary>
    /// Set by a signed connection and null again after ClearFields. Claims and saves require it.
    /// </summary>
    private IPlayerProfile? _playerProfile;

    /// <summary>Whether there is progress that hasn't been sent to the backend.</summary>
    private bool _hasNewProgress;
    private Listeners<Action<Achievement, QuorAchievementProfile>> _achievementProgressEvent;
    private Listeners<Action<Achievement, QuorAchievementProfile>> _achievementCompleteEvent;
    private Listeners<Action<bool, Achievement, QuorAchievementProfile?, RewardList?>> _achievementConsumedEvent;
    private Listeners<Action<Achievement, Achievement>> _achievementChildRevealedEvent;

    /// <summary>Raised before the progress changes.</summary>
    public event Action<Achievement, QuorAchievementProfile> AchievementProgress
    {
        add => _achievementProgressEvent.Add(value);
        remove => _achievementProgressEvent.Remove(value);
    }

    public event Action<Achievement, QuorAchievementProfile> AchievementComplete
    {
        add => _achievementCompleteEvent.Add(value);
        remove => _achievementCompleteEvent.Remove(value);
    }

    /// <summary>Raised when the backend has given the reward. The first argument is always true.</summary>
    public event Action<bool, Achievement, QuorAchievementProfile?, RewardList?> AchievementConsumed
    {
        add => _achievementConsumedEvent.Add(value);
        remove => _achievementConsumedEvent.Remove(value);
    }

    /// <summary>Raised when an achievement replaces its claimed predecessor. The arguments are the new achievement and the predecessor.</summary>
    public event Action<Achievement, Achievement> AchievementChildRevealed
    {
        add => _achievementChildRevealedEvent.Add(value);
        remove => _achievementChildRevealedEvent.Remove(value);
    }

    public bool DebugMode
    {
        get => _debugMode;
        set => _debugMode = value;
    }

    public static IReadOnlyList<Type> AchievementAgentTypes =>
        _achievementAgentTypes ??= ReflectionHelpers.FindChildrenClassesTypes<AchievementAgent>(includeAbstracts: false);

    public static bool IsAgentOperational(AchievementAgent agent, IGameMode gameMode) =>
        TryGetInstance?._internal.IsAgentOperational(agent, gameMode) == true;

    /// <summary>Returns the player's progress in an achievement, or null if the player doesn't have the achievement.</summary>
    public QuorAchievementProfile? GetAchievementProfile(Achievement? achievement) =>
        achievement is null ? null : GetAchievementProfile(achievement.CommonId);

    /// <summary>
    /// Reads the game's current profile, not `_playerProfile`, and returns null if the manager, the
    /// profile or the record is missing.
    /// </summary>
    public QuorAchievementProfile? GetAchievementProfile(string uid) => GameManager.TryGetInstance?.PlayerProfile?.GetAchievement(uid);

    /// <summary>
    /// A missing record counts as ongoing, and so does one that is unlocked but not completed.
    /// </summary>
    public AchievementState GetAchievementState(Achievement? achievement) =>
        GetAchievementProfile(achievement) is not { Completed: true } profile ? AchievementState.OnGoing
        : profile.Unlocked ? AchievementState.Consumed
        : AchievementState.Complete;

    public List<Reward> GetAchievementReward(Achievement achievement) => achievement.Rewards;

    public AchievementAgent? GetAgent(Achievement achievement) =>
        _currentAgents.Find(agent => agent.Achievement?.CommonId == achievement.CommonId);

    /// <summary>
    /// Progress may overshoot, so 12 of 10 steps is also complete.
    /// </summary>
    public static bool IsAchievementComplete(Achievement achievement, QuorAchievementProfile profile) =>
        profile.CurrentProgression >= achievement.TotalSteps;

    /// <summary>Claims the reward of a completed achievement, and shows the next achievement of the chain.</summary>
    public void ConsumeAchievement(Achievement achievement)
    {
        // The state check also blocks a second claim while the first is pending, because Unlocked
        // is set below before the request starts.
        if (_playerProfile is not { } player || GetAchievementState(achievement) != AchievementState.Complete)
            return;
        QuorAchievementProfile record = GetAchievementProfile(achievement)!;
        // Claimed in advance, so the menu can move on without waiting. OnAchievementConsumed takes
        // it back if the backend refuses.
        record.Unlocked = true;
        Achievement? next = RetrieveChildAchievement(achievement);
        // The last achievement of a chain has no successor and therefore stays displayed after its
        // claim.
        if (next is not null && GetAchievementProfile(next) is { } revealed)
        {
            record.ShouldBeDisplayed = false;
            revealed.ShouldBeDisplayed = true;
            Utils.InvokeEach(_achievementChildRevealedEvent.Alive, handler => handler(next, achievement));
        }
        RequestHelper.Instance.PerformUnlockAchievement(achievement, player, OnAchievementConsumed);
    }

    /// <summary>Does nothing, because agents add the progress.</summary>
    public void IncrementAchievementProgression(Achievement achievement) { }

    /// <summary>
    /// Goes through the normal stop path, so unsent progress is also saved now. Outside a game mode
    /// nothing happens.
    /// </summary>
    public void RefreshAgents()
    {
        if (GameManager.TryGetInstance?.CurrentGameMode is not { } mode)
            return;
        StopAchievementAgents(mode);
        StartAchievementAgents(mode);
    }

    protected override void OnFirstFrame()
    {
        if (GameManager.TryGetInstance is not { } game)
            return;
        game.GameModeStarted += StartAchievementAgents;
        game.GameModeStopped += StopAchievementAgents;
        if (game.GetGameContext<IInitializerGameContext>() is not { } initializer)
            return;
        initializer.ConnectionHandler += OnConnectionEstablished;
        initializer.DisconnectionHandler += ClearFields;
    }

    protected override void OnDestroy()
    {
        // Comes first, so a running synchronisation is stopped and its pending progress applied
        // before the handlers are removed.
        ClearFields();
        if (GameManager.TryGetInstance is { } game)
        {
            game.GameModeStarted -= StartAchievementAgents;
            game.GameModeStopped -= StopAchievementAgents;
            if (game.GetGameContext<IInitializerGameContext>() is { } initializer)
            {
                initializer.ConnectionHandler -= OnConnectionEstablished;
                initializer.DisconnectionHandler -= ClearFields;
            }
        }
        base.OnDestroy();
    }

    internal void OnConnectionEstablished(IPlayerProfile? playerProfile, bool isSigned)
    {
        if (!isSigned)
            return;
        // Takes the profile from the GameManager instead of the argument, because
        // StartAchievementAgents later compares references with that same property.
        _playerProfile = GameManager.TryGetInstance?.PlayerProfile;
        // Must precede the fetch, since the synchronisation walks through the list that is built
        // here.
        RefreshAchievements();
        FetchSocialAchievements();
    }

    private void Log(string message)
    {
        if (_debugMode)
            Logger.Log(nameof(AchievementManager), message);
    }

    internal void StartAchievementAgents(IGameMode gameMode)
    {
        // Do nothing while the player isn't connected.
        if (!ReferenceEquals(GameManager.TryGetInstance?.PlayerProfile, _playerProfile))
            return;
        // Works on a copy, because an adjustment can complete an achievement, and a listener may
        // then change the list of agents.
        foreach (AchievementAgent agent in _currentAgents.ToArray())
        {
            if (agent.Achievement is not { } achievement || GetAchievementProfile(achievement) is not { } record)
            {
                Logger.LogError(nameof(AchievementManager), "Cannot find achievement profile.");
                continue;
            }
            if (record.Completed || record.Unlocked)
                continue;
            // Permanent agents run in any game mode; the others need a mode that they allow.
            if (!agent.PermanentAgent && !_internal.IsAgentOperational(agent, gameMode))
                continue;
            // Subscribed before the adjustment below, so progress found by it is already counted.
            agent.ProgressChanged += OnAgentNotification;
            // The data that permanent agents read may have changed in the last race.
            agent.TryToAdjustCurrentProgression(forceCheck: agent.PermanentAgent);
            // The adjustment may have completed the achievement.
            if (!record.Completed)
                agent.StartAgent();
        }
    }

    private void StopAchievementAgents(IGameMode gameMode)
    {
        // Permanent agents keep running between game modes.
        foreach (AchievementAgent agent in _currentAgents)
            if (!agent.PermanentAgent && _internal.IsAgentOperational(agent, gameMode))
                StopAchievementAgent(agent);
        if (!_hasNewProgress || _playerProfile is not { } player)
            return;
        // Reset before the call, because SaveProgress may report failure immediately and a later
        // reset would erase that.
        _hasNewProgress = false;
        // The `|=` keeps the flag if new progress arrived while the request was running. A success
        // therefore doesn't hide that progress, and a failure causes another attempt when the next
        // game mode stops.
        _internal.SaveProgress(player, success => _hasNewProgress |= !success);
    }

    private void StopAchievementAgent(AchievementAgent agent)
    {
        // The handler is removed afterwards, so progress that an agent reports while terminating
        // still counts.
        agent.TerminateAgent();
        agent.ProgressChanged -= OnAgentNotification;
    }

    private void OnAgentNotification(AchievementAgent agent, double progress)
    {
        // The cast drops fractions: 1.9 counts as 1, and 0.5 as 0. An agent without an achievement
        // or a record is ignored outside a synchronisation.
        if (IsSynchronizing)
            _pendingProgress.Add((agent, (int)progress));
        else if (agent is { Achievement: { } achievement, AchievementProfile: { } record })
            IncrementAchievementProgression(achievement, record, (int)progress);
    }

    private void IncrementAchievementProgression(Achievement achievement, QuorAchievementProfile record, int increment)
    {
        _achievementProgressEvent.Alive?.Invoke(achievement, record);
        // The setter stores the value on the device. ReportIncrement below sends the new total, so
        // it must come later.
        record.CurrentProgression += increment;
        _hasNewProgress = true;
        if (increment > 0)
            ReportIncrement(achievement, record);
        // Completion happens once: with 8 of 10 steps, an increment of 3 gives 11 and completes
        // the achievement, while later increments end here.
        if (record.Completed || !IsAchievementComplete(achievement, record))
            return;
        record.Completed = true;
        record.Hidden = false;
        if (GetAgent(achievement) is { } agent)
            StopAchievementAgent(agent);
        // While its predecessor is unclaimed, a completed achievement stays out of view;
        // ConsumeAchievement reveals it later.
        if (GetAchievementParent(achievement) is not { } parent || GetAchievementProfile(parent)?.Unlocked == true)
            record.ShouldBeDisplayed = true;
        Log(
            $"Achievement {achievement.CommonId} has been completed! CurrentProgression: {record.CurrentProgression} | Completed: {record.Completed}"
        );
        // Raised last, so listeners see the final flags and a stopped agent.
        _achievementCompleteEvent.Alive?.Invoke(achievement, record);
    }

    /// <summary>Reverts the claim if the backend has refused it; otherwise adds the rewards.</summary>
    private void OnAchievementConsumed(bool success, Achievement achievement, RewardList? rewards)
    {
        QuorAchievementProfile? record = GetAchievementProfile(achievement);
        if (!success)
        {
            // Returns the achievement to the Complete state, so the player can claim it again. The
            // visibility is computed afterwards to undo the swap with the successor.
            if (record is not null)
                record.Unlocked = false;
            ComputeAchievementsVisibility();
            GameManager
                .TryGetInstance?.GetGameContext<IErrorGameContext>()
                ?.RaiseError(NetworkError.NetworkErrorType.LightServerError, replaceIfAny: false);
            return;
        }
        // Add the rewards here, because the achievements menu may be closed.
        if (_playerProfile is { } player)
            rewards?.ApplyRewardsToProfile(player, silent: false);
        Log($"Achievement consumed: {achievement.Name}. Rewards obtained: {rewards}");
        if (AnalyticsManager.TryGetInstance?.GetService<UserService>() is { } service)
        {
            service.Achievement(
                IPlayerProfileGameContext.GetAnalyticsPlayerData(),
                new AnalyticsAchievementParameters
                {
                    Achievement = achievement.CommonId,
                    DollarsReceived = Sum(Consumable.ResourcePoint),
                    GoldsReceived = Sum(Consumable.KivoTicket),
                }
            );
        }
        // Raised after the rewards are added, so listeners can read the updated profile. The
        // record and the rewards may be null.
        _achievementConsumedEvent.Alive?.Invoke(true, achievement, record, rewards);

        // Adds up one currency: rewards of 100 and 50 give 150. Without rewards the result is 0.
        int Sum(Consumable currency) => rewards?.Rewards.Where(reward => reward.Type == currency).Sum(static reward => reward.Value) ?? 0;
    }

    /// <summary>
    /// The order matters: pending progress needs the agents and achievements, and the agents must
    /// be stopped before their list is emptied.
    /// </summary>
    private void ClearFields()
    {
        StopSynchronization();
        foreach (AchievementAgent agent in _currentAgents)
            StopAchievementAgent(agent);
        _currentAgents.Clear();
        _achievements.Clear();
        _playerProfile = null;
    }
}
