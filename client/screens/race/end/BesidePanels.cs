using Zorvik.UI;

namespace Zorvik.Kivo.Race.UI;

/// <summary>Moves the picture of the race to the right of what covers its left side, so that the player's car stays in sight.</summary>
public sealed class BesidePanels : Component
{
    /// <summary>Seconds from one place to the next.</summary>
    private const float GlideTime = 0.8f;

    /// <summary>Each covers the picture from its left edge on while it is shown.</summary>
    [Authored] internal List<UiRect> _panels = [];

    private readonly Vector3[] _corners = new Vector3[4];
    private Engine.Camera? _eye;
    private float _from, _to, _time;

    protected override void OnLateFrame()
    {
        float covered = FindCoveredShare();
        if (covered != _to) (_from, _to, _time) = (Maths.SmoothStep(_from, _to, _time), covered, 0f);
        _time = MathF.Min(1f, _time + Clock.FrameTime / GlideTime);
        Look(CameraManager.MainFrameCurrentCamera, Maths.SmoothStep(_from, _to, _time));
    }

    protected override void OnDestroy() => Look(null, 0f);

    /// <param name="aside">Of half the picture's width, which brings its middle to the middle of what is free.</param>
    private void Look(Engine.Camera? eye, float aside)
    {
        if (_eye != null) _eye.ResetProjection();
        _eye = aside > 0f ? eye : null;
        if (_eye == null) return;
        Matrix4x4 projection = _eye.Projection;
        projection.M02 = -aside;
        _eye.Projection = projection;
    }

    private float FindCoveredShare()
    {
        var screen = (UiRect)Transform;
        float covered = 0f;
        foreach (UiRect panel in _panels)
            if (panel.SceneObject.ActiveInHierarchy) covered = MathF.Max(covered, screen.BoundsOf(panel, _corners).XMax - screen.Rect.XMin);
        return covered / screen.Rect.Width;
    }
}
