using System.Collections;
using System.Globalization;
using Vehicle;
using Zorvik.Kivo.Race.UI;
using Zorvik.Kivo.Tools;
using Zorvik.Network;
using Zorvik.Vehicle;
using static RacerProgression;

namespace Zorvik.Kivo.Race;

// Communication with the rival's game and the duel server.
public sealed partial class DuelRaceMode
{
    /// <summary>Converts to ticks of 100 ns, the unit of all times in messages.</summary>
    private static long ToTicks(float seconds) => (long)MathF.Round(seconds * TimeSpan.TicksPerSecond);

    /// <summary>Reports to the duel server that the cars are on the grid.</summary>
    internal void SendReady()
    {
        if (_kivoSyncMultiplayerWrapper is { } session)
            session.SendReadyToStartRace();
        else
            Logger.LogWarning(nameof(DuelRaceMode), "Something went wrong, no _kivoSyncMultiplayerWrapper to SendReady, Aborted!");
    }

    private void JoinSession(int opponentCount)
    {
        _kivoSyncMultiplayerWrapper = new KivoSyncMultiplayerWrapper(opponentCount);
        _kivoSyncMultiplayerWrapper.StartRaceSynchronized += StartRace;
        _kivoSyncMultiplayerWrapper.DisconnectPlayer += DisconnectPlayer;
        _kivoSyncMultiplayerWrapper.ChangePlayerId += ReplaceRival;
        _kivoSyncMultiplayerWrapper.DuelResultsUpdated += ResultsUpdated;
        SyncMultiplayerManager.Instance.Wrapper = _kivoSyncMultiplayerWrapper;
    }

    private void ClearSyncMultiplayerWrapper()
    {
        if (_kivoSyncMultiplayerWrapper is not { } session)
            return;
        _kivoSyncMultiplayerWrapper = null;
        session.StartRaceSynchronized -= StartRace;
        session.DisconnectPlayer -= DisconnectPlayer;
        session.ChangePlayerId -= ReplaceRival;
        session.DuelResultsUpdated -= ResultsUpdated;
        session.Disconnect();
        SyncMultiplayerManager.Instance.Wrapper = null;
        session.Delete();
    }

    private IEnumerator SendReadyRoutine()
    {
        for (float time = 0f; time < TIME_TO_WAIT_BEFORE_RACE_START; time += Clock.FrameTime)
            yield return null;
        SendReady();
    }

    /// <summary>Stores the start time that the server has set, and skips the rest of the intro.</summary>
    private void StartRace(DateTime startTime)
    {
        _startRaceTime = startTime;
        Logger.Log(
            nameof(DuelRaceMode),
            "Server start race received : " + startTime.ToString("yyyy/MM/dd HH:mm:ss.fff", CultureInfo.InvariantCulture)
        );
        Utils.InvokeEach(_waitingForSyncEvent.Alive, static handler => handler(true));
        StartRoutine(StartRaceRoutine());
    }

    private IEnumerator StartRaceRoutine()
    {
        (GetSequence(RaceModeSequence.CinematicIntro) as ICinematicIntroSequence)?.Skip();
        while (IsWaitingForSync())
            yield return null;
        Utils.InvokeEach(_waitingForSyncEvent.Alive, static handler => handler(false));
        Logger.Log(nameof(DuelRaceMode), "Start race now !");
        if (UIDuelSynchronizationDebugPanel.ShouldShow && UIDuelSynchronizationDebugPanel.TryGetInstance is { } panel)
            StartRoutine(panel.DisplayRoutine(_startRaceTime));
    }

    private void CheckpointCrossed(LapData data)
    {
        bool isPlayer = data.Racer == MainRacer;
        if ((!isPlayer && data.Racer != RivalRacer) || _kivoSyncMultiplayerWrapper is not { } session)
            return;
        int sector = (data.MarkerIndex - 1) % KivoConstants.DUEL_SECTORS_COUNT;
        if (sector < 0)
            return;
        if (data.Racer.Progression?.GetSectorById(sector) is not { } times)
        {
            Logger.LogError(
                nameof(DuelRaceMode),
                $"Couldn't retrieve {(isPlayer ? "player" : "opponent")} sector data for sector {sector}"
            );
        }
        else if (isPlayer)
        {
            session.PlayerPassedSector(sector, ToTicks(times.BestTime));
        }
        else
        {
            session.OpponentPassedSector(sector, ToTicks(times.BestTime));
        }
    }

    private void EndLineCrossed(LapData data)
    {
        if (!data.IsEnd)
            return;
        CheckpointCrossed(data);
        if (_kivoSyncMultiplayerWrapper is not { } session || !HasFinished(data.Racer))
            return;
        long ticks = ToTicks(data.Racer.Progression!.FinalTimeInSeconds);
        if (data.Racer == RivalRacer)
            session.OpponentFinishedRace(ticks, 0f, 0f, 0f);
        if (data.Racer != MainRacer)
            return;
        float rating = 0f;
        float safeness = 0f;
        float difficulty = 0f;
        if (MainRacer?.GetBehaviourAnalyzer<SafetyRating>() is { } safety)
        {
            rating = UpdateSafetyRating(FinishState.RaceComplete);
            safeness = safety.GetRaceSafenessValue();
            difficulty = safety.GetRewardRaceDifficultyRatio();
        }
        session.PlayerFinishedRace(ticks, rating, safeness, difficulty);
        FakeRivalsFinish(playerFinishedRace: true);
    }

