namespace Zorvik.Race.Sandbox;

// The interfaces for the rules of a session. A step is one race of the session, counted from 0.

/// <summary>Called before and after the set-up of each race.</summary>
public interface ISandboxModePreStartListener
{
    void OnGameModePreStartPreBase(SandboxRaceMode raceMode, QueuedAsyncOperations gameModeRequiredOperations);
    void OnGameModePreStartPostBase(SandboxRaceMode raceMode, QueuedAsyncOperations gameModeRequiredOperations);
}

public interface ISandboxModeSequenceChangedListener
{
    void OnSequenceChanged(SandboxRaceMode raceMode, ISequence sequence, Sequencer.SequenceEventType eventType);
}

/// <summary>Called to restart the race.</summary>
public interface ISandboxModeRetryListener
{
    void OnRetry(SandboxRaceMode raceMode);
}

/// <summary>Called to leave the race and return to the menu.</summary>
public interface ISandboxModeQuitListener
{
    void OnQuit(SandboxRaceMode raceMode);
}

public interface ISandboxOpponentsCountComputer
{
    int GetOpponentsCount(SandboxRaceMode raceMode, int sessionStep);
}

public interface ISandboxVehiclesPlacer
{
    void PlaceVehiclesOnGrid(SandboxRaceMode raceMode, int seed);
}

public interface ISandboxMainRacerSelectedListener
{
    Racer? OnMainRacerSelected(SandboxRaceMode raceMode, Racer? mainRacer);
}

public interface ISandboxAiManagerCreator
{
    void CreateAiManager(SandboxRaceMode raceMode);
}

/// <summary>Sets up the AI drivers and their cars when a race starts.</summary>
public interface ISandboxAiSetupComputer
{
    void SetupAiRacers(SandboxRaceMode raceMode, int sessionStep);
}

/// <summary>A condition for the end of a race, checked in each frame. The race is over when all its conditions are met.</summary>
public interface ISandboxRaceFinishCondition
{
    bool IsRaceFinished(SandboxRaceMode raceMode);
}

public interface ISandboxRaceEndListener
{
    void OnRaceEnded(SandboxRaceMode raceMode, int sessionStep);
}

/// <summary>A condition for the end of a session, checked after each race. The session is over when all its conditions are met.</summary>
public interface ISandboxSessionEndCondition
{
    bool CanEndSession(SandboxRaceMode raceMode, SandboxSession session, int sessionStep);
}

public interface ISandboxSessionStartListener
{
    void OnSessionStarted(SandboxRaceMode raceMode);
}

/// <summary>Called before each further race of a session.</summary>
public interface ISandboxNewSessionStepListener
{
    void OnNewSessionStepRequested(int sessionStep);
}

public interface ISandboxSessionEndListener
{
    void OnSessionEnded(SandboxRaceMode raceMode);
}
