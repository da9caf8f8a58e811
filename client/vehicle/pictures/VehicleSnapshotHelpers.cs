using System.Collections;
using System.Globalization;
using QuorProfile;
using Zorvik.Savegame;

/// <summary>
/// Provides snapshots of cars for menus. The savegame contains snapshots of the player's cars. All other snapshots are included in the game.
/// </summary>
public static partial class VehicleSnapshotHelpers
{
    public const string VehicleSnapshotSettingsPath = "VehicleSnapshotSettings";

    private static VehicleSnapshotSettings? _vehicleSnapshotSettings;

    // Loaded with the first use, released at the end of the game mode.
    private static IAsyncRef? _snapshotBundleRef;

    static VehicleSnapshotHelpers() => GameLoop.Ended += Clear;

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
}
