using QuorProfile;
using SeasonalContent;
using Zorvik.Common.Player;
using Zorvik.Serialization;

/// <summary>Fulfilled once the player has driven a certain race of a car event.</summary>
public sealed class CarEventCondition : Condition
{
    public enum ValidationType
    {
        /// <summary>The player has driven the race with this UID in any car event.</summary>
        RaceDone = 0,
        RaceInTierDone = 1,
    }

    [DtdSerializeField]
    internal ValidationType _validationType;

    [DtdSerializeField]
    internal int _raceUID = int.MaxValue;

    // Identify the race for RaceInTierDone.
    [DtdSerializeField]
    internal int _carEventId = -1;

    [DtdSerializeField]
    internal int _tierIndexInCarEvent;

    [DtdSerializeField]
    internal int _raceIndexInTier;

    /// <summary>Returns whether the condition is fulfilled. Without a career, the result is always false, even for an inverted condition.</summary>
    public override bool Evaluate()
    {
        if (QuorPlayerProgressionHelper.GetProfile() is not { } player)
            return false;
        bool holds = _validationType switch
        {
            ValidationType.RaceDone => player.CarEvents.Exists(IsRaceDone),
            ValidationType.RaceInTierDone => player.FindCarEvent(_carEventId) is { } progress && IsRaceInTierDone(progress),
            _ => false,
        };
        return holds != _invertCondition;
    }

    private bool IsRaceDone(QuorCarEventProfile progress) =>
        CarEventHelpers.FindDescription(progress) is { } description
        && description.FindFinishedRacesFromGlobalIndex(progress.CurrentRaceIndex).Exists(race => race.RaceUID == _raceUID);

    private bool IsRaceInTierDone(QuorCarEventProfile progress)
    {
        if (
            CarEventHelpers.FindDescription(progress)?.RacingTiers is not { } tiers
            || tiers.ElementAtOrDefault(_tierIndexInCarEvent) is not { } tier
            || _raceIndexInTier < 0
            || _raceIndexInTier >= tier.TierRaces.Count
        )
            return false;
        return tiers.Take(_tierIndexInCarEvent).Sum(static before => before.TierRaces.Count) + _raceIndexInTier < progress.CurrentRaceIndex;
    }
}
