using System.Collections;
using QuorProfile;
using Vehicle;
using Zorvik.UI;

// Takes snapshots of cars. The required objects are only loaded during that time.
public static partial class VehicleSnapshotHelpers
{
    public const string _snapshotMakerPath = "GUI/Vehicle/VehicleSnapshotMaker";

    private static readonly Queue<(QuorVehicleProfile Profile, Action<QuorVehicleProfile?, Sprite?>? Callback)> _pendingSnapshots = [];

    private static BundledRessourceContainer<SceneObject>? _vehicleSnapshotMakerContainer;
    private static int _activeLoaderCount;
    private static RoutineEx? _snapshotRoutine;

    private static BundledRessourceContainer<SceneObject> Container => _vehicleSnapshotMakerContainer ??= new(_snapshotMakerPath);

    /// <summary>Loads a car that isn't in the scene, and takes a snapshot of it.</summary>
    public static void TakeSnapshot(QuorVehicleProfile vehicleProfile, Action<QuorVehicleProfile?, Sprite?>? snapshotTakenCallback)
    {
        ListenToGameModes();
        _pendingSnapshots.Enqueue((vehicleProfile, snapshotTakenCallback));
        if (_snapshotRoutine is null or { IsDone: true })
            _snapshotRoutine = RoutineManager.Start(TakePendingSnapshots());
    }

    /// <summary>Takes a snapshot of a car in the scene.</summary>
    /// <param name="profile">The profile for which the snapshot is saved. Null uses the car's own.</param>
    public static void TakeSnapshot(
        Actor vehicleActor,
        QuorVehicleProfile? profile,
        Action<QuorVehicleProfile?, Sprite?>? snapshotTakenCallback
    ) => RoutineManager.Start(new VehicleSnapshotMakerLoader(vehicleActor, profile, OnSnapshotMakerLoaded, snapshotTakenCallback).Load());

    private static void OnSnapshotMakerLoaded(
        SceneObject? template,
        Actor? vehicleActor,
        QuorVehicleProfile? profile,
        Action<QuorVehicleProfile?, Sprite?>? callback
    )
    {
        // The car may have been removed or hidden while the snapshot maker was loading.
        if (template is null || vehicleActor == null || !vehicleActor.SceneObject.ActiveInHierarchy)
        {
            callback?.Invoke(profile, null);
            return;
        }
        SceneObject instance = EngineObject.Clone(template);
        Texture? picture = callback is null ? null : VehicleSnapshotMaker.CreateSnapshotTexture();
        if (!instance.GetComponent<VehicleSnapshotMaker>()!.TakeSnapshot(vehicleActor, picture, profile))
        {
            Logger.LogError(
                nameof(VehicleSnapshotHelpers),
                $"Can't take snapshot of vehicleActor : {(profile ?? vehicleActor.Profile)?.UniqueID}"
            );
        }
        EngineObject.Destroy(instance);
        callback?.Invoke(profile, CreateSprite(picture!));
    }

    private static IEnumerator TakePendingSnapshots()
    {
        var loader = new VehicleSnapshotMakerLoader(null, null, null, null);
        SceneObject? instance = null;
        try
        {
            yield return loader.Begin();
            if (loader.SnapshotMakerObject is { } template)
                instance = EngineObject.Clone(template);
            while (_pendingSnapshots.TryPeek(out var request))
            {
                // The instance is destroyed with the scene in which it was created.
                VehicleSnapshotGenerator? generator = instance.Alive?.GetComponent<VehicleSnapshotGenerator>();
                if (generator is null)
                    request.Callback?.Invoke(request.Profile, null);
                else
                    yield return generator.TakeSnapshotOfVehicle_crt(request.Profile, request.Callback);
                if (_pendingSnapshots.TryPeek(out var first) && first == request)
                    _pendingSnapshots.Dequeue();
            }
        }
        finally
        {
            if (instance != null)
                EngineObject.Destroy(instance);
            loader.End();
        }
    }

    /// <summary>Loads the object that takes snapshots. Several loaders can exist at the same time.</summary>
    public sealed class VehicleSnapshotMakerLoader(
        Actor? vehicleActor,
        QuorVehicleProfile? profile,
        Action<SceneObject?, Actor?, QuorVehicleProfile?, Action<QuorVehicleProfile?, Sprite?>?>? callback,
        Action<QuorVehicleProfile?, Sprite?>? snapshotTakenCallback
    )
    {
        public bool IsLoading { get; private set; }

        /// <summary>The object that takes snapshots. Null if it couldn't be loaded.</summary>
        public SceneObject? SnapshotMakerObject { get; private set; }

        /// <summary>Loads the object, calls the callback, and releases the object.</summary>
        public IEnumerator Load()
        {
            try
            {
                yield return Begin();
                callback?.Invoke(SnapshotMakerObject, vehicleActor, profile, snapshotTakenCallback);
            }
            finally
            {
                End();
            }
        }

        internal IEnumerator Begin()
        {
            IsLoading = true;
            _activeLoaderCount++;
            if (_activeLoaderCount == 1)
                Container.LoadRessource();
            while (Container.IsLoading)
                yield return null;
            SnapshotMakerObject = Container.ContainedRessource;
            IsLoading = false;
        }

        internal void End()
        {
            SnapshotMakerObject = null;
            _activeLoaderCount--;
            if (_activeLoaderCount > 0)
                return;
            _vehicleSnapshotMakerContainer?.Delete();
            _vehicleSnapshotMakerContainer = null;
        }
    }
}
