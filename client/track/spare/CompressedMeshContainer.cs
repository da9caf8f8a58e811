/// <summary>Marks an object below which meshes keep their vectors in a small form.</summary>
public sealed class CompressedMeshContainer : Component;
