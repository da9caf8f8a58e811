using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Catalogs.GameSettings;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Race;
using Zorvik.Localization;
using Zorvik.Missions;
using Zorvik.Serialization;
using Zorvik.UI;

namespace Zorvik.Kivo.Missions;

/// <summary>Requires races of a random kind, for example on a random track. The kind is chosen when the mission starts.</summary>
public abstract class DrawnRacesMission<T> : IGenericMission<T>
    where T : DrawnRacesData, new()
{
    private const int AnyRanking = -1;

    /// <summary>The worst rank that still counts; negative for any.</summary>
    [DtdSerializeField]
    internal int _minRanking = AnyRanking;

    [DtdSerializeField]
    internal int _minRaces = 1;

    [DtdSerializeField]
    internal int _maxRaces = 1;

    private readonly DuelResultListener _duels;

    protected DrawnRacesMission() => _duels = new DuelResultListener((duel, _) => OnRaceFinished(duel));

    public int MinRanking => _minRanking;
    public int MinRaces => _minRaces;
    public int MaxRaces => _maxRaces;
    public override int StepCount => _data?.RacesToFinish ?? 0;

    private protected int FinishedRaces => _data?.FinishedRaces ?? 0;

    /// <summary>Returns whether all races are finished. Always false before the parameters are chosen.</summary>
    public override bool IsFinished() => StepCount > 0 && FinishedRaces >= StepCount;

    public override float GetProgress() => StepCount > 0 ? (float)FinishedRaces / StepCount : 0f;

    public override string GetFormattedProgression() => $"{FinishedRaces}/{StepCount}";

    public override string GetFormattedCompletedSteps() => $"{FinishedRaces}";

    public override void ForceFinishMission()
    {
        if (_data is { } data)
            data.FinishedRaces = data.RacesToFinish;
    }

    public override void Activate()
    {
        base.Activate();
        if (!WereRandomParametersChosen())
            ChooseRandomParameters();
    }

    public override void OnGameModeStarted(IGameMode gameMode) =>
        _duels.Follow(gameMode is DuelRaceMode duel && !IsFinished() && IsRaceEligibleForMission(duel) ? duel : null);

    public override void OnGameModeStopped(IGameMode gameMode) => _duels.Follow(null);

    public override void Deactivate()
    {
        _duels.Follow(null);
        base.Deactivate();
    }

    public abstract bool WereRandomParametersChosen();

    /// <summary>Chooses the random parameters. Returns whether there was anything to choose from.</summary>
    protected abstract bool TryPickRandom(T data);

    protected virtual bool IsRaceModeAllowed(RaceModeType raceModeType) => true;

    protected virtual bool IsRaceEligibleForMission(IRaceMode raceMode) => IsRaceModeAllowed(raceMode.RaceType);

    protected virtual bool AreValidationConditionsMet(IRaceMode raceMode) => IsRankingValid(raceMode);

    protected virtual bool IsRankingValid(IRaceMode raceMode) => _minRanking < 0 || raceMode.Ranking?.PlayerRank <= _minRanking;

    /// <summary>Returns whether the duel counts. The player must have won it, unless the mission accepts any rank.</summary>
    private protected bool IsDuelRankingValid(IRaceMode raceMode) =>
        _minRanking < 0 || raceMode is DuelRaceMode { DuelRewards.IsPlayerWinner: true };

    private void OnRaceFinished(DuelRaceMode duel)
    {
        if (IsFinished() || !AreValidationConditionsMet(duel))
            return;
        _duels.Follow(null);
        _data!.FinishedRaces++;
    }

    private void ChooseRandomParameters()
    {
        if (TryPickRandom(_data!))
            _data!.RacesToFinish = SharedRandom.Range(Math.Min(_minRaces, _maxRaces), Math.Max(_minRaces, _maxRaces) + 1);
    }
}

/// <summary>Chooses a random segment type.</summary>
public abstract class IKivoCompleteRandomSegmentMission : DrawnRacesMission<CompleteRandomSegmentData>
{
    private static readonly SegmentType[] _segments = [SegmentType.Qualifying, SegmentType.RaceStart, SegmentType.Overtaking];

    private protected SegmentType Segment => _data?.SegmentType ?? SegmentType.NoSegment;

    public override bool WereRandomParametersChosen() => Segment != SegmentType.NoSegment;

    protected override bool TryPickRandom(CompleteRandomSegmentData data)
    {
        data.SegmentType = GetRandomSegmenType();
        return true;
    }

    protected override bool IsRaceEligibleForMission(IRaceMode raceMode) =>
        base.IsRaceEligibleForMission(raceMode) && raceMode.RaceModeData?.SegmentType == Segment;

