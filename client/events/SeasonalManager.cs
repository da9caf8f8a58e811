/*
 * Compares the catalog's seasonal contents with the current time, starts the agents whose phase is
 * open and ends the others. Nothing happens until the game start was asked for and the clock is
 * valid; RefreshSeasonalContents checks this and then calls Evaluate. Evaluate ends by starting a
 * routine that sleeps until the next opening and then refreshes again. While that routine is
 * pending, a refresh does nothing unless it is told to stop the sleep. A new catalog, a return to
 * PreStart and destruction all stop the routine first and then end the running agents.
 */
using System.Collections;
using Database;
using static GameManager;

namespace SeasonalContent;

/// <summary>Opens and closes contents that are available for a limited time. Each phase of such a content has its own agent.</summary>
public sealed class SeasonalManager : Singleton<SeasonalManager>
{
    private const string SEASONAL_CONTENT_OFFSET_TIME_KEY = "SEASONAL_CONTENT_OFFSET_TIME";
    private const float MaxSleepSeconds = 86400f;

    /// <summary>
    /// Contains the agents that this manager started and hasn't removed yet. Evaluate compares them
    /// by reference, so an agent keeps running only while the catalog returns the same object.
    /// </summary>
    private readonly List<SeasonalContentAgent> _ongoingSeasonalContents = [];
    private bool _gameManagerStartAsked;
    /// <summary>
    /// True from the start of an evaluation until EndAllSeasonalContents has emptied the list. It
    /// tells queries that the list can be used as it is.
    /// </summary>
    private bool _isEvaluated;
    /// <summary>
    /// Not null while the manager sleeps until the next opening, which is what blocks ordinary
    /// refreshes.
    /// </summary>
    private RoutineEx? _updateToNextAgentRoutine;
    private TimeSpan _timeOffset;
    private Listeners<Action<SeasonalContentAgent>> _agentStartedEvent;
    private Listeners<Action<SeasonalContentAgent>> _agentEndedEvent;
    private Listeners<Action> _agentRemovedEvent;

    public event Action<SeasonalContentAgent> AgentStarted
    {
        add => _agentStartedEvent.Add(value);
        remove => _agentStartedEvent.Remove(value);
    }

    /// <summary>Raised when a phase of a seasonal content has ended. Listeners can still read the agent's content description.</summary>
    public event Action<SeasonalContentAgent> AgentEnded
    {
        add => _agentEndedEvent.Add(value);
        remove => _agentEndedEvent.Remove(value);
    }

    public event Action AgentRemoved
    {
        add => _agentRemovedEvent.Add(value);
        remove => _agentRemovedEvent.Remove(value);
    }

    /// <summary>Offset from the real time, with which developers can test other dates.</summary>
    public TimeSpan TimeOffset
    {
        get => _timeOffset;
        set
        {
            if (_timeOffset == value)
                return;
            // Must be stored before the refresh, because GetSeasonalUTCNow reads it there. The
            // sleep is stopped because its length was computed with the former offset.
            _timeOffset = value;
            Preferences.SetText(SEASONAL_CONTENT_OFFSET_TIME_KEY, value.ToString());
            RefreshSeasonalContents(stopsSleep: true);
        }
    }

    /// <summary>
    /// Without a database or catalog the list is empty, so an evaluation would end all running
    /// agents.
    /// </summary>
    private static List<ISeasonalContentDescription> Contents =>
        DatabaseManager.TryGetInstance?.GetCatalog<SeasonalContentCatalog>()?.ContentsDescriptions ?? [];

    public static DateTime GetSeasonalUTCNow() => ZorvikTime.UtcNow + (TryGetInstance is { } manager ? manager.TimeOffset : TimeSpan.Zero);

    /// <param name="stopsSleep">Whether to update immediately, and not only when the next content opens.</param>
    public void RefreshSeasonalContents(bool stopsSleep)
    {
        // Returns before the sleep is touched, so a refused refresh leaves a pending routine
        // running.
        if (!_gameManagerStartAsked || ZorvikTime.TryGetInstance is not { IsTimeValid: true } || GameManager.TryGetInstance is null)
            return;
        if (stopsSleep)
            StopUpdateToNextAgentRoutine();
        if (_updateToNextAgentRoutine is null)
            Evaluate(GetSeasonalUTCNow());
    }

