using Vehicle;
using Zorvik.Achievements;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Race;
using Zorvik.Serialization;

namespace Zorvik.Kivo.Achievements;

/// <summary>Counts finished races, finished races of a certain kind, or the kilometres driven in them.</summary>
public class RaceAgent : AchievementAgent
{
    private const float MetresPerKilometre = 1000f;

    [DtdSerializeField]
    internal What _what;

    private IRaceMode? _race;

    /// <summary>Less than 1. Only whole kilometres are counted, so the rest is kept for the next race.</summary>
    private double _partialKilometre;

    /// <summary>What is counted.</summary>
    public enum What
    {
        Race = 0,
        CleanRace = 1,
        PerfectStart = 2,
        Kilometres = 3,
    }

    protected override void ConnectToObservable()
    {
        _race = GameManager.TryGetInstance?.CurrentGameMode as IRaceMode;
        if (_race is { } race)
            race.RaceFinishedEvent += OnRaceFinished;
    }

    protected override void DisconnectFromObservable()
    {
        if (_race is { } race)
            race.RaceFinishedEvent -= OnRaceFinished;
        _race = null;
    }

    protected override bool IsValidAchievementChange(object? data, ref double progressionEarned)
    {
        if (_race is not { } race || race.IsLocalMultiplayer || race.MainRacer?.Actor is not { HasDynamics: true } car)
            return false;
        if (_what == What.Kilometres)
        {
            double all = _partialKilometre + car.Distance / MetresPerKilometre;
            progressionEarned = Math.Floor(all);
            _partialKilometre = all - progressionEarned;
        }
        return _what switch
        {
            // Without opponents, a race doesn't count as clean.
            What.CleanRace => race.MainRacer?.GetBehaviourAnalyzer<SafetyRating>() is { HasCollidedOpponent: false }
                && race.Racers.Exists(racer => racer != race.MainRacer && racer.Actor is { ActorType: not ActorType.RaceGhost }),
            What.PerfectStart => car.Dynamics.StartContext is KivoStartContext { HasPerformedPerfectStart: true },
            _ => true,
        };
    }

    private void OnRaceFinished(FinishState state)
    {
        if (state == FinishState.RaceComplete)
            OnObservantChanged(null);
    }
}

/// <summary>Takes the progress from the player's profile each time the profile is updated.</summary>
public sealed class RecordAgent : AchievementAgent
{
    [DtdSerializeField]
    internal What _what;

    private KivoPlayerProfile? _player;

    public RecordAgent() => _permanentAgent = true;

    public enum What
    {
        DuelsWon = 0,

        /// <summary>Number of leagues that the player has reached, without the lowest one.</summary>
        Leagues = 1,
        Cars = 2,
    }

    protected override void ConnectToObservable()
    {
        _player = KivoPlayerProfile.Current;
        if (_player is { } player)
            player.PlayerProfileUpdatedEvent += OnPlayerUpdated;
    }

    protected override void DisconnectFromObservable()
    {
        if (_player is { } player)
            player.PlayerProfileUpdatedEvent -= OnPlayerUpdated;
        _player = null;
    }

    protected override int ComputeCurrentProgression() =>
        KivoPlayerProfile.Current is not { Ranking: { IsValid: true } ranking } player
            ? -1
            : _what switch
            {
                What.DuelsWon => ranking.DuelsWon,
                What.Leagues => Tools.KivoConstants.TUTORIAL_LEAGUE - ranking.HighestLeagueReached,
                _ => player.GetCars().Count,
            };

    private void OnPlayerUpdated(KivoPlayerProfile player) => TryToAdjustCurrentProgression(forceCheck: true);
}
