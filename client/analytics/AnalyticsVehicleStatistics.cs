using System.Collections;
using QuorProfile;
using Vehicle;
using Zorvik.Common.Player;

namespace Analytics;

/// <summary>
/// Computes the performance index of the player's cars on each type of road. The cars drive in a simulation, which takes many frames and pauses
/// during a race.
/// </summary>
public sealed class AnalyticsVehicleStatistics
{
    private static readonly RoadType[] _roadTypes = Enum.GetValues<RoadType>();

    private readonly Dictionary<RoadType, Dictionary<int, int>> _vehiclesComputedIPs = _roadTypes.ToDictionary(
        static road => road,
        static _ => new Dictionary<int, int>()
    );
    private readonly List<QuorVehicleProfile> _waiting = [];

    /// <summary>
    /// The car that is being measured, or null. The same car can be in the queue again, because it may have changed in the meantime.
    /// </summary>
    private QuorVehicleProfile? _measuredCar;
    private bool _isComputing;
    private Listeners<Action> _onLoadedEvent;

    /// <summary>Raised when all requested cars are computed.</summary>
    public event Action OnLoadedEvent
    {
        add => _onLoadedEvent.Add(value);
        remove => _onLoadedEvent.Remove(value);
    }

    private static bool IsDatabaseLoaded => DatabaseManager.TryGetInstance is { IsDatabaseLoaded: true };

    /// <summary>Whether a game mode other than a race is active. Also true without a game manager.</summary>
    private static bool IsOutsideRace =>
        GameManager.TryGetInstance is not { } game || game.CurrentGameMode is { CurrentState: IGameMode.State.Active } and not IRaceMode;

    /// <summary>Computes the performance index of all cars, including those that are lent to the player.</summary>
    public void ComputeVehiclesIP(IPlayerProfile playerProfile)
    {
        if (IsDatabaseLoaded)
            ComputeVehiclesIP(QuorPlayerHelper.RetrievePlayerCars(includeExtraVehicles: true, playerProfile));
    }

    public void ComputeVehiclesIP(List<QuorVehicleProfile> vehicleProfiles)
    {
        _waiting.AddRange(vehicleProfiles.Except(_waiting).ToArray());
        if (_isComputing)
            return;
        _isComputing = true;
        RoutineManager.Start(ComputeVehiclesIPOperation());
    }

    /// <summary>Called when a car is added or removed.</summary>
    public void ComputeVehicleIP(QuorVehicleProfile vehicleProfile, VehicleChange change)
    {
        if (!IsDatabaseLoaded)
            return;
        if (change is VehicleChange.Add or VehicleChange.AddAsExtra)
        {
            ComputeVehiclesIP([vehicleProfile]);
            return;
        }
        if (change != VehicleChange.RemovedFromExtra)
            throw new NotImplementedException($"{change}");
        _waiting.Remove(vehicleProfile);
        if (_measuredCar == vehicleProfile)
            _measuredCar = null;
        foreach (Dictionary<int, int> cars in _vehiclesComputedIPs.Values)
            cars.Remove(vehicleProfile.UniqueID);
    }

    /// <summary>Returns the performance index of a car, including the player's research; 0 if it isn't computed yet.</summary>
    public int GetVehicleIP(int playerVehicleID, RoadType roadType) =>
        AddWork(_vehiclesComputedIPs.GetValueOrDefault(roadType)?.GetValueOrDefault(playerVehicleID) ?? 0);

    /// <summary>Returns the highest index of all cars, including the player's research; 0 without any cars.</summary>
    public int GetVehiclesHighestIP(RoadType roadType) =>
        AddWork(Math.Max(0, _vehiclesComputedIPs.GetValueOrDefault(roadType)?.Values.DefaultIfEmpty().Max() ?? 0));

    public override string ToString()
    {
        IEnumerable<string> roads = _vehiclesComputedIPs.Select(static road => $"{road.Key} : {ListCars(road.Value)}");
        return $"[{string.Join(" | ", roads)}]";

        static string ListCars(Dictionary<int, int> cars) => string.Concat(cars.Select(static car => $"{car.Key}={car.Value};"));
    }

    private static int AddWork(int index) =>
        index > 0 ? index + Zorvik.Kivo.ResearchAndDevelopment.RnDHelpers.ComputeResearchIndexGain() : 0;

    private IEnumerator ComputeVehiclesIPOperation()
    {
        while (_waiting is [var car, ..])
        {
            _waiting.RemoveAt(0);
            _measuredCar = car;
            var statistics = new VehicleStatistics(car, new VehicleCharacteristicsComputationData(car)) { IsOfOtherPlayer = true };
            foreach (RoadType road in _roadTypes)
            {
                while (!IsOutsideRace)
                    yield return null;
                yield return statistics.CreateComputeRoutine(road);
                // The car may have been removed meanwhile.
                if (_measuredCar != car)
                    break;
                _vehiclesComputedIPs[road][car.UniqueID] = (int)statistics.OverallIP;
            }
        }
        _measuredCar = null;
        _isComputing = false;
        _onLoadedEvent.Alive?.Invoke();
    }
}
