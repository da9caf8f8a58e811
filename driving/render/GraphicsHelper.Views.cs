namespace Zorvik.Graphics;

/// <summary>The position, matrices and clip planes of a camera.</summary>
public struct CameraParameters
{
    public Matrix4x4 cameraMatrix;
    public Matrix4x4 viewMatrix;
    public Matrix4x4 projMatrix;
    public Vector4 position;
    public float zNear;
    public float zFar;
}

// View frustums, and cameras that frame an object.
public abstract partial class GraphicsHelper
{
    private const float NearPlane = 0.001f;
    private const float MinViewSize = 0.1f;
    private const float Diagonal = 1.4142f;

    /// <summary>Returns a projection matrix for the graphics API in use.</summary>
    public static Matrix4x4 CreateGPUProjectionMatrix(float fov, float aspect, float nearPlane, float farPlane)
    {
        if (IsOpenGLStyleAPI())
            return Matrix4x4.Perspective(fov, aspect, nearPlane, farPlane);
        float t = MathF.Tan(fov * Maths.ToRadians * 0.5f);
        float depth = farPlane - nearPlane;
        return new Matrix4x4
        {
            M00 = 1f / t / aspect,
            M11 = 1f / t,
            M22 = farPlane / depth,
            M32 = -(nearPlane * farPlane) / depth,
            M23 = 1f,
        };
    }

    /// <inheritdoc cref="CreateGPUProjectionMatrix"/>
    public static Matrix4x4 CreateGPUOrthoMatrix(float left, float right, float bottom, float top, float zNear, float zFar)
    {
        if (IsOpenGLStyleAPI())
            return Matrix4x4.Orthographic(left, right, bottom, top, zNear, zFar);
        return new Matrix4x4
        {
            M00 = -2f / (right - left),
            M11 = -2f / (top - bottom),
            M22 = 1f / (zFar - zNear),
            M33 = 1f,
            M03 = (left + right) / (left - right),
            M13 = (bottom + top) / (bottom - top),
            M23 = (0.5f * zNear + zFar) / (zFar - 0.5f * zNear),
        };
    }

    /// <summary>Returns an orthographic camera that faces a box. The image is mirrored horizontally.</summary>
    /// <param name="computeForRenderTexture">Ignored, because the screen and textures have the same orientation.</param>
    public static CameraParameters ComputeCameraAroundBounds(Vector3 cameraForward, Bounds worldBounds, bool computeForRenderTexture)
    {
        Vector3 forward = cameraForward.Normalized;
        Vector3 box = worldBounds.Size;
        float size = MathF.Max(MathF.Max(box.X, box.Y), MathF.Max(box.Z, MinViewSize));
        float far = size * Diagonal;
        float half = size * 0.5f;
        Vector3 position = worldBounds.Center - forward * (far * 0.5f);
        var eye = new CameraParameters
        {
            zNear = NearPlane,
            zFar = far,
            position = position,
            viewMatrix = Matrix4x4.Compose(position, Quaternion.LookRotation(forward, Vector3.Up), Vector3.One).Inverse,
            projMatrix = Matrix4x4.Orthographic(half, -half, -half, half, NearPlane, far * 2f),
        };
        eye.cameraMatrix = eye.projMatrix * eye.viewMatrix;
        return eye;
    }

    /// <summary>Returns the fraction of the view's height that an object covers. NaN if the camera is inside the object.</summary>
    public static float GetViewportRatio(Transform cameraTransform, float fieldOfView, LodGroup objectLodGroup, Transform objectTransform)
    {
        float half = objectLodGroup.Size * 0.5f;
        Matrix4x4 toLocal = objectTransform.WorldToLocal;
        Vector3 moved = objectLodGroup.LocalReferencePoint - toLocal.Position;
        var middle = new Vector3(
            Vector3.Dot(toLocal.GetColumn(0), moved),
            Vector3.Dot(toLocal.GetColumn(1), moved),
            Vector3.Dot(toLocal.GetColumn(2), moved)
        );
        float distance = (middle + cameraTransform.Up * half - cameraTransform.Position).Length;
        return MathF.Tan(MathF.Asin(half / distance)) / MathF.Tan(fieldOfView * 0.5f * Maths.ToRadians);
    }

    /// <summary>Extracts the planes of a camera's frustum: left, right, bottom, top, near and far, facing inwards.</summary>
    public static void ExtractFrustumPlanes(Camera camera, Plane[] planes) => ExtractFrustumPlanesOpenGL(camera, planes);

    public static void ExtractFrustumPlanesOpenGL(Camera camera, Plane[] planes) =>
        ExtractFrustumPlanesOpenGL(camera.Projection * camera.WorldToCamera, planes);

    public static void ExtractFrustumPlanesOpenGL(in Matrix4x4 matrix, Plane[] planes) => Frustum.Extract(matrix, planes);

    public static void ExtractFrustumPlanesD3D(Camera camera, Plane[] planes) =>
        ExtractFrustumPlanesD3D(camera.Projection * camera.WorldToCamera, planes);

    /// <summary>Extracts the frustum planes from a Direct3D matrix, which transforms row vectors and has depths from 0 to 1.</summary>
    public static void ExtractFrustumPlanesD3D(in Matrix4x4 matrix, Plane[] planes)
    {
        Frustum.Extract(matrix.Transposed, planes);
        Vector4 near = matrix.GetColumn(2);
        float length = ((Vector3)near).Length;
        planes[4] = new Plane((Vector3)near / length, near.W / length);
    }

    public static bool TestPlanesAABB(Plane[] planes, Bounds bounds) => Frustum.Intersects(planes, bounds);
}
