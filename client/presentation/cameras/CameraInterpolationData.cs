/// <summary>One end of a blend between two cameras.</summary>
public sealed class CameraInterpolationData
{
    private RayHit _poi;

    public CameraInterpolationData(Camera camera, bool isUpdatable, bool needsPOI)
    {
        Updatable = isUpdatable;
        HasPOI = needsPOI;
        Refresh(camera);
    }

    /// <summary>Whether the camera's line of sight hits something. Always false in blends that don't orbit.</summary>
    public bool HasPOI { get; private set; }
    public Vector3 Position { get; private set; }
    public Quaternion Rotation { get; private set; }
    public float FOV { get; private set; }
    public float Depth { get; private set; }

    /// <summary>Whether the camera keeps moving during the blend.</summary>
    public bool Updatable { get; }
    public RayHit POIHitInfo => _poi;

    public void Refresh(Camera camera)
    {
        Transform at = camera.Transform;
        Position = at.Position;
        Rotation = at.Rotation;
        FOV = camera.FieldOfView;
        Depth = camera.Depth;
        if (HasPOI)
            HasPOI = Physics.RayCast(Position, at.Forward, float.PositiveInfinity, out _poi);
    }
}
