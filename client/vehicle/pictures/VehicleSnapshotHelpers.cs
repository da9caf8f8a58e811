using System.Collections;
using System.Globalization;
using QuorProfile;
using Vehicle;
using Zorvik.Savegame;
using Zorvik.UI;

/// <summary>
/// Loads and takes snapshots of cars for menus. The savegame contains those of the player's cars. All others are included in the game.
/// </summary>
public static class VehicleSnapshotHelpers
{
    public const string VehicleSnapshotSettingsPath = "VehicleSnapshotSettings";
    public const string _snapshotMakerPath = "GUI/Vehicle/VehicleSnapshotMaker";

    private static VehicleSnapshotSettings? _vehicleSnapshotSettings;

    // Loaded with the first use, released at the end of the game mode.
    private static IAsyncRef? _snapshotBundleRef;

    // Contains the object that takes snapshots. Only exists while a loader needs it.
    private static BundledRessourceContainer<SceneObject>? _vehicleSnapshotMakerContainer;
    private static int _activeLoaderCount;

    private static readonly Queue<(QuorVehicleProfile Profile, Action<QuorVehicleProfile?, Sprite?>? Callback)> _pendingSnapshots = [];
    private static RoutineEx? _snapshotRoutine;

    static VehicleSnapshotHelpers() => GameLoop.Ended += Clear;

    private static BundledRessourceContainer<SceneObject> Container => _vehicleSnapshotMakerContainer ??= new(_snapshotMakerPath);

    public static Vector2 GetSnapshotSize() => TryRetrieveVehicleSnapshotSettings().SnapshotSize;

    public static string GetDefaultSnapshotsPath() => TryRetrieveVehicleSnapshotSettings().DefaultSnapshotsPath;

    /// <summary>Returns the file name of a model's default snapshot. Models without a snapshot use the snapshot of model 0.</summary>
    public static string GenerateFileName(int modelDescUniqueID) =>
        string.Create(CultureInfo.InvariantCulture, $"{modelDescUniqueID:0000000000}.png");

    /// <param name="loadedCallback">Gets null if there is no snapshot. Might never be called if the game mode ends first.</param>
    public static void LoadSnapshot(QuorVehicleProfile? vehicleProfile, Action<QuorVehicleProfile?, Sprite?>? loadedCallback)
    {
        if (vehicleProfile is null)
            return;
        if (vehicleProfile.UniqueID == QuorVehicleProfile.NoUniqueID)
        {
            RoutineManager.Start(GetSpriteFromDefaultDatabase(vehicleProfile, loadedCallback));
            return;
        }
        Savegame.LoadCarSnapshot(out byte[]? picture, vehicleProfile.UniqueID);
        Texture texture = VehicleSnapshotMaker.CreateSnapshotTexture();
        // Take a new snapshot if the saved one is missing or damaged.
        if (picture is { Length: > 0 } && texture.ReadImage(picture))
            loadedCallback?.Invoke(vehicleProfile, CreateSprite(texture));
        else
            TakeSnapshot(vehicleProfile, loadedCallback);
    }

    public static bool DoesPlayerVehicleSnapshotExist(QuorVehicleProfile? vehicleProfile) =>
        vehicleProfile is not null
        && vehicleProfile.UniqueID != QuorVehicleProfile.NoUniqueID
        && Savegame.DoesSnapshotExist(vehicleProfile.UniqueID);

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

    internal static Sprite CreateSprite(Texture texture) =>
        new(texture, new Rect(0f, 0f, texture.Width, texture.Height), new Vector2(0.5f, 0.5f)) { Name = texture.Name };

    private static VehicleSnapshotSettings TryRetrieveVehicleSnapshotSettings() =>
        _vehicleSnapshotSettings != null
            ? _vehicleSnapshotSettings
            : _vehicleSnapshotSettings = Resources.Load<VehicleSnapshotSettings>(VehicleSnapshotSettingsPath)
                ?? new VehicleSnapshotSettings();

    private static IEnumerator GetSpriteFromDefaultDatabase(
        QuorVehicleProfile profile,
        Action<QuorVehicleProfile?, Sprite?>? loadedCallback
    )
    {
        if (_snapshotBundleRef is null)
        {
            ListenToGameModes();
            var bundle = new IAsyncRef { FilePath = GetDefaultSnapshotsPath() };
            _snapshotBundleRef = bundle;
            yield return bundle.LoadAsync();
        }
        while (_snapshotBundleRef is { Resource.Status: AsyncResourceStatus.Loading })
            yield return null;
        // The game mode that requested the snapshot has ended.
        if (_snapshotBundleRef is null)
            yield break;
        int model = profile.ModelDescUniqueID;
        Texture? picture = null;
        if (_snapshotBundleRef.Resource is { Status: AsyncResourceStatus.Loaded } pictures && pictures.HasAssetBundle())
        {
            string name = GenerateFileName(model);
            AsyncLoadAssetRequest<Texture> request = pictures.LoadAssetAsyncFromAssetBundle<Texture>(
                pictures.AssetBundleContains(name) ? name : GenerateFileName(0)
            );
            yield return request;
            picture = request.Asset;
        }
        if (picture == null)
            Logger.LogError(nameof(VehicleSnapshotHelpers), $"Can't load default snapshot of id : {model}");
        loadedCallback?.Invoke(profile, picture == null ? null : CreateSprite(picture));
    }

    private static void ListenToGameModes()
    {
        if (GameManager.TryGetInstance is { } game)
            game.GameModeStopped += OnGameModeStopped;
    }

    /// <summary>Removes requests of a game mode that has ended.</summary>
    private static void OnGameModeStopped(IGameMode stopped) => Clear();

    private static void Clear()
    {
        _snapshotBundleRef?.Unref();
        _snapshotBundleRef = null;
        _pendingSnapshots.Clear();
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
