using Zorvik.UI;

namespace Zorvik.Kivo.Race.UI;

/// <summary>Shifts the image of the race to the right while panels cover its left side. The player's car remains visible.</summary>
public sealed class RaceViewShifter : Component
{
    /// <summary>Duration of a shift in seconds.</summary>
    private const float TransitionSeconds = 0.8f;

    /// <summary>Panels that cover the left side of the screen while they are shown.</summary>
    [Authored]
    internal List<UiRect> _panels = [];

    private readonly Vector3[] _corners = new Vector3[4];
    private Engine.Camera? _camera;
    private float _from;
    private float _to;
    private float _time;

    protected override void OnLateFrame()
    {
        float covered = GetCoveredFraction();
        if (covered != _to)
        {
            _from = Maths.SmoothStep(_from, _to, _time);
            _to = covered;
            _time = 0f;
        }
        _time = MathF.Min(1f, _time + Clock.FrameTime / TransitionSeconds);
        ShiftView(CameraManager.MainFrameCurrentCamera, Maths.SmoothStep(_from, _to, _time));
    }

    protected override void OnDestroy() => ShiftView(null, 0f);

    /// <param name="aside">Shift to the right, as a fraction of half the image width.</param>
    private void ShiftView(Engine.Camera? eye, float aside)
    {
        if (_camera != null)
            _camera.ResetProjection();
        _camera = aside > 0f ? eye : null;
        if (_camera == null)
            return;
        Matrix4x4 projection = _camera.Projection;
        projection.M02 = -aside;
        _camera.Projection = projection;
    }

    private float GetCoveredFraction()
    {
        var screen = (UiRect)Transform;
        float covered = 0f;
        foreach (UiRect panel in _panels)
            if (panel.SceneObject.ActiveInHierarchy)
                covered = MathF.Max(covered, screen.BoundsOf(panel, _corners).XMax - screen.Rect.XMin);
        return covered / screen.Rect.Width;
    }
}
