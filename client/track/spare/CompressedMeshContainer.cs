/// <summary>Marks an object whose children store the vectors of their meshes in compressed form.</summary>
public sealed class CompressedMeshContainer : Component;