    /// <summary>Returns a random segment type that is available to the player. On slow devices, this is always qualifying.</summary>
    private static SegmentType GetRandomSegmenType()
    {
        if (KivoMissionsManager.Instance?.AreDuelsRestrictedToQualifying() == true)
            return SegmentType.Qualifying;
        SegmentType[] segments = [.. FindAvailableSegments()];
        if (segments.Length == 0)
            segments = _segments;
        return segments[SharedRandom.Range(0, segments.Length)];
    }

    internal static IEnumerable<SegmentType> FindAvailableSegments() =>
        DatabaseManager.TryGetInstance is not { } data
            ? []
            : data.GetCatalog<KivoRacesCatalog>()
                ?.GetAvailableDuelSegments(
                    KivoPlayerProfile.Current?.Ranking.LeagueTier ?? 0,
                    data.GetCatalog<KivoGameSettingsCatalog>()?.Description?.KivoOnBoardingSettings
                )
                .Intersect(_segments)
                ?? [];
}

/// <summary>Chooses a random track.</summary>
public abstract class IKivoCompleteRandomTrackMission : DrawnRacesMission<CompleteRandomRaceData>
{
    private const int None = -1;

    private protected KivoTrack? Track => _data is { } data ? Races?.FindTrack(data.TrackUID) as KivoTrack : null;

    private static KivoRacesCatalog? Races => DatabaseManager.TryGetInstance?.GetCatalog<KivoRacesCatalog>();

    public override bool WereRandomParametersChosen() => _data?.TrackUID > None;

    protected virtual int GetReferenceLeague() => KivoPlayerProfile.Current?.Ranking.LeagueTier ?? 0;

    protected override bool TryPickRandom(CompleteRandomRaceData data)
    {
        if (Races is { } races)
            data.TrackUID = races.GetRandomDuelTrackId(GetReferenceLeague());
        return data.TrackUID > None;
    }

    protected override bool IsRaceEligibleForMission(IRaceMode raceMode) =>
        base.IsRaceEligibleForMission(raceMode) && raceMode.GetRace()?.TrackUID == _data?.TrackUID;
}

/// <summary>Requires a number of duels of a random segment type.</summary>
public sealed class KivoCompleteRandomSegmentDuelMission : IKivoCompleteRandomSegmentMission
{
    public override string GenerateMissionDetailsString() =>
        MinRanking < 0
            ? $" - Complete {Segment} duel(s) {StepCount} time(s)"
            : $" - Finish {Segment} duel(s) ranked at least {MinRanking} {StepCount} time(s)";

    public override void SetLocalizedDescription(LocalizedRichText textComponent)
    {
        base.SetLocalizedDescription(textComponent);
        textComponent.AddReplacementString("%%segment%%", GameTerms.GetLocalizedSegmentType(Segment));
        textComponent.AddReplacementString("%%count%%", $"{StepCount}");
    }

    protected override bool IsRaceModeAllowed(RaceModeType raceModeType) => raceModeType == RaceModeType.Duel;

    protected override bool IsRaceEligibleForMission(IRaceMode raceMode) =>
        !DuelResultListener.IsPlayerInTutorial && base.IsRaceEligibleForMission(raceMode);

    protected override bool IsRankingValid(IRaceMode raceMode) => IsDuelRankingValid(raceMode);
}

/// <summary>Requires a number of duels on a random track.</summary>
public sealed class KivoCompleteRandomTrackDuelMission : IKivoCompleteRandomTrackMission
{
    public override string GenerateMissionDetailsString() =>
        GetDescriptionString()
        + (
            MinRanking < 0
                ? $" - Complete {Track?.Name} {StepCount} time(s)"
                : $" - Finish {Track?.Name} ranked {MinRanking} {StepCount} time(s)"
        );

    public override void SetLocalizedDescription(LocalizedRichText textComponent)
    {
        base.SetLocalizedDescription(textComponent);
        textComponent.AddReplacementString("%%raceName%%", Track?.LocationKey?.Text ?? "");
        textComponent.AddReplacementString("%%count%%", $"{StepCount}");
    }

    protected override bool IsRaceModeAllowed(RaceModeType raceModeType) => raceModeType == RaceModeType.Duel;

    protected override bool IsRaceEligibleForMission(IRaceMode raceMode) =>
        !DuelResultListener.IsPlayerInTutorial && base.IsRaceEligibleForMission(raceMode);

    protected override bool IsRankingValid(IRaceMode raceMode) => IsDuelRankingValid(raceMode);
}
