using Vehicle;
using VehicleDealerInternal;
using Zorvik.Vehicle;

// The cars for sale, each on its stand.
public sealed partial class VehicleDealer
{
    /// <summary>The stands for the first cars of the dealer's list, in order.</summary>
    [Authored]
    internal List<Transform> _stands = [];

    private readonly List<Actor?> _cars = [];
    private readonly List<Actor> _selectionBlacklist = [];
    private int _pendingModel;
    private bool _isIntroShown;

    /// <summary>Ids of the models for sale.</summary>
    public IReadOnlyList<int> CurrentVehicleIds { get; private set; } = [];

    public bool IsActorSelectable(Actor actor) => !_selectionBlacklist.Contains(actor);

    public void AddActorToBlackList(Actor actor)
    {
        if (!_selectionBlacklist.Contains(actor))
            _selectionBlacklist.Add(actor);
    }

    public void RemoveActorFromBlacklist(Actor actor) => _selectionBlacklist.Remove(actor);

    /// <summary>Always returns null, because no shape limits the camera's distance from a car.</summary>
    public static OrbitalCamLimitsExtern? GetOrbitalCamLimitExternForCar(Actor car) => null;

    public static OrbitalCamLimitsIntern? GetOrbitalCamLimitInternForCar(Actor car) =>
        car.GetComponentInChildren<OrbitalCamLimitsIntern>(includeInactive: true);

    // Bound to the arrows of the purchase menu.

    public void OnNextVehicleLeft(int currentIndex) => Next(currentIndex, -1, nameof(OnNextVehicleLeft));

    public void OnNextVehicleRight(int currentIndex) => Next(currentIndex, 1, nameof(OnNextVehicleRight));

    public bool IsVehicleIndexSelectable(int index) => GetActorAtIndex(index) is { IsCreationComplete: true } car && IsActorSelectable(car);

    /// <summary>Returns the car on a stand, or null if the stand is empty.</summary>
    public Actor? GetActorAtIndex(int index) => index >= 0 && index < _cars.Count && _cars[index] is { } car && car != null ? car : null;

    public bool TrySwitchToNewVehicle(int index)
    {
        if (!IsVehicleIndexSelectable(index) || _buildingSelectedSequence is not { SequenceRunning: true } closeUp)
            return false;
        closeUp.SelectedVehicle = GetActorAtIndex(index);
        return true;
    }

    /// <summary>Opens the close-up of a car as soon as it's loaded.</summary>
    internal void CloseUpWhenReady(int model)
    {
        int index = _cars.FindIndex(car => car?.Profile?.ModelDescUniqueID == model);
        if (GetActorAtIndex(index) is not { } car)
            return;
        _pendingModel = model;
        car.CreationCompleted += OnPendingCarReady;
    }

    /// <summary>Opens the close-up of a car. Returns false if the car isn't loaded, and during the intro or another sequence.</summary>
    internal bool TrySelect(Actor? car)
    {
        if (_isIntroShown || car == null || !car.IsCreationComplete || _freeRoamSequence is not { SequenceRunning: true } free)
            return false;
        free.GoToSelectSequence(car);
        return true;
    }

    private void Next(int index, int step, string caller)
    {
        int count = CurrentVehicleIds.Count;
        if (count == 0)
            return;
        for (int i = 0; i < count; i++)
        {
            index = MathHelper.PositiveModulo(index + step, count);
            if (CurrentVehicleIds[index] is <= 0 or int.MaxValue)
                continue;
            TrySwitchToNewVehicle(index);
            return;
        }
        Logger.LogError(nameof(VehicleDealer), $"{caller} : can't find next vehicle !");
    }

    private void PlaceCars()
    {
        Catalog? catalog = DatabaseManager.TryGetInstance?.GetCatalog<Catalog>();
        for (int i = 0; i < CurrentVehicleIds.Count; i++)
        {
            ModelDescription? model =
                i < _stands.Count && CurrentVehicleIds[i] is > 0 and < int.MaxValue
                    ? catalog?.FindModelDescription(CurrentVehicleIds[i])
                    : null;
            _cars.Add(
                model is null ? null : new IActorLoader(model.CreateDefaultProfile(randomPaint: true)).Load(_vehicleTemplate, _stands[i])
            );
        }
    }

    /// <summary>Limits the free camera to the area of the stands.</summary>
    private void SetCameraBounds()
    {
        var stands = new Bounds(_stands[0].Position, Vector3.Zero);
        foreach (Transform stand in _stands)
            stands.Encapsulate(stand.Position);
        _cameraFreeRoam.SetBounds(stands.Min, stands.Max, DeduzazovudIrad.AimingPolicy.DontAim, travelDuration: 0f, initDistance: false);
    }

    /// <summary>Clears the list. The cars themselves are destroyed with the scene.</summary>
    private void ClearCars()
    {
        _cars.Clear();
        _selectionBlacklist.Clear();
        CurrentVehicleIds = [];
    }

    private void OnPendingCarReady(Actor car)
    {
        car.CreationCompleted -= OnPendingCarReady;
        // The close-up opens from the free-roam sequence, which may not have started yet.
        if (car.Profile?.ModelDescUniqueID == _pendingModel)
            RoutineManager.Start(Enter());

        System.Collections.IEnumerator Enter()
        {
            while (CurrentState == State.Active && _freeRoamSequence is { SequenceRunning: false })
                yield return null;
            TrySelect(car);
        }
    }
}
