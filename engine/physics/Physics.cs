namespace Engine;

/// <summary>Moves the bodies, tells who touches whom, and answers rays.</summary>
public static partial class Physics
{
    /// <summary>All layers but the one that rays pass through.</summary>
    public const int DefaultRayLayers = ~(1 << Layers.IgnoreRays);

    /// <summary>In m/s², for bodies that use it.</summary>
    public static Vector3 Gravity { get; set; } = new(0f, -9.81f, 0f);

    /// <summary>The nearest collider on a ray, on any thread. The direction needs no unit length.</summary>
    public static bool RayCast(Vector3 origin, Vector3 direction, float length, out RayHit hit, int layers = DefaultRayLayers)
    {
        RayHint hint = default;
        return RayCast(origin, direction, length, ref hint, out hit, layers);
    }

    public static bool RayCast(Ray ray, float length, out RayHit hit, int layers = DefaultRayLayers) =>
        RayCast(ray.Origin, ray.Direction, length, out hit, layers);

    /// <summary>The same, quicker when this ray passes close to the last one with this hint.</summary>
    public static bool RayCast(Vector3 origin, Vector3 direction, float length, ref RayHint hint, out RayHit hit, int layers = DefaultRayLayers)
    {
        hit = default;
        return false;
    }

    /// <summary>Lets two layers pass through each other, or meet again.</summary>
    public static void IgnoreLayers(int a, int b, bool ignore = true)
    {
    }

    public static bool AreLayersIgnored(int a, int b) => false;
}
