namespace Engine;

public sealed partial class Camera
{
    private float _ownAspect;
    private Matrix4x4? _ownView;
    private Matrix4x4? _ownProjection;
    private Matrix4x4? _ownCulling;

    /// <summary>Vertical field of view in degrees.</summary>
    public float FieldOfView
    {
        get => _fieldOfView;
        set => _fieldOfView = value;
    }

    public bool IsOrthographic
    {
        get => _isOrthographic;
        set => _isOrthographic = value;
    }

    /// <summary>Half the height of an orthographic view, in metres.</summary>
    public float OrthographicSize
    {
        get => _orthographicSize;
        set => _orthographicSize = value;
    }

    public float NearPlane
    {
        get => _near;
        set => _near = value;
    }

    public float FarPlane
    {
        get => _far;
        set => _far = value;
    }

    /// <summary>Width divided by height. By default, it matches the camera's part of the target.</summary>
    public float Aspect
    {
        get
        {
            if (_ownAspect > 0f)
                return _ownAspect;
            Rect pixels = PixelRect;
            return pixels.Height > 0f ? pixels.Width / pixels.Height : 1f;
        }
        set => _ownAspect = value;
    }

    /// <summary>
    /// The matrix from world to view space, in which the camera looks along -z. By default, the matrix follows the camera's transform.
    /// </summary>
    public Matrix4x4 WorldToCamera
    {
        get =>
            _ownView
            ?? Matrix4x4.Scale(new Vector3(1f, 1f, -1f)) * Matrix4x4.Compose(Transform.Position, Transform.Rotation, Vector3.One).Inverse;
        set => _ownView = value;
    }

    public Matrix4x4 CameraToWorld => WorldToCamera.Inverse;

    public Matrix4x4 Projection
    {
        get
        {
            if (_ownProjection is { } own)
                return own;
            float aspect = Aspect;
            float size = _orthographicSize;
            return _isOrthographic
                ? Matrix4x4.Orthographic(-size * aspect, size * aspect, -size, size, _near, _far)
                : Matrix4x4.Perspective(_fieldOfView, aspect, _near, _far);
        }
        set => _ownProjection = value;
    }

    /// <summary>The matrix used for culling. Defaults to the view and projection.</summary>
    public Matrix4x4 CullingMatrix
    {
        get => _ownCulling ?? Projection * WorldToCamera;
        set => _ownCulling = value;
    }

    public void ResetAspect() => _ownAspect = 0f;

    public void ResetProjection() => _ownProjection = null;

    public void ResetCullingMatrix() => _ownCulling = null;

    /// <summary>Returns where a point appears in the view: x and y from 0 to 1, and z as the distance along the view in metres.</summary>
    public Vector3 WorldToViewportPoint(Vector3 world)
    {
        Vector3 eye = WorldToCamera.MultiplyPoint3x4(world);
        Vector3 clip = Projection.MultiplyPoint(eye);
        return new Vector3(clip.X * 0.5f + 0.5f, clip.Y * 0.5f + 0.5f, -eye.Z);
    }

    public Vector3 ViewportToWorldPoint(Vector3 viewport)
    {
        Matrix4x4 projection = Projection;
        Vector4 depth = projection * new Vector4(0f, 0f, -viewport.Z, 1f);
        Vector3 eye = projection.Inverse.MultiplyPoint(new Vector3(viewport.X * 2f - 1f, viewport.Y * 2f - 1f, depth.Z / depth.W));
        return CameraToWorld.MultiplyPoint3x4(eye);
    }

    /// <summary>Returns the position of a point in pixels from the bottom left of the target.</summary>
    public Vector3 WorldToScreenPoint(Vector3 world) => ViewportToScreenPoint(WorldToViewportPoint(world));

    public Vector3 ScreenToWorldPoint(Vector3 screen) => ViewportToWorldPoint(ScreenToViewportPoint(screen));

    public Ray ScreenPointToRay(Vector3 screen) => ViewportPointToRay(ScreenToViewportPoint(screen));

    public Vector3 ViewportToScreenPoint(Vector3 viewport)
    {
        Rect pixels = PixelRect;
        return new Vector3(pixels.X + viewport.X * pixels.Width, pixels.Y + viewport.Y * pixels.Height, viewport.Z);
    }

    public Vector3 ScreenToViewportPoint(Vector3 screen)
    {
        Rect pixels = PixelRect;
        return new Vector3((screen.X - pixels.X) / pixels.Width, (screen.Y - pixels.Y) / pixels.Height, screen.Z);
    }

    /// <summary>Returns a ray that starts on the near plane.</summary>
    public Ray ViewportPointToRay(Vector3 viewport)
    {
        Vector3 from = ViewportToWorldPoint(new Vector3(viewport.X, viewport.Y, _near));
        return new Ray(from, ViewportToWorldPoint(new Vector3(viewport.X, viewport.Y, _far)) - from);
    }
}
