using RaceSettings;
using Vehicle;

/// <summary>Rivals far from the player slide along the racing line; those near by are simulated.</summary>
public sealed class DynamicsLODSwitcher : IDeletable
{
    private LiveRanking? _liveRanking;
    private RaceModesGlobalSettings.DynamicsLODSettings? _distances;

    /// <summary>The next choice of <see cref="ToggleLOD"/> is the full simulation.</summary>
    private bool fakedPhysics;

    /// <summary>Developers choose for all rivals at once, and distances don't count.</summary>
    public bool enableDebug { get; set; }

    private static bool IsFakeAllowed => !DunvikDebugManager.Instance.DebugSettings.NoFakeSimulation;

    public void Init(LiveRanking liveRanking) => (_liveRanking, _distances) =
        (liveRanking, DatabaseManager.TryGetInstance?.GetCatalog<RaceSettingsCatalog>()?.Description?.RaceModesGlobalSettings?.DynamicsLOD);

    /// <summary>
    /// Once a frame, ahead of the nearest player and behind him. Between the two distances a rival stays as he is. Several players on one
    /// screen may be far apart; and whoever has finished still drives among the others.
    /// </summary>
    public void UpdateDynamicsLOD()
    {
        if (enableDebug || _liveRanking is not { SortedActors: var cars } || _distances is not { } distances) return;
        for (int i = 0; i < cars.Count; i++)
        {
            if (!cars[i].HasDynamics || cars[i].IsHero || cars[i].ForceInactive) continue;
            float distance = float.MaxValue;
            bool isAhead = false;
            for (int j = 0; j < cars.Count; j++)
            {
                if (!cars[j].HasDynamics || !cars[j].IsHero) continue;
                float toPlayer = GetDistance(cars[i], cars[j]);
                if (toPlayer < distance) (distance, isAhead) = (toPlayer, i < j);
            }
            if (distance == float.MaxValue) return;
            Switch(cars[i], distance, isAhead ? distances.ForwardDistanceToSimplified : distances.BackDistanceToSimplified,
                isAhead ? distances.ForwardDistanceToFake : distances.BackDistanceToFake);
        }
    }

    /// <summary>Lets all rivals slide along the racing line, or simulates all: in turn.</summary>
    /// <param name="currentRank">The place of the car that stays as it is, from 0.</param>
    public void ToggleLOD(int currentRank)
    {
        if (_liveRanking is not { ActiveActors: { Count: > 0 } racing })
        {
            Log.Info("[DynLODSwitcher] Live Ranking is not set !");
            return;
        }
        for (int i = 0; i < racing.Count; i++)
        {
            if (i == currentRank || !racing[i].HasDynamics || racing[i].IsHero || !IsFakeAllowed) continue;
            Log.Info($"[DynLODSwitcher] Set IA Physiscs to {(fakedPhysics ? "Simplified" : "Faked")}");
            racing[i].Dynamics.IsFakeSimulationEnabled = !fakedPhysics;
        }
        fakedPhysics = !fakedPhysics;
    }

    public void Delete() => (_liveRanking, _distances) = (null, null);

    /// <summary>The distance of a rival along the road. Over the start line it is the shorter way round that counts.</summary>
    private static float GetDistance(Actor rival, Actor player)
    {
        float distance = MathF.Abs(rival.RacingLineDistanceInCurrentLap - player.RacingLineDistanceInCurrentLap);
        return MathF.Min(distance, MathF.Abs(player.RaceLapLength - distance));
    }

    private static void Switch(Actor rival, float distance, float toSimplified, float toFake)
    {
        if (!IsFakeAllowed || distance < toSimplified) rival.Dynamics.IsFakeSimulationEnabled = false;
        else if (distance >= toFake) rival.Dynamics.IsFakeSimulationEnabled = true;
    }
}
