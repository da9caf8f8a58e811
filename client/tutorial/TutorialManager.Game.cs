using Zorvik.GameManagement;
using Zorvik.Kivo.Race;
using Zorvik.Kivo.Race.UI;
using Zorvik.Network;
using Zorvik.Race;
using Zorvik.Vehicle;
using static Sequencer;
using static Zorvik.Network.NetworkError;

namespace Zorvik.Kivo.Tutorial;

// Events of the running game that tutorials use.
public sealed partial class TutorialManager
{
    private IRaceMode? _raceMode;
    private Sequencer? _sequencer;
    private DuelEndRacePanel? _endRacePanel;

    /// <summary>Sequencer of the current race.</summary>
    public Sequencer? Sequencer => _sequencer.Alive;

    /// <summary>The player's car during a race.</summary>
    internal Dynamics? DrivenCar => _raceMode != null && _raceMode.MainRacer?.Actor is { HasDynamics: true } car ? car.Dynamics : null;

    /// <summary>
    /// Whether the server has sent a result that <see cref="DuelRewardsHolder.CompletesLesson"/>. From then on, the player's car drives by itself.
    /// </summary>
    public bool IsRaceDecided { get; private set; }

    private void OnGameRestarted() => _needsReset = true;

    private void OnGameModeStarted(IGameMode mode)
    {
        Utils.InvokeEach(_gameModeStartedEvent.Alive, handler => handler(mode));
        if (mode is IRaceMode race)
        {
            FollowRace(race);
            TrackRaceStart();
        }
        else if (mode is Common.MainMenu.MainMenu)
            EnterMenu();
    }

    private void OnGameModeStopped(IGameMode mode)
    {
        if (mode is not IRaceMode)
            return;
        bool isBrokenOff = _inOnBoardingRaceMode && !IsRaceDecided;
        UnsubscribeFromRace();
        if (isBrokenOff)
            ResetTutorials();
    }

    private void FollowRace(IRaceMode race)
    {
        UnsubscribeFromRace();
        _raceMode = race;
        _sequencer = race.Sequencer;
        if (_sequencer != null)
            _sequencer.SequenceChanged += OnSequenceChanged;
        if (race is not DuelRaceMode duel)
            return;
        duel.DuelResultsUpdated += OnDuelResultsUpdated;
        if ((race.RaceModeUI as KivoRaceModeUI)?.EndRacePanel is DuelEndRacePanel end)
        {
            _endRacePanel = end;
            end.RewardPanel.WinSeriesDisplayedEvent += FireWinSeriesDisplayedEvent;
        }
        else
            Logger.LogWarning(LogTag, "Unable to register End Race Panel events");
    }

    private void UnsubscribeFromRace()
    {
        if (_sequencer != null)
            _sequencer.SequenceChanged -= OnSequenceChanged;
        if (_endRacePanel != null)
            _endRacePanel.RewardPanel.WinSeriesDisplayedEvent -= FireWinSeriesDisplayedEvent;
        if (_raceMode is DuelRaceMode duel)
            duel.DuelResultsUpdated -= OnDuelResultsUpdated;
        _raceMode = null;
        _sequencer = null;
        _endRacePanel = null;
        IsRaceDecided = false;
    }

    private void OnSequenceChanged(ISequence sequence, SequenceEventType eventType) => _sequenceChanged.Alive?.Invoke(sequence, eventType);

    private void OnDuelResultsUpdated() => IsRaceDecided |= (_raceMode as DuelRaceMode)?.DuelRewards is { CompletesLesson: true };

    /// <summary>Raises the event once per race.</summary>
    private void FireWinSeriesDisplayedEvent()
    {
        if (_endRacePanel != null)
            _endRacePanel.RewardPanel.WinSeriesDisplayedEvent -= FireWinSeriesDisplayedEvent;
        _duelWinSeriesDisplayedEvent.Alive?.Invoke();
    }

    private void HandleHeavyError(NetworkErrorWeight weight, NetworkErrorType type)
    {
        if (weight == NetworkErrorWeight.Heavy)
        {
            ResetTutorials();
            if (Initializer is { } initializer)
                initializer.ConnectionHandler += StartTutorialManager;
        }
        else if (weight == NetworkErrorWeight.Light && GSManager.TryGetInstance is { } backend)
        {
            EnableLocker();
            backend.ConnectionEndedHandler += OnConnectionEnded;
        }
    }

    /// <summary>Uncovers the screen after the game has tried to reconnect. If this failed, an error dialog guides the player.</summary>
    private void OnConnectionEnded(bool isConnected)
    {
        StopWaitingForConnection();
        DisableLocker();
    }

    private void StopWaitingForConnection()
    {
        if (GSManager.TryGetInstance is { } backend)
            backend.ConnectionEndedHandler -= OnConnectionEnded;
    }

    /// <summary>Resets the active tutorials, so that they wait for their triggers again.</summary>
    private void ResetTutorials()
    {
        ClearRuntimes();
        foreach (DynamicTutorial tutorial in _dynamicTutorials)
            if (tutorial.State == TutorialState.Active)
                ResetTutorial(tutorial);
    }
}
