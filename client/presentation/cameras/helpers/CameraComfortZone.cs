/// <summary>Two zones of the screen with the same centre. A position outside the larger zone is moved to the edge of the smaller zone.</summary>
public sealed class CameraComfortZone : IEquatable<CameraComfortZone>
{
    private Vector2 _uncomfortableZoneExtents = new(0.4f, 0.4f);
    private Vector2 _comfortableZoneExtents = new(0.25f, 0.25f);

    /// <summary>Half the zone's size, as a fraction of the screen.</summary>
    public Vector2 UncomfortableZoneExtents
    {
        get => _uncomfortableZoneExtents;
        set => _uncomfortableZoneExtents = Clamp(value);
    }

    /// <inheritdoc cref="UncomfortableZoneExtents"/>
    public Vector2 ComfortableZoneExtents
    {
        get => _comfortableZoneExtents;
        set => _comfortableZoneExtents = Clamp(value);
    }

    public Vector2 ZonesCenter { get; set; } = new(0.5f, 0.5f);

    public static CameraComfortZone Lerp(CameraComfortZone from, CameraComfortZone to, float t) =>
        new()
        {
            UncomfortableZoneExtents = Vector2.Lerp(from._uncomfortableZoneExtents, to._uncomfortableZoneExtents, t),
            ComfortableZoneExtents = Vector2.Lerp(from._comfortableZoneExtents, to._comfortableZoneExtents, t),
            ZonesCenter = Vector2.Lerp(from.ZonesCenter, to.ZonesCenter, t),
        };

    /// <summary>Moves a position from outside the larger zone to the edge of the smaller zone. Returns false for other positions.</summary>
    /// <param name="screenPosition">The resulting position in pixels.</param>
    public bool PutInComfortZone(Camera camera, Vector3 worldPosition, out Vector3 screenPosition)
    {
        screenPosition = camera.WorldToScreenPoint(worldPosition);
        Vector3 way = worldPosition - camera.Transform.Position;
        var screen = new Vector2(Screen.Width, Screen.Height);
        var center = new Vector3(screen.X * ZonesCenter.X, screen.Y * ZonesCenter.Y, 0f);
        Vector3 fromCenter = screenPosition - center;
        float factor = 1f;
        float limit = screen.Y * _uncomfortableZoneExtents.Y;
        bool isBeside = MathF.Abs(fromCenter.X) > MathF.Floor(screen.X * _uncomfortableZoneExtents.X);
        if (isBeside)
        {
            // Positions behind the camera are projected to the wrong side.
            fromCenter.X = MathF.Abs(fromCenter.X) * Maths.Sign(Vector3.Dot(way, camera.Transform.Right));
            factor = MathF.Abs(screen.X * _comfortableZoneExtents.X / fromCenter.X);
            limit = screen.Y * _comfortableZoneExtents.Y;
        }
        if (MathF.Abs(fromCenter.Y) > MathF.Floor(limit))
        {
            fromCenter.Y = MathF.Abs(fromCenter.Y) * Maths.Sign(Vector3.Dot(way, camera.Transform.Up));
            factor = MathF.Min(MathF.Abs(screen.Y * _comfortableZoneExtents.Y / fromCenter.Y), factor);
        }
        else if (!isBeside)
            return false;
        screenPosition = center + fromCenter * factor;
        return true;
    }

    public bool Equals(CameraComfortZone? other) =>
        other is not null
        && _uncomfortableZoneExtents == other._uncomfortableZoneExtents
        && _comfortableZoneExtents == other._comfortableZoneExtents
        && ZonesCenter == other.ZonesCenter;

    public override bool Equals(object? obj) => Equals(obj as CameraComfortZone);

    public override int GetHashCode() =>
        _uncomfortableZoneExtents.GetHashCode() ^ _comfortableZoneExtents.GetHashCode() ^ ZonesCenter.GetHashCode();

    private static Vector2 Clamp(Vector2 extents) => new(Maths.Clamp01(extents.X), Maths.Clamp01(extents.Y));
}
