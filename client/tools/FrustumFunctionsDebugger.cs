using static CameraExtensions;

/// <summary>Shows whether a sphere is inside a camera's view, as text and colour.</summary>
public sealed class FrustumFunctionsDebugger : Component
{
    public static readonly IReadOnlyDictionary<FrustumState, string> TextColors = new Dictionary<FrustumState, string>
    {
        [FrustumState.Outside] = "#e53939",
        [FrustumState.Intersects] = "#e5bb39",
        [FrustumState.Inside] = "#39e54e",
    };

    [Authored]
    internal Camera? _testCamera;

    [Authored]
    internal SphereCollider? _culledSphere;

    [Authored]
    internal Label? _debugText;

    [Authored]
    internal int _loopTimes = 1;

    public Camera? TestCamera
    {
        get => _testCamera;
        set => _testCamera = value;
    }

    public SphereCollider? CulledSphere
    {
        get => _culledSphere;
        set => _culledSphere = value;
    }

    public Label? DebugText
    {
        get => _debugText;
        set => _debugText = value;
    }

    /// <summary>Number of tests per frame, for measuring their cost.</summary>
    public int LoopTimes
    {
        get => _loopTimes;
        set => _loopTimes = Math.Max(1, value);
    }

    protected override void OnFrame()
    {
        if (_testCamera == null || _culledSphere == null)
            return;
        Vector3 center = _culledSphere.Transform.Position;
        var state = FrustumState.Inside;
        for (int i = 0; i < _loopTimes; i++)
            state = _testCamera.IsSphereInFrustum(center, _culledSphere.Radius);
        if (_debugText != null)
            _debugText.Text = $"Current State : <color={TextColors[state]}>{state}</color>";
    }
}
