using Zorvik.Graphics;

namespace Zorvik.Racing.Rendering;

/// <summary>Projects a texture onto objects, like a slide projector. The objects need the projector's material in addition to their own.</summary>
public sealed class Projector : Component
{
    private static readonly PropertyId _projectorMatrix = "_ProjectorMatrix";
    private static readonly PropertyId _projectorDirection = "_ProjectorDirection";

    /// <summary>The vertical angle of the projection, in degrees.</summary>
    [Authored]
    public float FoV = 60f;

    [Authored]
    public float Aspect = 1f;

    [Authored]
    public float Near = 0.1f;

    [Authored]
    public float Far = 100f;

    [Authored]
    public Material? Material;

    [Authored]
    public Transform? Target;

    [Authored]
    public bool Ortho = true;

    protected override void OnFrame()
    {
        if (Material == null)
            return;
        if (Target != null)
            Transform.LookAt(Target.Position);
        Matrix4x4 matrix = default;
        GraphicsHelper.ComputeProjectorPerspectiveMatrix(
            ref matrix,
            FoV,
            Aspect,
            Near,
            Far,
            Transform.Position,
            Transform.Forward,
            Transform.Up
        );
        Material.SetMatrix(_projectorMatrix, matrix);
        Vector3 forward = Transform.Forward;
        Material.SetVector(_projectorDirection, new Vector4(forward.X, forward.Y, forward.Z, 0f));
    }
}
