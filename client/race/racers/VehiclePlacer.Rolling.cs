using System.Collections;
using RaceSettings;
using Zorvik.TrackCommon;
using Zorvik.TrackNetwork;
using Zorvik.Vehicle;

namespace Zorvik.Races;

// Places cars along the racing line. Distances are positive ahead of the start line and negative behind it.
public sealed partial class VehiclePlacer
{
    /// <summary>Means that the random numbers aren't seeded.</summary>
    private const int NoSeed = -1;

    /// <summary>Seconds after which drivers that aren't ready start from a standstill.</summary>
    private const float MaxDriverWait = 20f;

    private static RaceModesGlobalSettings GlobalSettings =>
        DatabaseManager.TryGetInstance?.GetCatalog<RaceSettingsCatalog>()?.Description?.RaceModesGlobalSettings
        ?? new RaceModesGlobalSettings();

    /// <summary>Places the cars before the start line in two staggered columns.</summary>
    public IEnumerator SpawnRacersInStaggeredRowsRoutine()
    {
        Transform spawner = CreateSpawner().Transform;
        bool isReversed = _raceMode.RaceModeSettings is { ReverseTrack: true };
        PlayerSide side = isReversed ? PlayerSide.Right : PlayerSide.Left;
        Matrix4x4 start = CurrentTrack.GetTransformRoadCenter(0f);
        Vector3 forward = start.Rotation * Vector3.Forward;
        RacingLineComponent lines = FindRacingLines();
        yield return lines.InitializeOrComputeRacingLineRoutine();
        Vector3 direction = isReversed ? -forward : forward;
        if (!TryCreateAnalyzer(lines, start.Position, direction, "SpawnRacersInStaggeredRows", out RacingLineAnalyzer analyzer))
            yield break;
        float distance = 0f;
        float gap = GlobalSettings.Derby.DistanceBetweenCars;
        foreach (Racer? racer in _raceMode.Racers)
        {
            Query(analyzer, ref distance, out _, out RacingLineItem item, out float coefficient);
            Vector3 left = item.GetLeftPosition(coefficient);
            Vector3 right = item.GetRightPosition(coefficient);
            Vector3 center = (left + right) * 0.5f;
            Vector3 up = item.GetUp(coefficient, useSlerp: false);
            SetSpawnerPose(spawner, (center + (side == PlayerSide.Left ? left : right)) * 0.5f, Vector3.Cross(up, left - center));
            Place(racer, spawner, Vector3.Zero);
            side = side == PlayerSide.Left ? PlayerSide.Right : PlayerSide.Left;
            distance -= gap;
        }
    }

    /// <summary>Places the cars in a line for a rolling start.</summary>
    /// <param name="startTime">Position of the main racer along the track, from 0 to 1.</param>
    /// <param name="raceStartTime">Position of the start line.</param>
    /// <param name="lapLength">In metres, like the distances between cars.</param>
    /// <param name="seed">Equal seeds give equal distances; -1 gives random ones.</param>
    public IEnumerator SpawnRacersRollingRoutine(
        float startTime,
        float raceStartTime,
        int mainRacerPosition,
        float lapLength,
        int seed,
        float minDistanceBetweenCars,
        float maxDistanceBetweenCars
    )
    {
        Transform spawner = CreateSpawner().Transform;
        RacingLineComponent lines = FindRacingLines();
        yield return lines.InitializeOrComputeRacingLineRoutine();
        if (!TryCreateAnalyzer(lines, raceStartTime, out RacingLineAnalyzer analyzer))
            yield break;
        if (seed != NoSeed)
            SharedRandom.Seed(seed);
        List<Racer> racers = _raceMode.Racers;
        float reference = GetReferenceDistance(startTime, raceStartTime, lapLength);
        float distance = reference;
        PlaceRolling(racers[mainRacerPosition], spawner, analyzer, ref distance);
        distance = reference;
        for (int i = mainRacerPosition - 1; i >= 0; i--)
        {
            distance += SharedRandom.Range(minDistanceBetweenCars, maxDistanceBetweenCars);
            PlaceRolling(racers[i], spawner, analyzer, ref distance);
        }
        distance = reference;
        for (int i = mainRacerPosition + 1; i < racers.Count; i++)
        {
            distance -= SharedRandom.Range(minDistanceBetweenCars, maxDistanceBetweenCars);
            PlaceRolling(racers[i], spawner, analyzer, ref distance);
        }
        yield return WaitForDrivers();
    }

