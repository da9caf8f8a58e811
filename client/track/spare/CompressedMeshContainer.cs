/// <summary>Marks an object whose children store the normals and tangents of their meshes in compressed form.</summary>
public sealed class CompressedMeshContainer : Component;
