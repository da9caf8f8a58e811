using RaceSettings;
using Vehicle;

/// <summary>Moves distant rivals along the racing line and simulates only those near the player.</summary>
public sealed class DynamicsLODSwitcher : IDeletable
{
    private LiveRanking? _liveRanking;
    private RaceModesGlobalSettings.DynamicsLODSettings? _distances;

    /// <summary>Whether the next call of <see cref="ToggleLOD"/> restores the simulation.</summary>
    private bool fakedPhysics;

    /// <summary>Whether the switching by distance is off, so that developers can use <see cref="ToggleLOD"/>.</summary>
    public bool enableDebug { get; set; }

    private static bool IsFakeAllowed => !DunvikDebugManager.Instance.DebugSettings.NoFakeSimulation;

    public void Init(LiveRanking liveRanking)
    {
        _liveRanking = liveRanking;
        _distances = DatabaseManager.TryGetInstance?.GetCatalog<RaceSettingsCatalog>()?.Description?.RaceModesGlobalSettings?.DynamicsLOD;
    }

    /// <summary>Simulates rivals near a player, and moves distant rivals along the racing line. Called once per frame.</summary>
    public void UpdateDynamicsLOD()
    {
        if (enableDebug || _liveRanking is not { SortedActors: var cars } || _distances is not { } distances)
            return;
        for (int i = 0; i < cars.Count; i++)
        {
            if (!cars[i].HasDynamics || cars[i].IsHero || cars[i].ForceInactive)
                continue;
            float distance = float.MaxValue;
            bool isAhead = false;
            for (int j = 0; j < cars.Count; j++)
            {
                if (!cars[j].HasDynamics || !cars[j].IsHero)
                    continue;
                float toPlayer = GetDistance(cars[i], cars[j]);
                if (toPlayer < distance)
                {
                    distance = toPlayer;
                    isAhead = i < j;
                }
            }
            if (distance == float.MaxValue)
                return;
            Switch(
                cars[i],
                distance,
                isAhead ? distances.ForwardDistanceToSimplified : distances.BackDistanceToSimplified,
                isAhead ? distances.ForwardDistanceToFake : distances.BackDistanceToFake
            );
        }
    }

    /// <summary>Switches all rivals between the simulation and moving along the racing line.</summary>
    /// <param name="currentRank">Index of the car that stays as it is, from 0.</param>
    public void ToggleLOD(int currentRank)
    {
        if (_liveRanking is not { ActiveActors: { Count: > 0 } racing })
        {
            Log.Info("[DynLODSwitcher] Live Ranking is not set !");
            return;
        }
        for (int i = 0; i < racing.Count; i++)
        {
            if (i == currentRank || !racing[i].HasDynamics || racing[i].IsHero || !IsFakeAllowed)
                continue;
            Log.Info($"[DynLODSwitcher] Set IA Physiscs to {(fakedPhysics ? "Simplified" : "Faked")}");
            racing[i].Dynamics.IsFakeSimulationEnabled = !fakedPhysics;
        }
        fakedPhysics = !fakedPhysics;
    }

    public void Delete()
    {
        _liveRanking = null;
        _distances = null;
    }

    /// <summary>Returns the distance between two cars along the lap, the shorter way round.</summary>
    private static float GetDistance(Actor rival, Actor player)
    {
        float distance = MathF.Abs(rival.RacingLineDistanceInCurrentLap - player.RacingLineDistanceInCurrentLap);
        return MathF.Min(distance, MathF.Abs(player.RaceLapLength - distance));
    }

    private static void Switch(Actor rival, float distance, float toSimplified, float toFake)
    {
        if (!IsFakeAllowed || distance < toSimplified)
            rival.Dynamics.IsFakeSimulationEnabled = false;
        else if (distance >= toFake)
            rival.Dynamics.IsFakeSimulationEnabled = true;
    }
}
