using Zorvik.Common.Player;
using Zorvik.Kivo.Race;
using Zorvik.Localization;
using Zorvik.Serialization;
using Zorvik.UI;

namespace Zorvik.Missions;

/// <summary>Requires driving a number of kilometres.</summary>
public class TravelDistanceMission : IGenericQuantityMission
{
    private const float MetresPerKilometre = 1000f;

    private readonly RaceFinishListener _follower;

    public TravelDistanceMission() => _follower = new RaceFinishListener((race, _) => OnRaceFinished(race));

    public float DistanceToTravel => _quantity;
    public float TraveledDistance
    {
        get => Acquired;
        set => Acquired = value;
    }

    public override string GetFormattedProgression() =>
        $"{Math.Clamp(TraveledDistance, 0f, MathF.Floor(_quantity)):F1}/{(int)MathF.Floor(_quantity)}";

    public override string GetFormattedCompletedSteps() => $"{(int)MathF.Floor(TraveledDistance)}";

    public override string GenerateMissionDetailsString() => $"Travel {_quantity} kms";

    public override void OnGameModeStarted(IGameMode gameMode) =>
        _follower.Follow(gameMode is IRaceMode race && !IsFinished() && CanAddDistance(race) ? race : null);

    public override void OnGameModeStopped(IGameMode gameMode) => _follower.Follow(null);

    public override void Deactivate()
    {
        _follower.Follow(null);
        base.Deactivate();
    }

    protected virtual bool CanAddDistance(IGameMode gameMode) => gameMode is IRaceMode { IsLocalMultiplayer: false };

    /// <summary>Adds the distance, regardless of how the race has ended.</summary>
    private void OnRaceFinished(IRaceMode race)
    {
        if (race.MainRacer?.Actor is not { HasDynamics: true } car)
            return;
        TraveledDistance += car.Distance / MetresPerKilometre;
        if (IsFinished())
            _follower.Follow(null);
    }
}

/// <summary>Requires a distance in races of one kind.</summary>
public sealed class KivoTravelDistanceMission : TravelDistanceMission
{
    /// <summary>The part of a race weekend in which the distance must be driven. `Count` allows any part.</summary>
    [DtdSerializeField]
    internal SegmentType _segment = SegmentType.Count;

    [DtdSerializeField]
    internal RaceModeType _raceMode = RaceModeType.Duel;

    public override int StepCount => (int)MathF.Ceiling(ToPlayersUnit(_quantity));

    /// <summary>Rounds down, so that the goal is only shown once it has been reached.</summary>
    public override string GetFormattedCompletedSteps() => $"{(IsFinished() ? StepCount : (int)ToPlayersUnit(TraveledDistance))}";

    public override string GenerateMissionDetailsString()
    {
        string segment = _segment == SegmentType.Count ? "" : $"[{_segment}]";
        return $"{base.GenerateMissionDetailsString()} in {_raceMode}{segment}";
    }

    public override void SetLocalizedDescription(LocalizedRichText textComponent)
    {
        base.SetLocalizedDescription(textComponent);
        textComponent.AddReplacementString("%%count%%", FormatHelper.FormatDistanceToInt(_quantity, ceilMiles: true));
    }

    public override void ForceFinishMission() => TraveledDistance = _quantity;

    protected override bool CanAddDistance(IGameMode gameMode) =>
        gameMode is IKivoRaceMode race
        && race.RaceType == _raceMode
        && (_segment == SegmentType.Count || race.RaceModeData?.SegmentType == _segment);

    private static float ToPlayersUnit(float kilometres) =>
        GameTerms.PlayerSpeedUnit == SpeedUnit.MPH ? kilometres * Constants.KmToMile : kilometres;
}
