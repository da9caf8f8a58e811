namespace Zorvik.Graphics;

/// <summary>Operations on meshes, textures, materials, views and projections.</summary>
public abstract partial class GraphicsHelper
{
    /// <summary>Maps each axis from -1..1 to 0..1.</summary>
    private static readonly Matrix4x4 Bias = Matrix4x4.Translate(Vector3.One * 0.5f) * Matrix4x4.Scale(Vector3.One * 0.5f);

    /// <param name="fov">The vertical field of view in degrees.</param>
    public static void ComputeProjectorPerspectiveMatrix(ref Matrix4x4 matrix, float fov, float aspect, float nearPlane, float farPlane) =>
        matrix = Bias * Matrix4x4.Perspective(fov, aspect, nearPlane, farPlane);

    /// <param name="fov">The vertical field of view in degrees.</param>
    public static void ComputeProjectorPerspectiveMatrix(
        ref Matrix4x4 matrix,
        float fov,
        float aspect,
        float nearPlane,
        float farPlane,
        Vector3 position,
        Vector3 forward,
        Vector3 up
    ) => matrix = Bias * Matrix4x4.Perspective(fov, aspect, nearPlane, farPlane) * CreateViewMatrix(position, forward, up);

    /// <summary>Computes the perspective matrix of a projector. Uses the given axes without normalising them.</summary>
    public static void ComputeProjectorPerspectiveMatrix(
        ref Matrix4x4 matrix,
        float fov,
        float aspect,
        float nearPlane,
        float farPlane,
        Vector3 position,
        Vector3 forward,
        Vector3 up,
        Vector3 right
    )
    {
        Matrix4x4 view = default;
        SetEngineLookAt(ref view, position, forward, up, right);
        matrix = Bias * Matrix4x4.Perspective(fov, aspect, nearPlane, farPlane) * view;
    }

    public static void ComputeProjectorOrthoMatrix(ref Matrix4x4 matrix, float halfSize, float nearPlane, float farPlane) =>
        matrix = Bias * Matrix4x4.Orthographic(-halfSize, halfSize, -halfSize, halfSize, nearPlane, farPlane);

    /// <summary>Computes the orthographic matrix of a projector. Uses the given axes without normalising them.</summary>
    public static void ComputeProjectorOrthoMatrix(
        ref Matrix4x4 matrix,
        float halfSize,
        float nearPlane,
        float farPlane,
        Vector3 position,
        Vector3 forward,
        Vector3 up,
        Vector3 right
    )
    {
        Matrix4x4 view = default;
        SetEngineLookAt(ref view, position, forward, up, right);
        ComputeProjectorOrthoMatrix(ref matrix, halfSize, nearPlane, farPlane);
        matrix *= view;
    }

    public static void ComputeProjectorOrthoMatrix(
        ref Matrix4x4 matrix,
        float halfSize,
        float nearPlane,
        float farPlane,
        Vector3 position,
        Vector3 forward,
        Vector3 up
    ) =>
        matrix =
            Bias
            * Matrix4x4.Orthographic(-halfSize, halfSize, -halfSize, halfSize, nearPlane, farPlane)
            * CreateViewMatrix(position, forward, up);

    /// <summary>Computes a camera's view matrix. Cameras look along their negative z axis.</summary>
    public static void SetEngineLookAt(ref Matrix4x4 matrix, Vector3 position, Vector3 forward, Vector3 up)
    {
        Vector3 right = Vector3.Cross(up, forward).Normalized;
        SetEngineLookAt(ref matrix, position, forward, Vector3.Cross(forward, right), right);
    }

    /// <summary>Computes a camera's view matrix from its axes, which are neither normalised nor made perpendicular.</summary>
    public static void SetEngineLookAt(ref Matrix4x4 matrix, Vector3 position, Vector3 forward, Vector3 up, Vector3 right)
    {
        var turned = new Matrix4x4
        {
            M00 = right.X,
            M01 = right.Y,
            M02 = right.Z,
            M10 = up.X,
            M11 = up.Y,
            M12 = up.Z,
            M20 = -forward.X,
            M21 = -forward.Y,
            M22 = -forward.Z,
            M33 = 1f,
        };
        matrix = turned * Matrix4x4.Translate(-position);
    }

    private static Matrix4x4 CreateViewMatrix(Vector3 position, Vector3 forward, Vector3 up)
    {
        Matrix4x4 view = default;
        SetEngineLookAt(ref view, position, forward, up);
        return view;
    }
}
