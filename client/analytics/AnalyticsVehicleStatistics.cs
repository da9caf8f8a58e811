using System.Collections;
using QuorProfile;
using Vehicle;

namespace Analytics;

/// <summary>The performance index of each of the player's cars on each kind of road. Working them out takes a few frames for each car.</summary>
public sealed class AnalyticsVehicleStatistics
{
    private static readonly RoadType[] _roadTypes = Enum.GetValues<RoadType>();

    private readonly Dictionary<(int Car, RoadType Road), int> _computed = [];
    private Listeners<Action> _onLoadedEvent;

    /// <summary>The cars that were asked for are worked out.</summary>
    public event Action OnLoadedEvent { add => _onLoadedEvent.Add(value); remove => _onLoadedEvent.Remove(value); }

    public void ComputeVehiclesIP(List<QuorVehicleProfile> vehicleProfiles) => RoutineManager.Start(ComputeVehiclesIPOperation([.. vehicleProfiles]));

    /// <summary>0 for a car that wasn't worked out.</summary>
    public int GetVehicleIP(int playerVehicleID, RoadType roadType) => _computed.GetValueOrDefault((playerVehicleID, roadType));

    private IEnumerator ComputeVehiclesIPOperation(QuorVehicleProfile[] cars)
    {
        foreach (QuorVehicleProfile car in cars)
        {
            var statistics = new VehicleStatistics(car, new VehicleCharacteristicsComputationData(car));
            foreach (RoadType road in _roadTypes)
            {
                yield return statistics.CreateComputeRoutine(road);
                _computed[(car.UniqueID, road)] = (int)statistics.OverallIP;
            }
        }
        _onLoadedEvent.Alive?.Invoke();
    }
}
