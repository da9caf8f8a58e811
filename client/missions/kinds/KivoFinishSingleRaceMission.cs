using Zorvik.Kivo.Leaderboards;
using Zorvik.Kivo.Missions;
using Zorvik.Kivo.Race;
using Zorvik.Localization;
using Zorvik.Serialization;
using Zorvik.UI;

namespace Zorvik.Missions;

/// <summary>Requires single races. The number of laps, the difficulty and the player's rank can be restricted.</summary>
public class KivoFinishSingleRaceMission : IKivoFinishRaceMission
{
    private const int AnyRanking = -1;

    [DtdSerializeField]
    internal ComparisonType _difficultyComparisonType;

    [DtdSerializeField]
    internal GameDifficulty _raceDifficulty = GameDifficulty.Medium;

    [DtdSerializeField]
    internal ComparisonType _lapsComparisonType;

    [DtdSerializeField]
    internal int _lapsCount = -1;

    /// <summary>The worst rank that still counts; negative for any.</summary>
    [DtdSerializeField]
    internal int _minRanking = AnyRanking;

    public enum ComparisonType
    {
        None = 0,
        Equals = 1,
        EqualsOrMore = 2,
        EqualsOrLess = 3,
    }

    public bool IsLapsCountAllowed(int laps) => Compare(_lapsComparisonType, laps, _lapsCount);

    public bool IsDifficultytAllowed(GameDifficulty difficulty) =>
        Compare(_difficultyComparisonType, (int)difficulty, (int)_raceDifficulty);

    public bool IsRankingAllowed(int ranking) => _minRanking < 0 || ranking <= _minRanking;

    public override string GenerateMissionDetailsString()
    {
        string ranked = _minRanking < 0 ? "" : $" ranked {_minRanking}or better in";
        return $"Finish {ranked}{RaceCount} race(s) in Single Mode{Write("Difficulty", _difficultyComparisonType, $"{_raceDifficulty}")}{Write("Laps", _lapsComparisonType, $"{_lapsCount}")}";

        static string Write(string name, ComparisonType comparison, string value) =>
            comparison switch
            {
                ComparisonType.Equals => $" {name} ={value}",
                ComparisonType.EqualsOrMore => $" {name} >={value}",
                ComparisonType.EqualsOrLess => $" {name} <={(name == "Laps" ? "" : " ")}{value}",
                _ => "",
            };
    }

    public override void SetLocalizedDescription(LocalizedRichText textComponent)
    {
        textComponent.SetUniqueId(Description.Identifier);
        if (_minRanking >= 0)
            textComponent.AddReplacementString("%%currentRanking%%", LocalizationTools.FormatOrdinal(_minRanking));
        if (_lapsComparisonType != ComparisonType.None)
            textComponent.AddReplacementString("%%count%%", $"{_lapsCount}");
        if (_difficultyComparisonType != ComparisonType.None)
            textComponent.AddReplacementString("%%difficulty%%", GameTerms.GetLocalizedDifficulty(_raceDifficulty));
        AddSegment(textComponent);
    }

    protected override bool IsRaceModeAllowed(RaceModeType raceModeType) => raceModeType == RaceModeType.Single;

    protected override bool IsRaceEligibleForMission(IRaceMode raceMode) =>
        base.IsRaceEligibleForMission(raceMode)
        && IsLapsCountAllowed(raceMode.GetRace()?.LapCount ?? 0)
        && IsDifficultytAllowed(raceMode.RaceModeData?.RaceDifficulty ?? GameDifficulty.Medium);

    protected override bool AreValidationConditionsMet(IRaceMode raceMode) =>
        base.AreValidationConditionsMet(raceMode) && IsRankingAllowed(FindRank(raceMode));

    /// <summary>Returns the player's position. In qualifying, the best lap decides, as on the result screen.</summary>
    private static int FindRank(IRaceMode raceMode) =>
        raceMode.RaceModeData?.SegmentType == SegmentType.Qualifying
            ? KivoLeaderBoardRace.FindPlayerRank(raceMode)
            : raceMode.MainRacer?.Actor?.RaceRanking ?? int.MaxValue;

    /// <summary>Sets the description. It contains the number of races and the part of the race weekend that must be driven, if any.</summary>
    private protected void SetCountedDescription(LocalizedRichText textComponent)
    {
        textComponent.SetUniqueId(Description.Identifier);
        textComponent.AddReplacementString("%%count%%", $"{RaceCount}");
        AddSegment(textComponent);
    }

    private static bool Compare(ComparisonType comparison, int value, int target) =>
        comparison switch
        {
            ComparisonType.Equals => value == target,
            ComparisonType.EqualsOrMore => value >= target,
            ComparisonType.EqualsOrLess => value <= target,
            _ => true,
        };
}
