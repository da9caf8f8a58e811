/*
 * Loads one car at a time through an ActorLoader, photographs it once it is loaded, and unloads it
 * again. Requests for one profile, the selected settings or the whole database all end in
 * LoadActor, and OnLoadStateChanged does the rest. The routines learn of the end by polling the
 * loading flag, so every path that finishes or abandons a load must reset it. A finished picture
 * is handed over through a field, and only for requests with a callback.
 */
using System.Collections;
using QuorProfile;
using Vehicle;
using Zorvik.Vehicle;

/// <summary>Takes snapshots of cars that aren't in the scene. Loads each car outside of the visible area.</summary>
public sealed class VehicleSnapshotGenerator : Component
{
    /// <summary>Maximum time for loading a car, in real seconds. After that, there is no snapshot.</summary>
    private const float LoadTimeout = 30f;

    /// <summary>Settings of the cars for <see cref="TakeSnapshotOfSelectedVehicle"/> and <see cref="TakeSnapshotsOfAllVehicles"/>.</summary>
    [Authored]
    internal VehicleProfileGeneratorDatabase? _vehicleProfileDatabase;

    [Authored]
    internal int _selectedVehicleIndex;

    [Authored]
    internal VehicleSnapshotMaker _snapshotMaker = null!;

    /// <summary>Parent of the loaded car, outside the view of other cameras.</summary>
    [Authored]
    internal Transform _actorParent = null!;

    [Authored]
    internal Actor _actorTemplate = null!;

    /// <summary>
    /// Kept after the car is unloaded, so that another request for the same profile object can use
    /// it again.
    /// </summary>
    private ActorLoader? _actorLoader;
    /// <summary>
    /// True from the request until the snapshot is taken, the load fails or the loader is deleted.
    /// New requests are refused in the meantime.
    /// </summary>
    private bool _loadingActor;
    /// <summary>
    /// Tells OnLoadStateChanged to create a texture and keep the sprite for a callback.
    /// </summary>
    private bool _waitingForSnapshot;
    private Routine? _allSnapshotRoutine;
    private Sprite? _currentSnapshotTaken;

    public VehicleProfileGeneratorDatabase? VehicleProfileDatabase
    {
        get => _vehicleProfileDatabase;
        set => _vehicleProfileDatabase = value;
    }

    public int SelectedVehicleIndex
    {
        get => _selectedVehicleIndex;
        set => _selectedVehicleIndex = value;
    }

    /// <summary>Takes a snapshot of a car that isn't in the scene. The callback gets null if this fails.</summary>
    public IEnumerator TakeSnapshotOfVehicle_crt(QuorVehicleProfile profile, Action<QuorVehicleProfile?, Sprite?>? callback)
    {
        // Without this reset, a failed load would hand the previous car's sprite to the callback.
        _currentSnapshotTaken = null;
        _waitingForSnapshot = callback is not null;
        // If there is no snapshot maker, no load begins. The loop below is then skipped and the
        // callback gets null at once.
        TakeSnapshotOfVehicle(profile);
        float start = Clock.RealTime;
        // The second condition ends the wait when this component is destroyed.
        while (_loadingActor && this != null)
        {
            if (Clock.RealTime - start > LoadTimeout)
            {
                Logger.LogError(nameof(VehicleSnapshotGenerator), $"Loading {profile} for a snapshot has timed out.");
                // Also detaches the event handler, so a car that finishes loading late is no
                // longer photographed.
                TryDeleteActor();
                break;
            }
            yield return null;
        }
        callback?.Invoke(profile, _currentSnapshotTaken);
    }

    public void TakeSnapshotOfVehicle(QuorVehicleProfile? profile)
    {
        if (_snapshotMaker == null || profile is null)
            return;
        if (_loadingActor)
        {
            Logger.LogError(nameof(VehicleSnapshotGenerator), "Could not load actor as an actor is already loading.");
            return;
        }
        LoadActor(profile);
    }

    /// <summary>Takes a snapshot of a random car that matches the settings.</summary>
    public void TakeSnapshotOfVehicle(VehicleProfileGeneratorSettings settings) => TakeSnapshotOfVehicle(settings.GenerateRandomProfile());

