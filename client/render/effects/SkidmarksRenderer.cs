/// <summary>How the marks of tyres look on one kind of ground.</summary>
public sealed class SkidmarksRenderer : Component
{
    [Authored(Optional = true)] internal Material? _material;

    public Material? Material { get => _material == null ? null : _material; set => _material = value; }
}