    /// <summary>Finds the active agents of one type. Returns whether there are any.</summary>
    public bool RetrieveOngoingSeasonalAgents<T>(List<T> agents)
        where T : SeasonalContentAgent
    {
        agents.Clear();
        // Lets a query that comes before the first evaluation trigger it. If the refresh is
        // refused, the result is simply empty.
        if (!_isEvaluated)
            RefreshSeasonalContents(stopsSleep: false);
        agents.AddRange(_ongoingSeasonalContents.OfType<T>());
        return agents.Count > 0;
    }

    /// <inheritdoc cref="RetrieveOngoingSeasonalAgents"/>
    public bool RetrieveOngoingMidSeasonAgents<T>(List<T> agents)
        where T : SeasonalContentAgent
    {
        return RetrieveOngoingSeasonalAgents(agents);
    }

    protected override void OnWake()
    {
        ReportIfDisabled();
        base.OnWake();
    }

    protected override void OnFirstFrame()
    {
        if (DatabaseManager.TryGetInstance is { } database)
            database.LoadedEvent += OnDatabaseLoaded;
        if (ZorvikTime.TryGetInstance is { } clock)
        {
            clock.TimeRefreshedEvent += OnTimeRefreshed;
            clock.TimeJumpedEvent += OnTimeJumped;
        }
        if (GameManager.TryGetInstance is not { } game)
            return;
        game.LoopStateChangedEvent += OnLoopStateChanged;
        // If the game has already left PreStart, the start event may have passed, so its handler
        // is called directly.
        if (game.CurrentGameLoopState == GameLoopState.PreStart)
            game.GameStartAsked += OnGameManagerStartAsked;
        else
            OnGameManagerStartAsked();
    }

    protected override void OnDestroy()
    {
        StopUpdateToNextAgentRoutine();
        // Prevents a listener that queries the open contents from opening them again.
        _gameManagerStartAsked = false;
        EndAllSeasonalContents();
        if (DatabaseManager.TryGetInstance is { } database)
            database.LoadedEvent -= OnDatabaseLoaded;
        if (ZorvikTime.TryGetInstance is { } clock)
        {
            clock.TimeRefreshedEvent -= OnTimeRefreshed;
            clock.TimeJumpedEvent -= OnTimeJumped;
        }
        if (GameManager.TryGetInstance is { } game)
        {
            game.LoopStateChangedEvent -= OnLoopStateChanged;
            game.GameStartAsked -= OnGameManagerStartAsked;
        }
        _agentStartedEvent = default;
        _agentEndedEvent = default;
        base.OnDestroy();
    }

    private void OnGameManagerStartAsked()
    {
        _gameManagerStartAsked = true;
        RefreshSeasonalContents(stopsSleep: false);
    }

    /// <summary>
    /// Mostly matters when the clock becomes valid after the game start: the earlier refresh was
    /// refused, so no routine is pending and this one evaluates.
    /// </summary>
    private void OnTimeRefreshed() => RefreshSeasonalContents(stopsSleep: false);

    /// <summary>Updates all contents immediately, because the next opening may already have passed.</summary>
    private void OnTimeJumped() => RefreshSeasonalContents(stopsSleep: true);

    /// <summary>Searches for seasonal contents again, because a new catalog may contain other descriptions.</summary>
    private void OnDatabaseLoaded()
    {
        // Before the game start no agent is running, and OnGameManagerStartAsked will evaluate the
        // new catalog anyway.
        if (!_gameManagerStartAsked)
            return;
        StopUpdateToNextAgentRoutine();
        EndAllSeasonalContents();
        RefreshSeasonalContents(stopsSleep: false);
    }

    private void OnLoopStateChanged(GameLoopState former, GameLoopState state)
    {
        if (state != GameLoopState.PreStart)
            return;
        StopUpdateToNextAgentRoutine();
        EndAllSeasonalContents();
        _gameManagerStartAsked = false;
        if (GameManager.TryGetInstance is { } game)
            game.GameStartAsked += OnGameManagerStartAsked;
    }