    /// <summary>Places the cars for the rolling start of a duel. The first duellist starts ahead, on the left side of the road.</summary>
    /// <param name="wantedGap">Between the duellists, in metres.</param>
    public IEnumerator SpawnRacersRollingWithRivalRoutine(
        float startTime,
        float raceStartTime,
        Racer firstOfDuel,
        Racer secondOfDuel,
        float wantedGap,
        float lapLength,
        int seed,
        float minDistanceBetweenCars,
        float maxDistanceBetweenCars
    )
    {
        Transform spawner = CreateSpawner().Transform;
        RacingLineComponent lines = FindRacingLines();
        yield return lines.InitializeOrComputeRacingLineRoutine();
        if (!TryCreateAnalyzer(lines, raceStartTime, out RacingLineAnalyzer analyzer))
            yield break;
        float reference = GetReferenceDistance(startTime, raceStartTime, lapLength);
        float distance = reference;
        PlaceDuellist(firstOfDuel, PlayerSide.Left, spawner, analyzer, ref distance);
        distance -= wantedGap;
        PlaceDuellist(secondOfDuel, PlayerSide.Right, spawner, analyzer, ref distance);
        if (seed != NoSeed)
            SharedRandom.Seed(seed);
        List<Racer> racers = _raceMode.Racers;
        for (int i = secondOfDuel.Pilot!.InitialRanking + 1; i < racers.Count; i++)
        {
            if (IsMissing(racers[i]))
                continue;
            distance -= SharedRandom.Range(minDistanceBetweenCars, maxDistanceBetweenCars);
            PlaceRolling(racers[i], spawner, analyzer, ref distance);
        }
        distance = reference;
        for (int i = firstOfDuel.Pilot!.InitialRanking - 1; i >= 0; i--)
        {
            if (IsMissing(racers[i]))
                continue;
            distance += SharedRandom.Range(minDistanceBetweenCars, maxDistanceBetweenCars);
            PlaceRolling(racers[i], spawner, analyzer, ref distance, useOwnForward: true);
        }
        yield return WaitForDrivers();
    }

    /// <summary>Creates an analyser that follows the main line from this position.</summary>
    public static RacingLineAnalyzer CreateRollingStartRacingLineAnalyzer(
        RacingLineComponent racingLineComponent,
        Vector3 initialPosition,
        Vector3 initialDirection
    )
    {
        RacingLineAnalyzer analyzer = racingLineComponent.CreateRacingLineAnalyzer(initialPosition, initialDirection);
        if (analyzer.NearestItem?.MainItem is { } main)
        {
            analyzer.TryInitialize(
                main.Position,
                initialDirection,
                isOnWrongWay: false,
                widthLimit: true,
                restart: false,
                initializeRaceData: true,
                racingLineAnalyzer: null
            );
        }
        return analyzer;
    }

    /// <summary>Returns the distance of a start position from the start line. Negative, because cars start behind the line.</summary>
    internal static float GetReferenceDistance(float startTime, float raceStartTime, float lapLength)
    {
        float distance = lapLength * (1f - startTime + raceStartTime);
        return distance > lapLength ? lapLength - distance : -distance;
    }

    private static RacingLineComponent FindRacingLines() =>
        CurrentTrack.SceneObject?.GetComponentInChildren<RacingLineComponent>()
        ?? throw new InvalidOperationException("The track has no racing lines to place cars on");

    private static bool TryCreateAnalyzer(RacingLineComponent lines, float raceStartTime, out RacingLineAnalyzer analyzer)
    {
        Matrix4x4 start = CurrentTrack.GetTransformRoadCenter(raceStartTime);
        return TryCreateAnalyzer(lines, start.Position, start.Rotation * Vector3.Forward, "SpawnRacersRolling", out analyzer);
    }

