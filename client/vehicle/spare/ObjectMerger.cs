using Zorvik.Graphics;

namespace Zorvik.Racing.Rendering;

/// <summary>Helpers for merging objects manually.</summary>
public sealed class ObjectMerger : LegacyGraphicsComponent
{
    [Authored]
    internal int _IndexUvChannel = 2;

    /// <summary>Gets the last part of a name, for example "Front" for "Part_Front(Clone)".</summary>
    public static void FindSuffix(string name, ref string suffix)
    {
        int at = name.LastIndexOf('_');
        if (at >= 0)
            suffix = name[(at + 1)..].Split('(')[0];
    }

    public static bool FindShaderInMaterials(Material?[] materials, string shaderName) =>
        Array.Exists(materials, material => material != null && material.Shader.Name.Contains(shaderName, StringComparison.Ordinal));

    public void SetPartIndex(MeshFilter filter, float index, Transform? parent)
    {
        if (filter.Mesh is not { } mesh)
            return;
        var numbers = new Vector2[mesh.VertexCount];
        Array.Fill(numbers, new Vector2(index, 0f));
        mesh.SetUv(_IndexUvChannel, numbers);
    }

    /// <summary>Converts a box from one object's space to another's. The size stays unchanged.</summary>
    public static Bounds TransformBoundSpace(Bounds bounds, Transform from, Transform to) =>
        new(to.InverseTransformPoint(from.TransformPoint(bounds.Center)), bounds.Size);

    public static void RemoveMeshFiltersAndRenderers(List<SceneObject> objects) =>
        VehiclePartsMerger.VehiclePartsShaderMerger.RemoveMeshFiltersAndRenderers(objects);
}
