namespace Engine;

/// <summary>Converts screen points to the plane of a rectangle. Without a camera, world units are screen pixels.</summary>
public static class UiPoint
{
    private const float FarInFront = 10000f;

    /// <summary>
    /// Converts a screen point to a world position on the rectangle's plane. Returns false if the line of sight runs parallel to the plane.
    /// </summary>
    public static bool TryToWorld(UiRect rect, Vector2 screenPoint, Camera? camera, out Vector3 world)
    {
        Ray ray = RayOf(screenPoint, camera);
        var plane = new Plane(rect.Rotation * Vector3.Back, rect.Position);
        bool hits =
            plane.RayCast(ray, out float distance) || distance != 0f || Maths.Approximately(plane.GetDistanceToPoint(ray.Origin), 0f);
        world = hits ? ray.GetPoint(distance) : Vector3.Zero;
        return hits;
    }

    public static bool TryToLocal(UiRect rect, Vector2 screenPoint, Camera? camera, out Vector2 local) =>
        TryToLocal(rect, screenPoint, camera, out local, out _);

    public static bool IsInside(UiRect rect, Vector2 screenPoint, Camera? camera)
    {
        if (!TryToLocal(rect, screenPoint, camera, out Vector2 local))
            return false;
        Rect own = rect.Rect;
        return local.X >= own.XMin && local.X <= own.XMax && local.Y >= own.YMin && local.Y <= own.YMax;
    }

    internal static bool TryToLocal(UiRect rect, Vector2 screenPoint, Camera? camera, out Vector2 local, out float distance)
    {
        bool hits = TryToWorld(rect, screenPoint, camera, out Vector3 world);
        local = hits ? rect.InverseTransformPoint(world) : Vector3.Zero;
        distance = hits && camera != null ? Vector3.Distance(RayOf(screenPoint, camera).Origin, world) : 0f;
        return hits;
    }

    private static Ray RayOf(Vector2 screenPoint, Camera? camera) =>
        camera != null
            ? camera.ScreenPointToRay(screenPoint)
            : new Ray(new Vector3(screenPoint.X, screenPoint.Y, -FarInFront), Vector3.Forward);
}
