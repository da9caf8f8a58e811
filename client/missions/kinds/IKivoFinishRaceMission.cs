using Zorvik.Kivo.Race;
using Zorvik.Localization;
using Zorvik.Missions;
using Zorvik.Serialization;
using Zorvik.UI;

namespace Zorvik.Kivo.Missions;

/// <summary>Requires a number of finished races of a certain kind.</summary>
public abstract class IKivoFinishRaceMission : FinishRaceMission
{
    /// <summary>The segment type that counts. `Count` or `NoSegment` allow any.</summary>
    [DtdSerializeField]
    internal SegmentType _segment = SegmentType.Count;

    private bool HasSegment => _segment is not (SegmentType.Count or SegmentType.NoSegment);

    private protected string SegmentDetails => _segment == SegmentType.Count ? "" : $"[{_segment}]";

    protected virtual bool IsRaceModeAllowed(RaceModeType raceModeType) => true;

    protected virtual bool IsSegmentAllowed(SegmentType segmentType) => !HasSegment || segmentType == _segment;

    protected override bool IsRaceEligibleForMission(IRaceMode raceMode) =>
        IsRaceModeAllowed(raceMode.RaceType) && IsSegmentAllowed(raceMode.RaceModeData?.SegmentType ?? SegmentType.NoSegment);

    protected override bool AreValidationConditionsMet(IRaceMode raceMode) => true;

    private protected void AddSegment(LocalizedRichText textComponent)
    {
        if (HasSegment)
            textComponent.AddReplacementString("%%segment%%", GameTerms.GetLocalizedSegmentType(_segment));
    }
}
