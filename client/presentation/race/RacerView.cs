using Zorvik.UI;

/// <summary>How many share the screen.</summary>
public enum RacerViewType
{
    FullScreen = 0,
    Split_2 = 1,
    Split_3 = 2,
    Split_4 = 3,
    UnRendered = 4,
}

/// <summary>Presents one racer on its part of the screen.</summary>
public class RacerView(Racer? racer)
{
    private const int NoSplit = int.MaxValue;

    /// <summary>Names the layer of each part of the screen, and the tag of its cameras.</summary>
    private static readonly Dictionary<int, string> LayersBySplit = new()
    {
        [0] = "Split#0",
        [NoSplit] = "Split#0",
        [1] = "Split#1",
        [2] = "Split#2",
        [3] = "Split#3",
    };

    private readonly Racer? _racer = racer;
    private int _splitIndex = NoSplit;
    private Rect _splitViewport;
    private RaceModeCameraType _previousCameraType = RaceModeCameraType.Follow;

    public RacerViewType ViewType { get; private set; } = RacerViewType.UnRendered;
    public int SplitIndex => _splitIndex;

    /// <summary>What the player sees.</summary>
    public RaceModeCameraType CameraType { get; private set; } = RaceModeCameraType.Follow;

    /// <summary>Follows the car.</summary>
    public ICameraRacing? RacingCamera { get; private set; }

    /// <summary>What the player reads while driving.</summary>
    public BaseUIHandler? RaceHud { get; set; }

    /// <summary>The part of the screen that a view has, in shares of it, from the bottom left.</summary>
    public static Rect ComputeSplitViewport(RacerViewType viewType, int splitIndex) => viewType switch
    {
        RacerViewType.FullScreen => new Rect(0f, 0f, 1f, 1f),
        RacerViewType.Split_2 => new Rect(splitIndex == 0 ? 0f : 0.5f, 0f, 0.5f, 1f),
        RacerViewType.Split_3 or RacerViewType.Split_4 =>
            new Rect(splitIndex % 2 == 0 ? 0f : 0.5f, splitIndex <= 1 ? 0.5f : 0f, 0.5f, 0.5f),
        _ => throw new NotImplementedException($"There is no viewport for {viewType}."),
    };

    public void SetupView(RacerViewSettings? settings, RacerViewType viewType, int splitIndex)
    {
        (ViewType, _splitIndex) = (viewType, splitIndex);
        _splitViewport = ComputeSplitViewport(viewType, splitIndex);
    }

    /// <summary>On to the next place from which one sees the race. Who looks back or watches a replay stays there.</summary>
    public void ChangeCamera() => CameraType = CameraType switch
    {
        RaceModeCameraType.Follow => RaceModeCameraType.Cockpit,
        RaceModeCameraType.Cockpit or RaceModeCameraType.Hood => RaceModeCameraType.Internal,
        RaceModeCameraType.Internal or RaceModeCameraType.FollowFar => RaceModeCameraType.Bumper,
        RaceModeCameraType.Bumper => RaceModeCameraType.Follow,
        _ => CameraType,
    };

    public void ToggleRearCamera() => (CameraType, _previousCameraType) = CameraType == RaceModeCameraType.Rear
        ? (_previousCameraType, RaceModeCameraType.Rear) : (RaceModeCameraType.Rear, CameraType);

    public void ChooseCamera(RaceModeCameraType type) => CameraType = type;

    public void ResetCameras(bool restart)
    {
    }

    public void EnableRacingLine(bool isEnabled)
    {
    }

    public void ResetRacingLineStartDelay()
    {
    }

    /// <summary>Lets go of the cameras.</summary>
    public void Delete()
    {
        if (RacingCamera != null) EngineObject.Destroy(RacingCamera!.SceneObject);
        RacingCamera = null;
    }

    /// <summary>A camera of the view's own, made from a template; none without one.</summary>
    public T? InstantiateCamera<T>(T? cameraTemplate) where T : ICameraRacing
    {
        if (cameraTemplate == null) return null;
        T camera = EngineObject.Clone(cameraTemplate!, _racer!.Transform);
        camera.SetTargetRacer(_racer);
        SetupViewportAndMask(camera.Camera);
        return camera;
    }

    /// <summary>Gives a camera, and all below it, this view's part of the screen and what is shown only there.</summary>
    public void SetupViewportAndMask(Camera camera)
    {
        string name = LayersBySplit[_splitIndex];
        foreach (Camera part in camera.GetComponentsInChildren<Camera>())
        {
            part.Rect = _splitViewport;
            part.CullingMask |= 1 << Layers.Find(name);
            part.Tag = name;
        }
    }
}