    private static bool TryCreateAnalyzer(
        RacingLineComponent lines,
        Vector3 position,
        Vector3 direction,
        string task,
        out RacingLineAnalyzer analyzer
    )
    {
        analyzer = CreateRollingStartRacingLineAnalyzer(lines, position, direction);
        if (!analyzer.HasNearestItem)
            Log.Warning($"{Tag}({task}) - racingLineAnalyzer.IsInitialized == false");
        return analyzer.HasNearestItem;
    }

    /// <param name="distance">In metres from the analyser's position; limited to 10 km.</param>
    private static void Query(
        RacingLineAnalyzer analyzer,
        ref float distance,
        out Vector3 position,
        out RacingLineItem item,
        out float coefficient
    )
    {
        coefficient = analyzer.NearestPositionLerpCoefficient;
        analyzer.TryGetData(0f, ref distance, RacingLineItem.NotGiven, 0f, out position, out RacingLineItem? found, ref coefficient, out _);
        item = found!;
    }

    private static void PlaceRolling(
        Racer? racer,
        Transform spawner,
        RacingLineAnalyzer analyzer,
        ref float distance,
        bool useOwnForward = false
    )
    {
        if (racer is null)
            return;
        Query(analyzer, ref distance, out Vector3 position, out RacingLineItem item, out float coefficient);
        SetSpawnerPose(spawner, position, useOwnForward ? item.Forward : item.GetForward(coefficient, useSlerp: true));
        // `distance` is the position of the car's front. The first lap begins when the car's centre passes the line.
        bool hasPassedLine = distance - racer.Actor!.Dynamics.LocalBounds.Extents.Z > 0f;
        Place(racer, spawner, Vector3.Zero, velocity: 0f, lapIndex: hasPassedLine ? 0 : -1);
    }

    private static void PlaceDuellist(Racer racer, PlayerSide side, Transform spawner, RacingLineAnalyzer analyzer, ref float distance)
    {
        Query(analyzer, ref distance, out _, out RacingLineItem item, out float coefficient);
        Vector3 left = item.GetExtremeLeftPosition(coefficient);
        Vector3 right = item.GetExtremeRightPosition(coefficient);
        Vector3 place = Vector3.Lerp(side == PlayerSide.Left ? left : right, (left + right) * 0.5f, 0.5f);
        SetSpawnerPose(
            spawner,
            ClampToRoad(place, item, coefficient, racer.Actor!.Dynamics.LocalBounds.Extents.X),
            item.GetForward(coefficient, useSlerp: true)
        );
        Place(racer, spawner, Vector3.Zero, GlobalSettings.RollingStart.DefaultRollingStartSpeedCars);
    }

    /// <summary>Moves a position sideways until the whole car is on the road, not on the roadside.</summary>
    private static Vector3 ClampToRoad(Vector3 place, RacingLineItem item, float coefficient, float halfWidth)
    {
        Vector3 left = item.GetLeftPosition(coefficient);
        Vector3 across = item.GetRightPosition(coefficient) - left;
        float width = across.Length;
        float margin = MathF.Min(halfWidth, width * 0.5f);
        if (width == 0f)
            return place;
        Vector3 direction = across / width;
        float fromLeft = Vector3.Dot(place - left, direction);
        return place + direction * (Math.Clamp(fromLeft, margin, width - margin) - fromLeft);
    }

    private static void SetSpawnerPose(Transform spawner, Vector3 position, Vector3 forward) =>
        spawner.SetPositionAndRotation(position, Quaternion.LookRotation(forward));

    private static bool IsMissing(Racer? racer)
    {
        if (racer is not null)
            return false;
        Logger.LogError(nameof(VehiclePlacer), "Racer shouldn't be null while spawning (handled)");
        return true;
    }

    /// <summary>Waits until the drivers are ready, because they choose the speed at which their cars start.</summary>
    private IEnumerator WaitForDrivers()
    {
        float latest = Clock.RealTime + MaxDriverWait;
        while (!AreAiBehaviourReady(_raceMode.Racers))
        {
            if (Clock.RealTime > latest)
            {
                Logger.LogError(nameof(VehiclePlacer), "The drivers weren't ready in time: some cars start from a standstill.");
                break;
            }
            yield return null;
        }
        SetRollingStartVelocityFromAi(_raceMode.Racers, GlobalSettings.RollingStart.DefaultRollingStartSpeedCars, velocityCoef: 1f);
    }
}
