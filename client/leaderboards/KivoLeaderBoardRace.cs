using QuorProfile;
using Vehicle;
using Zorvik.Kivo.Race;
using static Zorvik.Kivo.Leaderboards.KivoRankFieldRace;

namespace Zorvik.Kivo.Leaderboards;

/// <summary>Creates the ranking that is shown after a race. Rivals who are still driving get an estimated time.</summary>
public static class KivoLeaderBoardRace
{
    public static List<KivoRankFieldRace> Build(IRaceMode race)
    {
        bool isQualifying = race.RaceModeData?.SegmentType == SegmentType.Qualifying;
        float heroFrames = race.MainRacer?.Actor is { HasDynamics: true } hero ? hero.Dynamics.FrameCount : 0f;
        var rows = new List<KivoRankFieldRace>();
        List<Racer> racers = (race.Ranking?.SortedActors ?? [])
            .Select(car => race.Racers.Find(racer => ReferenceEquals(racer.Actor, car)))
            .OfType<Racer>()
            .ToList();
        float reference = racers.Select(racer => GetOwnTime(racer, isQualifying)).DefaultIfEmpty(NoTime).Min();
        bool isHeroOnRoad = race.MainRacer is null || GetOwnTime(race.MainRacer, isQualifying) == NoTime;
        foreach (Racer racer in racers)
        {
            if (racer is not { Pilot: { } pilot, Actor: { } car, Progression: { } progression })
                continue;
            (float time, bool hasFinished) = FindTime(race, racer, car, heroFrames, isQualifying);
            int lapsBehind =
                isHeroOnRoad || isQualifying ? 0 : CountLapsBehind(progression, race.RaceModeSettings?.LapCount ?? 1, reference);
            var row = new KivoRankFieldRace(pilot, time, time - reference, hasFinished, lapsBehind);
            if (race.IsLocalChampionship)
                row.ChampionshipResult = race.SharedScreenData!.GetRanking(car.Profile?.UniqueID ?? QuorVehicleProfile.NoUniqueID);
            rows.Add(row);
        }
        // In a championship, use the ranking that determined the points.
        if (race.IsLocalChampionship)
        {
            rows.Sort(
                static (a, b) =>
                    (a.ChampionshipResult?._previousRaceRanking ?? int.MaxValue).CompareTo(
                        b.ChampionshipResult?._previousRaceRanking ?? int.MaxValue
                    )
            );
        }
        else
        {
            rows.Sort(SortByValue);
        }
        UpdateDeltaTime(rows);
        return rows;
    }

    /// <summary>Returns the player's position in the ranking, from 1. Returns <see cref="int.MaxValue"/> for a player who isn't in it.</summary>
    public static int FindPlayerRank(IRaceMode race)
    {
        int index = Build(race).FindIndex(static row => row.IsPlayer);
        return index >= 0 ? index + 1 : int.MaxValue;
    }

    public static int SortByValue(KivoRankFieldRace a, KivoRankFieldRace b) => a.Value.CompareTo(b.Value);

    /// <summary>Computes the gaps to the first driver who has finished.</summary>
    public static void UpdateDeltaTime(List<KivoRankFieldRace> rankFields)
    {
        float first = rankFields.Where(static row => row.HasFinished).Select(static row => row.Value).DefaultIfEmpty(NoTime).Min();
        foreach (KivoRankFieldRace row in rankFields)
            if (row.HasFinished)
                row.DeltaRaceTime = row.Value - first;
    }

    /// <summary>Returns the number of laps that a driver hasn't completed, or began only after the winner had finished.</summary>
    internal static int CountLapsBehind(RacerProgression progression, int lapCount, float reference)
    {
        int count = 0;
        for (float sum = 0f; count < lapCount && sum < reference && progression.GetLapTime(count, out float time); count++)
            sum += time;
        return lapCount - count;
    }

    private static float GetOwnTime(Racer racer, bool isQualifying) =>
        racer.Progression is not { } progression ? NoTime
        : isQualifying ? progression.BestLapTime
        : progression.FinalTimeInSeconds;

    private static (float Time, bool HasFinished) FindTime(IRaceMode race, Racer racer, Actor car, float heroFrames, bool isQualifying)
    {
        float time = GetOwnTime(racer, isQualifying);
        if (time != NoTime)
            return (time, car.IsRaceFinished);
        bool isPlayer = racer == race.MainRacer || (race.IsLocalMultiplayer && racer.Type == ActorType.RacePlayer);
        if (isPlayer || (isQualifying && racer.Progression!.CurrentLap > 0))
            return (NoTime, false);
        return car.HasDynamics && car.Dynamics.TryGetExpectedRaceTime(heroFrames, out float expected)
            ? (expected - racer.Progression!.RaceZeroTime, true)
            : (NoTime, false);
    }
}
