using Zorvik.Graphics;

/// <summary>Applies the object's position, rotation and scale to its mesh.</summary>
public sealed class TransformFreezer : Component
{
    public void Freeze()
    {
        if (GetComponent<MeshFilter>()?.Mesh is not { } mesh)
            return;
        GraphicsHelper.FreezeTransform(Transform, mesh);
        Transform.Position = Vector3.Zero;
        Transform.Rotation = Quaternion.Identity;
        Transform.LocalScale = Vector3.One;
    }
}
