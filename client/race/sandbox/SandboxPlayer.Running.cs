/*
 * Drives the automatic run from the first race to the last. A start selects the first enabled
 * session and launches its race; each finished race then either repeats the session with a higher
 * step or selects the next enabled session. Both ways first leave the race and wait for the main
 * menu. The current place, the step and the change flags carry the state between races, so they
 * must be updated before the race data is built.
 */
using System.Collections;
using RaceData;
using Zorvik.Catalogs;
using Zorvik.DownloadableData;
using Zorvik.Kivo.Catalogs;
using Zorvik.Network;

namespace Zorvik.Race.Sandbox;

// Runs one race after another, returning to the main menu between them.
public sealed partial class SandboxPlayer
{
    private const string StartLevelWarning = "You should launch the Sandbox Race Mode form the StartLevel";

    public void StartSandboxRaceMode()
    {
        _current = default;
        // No real place equals None, so StartSession finds all three indices changed for the first
        // race, even when the asset has been run before.
        _previous = Place.None;
        HasChangedSequence = true;
        HasChangedSessionContainer = true;
        HasChangedSession = true;
        IsRunning = TrySelect(_startSequenceIndex, _startSessionContainerIndex, _startSessionIndex);
        if (IsRunning)
            StartSession();
    }

    /// <summary>Starts the next race of the current session.</summary>
    public void ContinueSession()
    {
        if (!TryGetCurrent(out SandboxSequence? sequence, out ISandboxSessionsContainer? container, out SandboxSession? session))
            return;
        HasChangedSequence = false;
        HasChangedSessionContainer = false;
        HasChangedSession = false;
        // The step is raised first, so listeners and race data get the number of the race about to
        // start. Step 0 comes from StartSession, which does not call these listeners.
        _currentSessionStep++;
        foreach (ISandboxNewSessionStepListener listener in container!.NewStepSessionsListeners)
            listener.OnNewSessionStepRequested(_currentSessionStep);
        StartRace(sequence!, container, session!);
    }

    /// <summary>Called once for each finished race of the session.</summary>
    public void OnRaceFinished(SandboxRaceMode raceMode)
    {
        // Races that were not started with sandbox data are ignored.
        if (raceMode.Data is not SandboxRaceData { SessionContainer: var container, Session: var session, SessionStep: var step })
            return;
        // Listeners run before the end conditions because one asset can be both:
        // IBenchmarkRaceModeAi counts the race here and compares its count just below.
        foreach (ISandboxRaceEndListener listener in container.RaceEndListeners)
            listener.OnRaceEnded(raceMode, step);
        // All stops at the first condition that refuses, so a condition must not count on being
        // asked after each race.
        if (!container.SessionEndConditions.All(condition => condition.CanEndSession(raceMode, session, step)))
        {
            RoutineManager.Start(QuitThenRun(raceMode, ContinueSession));
            return;
        }
        foreach (ISandboxSessionEndListener listener in container.SessionEndListeners)
            listener.OnSessionEnded(raceMode);
        // The next index may lie past the container's last session; the search then moves on to
        // the next container or sequence. In single-session mode nothing is selected and the
        // current place stays.
        IsRunning = !_playSingleSession && TrySelect(_current.Sequence, _current.Container, _current.Session + 1);
        // Running out of sessions quits the game, whereas single-session mode only clears
        // IsRunning and leaves the race open.
        if (IsRunning)
            RoutineManager.Start(QuitThenRun(raceMode, StartSession));
        else if (!_playSingleSession)
            StopRaceMode();
    }

    public void OnSandboxRaceModeStopped() => IsRunning = false;

    public void StopRaceMode() => NetworkErrorHelper.QuitGame();

    /// <summary>
    /// Changes the current place only on success, so after a failed search it still names the last
    /// session played.
    /// </summary>
    private bool TrySelect(int sequence, int container, int session)
    {
        if (!TryGetNextEnabledSessionData(sequence, container, session, out sequence, out container, out session))
            return false;
        _current = new Place(sequence, container, session);
        return true;
    }

