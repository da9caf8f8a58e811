namespace DeduzazovudIrad;

/// <summary>Helpers for cameras that hover over the ground.</summary>
public static class CameraFreeRoamHelpers
{
    /// <summary>Returns the camera of the map or of the dealer, whichever is open.</summary>
    public static CameraFreeRoam? GetCurrentGameModeCameraFreeRoam() =>
        Map.Map.Current?.CameraFreeRoam ?? VehicleDealer.Current?.CameraFreeRoam;

    /// <summary>Finds the smallest distance at which two spheres are completely visible. Returns false if there is none.</summary>
    public static bool GetIdealPositionForTwoSpheresInFrustum(
        CameraFreeRoam camera,
        Vector3 sphere1,
        Vector3 sphere2,
        float radius1,
        float radius2,
        float minimumDistance,
        out Vector3 target,
        out float distance,
        int iterationCount
    )
    {
        Vector3 aimed = camera.GetCurrentlyAimedPoint();
        float before = camera.CurrentDistance;
        Vector3 way = (sphere2 - sphere1).Normalized;
        target = way == Vector3.Zero ? sphere1 : (sphere1 - way * radius1 + sphere2 + way * radius2) * 0.5f;
        float low = MathF.Max(camera._minDistance, minimumDistance);
        float high = camera._maxDistance;
        float probe = low;
        float best = -1f;
        for (int i = 0; i < iterationCount; i++)
        {
            camera.AimAt(target, probe, travelDuration: 0f);
            bool isSeen = IsSeen(sphere1, radius1) && IsSeen(sphere2, radius2);
            if (isSeen)
            {
                best = probe;
                high = probe;
            }
            else
                low = probe;
            probe = (low + high) * 0.5f;
            if (high == low)
                break;
        }
        camera.AimAt(aimed, before, travelDuration: 0f);
        distance = best >= 0f ? best : probe;
        return best >= 0f;

        bool IsSeen(Vector3 center, float radius) =>
            camera.Camera.IsSphereInFrustum(center, radius, forceUpdate: true) == CameraExtensions.FrustumState.Inside;
    }
}
