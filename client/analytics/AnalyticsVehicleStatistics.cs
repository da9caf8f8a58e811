using System.Collections;
using QuorProfile;
using Vehicle;
using Zorvik.Common.Player;

namespace Analytics;

/// <summary>
/// The performance index of each of the player's cars on each kind of road. To work one out means to drive it, so they come one after the other, over
/// many frames, and a race is left in peace.
/// </summary>
public sealed class AnalyticsVehicleStatistics
{
    private static readonly RoadType[] _roadTypes = Enum.GetValues<RoadType>();

    private readonly Dictionary<RoadType, Dictionary<int, int>> _vehiclesComputedIPs = _roadTypes.ToDictionary(static road => road, static _ => new Dictionary<int, int>());
    private readonly List<QuorVehicleProfile> _waiting = [];

    /// <summary>On the road now. Whoever asks for it again wants what has changed meanwhile, so it waits once more.</summary>
    private QuorVehicleProfile? _measuredCar;
    private bool _isComputing;
    private Listeners<Action> _onLoadedEvent;

    /// <summary>All cars that were asked for are worked out.</summary>
    public event Action OnLoadedEvent { add => _onLoadedEvent.Add(value); remove => _onLoadedEvent.Remove(value); }

    private static bool IsDatabaseLoaded => DatabaseManager.TryGetInstance is { IsDatabaseLoaded: true };

    /// <summary>Something is on the screen, and it isn't a race.</summary>
    private static bool IsOutsideRace => GameManager.TryGetInstance is not { } game || game.CurrentGameMode is { CurrentState: IGameMode.State.Active } and not IRaceMode;

    /// <summary>Also the cars that are lent to him.</summary>
    public void ComputeVehiclesIP(IPlayerProfile playerProfile)
    {
        if (IsDatabaseLoaded) ComputeVehiclesIP(QuorPlayerHelper.RetrievePlayerCars(includeExtraVehicles: true, playerProfile));
    }

    public void ComputeVehiclesIP(List<QuorVehicleProfile> vehicleProfiles)
    {
        _waiting.AddRange(vehicleProfiles.Except(_waiting).ToArray());
        if (_isComputing) return;
        _isComputing = true;
        RoutineManager.Start(ComputeVehiclesIPOperation());
    }

    /// <summary>For a car that comes or goes.</summary>
    public void ComputeVehicleIP(QuorVehicleProfile vehicleProfile, VehicleChange change)
    {
        if (!IsDatabaseLoaded) return;
        if (change is VehicleChange.Add or VehicleChange.AddAsExtra)
        {
            ComputeVehiclesIP([vehicleProfile]);
            return;
        }
        if (change != VehicleChange.RemovedFromExtra) throw new NotImplementedException($"{change}");
        _waiting.Remove(vehicleProfile);
        if (_measuredCar == vehicleProfile) _measuredCar = null;
        foreach (Dictionary<int, int> cars in _vehiclesComputedIPs.Values) cars.Remove(vehicleProfile.UniqueID);
    }

    /// <summary>With what is researched by now; 0 for a car that isn't worked out.</summary>
    public int GetVehicleIP(int playerVehicleID, RoadType roadType) => AddWork(_vehiclesComputedIPs.GetValueOrDefault(roadType)?.GetValueOrDefault(playerVehicleID) ?? 0);

    /// <summary>0 without any.</summary>
    public int GetVehiclesHighestIP(RoadType roadType) => AddWork(Math.Max(0, _vehiclesComputedIPs.GetValueOrDefault(roadType)?.Values.DefaultIfEmpty().Max() ?? 0));

    public override string ToString() =>
        $"[{string.Join(" | ", _vehiclesComputedIPs.Select(static road => $"{road.Key} : {string.Concat(road.Value.Select(static car => $"{car.Key}={car.Value};"))}"))}]";

    private static int AddWork(int index) => index > 0 ? index + Zorvik.Kivo.ResearchAndDevelopment.RnDHelpers.ComputeResearchIndex() : 0;

    private IEnumerator ComputeVehiclesIPOperation()
    {
        while (_waiting is [var car, ..])
        {
            _waiting.RemoveAt(0);
            _measuredCar = car;
            var statistics = new VehicleStatistics(car, new VehicleCharacteristicsComputationData(car)) { IsOfOtherPlayer = true };
            foreach (RoadType road in _roadTypes)
            {
                while (!IsOutsideRace) yield return null;
                yield return statistics.CreateComputeRoutine(road);
                // The car may have gone meanwhile.
                if (_measuredCar != car) break;
                _vehiclesComputedIPs[road][car.UniqueID] = (int)statistics.OverallIP;
            }
        }
        _measuredCar = null;
        _isComputing = false;
        _onLoadedEvent.Alive?.Invoke();
    }
}
