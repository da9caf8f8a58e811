using Zorvik.Kivo.Race;
using Zorvik.Serialization;
using Zorvik.UI;

namespace Zorvik.Missions;

/// <summary>Requires clean single races.</summary>
public sealed class KivoFinishCleanSingleRaceMission : KivoFinishSingleRaceMission
{
    /// <summary>If true, only contacts with opponents make a race unclean. If false, all penalties do.</summary>
    [DtdSerializeField]
    internal bool _checkOnlyVehicleContacts = true;

    public override string GenerateMissionDetailsString() =>
        $"Win {RaceCount}{(_checkOnlyVehicleContacts ? " single race(s) without touching your opponents" : " clean race(s) in single ")}{SegmentDetails}";

    public override void SetLocalizedDescription(LocalizedRichText textComponent) => SetCountedDescription(textComponent);

    /// <summary>Returns whether the race was clean. A race without safety data doesn't count as clean.</summary>
    protected override bool AreValidationConditionsMet(IRaceMode raceMode) =>
        base.AreValidationConditionsMet(raceMode)
        && raceMode.MainRacer?.GetBehaviourAnalyzer<SafetyRating>() is { } rating
        && (_checkOnlyVehicleContacts ? !rating.HasCollidedOpponent : rating.TotalRacePenalty == 0f);
}
