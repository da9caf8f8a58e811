/*
 * Finds or loads the opening cinematic of a level, adds the overlay and passes both to
 * Instantiated. The constructor settles the name and bundle path, and IsInitialized tells whether
 * that bundle exists. OnExecute then runs as a coroutine: it takes the cinematic from the scene if
 * its name matches, otherwise clones it from the bundle, and then loads the overlay. Delete
 * cancels a running load and releases both references, so it must wait until the cinematic is no
 * longer needed.
 */
using System.Collections;
using Zorvik.Common;

/// <summary>Loads a level's opening cinematic and its overlay. A cinematic that is already in the scene isn't loaded again.</summary>
public sealed class LoadCameraIntroOperation : IAsyncOperation
{
    private const string Folder = "OnBoarding/Prefabs/Cameras/";
    private const string CommonPath = Folder + "CameraIntroCommonBundle";
    private const string LogTag = "CameraIntroManager : ";

    private readonly string _cameraPath;
    private readonly string _cameraName;
    private readonly List<SceneObject> _serialisedCameras = [];
    private readonly bool _initialized;

    // References that keep the bundles loaded, because the cinematic's animations need them.
    private readonly IAsyncRef _cinematic = new();
    private readonly IAsyncRef _overlay = new() { FilePath = CommonPath };

    /// <summary>
    /// Set by Delete and checked after each load, since Delete can be called while OnExecute is
    /// waiting.
    /// </summary>
    private bool _mustStop;

    /// <param name="serialisedCameras">Cinematics that are in the scene already.</param>
    /// <param name="tryDefaultId">Whether to use the cinematic with the ID 0 if there is none for <paramref name="elementID"/>.</param>
    public LoadCameraIntroOperation(
        string folderName,
        string additionalName,
        int elementID,
        List<SceneObject>? serialisedCameras,
        bool tryDefaultId
    )
    {
        (_cameraName, _cameraPath) = Find(elementID);
        // IsBundleAvailable reads _cameraPath, so it checks the path found above here and the
        // final path below.
        if (tryDefaultId && !IsBundleAvailable)
            (_cameraName, _cameraPath) = Find(0);
        _initialized = IsBundleAvailable;
        if (!_initialized)
            Logger.LogWarning(nameof(LoadCameraIntroOperation), $"Can't find intro camera {_cameraPath}");
        else if (serialisedCameras is not null)
            _serialisedCameras.AddRange(serialisedCameras);

        (string, string) Find(int id)
        {
            // With the folder "City", the additional name "Night" and ID 3, the name is
            // Camera_Night_3 and the path ends in City/Camera_Night_3_Bundle.
            string name = GetCameraName(id, additionalName);
            return (name, $"{Folder}{folderName}/{name}_Bundle");
        }
    }

    /// <summary>Raised with the cinematic and its overlay when both are loaded.</summary>
    public event Action<SceneObject, UICameraIntroCommon>? Instantiated;

    private bool IsBundleAvailable => IAsyncResourceManager.HasInstance && IAsyncResourceManager.Instance.HasBundle(_cameraPath);

    public static string GetCameraName(int elementID, string additionalName) =>
        additionalName.Length == 0 ? $"Camera_{elementID}" : $"Camera_{additionalName}_{elementID}";

    public bool IsInitialized() => _initialized;

    /// <summary>
    /// Compares exact names, so a cinematic in the scene must be named as GetCameraName builds it.
    /// Returns null if the bundle wasn't found, because the list then stays empty.
    /// </summary>
    public SceneObject? GetSerializedCamera() => _serialisedCameras.Find(camera => camera.Name == _cameraName);

    public override IEnumerator OnExecute()
    {
        Transform? root = FindLevelRoot();
        SceneObject? camera = GetSerializedCamera();
        if (camera is null)
        {
            _cinematic.FilePath = _cameraPath;
            yield return _cinematic.LoadAsync();
            if (_mustStop)
                yield break;
            if (_cinematic.Asset is SceneObject template)
                camera = EngineObject.Clone(template, root);
        }
        if (camera is null)
        {
            Logger.LogError(LogTag, $"Camera {_cameraPath} not found");
            yield break;
        }
        // Also moves a cinematic that was already in the scene to the world origin, where the
        // overlay is placed too.
        camera.Transform.Position = Vector3.Zero;

        yield return _overlay.LoadAsync();
        if (_mustStop)
            yield break;
        // Without the overlay, Instantiated isn't raised, even though the cinematic is ready.
        if (_overlay.Asset is not SceneObject overlay)
        {
            Logger.LogError(LogTag, $"commonObject : {CommonPath} not found");
            yield break;
        }
        SceneObject shown = EngineObject.Clone(overlay, root);
        shown.Transform.Position = Vector3.Zero;
        Instantiated?.Invoke(camera, shown.GetComponent<UICameraIntroCommon>()!);
        yield return null;
    }

    public void Delete()
    {
        // Dropping the subscribers first means that none of them is called after the deletion.
        Instantiated = null;
        _serialisedCameras.Clear();
        _cinematic.Unref();
        _overlay.Unref();
        _mustStop = true;
    }

    /// <summary>
    /// Returns null if there is no current game mode or its level isn't found; the clones then get
    /// no parent.
    /// </summary>
    private static Transform? FindLevelRoot() =>
        GameManager.TryGetInstance?.CurrentGameMode?.RuntimeData is { } mode
            ? LevelManager.Instance.GetLevel(mode.SceneName)?.RootSceneObject?.Transform
            : null;
}
