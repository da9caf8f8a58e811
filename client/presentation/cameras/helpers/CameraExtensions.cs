using System.Runtime.CompilerServices;

/// <summary>Tests what a camera sees, and converts screen positions to world positions.</summary>
public static class CameraExtensions
{
    public enum FrustumState
    {
        Outside = 0,
        Inside = 1,
        Intersects = 2,
    }

    /// <summary>The view frustum of a camera, stored for the current frame.</summary>
    private sealed class CameraFrustumParameters
    {
        private float nearClipPlane;
        private float farClipPlane;
        private float aspectRatio;
        private float tangY;
        private float sphereFactorY;
        private float sphereFactorX;
        private Matrix4x4 worldToLocalMatrix;
        private int _lastUpdateFrame = -1;

        public void Refresh(Camera camera, bool forceUpdate)
        {
            if (_lastUpdateFrame == Clock.FrameCount && !forceUpdate)
                return;
            _lastUpdateFrame = Clock.FrameCount;
            worldToLocalMatrix = camera.Transform.WorldToLocal;
            aspectRatio = camera.Aspect;
            nearClipPlane = camera.NearPlane;
            farClipPlane = camera.FarPlane;
            float half = camera.FieldOfView * Maths.ToRadians * 0.5f;
            tangY = MathF.Tan(half);
            sphereFactorY = 1f / MathF.Cos(half);
            sphereFactorX = 1f / MathF.Cos(MathF.Atan(tangY * aspectRatio));
        }

        public FrustumState Find(Vector3 center, float radius)
        {
            Vector3 place = worldToLocalMatrix.MultiplyPoint3x4(center);
            float height = place.Z * tangY;
            float width = height * aspectRatio;
            // How far the sphere's centre is outside the frustum in each direction. Negative values are inside.
            float depth = MathF.Max(place.Z - farClipPlane, nearClipPlane - place.Z);
            float above = MathF.Abs(place.Y) - height;
            float beside = MathF.Abs(place.X) - width;
            float reachY = sphereFactorY * radius;
            float reachX = sphereFactorX * radius;
            if (depth > radius || above > reachY || beside > reachX)
                return FrustumState.Outside;
            return depth > -radius || above > -reachY || beside > -reachX ? FrustumState.Intersects : FrustumState.Inside;
        }
    }

    private static readonly ConditionalWeakTable<Camera, CameraFrustumParameters> _parameters = [];

    /// <summary>Finds the point of a plane that is seen at a screen position.</summary>
    public static bool ScreenPointToPlanePoint(this Camera camera, Vector2 screenPoint, Plane plane, out Vector3 planePoint)
    {
        Ray ray = camera.ScreenPointToRay(screenPoint);
        bool isMet = plane.RayCast(ray, out float distance);
        planePoint = isMet ? ray.GetPoint(distance) : Vector3.Zero;
        return isMet;
    }

    public static Vector3 ScreenToWorldVector(this Camera camera, Vector2 vector) => camera.CameraToWorld.MultiplyVector(vector);

    /// <summary>Returns the planes of the view frustum: left, right, bottom, top, near, far, facing inwards.</summary>
    public static Plane[] CalculateFrustumPlanes(this Camera camera)
    {
        var planes = new Plane[6];
        Frustum.Extract(camera.CullingMatrix, planes);
        return planes;
    }

    public static FrustumState IsSphereInFrustum(this Camera camera, Vector3 center, float radius, bool forceUpdate = false)
    {
        CameraFrustumParameters view = _parameters.GetOrCreateValue(camera);
        view.Refresh(camera, forceUpdate);
        return view.Find(center, radius);
    }

    /// <summary>Returns the end of a move. A move that would leave the view slides along the edge of the view instead.</summary>
    /// <param name="constrainedPlaneNormal">The direction in which movement isn't allowed, or zero.</param>
    public static Vector3 KeepMoveInsideFrustum(this Camera camera, Vector3 start, Vector3 translation, Vector3 constrainedPlaneNormal)
    {
        Vector3 end = start + translation;
        if (translation.SquareLength <= float.Epsilon)
            return end;
        foreach (Plane plane in camera.CalculateFrustumPlanes())
        {
            if (plane.GetSide(end))
                continue;
            var ray = new Ray(start, plane.GetSide(start) ? translation : -translation);
            if (!plane.RayCast(ray, out float distance))
                continue;
            Vector3 hit = ray.GetPoint(distance);
            Vector3 edge = Vector3.Cross(plane.Normal, constrainedPlaneNormal);
            end = hit + (edge == Vector3.Zero ? Vector3.ProjectOnPlane(end - hit, plane.Normal) : Vector3.Project(end - hit, edge));
        }
        return end;
    }
}
