/// <summary>Marks an object whose children have a <see cref="CompressedMesh"/>.</summary>
public sealed class CompressedMeshContainer : Component;