    private static bool HasFinished(Racer? racer) => racer?.Progression is { FinalTimeInSeconds: < float.MaxValue };

    /// <summary>Updates the player's safety rating, but only once per duel. Returns the rating, or 0 in a tutorial duel.</summary>
    private float UpdateSafetyRating(FinishState state)
    {
        if (_isOnboardingRace || MainRacer?.GetBehaviourAnalyzer<SafetyRating>() is not { } safety)
            return 0f;
        if (_isRated)
            return safety.SafetyRatingValue;
        _isRated = true;
        if (state is FinishState.RageQuit or FinishState.PlayerGaveUp)
        {
            // An unfinished race would lower the rating even without penalties. Leaving an AI rival shouldn't have this effect.
            bool harmsRival = IsRivalHuman && !CannotLose;
            if (!harmsRival && safety.TotalRacePenalty == 0f)
                return safety.SafetyRatingValue;
            if (harmsRival)
                safety.ApplyRageQuitPenalty();
        }
        float value = safety.ComputeSafetyRatingValue();
        if (MainRacerPilot is { } pilot)
            pilot.SafetyRating = value;
        _playerProfile?.Ranking.OverrideSafetyRatingValue(value);
        GSManager.TryGetInstance?.AddRequest(new GSUpdateSafetyRatingRequest(value, null));
        return value;
    }

    protected override void HandleDynamicsEvent(object sender, EventType eventType)
    {
        if (eventType != EventType.BrokenWheel || IsGivingUp)
            return;
        _kivoSyncMultiplayerWrapper?.PlayerAbandonRace();
        FakeRivalsFinish(playerFinishedRace: false);
        base.HandleDynamicsEvent(sender, eventType);
        FinishRace(FinishState.CarBroken);
    }

    private void HandleOpponentDynamicsEvent(object sender, EventType eventType)
    {
        if (eventType == EventType.BrokenWheel)
            _kivoSyncMultiplayerWrapper?.OpponentAbandonRace();
    }

    internal void ResultsUpdated(DuelRewardsHolder rewardsHolder)
    {
        SetRewardsHolder(rewardsHolder);
        _hasOutlastedRival |= IsRivalOut && IsRivalHuman && !_isOver;
        if (rewardsHolder.MainQuestRewardsApplied)
        {
            Logger.Log(nameof(DuelRaceMode), "Server end race received");
            if (MainRacer is { Actor: { } player })
                player.IsAutomatic = true;
            if (rewardsHolder.FinishState == FinishState.Timeout)
                EndByTimeout();
        }
        _duelResultsUpdated.Alive?.Invoke();
    }

    /// <summary>
    /// Reports the result of a player who leaves after winning, without waiting for the rival. If the connection to the rival is lost, only the server
    /// knows who was faster.
    /// </summary>
    private void ReportEarlyVictory()
    {
        if (
            IsDecided
            || IsRivalDisconnected
            || DuelRewards is not { IsPlayerWinner: true } results
            || !results.GetPlayerRaceTime(out float time)
        )
            return;
        if (results.OpponentChronoTicks == 0 && SecondsSinceStart < time + MaxFinishMessageDelay)
            return;
        _hasLeftAsWinner = true;
        _duelResultsUpdated.Alive?.Invoke();
    }

    /// <summary>Ends the player's race because it has taken too long.</summary>
    private void EndByTimeout()
    {
        if (
            IsFinished
            || Sequencer is not { PeekSequence: IRunSequence } sequencer
            || GetSequence(RaceModeSequence.Finish) is not { } finish
        )
            return;
        ((IFinishSequence)finish).Initialize(FinishState.Timeout);
        sequencer.PushSequence(finish);
    }

    /// <summary>Marks the connection to the rival as lost if the rival disconnects while still racing.</summary>
    private void OnRivalMessage(ClientPlayer rival, ClientPlayerMessage message)
    {
        if (
            message.ClientPlayerMessageType != (byte)NetworkClientPlayerMessageType.Disconnection
            || DuelRewards is not { OpponentChronoTicks: 0 }
        )
            return;
        _hasLostRival = true;
        _duelResultsUpdated.Alive?.Invoke();
    }

    /// <summary>Enables the AI of all cars, so that it can drive the car of the player who has left.</summary>
    private void DisconnectPlayer(int peerId)
    {
        foreach (Racer racer in Racers)
            if (racer.Actor is { HasDynamics: true } car)
                car.Dynamics.IsAiBehaviourDisabled = false;
    }

    /// <summary>
    /// Called when the AI takes over the car of a rival who has left. If this happens before the race, the car gets the strength of an AI rival.
    /// </summary>
    private void ReplaceRival(int oldId, int newId)
    {
        bool isRace = IsRaceStarted && ZorvikTime.UtcNow > _startRaceTime.AddSeconds(MAX_GRID_MESSAGE_DELAY);
        if (!isRace && !IsRivalOut)
        {
            SetAIPIs();
            ApplyAiSettings();
        }
        _duelResultsUpdated.Alive?.Invoke();
    }
}
