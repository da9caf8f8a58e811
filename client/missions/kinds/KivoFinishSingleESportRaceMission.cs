using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Missions;
using Zorvik.Kivo.Race;
using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Serialization;
using Zorvik.UI;

namespace Zorvik.Missions;

/// <summary>Requires beating a time on one track, with a car up to a performance limit.</summary>
public sealed class KivoFinishSingleESportRaceMission : IKivoFinishRaceMission
{
    [DtdSerializeField]
    internal int _maxPiAllowed = 2000;

    [DtdSerializeField]
    internal int _lapsCount = -1;

    /// <summary>In seconds.</summary>
    [DtdSerializeField]
    internal float _timeToBeat;

    [DtdSerializeField]
    internal int _trackUID = -1;

    public int MaxPiAllowed => _maxPiAllowed;
    public int LapsCount => _lapsCount;
    public int TrackUID => _trackUID;

    public override string GenerateMissionDetailsString() =>
        $"Beat {_timeToBeat} seconds  in {RaceCount} race(s) of {_lapsCount} Lap(s) in Single Mode on Track {_trackUID}";

    public override void SetLocalizedDescription(LocalizedRichText textComponent)
    {
        textComponent.SetUniqueId(Description.Identifier);
        textComponent.AddReplacementString(
            "%%time%%",
            StringFormattingTools.FormatTimeToSmallest(_timeToBeat, noSign: true, truncMinutes: true)
        );
        textComponent.AddReplacementString("%%raceName%%", FindTrackName());
        AddSegment(textComponent);
        textComponent.AddReplacementString("%%lapNumber%%", $"{_lapsCount}");
        textComponent.AddReplacementString("%%count%%", $"{_maxPiAllowed}");
    }

    protected override bool IsRaceModeAllowed(RaceModeType raceModeType) => raceModeType == RaceModeType.Single;

    protected override bool IsRaceEligibleForMission(IRaceMode raceMode) =>
        base.IsRaceEligibleForMission(raceMode)
        && raceMode.GetRace() is { } race
        && race.TrackUID == _trackUID
        && race.LapCount == _lapsCount
        && FindPI() <= _maxPiAllowed;

    /// <summary>Returns whether the player was fast enough. Also shows the result if the race was started from the mission.</summary>
    protected override bool AreValidationConditionsMet(IRaceMode raceMode)
    {
        bool isFastEnough = base.AreValidationConditionsMet(raceMode) && raceMode.MainRacer?.Progression?.FinalTimeInSeconds <= _timeToBeat;
        if (raceMode is SingleRaceMode single && SingleRaceMode.StartedFromESportMission)
            single.TriggerESportMissionResultFeedback(isFastEnough);
        return isFastEnough;
    }

    private static int FindPI()
    {
        int cap = SingleRaceMode.GetCappedPI();
        if (cap != int.MaxValue)
            return cap;
        return RnDHelpers.GetRnDProfile() is { } research ? RnDHelpers.ComputeCarStats(research).VehiclePI : 0;
    }

    private string FindTrackName() =>
        (DatabaseManager.TryGetInstance?.GetCatalog<KivoRacesCatalog>()?.FindTrack(_trackUID) as KivoTrack)?.LocationKey?.Text ?? "";
}
