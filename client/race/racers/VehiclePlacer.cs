using System.Collections;
using RaceData;
using Vehicle;
using Zorvik.Ai;
using Zorvik.Catalogs;
using Zorvik.Race;
using Zorvik.TrackCommon;

namespace Zorvik.Races;

/// <summary>The half of the road on which a car starts.</summary>
public enum PlayerSide
{
    Left = 0,
    Right = 1,
}

/// <summary>Places the cars for the start of a race: on the grid, at the start line or in a rolling start.</summary>
public sealed partial class VehiclePlacer : IDeletable
{
    private const string Tag = "[StartingPlacer]";

    // The spacing of a daily event's grid, in metres.
    private const float HalfRowWidth = 2.5f;
    private const float RowDistance = 8f;

    private readonly List<Racer?> _initialRankings;
    private IRaceMode _raceMode;
    private IRace? _race;

    public VehiclePlacer(IRaceMode raceMode, IRace? race, IRaceModeSettings? raceModeSettings)
    {
        _raceMode = raceMode;
        _race = race;
        _initialRankings = [.. Enumerable.Repeat<Racer?>(null, raceMode.RacersCount)];
    }

    /// <summary>The point from which the cars start; null before a spawner was created.</summary>
    public Transform? VehicleSpawnPoint { get; set; }

    /// <summary>The racers by start position. Entries may be null.</summary>
    public List<Racer?> InitialRankings => _initialRankings;

    private static IAiManager? AiManager => (GameManager.TryGetInstance?.CurrentGameMode as IRaceMode)?.AiManager;

    /// <param name="initialRank">From 0.</param>
    public void AddRacerInitialRank(Racer racer, int initialRank)
    {
        if (initialRank < 0)
        {
            Logger.LogError(nameof(VehiclePlacer), $"Try to add racer initial rank but get rank {initialRank}, Abort!");
            return;
        }
        while (_initialRankings.Count <= initialRank)
            _initialRankings.Add(null);
        _initialRankings[initialRank] = racer;
    }

    /// <summary>Creates an object at the start position, facing the direction of the race. Loads the track there.</summary>
    public SceneObject CreateSpawner()
    {
        var spawner = new SceneObject("Vehicle Spawner");
        if (_raceMode.RaceModeSettings is { VehicleSpawnPoint: { } start } settings)
        {
            VehicleSpawnPoint = start;
            spawner.Transform.SetParent(start, keepWorldPlace: false);
            if (settings.ReverseTrack)
                spawner.Transform.Rotation = Quaternion.LookRotation(-start.Forward, start.Up);
        }
        else
        {
            Transform point = new SceneObject("spawnPoint").Transform;
            point.SetParent(_raceMode.Transform, keepWorldPlace: false);
            point.SetPositionAndRotation(CurrentTrack.GetPosition(0, 0.5f), Quaternion.LookRotation(CurrentTrack.GetTangent(0, 0.5f)));
            VehicleSpawnPoint = point;
            spawner.Transform.SetParent(point, keepWorldPlace: false);
        }
        CurrentTrack.TryStartStreaming(spawner.Transform.Position, spawner.Transform.Forward, synchroneStart: true);
        return spawner;
    }

    /// <summary>Places the cars at the start line, in rows for a daily event.</summary>
    public void SpawnRacersBehindGrid()
    {
        Transform spawner = CreateSpawner().Transform;
        bool inRows = _raceMode.Opponents == OpponentsMode.AI && _raceMode.RaceModeData is { Modifier: RaceModeModifier.DailyEvent };
        for (int i = 0; i < _raceMode.Racers.Count; i++)
        {
            Racer racer = _raceMode.Racers[i];
            if (_raceMode.Opponents != OpponentsMode.AI && racer.Type != ActorType.RacePlayer)
                continue;
            Vector3 offset = inRows ? new Vector3(i % 2 == 0 ? -HalfRowWidth : HalfRowWidth, 0f, -RowDistance * (i / 2)) : Vector3.Zero;
            Place(racer, spawner, offset);
        }
        RaiseVehiclesPlaced();
    }

    /// <summary>Places the cars on the track's own grid, in the order of <see cref="InitialRankings"/>.</summary>
    public IEnumerator SpawnRacersFromStartingLocationsRoutine()
    {
        if (CurrentTrack.SceneObject?.GetComponentInChildren<StartingLocationsComponent>() is not { } locations)
        {
            Log.Warning($"{Tag}(SpawnRacersFromStartingLocations) - no StartingLocationsComponent found, fall back to StaggeredRows");
            yield return SpawnRacersInStaggeredRowsRoutine();
            yield break;
        }
        Transform spawner = CreateSpawner().Transform;
        for (int slot = 0; slot < _initialRankings.Count; slot++)
        {
            if (_initialRankings[slot] is not { } racer)
                continue;
            if (!locations.GetStartLocation(slot, out Vector3 position, out Quaternion rotation))
                continue;
            spawner.SetPositionAndRotation(position, rotation);
            Place(racer, spawner, Vector3.Zero);
        }
        RaiseVehiclesPlaced();
    }

    /// <summary>Returns whether the AI can choose a speed for each car. If there are several cars, the AI must know the other cars first.</summary>
    public bool AreAiBehaviourReady(List<Racer> racers)
    {
        foreach (Racer racer in racers)
        {
            if (racer.Actor is not { HasDynamics: true, Dynamics.AiBehaviour: IStatesAiBehaviour behaviour })
                return false;
            if (racers.Count > 1 && !behaviour.IsReady())
                return false;
        }
        return true;
    }

    /// <param name="maxVelocity">In m/s.</param>
    public void SetRollingStartVelocityFromAi(List<Racer> racers, float maxVelocity, float velocityCoef)
    {
        foreach (Racer racer in racers)
        {
            if (racer.Actor is not { HasDynamics: true, Dynamics: { AiBehaviour: IStatesAiBehaviour behaviour } dynamics })
                continue;
            dynamics.InitialLongitudinalVelocity = MathF.Min(behaviour.GetRequestedVelocity() * velocityCoef, maxVelocity);
        }
        RaiseVehiclesPlaced();
    }

    /// <summary>Creates the spawner after a recording has placed the cars. Nothing calls this method.</summary>
    public void OnVehiclePlacedFromWayData() => CreateSpawner();

    public void Delete()
    {
        _race = null;
        VehicleSpawnPoint = null;
        _raceMode = null!;
    }

    private static void RaiseVehiclesPlaced() => AiManager?.RaiseEvent((int)IAiManager.EventType.VehiclesPlaced, null);

    private static void Place(Racer? racer, Transform place, Vector3 offset, float velocity = 0f, int lapIndex = -1) =>
        racer?.Actor?.SetMotion(
            place,
            initializeTransform: true,
            isRestartTransform: true,
            forcePhysXTransform: true,
            offset,
            velocity,
            lapIndex
        );
}
