namespace Engine;

public sealed partial class ParticleSystem
{
    internal override Mesh? DrawnMesh => null;
    internal override Matrix4x4 Placement => _space is ParticleSpace.Local ? Transform.LocalToWorld : Matrix4x4.Identity;
    internal override Bounds LocalBounds => _reach;
    internal override long ShapeVersion => _version;
}
