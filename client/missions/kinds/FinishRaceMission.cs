using RaceData;
using Zorvik.Serialization;
using Zorvik.UI;

namespace Zorvik.Missions;

/// <summary>Requires a number of finished races.</summary>
public class FinishRaceMission : IGenericMission<FinishRaceData>
{
    [DtdSerializeField]
    internal int _raceCount = 1;

    private readonly RaceFinishListener _follower;

    public FinishRaceMission() => _follower = new RaceFinishListener((race, state) => OnRaceFinished(race, state));

    public int RaceCount => _raceCount;
    public override int StepCount => _raceCount;

    private protected int FinishedRaces => _data?.FinishedRaces ?? 0;

    public override bool IsFinished() => FinishedRaces >= _raceCount;

    public override float GetProgress() => (float)FinishedRaces / _raceCount;

    public override string GetFormattedProgression() => $"{FinishedRaces}/{_raceCount}";

    public override string GenerateMissionDetailsString() => $"Finish {_raceCount} race(s)";

    public override void SetLocalizedDescription(LocalizedRichText textComponent)
    {
        base.SetLocalizedDescription(textComponent);
        textComponent.AddReplacementString("%%count%%", $"{_raceCount}");
    }

    public override void ForceFinishMission()
    {
        if (_data is { } data)
            data.FinishedRaces = _raceCount;
    }

    public override void OnGameModeStarted(IGameMode gameMode) =>
        _follower.Follow(gameMode is IRaceMode race && !IsFinished() && IsRaceEligibleForMission(race) ? race : null);

    public override void OnGameModeStopped(IGameMode gameMode) => _follower.Follow(null);

    public override void Deactivate()
    {
        _follower.Follow(null);
        base.Deactivate();
    }

    /// <summary>Returns whether the race can count for the mission. Called when the race starts.</summary>
    protected virtual bool IsRaceEligibleForMission(IRaceMode raceMode) => !raceMode.IsLocalMultiplayer;

    /// <summary>Returns whether a finished race counts.</summary>
    protected virtual bool AreValidationConditionsMet(IRaceMode raceMode) => raceMode.RaceModeData?.Modifier != RaceModeModifier.TestDrive;

    protected virtual void OnRaceFinished(IRaceMode raceMode, FinishState state)
    {
        if (!IsFinished() && state == FinishState.RaceComplete && AreValidationConditionsMet(raceMode))
            _data!.FinishedRaces++;
    }
}

/// <summary>Requires a number of races without collisions.</summary>
public sealed class FinishRaceNoCollisionsMission : FinishRaceMission
{
    public override string GenerateMissionDetailsString() => $"{base.GenerateMissionDetailsString()} without collisions";

    public override void SetLocalizedDescription(LocalizedRichText textComponent) => textComponent.SetUniqueId(Description.Identifier);

    protected override bool AreValidationConditionsMet(IRaceMode raceMode) =>
        raceMode.MainRacer?.WearModificator.HasFlag(RaceModeWearModificator.NoCollisions) == true;
}