    /// <summary>Ends all expired contents before opening new ones.</summary>
    private void Evaluate(DateTime now)
    {
        // Listeners of the events below may query the agents. Without this flag, each query would start another evaluation.
        _isEvaluated = true;
        DateTime next = DateTime.MaxValue;
        var open = new List<(SeasonalContentAgent Agent, ISeasonalContentDescription Description)>();
        foreach (ISeasonalContentDescription description in Contents)
        {
            foreach (SeasonalContentAgent agent in description._RetrieveMatchingAgents(now, ref next))
                open.Add((agent, description));
        }
        // Agents that are still open are struck from the new list, so that they aren't started
        // twice. The index stays put after an ending because the next agent moves into the gap.
        // With A, B and C running and A, C and D open, A stays, B ends, C is checked at index 1
        // and stays, and only D remains to be started.
        int i = 0;
        while (i < _ongoingSeasonalContents.Count)
        {
            if (open.RemoveAll(entry => ReferenceEquals(entry.Agent, _ongoingSeasonalContents[i])) > 0)
                i++;
            else
                EndOngoingSeasonalAgent(i);
        }
        foreach ((SeasonalContentAgent agent, ISeasonalContentDescription description) in open)
            StartOngoingSeasonalAgent(agent, description);
        // If no opening lies ahead, next is still DateTime.MaxValue, and the routine sleeps for
        // the maximum time before it looks again.
        _updateToNextAgentRoutine = RoutineManager.Start(WaitForNextAgentStart(next - now));
    }

    private void StartOngoingSeasonalAgent(SeasonalContentAgent agent, ISeasonalContentDescription description)
    {
        if (GameManager.Instance.PlayerProfile is not { } player)
        {
            Logger.LogError(nameof(SeasonalManager), "Player profile cast failed");
            return;
        }
        // An agent that is already active refuses to start; it is then neither listed nor
        // announced.
        if (!agent.Start(description, player))
            return;
        _ongoingSeasonalContents.Add(agent);
        _agentStartedEvent.Alive?.Invoke(agent);
    }

    private void EndOngoingSeasonalAgent(int index)
    {
        SeasonalContentAgent agent = _ongoingSeasonalContents[index];
        if (agent.End())
        {
            // The order matters: End runs first, then the listeners, and Delete last, because it
            // clears the content description that listeners may read. AgentRemoved follows once
            // the agent has left the list.
            Utils.InvokeEach(_agentEndedEvent.Alive, handler => handler(agent));
            agent.Delete();
        }
        _ongoingSeasonalContents.RemoveAt(index);
        _agentRemovedEvent.Alive?.Invoke();
    }

    private void EndAllSeasonalContents()
    {
        if (!_isEvaluated)
            return;
        // The flag stays true during this loop, so a listener that queries the agents can't start
        // an evaluation halfway through.
        while (_ongoingSeasonalContents.Count > 0)
            EndOngoingSeasonalAgent(0);
        _isEvaluated = false;
        // Raised in addition to the event for each agent, so two running agents give three calls,
        // and an empty list gives one.
        _agentRemovedEvent.Alive?.Invoke();
    }

    /// <summary>Waits until one second after the next opening, but at most a day.</summary>
    private IEnumerator WaitForNextAgentStart(TimeSpan remaining)
    {
        // An opening in 90 seconds gives a wait of 91. One in 30 hours is 1.25 days, so the
        // routine wakes after 86400 seconds, evaluates again and computes the rest anew.
        yield return remaining.TotalDays > 1 ? MaxSleepSeconds : (float)remaining.TotalSeconds + 1f;
        // Must be cleared before the refresh, which would otherwise take this routine for a
        // pending sleep and skip the evaluation.
        _updateToNextAgentRoutine = null;
        RefreshSeasonalContents(stopsSleep: false);
    }

    private void StopUpdateToNextAgentRoutine()
    {
        RoutineManager.Stop(_updateToNextAgentRoutine);
        _updateToNextAgentRoutine = null;
    }
}
