/*
 * Copies the parent camera's field of view to the camera on its own object in each late frame,
 * while both exist, so later changes carry over.
 */
namespace Zorvik.Common.Camera;

/// <summary>Uses the field of view of another camera.</summary>
public sealed class InheritFOV : Component
{
    [Authored]
    internal Engine.Camera? _parentCamera;

    private Engine.Camera? _childCamera;

    protected override void OnEnable() => _childCamera = GetComponent<Engine.Camera>();

    protected override void OnLateFrame()
    {
        if (_parentCamera != null && _childCamera is not null)
            _childCamera.FieldOfView = _parentCamera.FieldOfView;
    }
}