    private bool TryGetCurrent(out SandboxSequence? sequence, out ISandboxSessionsContainer? container, out SandboxSession? session) =>
        TryGetSessionData(_current.Sequence, _current.Container, _current.Session, out sequence, out container, out session);

    private void StartSession()
    {
        if (GameManager.TryGetInstance is null || DatabaseManager.TryGetInstance is null)
        {
            string missing = GameManager.TryGetInstance is null ? nameof(GameManager) : nameof(DatabaseManager);
            Logger.LogError(nameof(SandboxPlayer), $"No {missing} found. {StartLevelWarning}");
            IsRunning = false;
            return;
        }
        if (!TryGetCurrent(out SandboxSequence? sequence, out ISandboxSessionsContainer? container, out SandboxSession? session))
            return;
        _currentSessionStep = 0;
        // Compared before the previous place is overwritten. Going from (0, 0, 0) to (0, 1, 0)
        // marks only the container as changed, because the session index is equal; BeginsSession
        // is still true, as it combines the three flags.
        HasChangedSequence = _current.Sequence != _previous.Sequence;
        HasChangedSessionContainer = _current.Container != _previous.Container;
        HasChangedSession = _current.Session != _previous.Session;
        _previous = _current;
        StartRace(sequence!, container!, session!);
    }

    private void StartRace(SandboxSequence sequence, ISandboxSessionsContainer container, SandboxSession session)
    {
        IRacesCatalog races = DatabaseManager.Instance.GetCatalog<KivoRacesCatalog>()
            ?? throw new InvalidOperationException("Races Catalog was not found.");
        if (!races.ContainsRace(session.RaceId))
        {
            Logger.LogError(nameof(SandboxPlayer), $"There is no race {session.RaceId}");
            IsRunning = false;
            return;
        }
        // The check above is what allows the null-forgiving operator here.
        IRace race = races.FindRace(session.RaceId)!;
        // The race keeps its own parameters except NoRewind, whose bit is masked out. The player's
        // car comes from the debug settings' default profile, or from a newly created one if none
        // is set.
        SandboxRaceData data = session.BuildRaceModeData(
            races.FindEventFromRace(session.RaceId),
            race,
            RaceModeModifier.None,
            this,
            sequence,
            container,
            session,
            _currentSessionStep,
            race.CurrentRaceModeParameters & ~RaceModeDataParameters.NoRewind,
            new PlayerVehicleData(
                DunvikDebugManager.Instance.DebugSettings.DefaultVehicleProfile?.GenerateProfile()
                    ?? DunvikDebugManager.Instance.CreateDefaultRaceProfile()
            )
        );
        // The race is not started here but in Launch, which is passed as the callback and pushes
        // the game mode unless the download was cancelled.
        DownloadableDataProgressionManager.DownloadDataTagsFromIRaceHelper(race, TestDriveHelper.GetSceneName(race), data, Launch);
    }

    private static void Launch(bool cancelDownload, IRace race, string levelName, IGameModeData data)
    {
        if (!cancelDownload)
            GameManager.Instance.PushGameMode(levelName, GameManager.DunvikGameModes.Sandbox, data);
    }

    /// <summary>
    /// Leaves the race, then continues in the main menu. Must not run on an object of the race, because leaving destroys that object.
    /// </summary>
    private static IEnumerator QuitThenRun(SandboxRaceMode raceMode, Action next)
    {
        raceMode.OnQuit();
        GameManager game = GameManager.Instance;
        // The mode is checked before the loop state, so that a Running state counts only once the
        // main menu is the current mode.
        while (game.CurrentGameModeType != GameManager.DunvikGameModes.MainMenu)
            yield return null;
        while (game.CurrentGameLoopState != GameManager.GameLoopState.Running)
            yield return null;
        // The place to play was already chosen before leaving the race, so the continuation only
        // has to read it.
        next();
    }
}