    public void TakeSnapshotOfSelectedVehicle()
    {
        // A negative index skips this branch and is reported as out of bounds below. The database
        // is therefore only read when it exists.
        if (_selectedVehicleIndex >= 0 && _vehicleProfileDatabase == null)
            ReportError($"Could not load selected vehicle {_selectedVehicleIndex} because the profile database is empty.");
        else if (_selectedVehicleIndex < 0 || _selectedVehicleIndex >= _vehicleProfileDatabase!.ProfileList.Count)
            ReportError($"Could not load selected vehicle {_selectedVehicleIndex} because the index is out of bounds.");
        else if (_vehicleProfileDatabase.ProfileList[_selectedVehicleIndex] is { } settings)
            TakeSnapshotOfVehicle(settings);
        else
            ReportError($"Could not load model n°{_selectedVehicleIndex} because the id can't be found in the database.");
    }

    public void TakeSnapshotsOfAllVehicles()
    {
        // Two runs would compete for the single loader, so an earlier one is stopped first.
        if (_allSnapshotRoutine is not null)
            StopRoutine(_allSnapshotRoutine);
        _allSnapshotRoutine = StartRoutine(TakeAll());
    }

    /// <summary>
    /// Waits for each car before starting the next. Without a callback no sprite is created, and
    /// null entries are skipped.
    /// </summary>
    public IEnumerator TakeSnapshotsOfVehicles_crt(List<QuorVehicleProfile?> profiles)
    {
        foreach (QuorVehicleProfile? profile in profiles)
            if (profile is not null)
                yield return TakeSnapshotOfVehicle_crt(profile, null);
    }

    protected override void OnDestroy() => TryDeleteActor();

    private IEnumerator TakeAll()
    {
        if (_vehicleProfileDatabase == null)
        {
            ReportError("Vehicle Profile Database is null!");
            yield break;
        }
        foreach (VehicleProfileGeneratorSettings? settings in _vehicleProfileDatabase.ProfileList)
        {
            if (settings is null)
                continue;
            TakeSnapshotOfVehicle(settings);
            // Starting the next car earlier would be refused with an error, as the loader is still
            // busy.
            while (_loadingActor)
                yield return null;
        }
        Logger.Log(nameof(VehicleSnapshotGenerator), "All Snapshots done !");
    }

    private void LoadActor(QuorVehicleProfile profile)
    {
        // Compares references, not contents. An equal profile in another object still gets a new
        // loader.
        if (_actorLoader is not null && !ReferenceEquals(_actorLoader.ActorProfile, profile))
            TryDeleteActor();
        if (_actorLoader is null)
        {
            _actorLoader = new ActorLoader(profile);
            _actorLoader.LoadStateChanged += OnLoadStateChanged;
        }
        // Set before the call, because a state change raised during Load would otherwise have its
        // reset overwritten.
        _loadingActor = true;
        _actorLoader.Load(_actorTemplate, _actorParent);
    }

    private void TryDeleteActor()
    {
        if (_actorLoader is null)
            return;
        // Detached before the deletion, so that state changes caused by it don't reach the
        // handler. The flag is therefore reset here. Without a loader the method does nothing, so
        // repeated calls are harmless.
        _actorLoader.LoadStateChanged -= OnLoadStateChanged;
        _actorLoader.Delete();
        _actorLoader = null;
        _loadingActor = false;
    }

    private void OnLoadStateChanged(IActorLoader.LoadState state)
    {
        if (state == IActorLoader.LoadState.Unloaded)
        {
            // Reset these also if the car couldn't be created.
            _loadingActor = false;
            return;
        }
        // Intermediate states leave the flag set, and the routines keep waiting.
        if (state != IActorLoader.LoadState.Loaded)
            return;
        if (_snapshotMaker != null)
        {
            Texture? picture = _waitingForSnapshot ? VehicleSnapshotMaker.CreateSnapshotTexture() : null;
            // The request is used up. A later load without a callback must not create a texture.
            _waitingForSnapshot = false;
            _snapshotMaker.TakeSnapshot(_actorLoader!.LoadedActor, picture, null);
            if (picture is not null)
                _currentSnapshotTaken = VehicleSnapshotHelpers.CreateSprite(picture);
        }
        _loadingActor = false;
        // Comes last, since the snapshot needs the loaded car.
        _actorLoader!.Unload();
    }

    private static void ReportError(string message) => Logger.LogError(nameof(VehicleSnapshotGenerator), message);
}
