using Zorvik.Kivo.Race;
using Zorvik.Localization;
using Zorvik.Serialization;
using Zorvik.UI;

namespace Zorvik.Kivo.Missions;

/// <summary>Requires a number of finished races in one mode.</summary>
public class KivoFinishRaceMission : IKivoFinishRaceMission
{
    [DtdSerializeField]
    internal RaceModeType _raceMode = RaceModeType.Duel;

    public RaceModeType RaceMode
    {
        get => _raceMode;
        set => _raceMode = value;
    }

    public override string GenerateMissionDetailsString() => $"Finish {RaceCount} race(s) in {_raceMode}{SegmentDetails}";

    public override void SetLocalizedDescription(LocalizedRichText textComponent)
    {
        base.SetLocalizedDescription(textComponent);
        textComponent.AddReplacementString("%%gameMode%%", GameTerms.GetLocalizedRaceModeType(_raceMode));
        AddSegment(textComponent);
    }

    protected override bool IsRaceModeAllowed(RaceModeType raceModeType) => raceModeType == _raceMode;
}

/// <summary>Requires a number of perfect starts.</summary>
public sealed class KivoPerfectStartMission : KivoFinishRaceMission
{
    public override string GenerateMissionDetailsString() => $"Perform {RaceCount} perfect starts in {_raceMode}[Race Start]";

    protected override bool IsSegmentAllowed(SegmentType segmentType) => segmentType == SegmentType.RaceStart;

    protected override bool AreValidationConditionsMet(IRaceMode raceMode) =>
        base.AreValidationConditionsMet(raceMode)
        && raceMode.MainRacer?.Actor is { HasDynamics: true } car
        && car.Dynamics.StartContext is KivoStartContext { HasPerformedPerfectStart: true };
}
