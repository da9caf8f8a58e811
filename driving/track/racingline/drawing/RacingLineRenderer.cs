/*
 * Connects a racing line mesh to the engine's frame, pause and destroy callbacks. CreateMesh must
 * run before the line can appear; until then the show and reset calls do nothing. Each frame that
 * is not paused advances the mesh by the frame time, so its delays and colour changes stand still
 * during a pause.
 */
using Zorvik.Vehicle;

namespace Vehicle;

/// <summary>Displays the racing line ahead of a car.</summary>
public sealed class RacingLineRenderer : Component, IPausable
{
    private RacingLineMesh? _racingLineMesh;
    private RacingLineDrawOptions? _options;
    private bool _isGamePaused;

    public bool IsShown => _racingLineMesh is { IsShown: true };
    public SceneObject? MeshSceneObject => _racingLineMesh?.MeshSceneObject;

    public void CreateMesh(
        Dynamics car,
        RacingLineDrawOptions options,
        int layer,
        float turnCurvatureCoefficient,
        float turnMaxVelocityCoefficient,
        List<RacingLineDistanceRangeRatio>? ratios
    )
    {
        _options = options;
        _racingLineMesh = new RacingLineMesh(car, options, layer, turnCurvatureCoefficient, turnMaxVelocityCoefficient, ratios);
    }

    /// <summary>
    /// CreateMesh sets the options together with the mesh, so they are present whenever the mesh
    /// is.
    /// </summary>
    public void ShowMeshFading(bool shown) => _racingLineMesh?.ShowMesh(shown, _options!.FadeDuration);

    public void ShowMeshInstant(bool shown) => _racingLineMesh?.ShowMesh(shown, 0f);

    public void ResetStartDelay() => _racingLineMesh?.ResetStartDelay();

    public void OnGamePaused() => _isGamePaused = true;

    public void OnGameResumed() => _isGamePaused = false;

    protected override void OnFirstFrame() => PauseManager.Instance.RegisterPausable(this);

    protected override void OnFrame()
    {
        if (!_isGamePaused)
            _racingLineMesh?.TryUpdate(Clock.FrameTime);
    }

    protected override void OnDestroy()
    {
        // Checks for the manager first, as it may already be gone when this component is
        // destroyed.
        if (PauseManager.HasInstance)
            PauseManager.Instance.UnregisterPausable(this);
        _racingLineMesh?.Destroy();
        _racingLineMesh = null;
    }
}
