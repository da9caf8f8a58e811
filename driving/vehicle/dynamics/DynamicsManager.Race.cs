namespace Zorvik.Vehicle;

/// <summary>The opponents in a race, and their positions relative to each vehicle.</summary>
public sealed partial class DynamicsManager
{
    private bool _isRaceInitialized;

    /// <summary>Whether each vehicle has its table of opponents.</summary>
    public bool IsRaceInitialized => _isRaceInitialized;

    public bool IsRaceInitializable()
    {
        if (_isRaceInitialized)
            return false;
        foreach (Dynamics dynamics in _dynamicsList)
            if (dynamics.RacingLineAnalyzer is not { IsInitialized: true })
                return false;
        return true;
    }

    /// <summary>Initialises the race once the last vehicle has its position on the grid.</summary>
    public void HandleDynamicsEvent(object sender, EventType eventType)
    {
        if (eventType is not (EventType.RaceDataInitialized or EventType.RaceRankingInitialized))
            return;
        lock (_locker)
            TryInitializeRace();
    }

    public bool CanUpdateRelativeRaceData() => _isRaceInitialized && _isCollisionBetweenVehiclesEnabled;

    /// <summary>Computes the positions of the opponents relative to each vehicle. Returns false if they aren't needed.</summary>
    public bool TryUpdateRelativeRaceData()
    {
        if (!CanUpdateRelativeRaceData())
            return false;
        for (int i = 0; i < _dynamicsList.Count; i++)
            TryUpdateRelativeRaceData(i);
        return true;
    }

    /// <summary>
    /// Computes the positions of the opponents relative to one vehicle. The caller must check <see cref="CanUpdateRelativeRaceData"/> first.
    /// </summary>
    public void TryUpdateRelativeRaceData(int vehicleIndex)
    {
        Dynamics dynamics = _dynamicsList[vehicleIndex];
        OpponentRaceData[] opponents = dynamics.Analyzer.OpponentRaceDataArray;
        // The last rival may have been removed while it overlapped with the vehicle.
        if (opponents.Length == 0)
            dynamics.IsOverlappingOpponent = false;
        if (opponents.Length < _dynamicsList.Count - 1)
            return;
        foreach (ref OpponentRaceData opponent in opponents.AsSpan())
            dynamics.TryComputeRelativeRaceData(ref opponent);
    }

    private bool TryInitializeRace()
    {
        if (_dynamicsList.Count == 0 || !IsRaceInitializable())
            return false;
        _dynamicsList.Sort(static (a, b) => a.RacingLineAnalyzer!.InitialRaceRanking.CompareTo(b.RacingLineAnalyzer!.InitialRaceRanking));
        UpdateOpponents();
        foreach (Dynamics dynamics in _dynamicsList)
            dynamics.EventHandler -= HandleDynamicsEvent;
        UpdateNetworkClientPlayerSimulatedLocallyCount();
        _isRaceInitialized = true;
        return true;
    }

    /// <summary>Fills each vehicle's table of opponents with all other vehicles, in the order of the list.</summary>
    private void UpdateOpponents()
    {
        for (int i = 0; i < _dynamicsList.Count; i++)
        {
            DynamicsAnalyzer analyzer = _dynamicsList[i].Analyzer;
            analyzer.OpponentCount = _dynamicsList.Count - 1;
            for (int j = 0; j < _dynamicsList.Count; j++)
                if (j != i)
                    analyzer.OpponentRaceDataArray[j < i ? j : j - 1].Dynamics = _dynamicsList[j];
        }
    }

    /// <summary>
    /// Removes a vehicle from the other vehicles' tables of opponents. Only used while the race isn't initialised. The tables may still be filled
    /// from an earlier initialisation.
    /// </summary>
    private void RemoveOpponent(Dynamics dynamics)
    {
        foreach (Dynamics other in _dynamicsList)
        {
            if (!other.IsInstantiated)
                continue;
            foreach (ref OpponentRaceData opponent in other.Analyzer.OpponentRaceDataArray.AsSpan())
                if (ReferenceEquals(opponent.Dynamics, dynamics))
                    opponent = OpponentRaceData.Null;
        }
    }
}
