using Zorvik.Graphics;
using Zorvik.TrackCommon;

namespace Zorvik.Racing.Rendering.VehiclePartsMerger;

/// <summary>Merges meshes that use the same shader.</summary>
public static class VehiclePartsShaderMerger
{
    /// <summary>The set of texture coordinates that contains the part number of each vertex.</summary>
    public const int _IndexUvChannel = 3;

    /// <summary>The maximum number of parts in a merged mesh.</summary>
    public const int _maxObjects = 16;

    private sealed record Group(List<Transform> Parts, List<MeshRenderer> Renderers);

    /// <param name="nodes">The renderers of each part. Renderers without a part aren't merged.</param>
    /// <param name="merged">Receives the new renderers with their parts.</param>
    /// <param name="created">Receives the new renderers.</param>
    public static void Merge(
        SceneObject parent,
        string shaderName,
        List<Renderer> renderers,
        Dictionary<Transform, List<Renderer>> nodes,
        Dictionary<Renderer, List<Transform>> merged,
        List<Renderer> created,
        Bounds bounds
    )
    {
        var groups = new List<Group>();
        foreach (Renderer renderer in FindRenderersWithShader(renderers, shaderName))
        {
            if (
                renderer is not MeshRenderer seen
                || renderer.GetComponent<MeshFilter>() is not { } filter
                || FindTransformForRenderer(nodes, renderer) is not { } part
            )
                continue;
            if (groups.Count == 0 || (!groups[^1].Parts.Contains(part) && groups[^1].Parts.Count == _maxObjects))
                groups.Add(new Group([], []));
            Group group = groups[^1];
            if (!group.Parts.Contains(part))
                group.Parts.Add(part);
            SetPartIndex(filter, group.Parts.IndexOf(part) / (_maxObjects - 1f));
            group.Renderers.Add(seen);
        }
        foreach (Group group in groups)
        {
            var merge = new MergeMeshesOperation(parent, []) { DestroyChildren = false, UploadMeshDataNoLongerReadable = false };
            foreach (MeshRenderer renderer in group.Renderers)
            {
                merge.AddMeshRenderer(
                    new MeshRendererData
                    {
                        // Relative to the part, regardless of its current position.
                        LocalToWorld = GetMatrixBelow(renderer.Transform, FindTransformForRenderer(nodes, renderer)!),
                        Materials = renderer.SharedMaterials,
                        Mesh = renderer.GetComponent<MeshFilter>()!.SharedMesh,
                    },
                    Matrix4x4.Identity
                );
            }
            merge.Merge();
            foreach (SceneObject made in merge.MergedMeshes)
            {
                MeshRenderer renderer = made.GetComponent<MeshRenderer>()!;
                made.GetComponent<MeshFilter>()!.SharedMesh!.Bounds = bounds;
                merged.Add(renderer, group.Parts);
                created.Add(renderer);
            }
            RemoveMeshFiltersAndRenderers([.. group.Renderers.Select(static renderer => renderer.SceneObject)]);
        }
    }

    public static List<Renderer> FindRenderersWithShader(List<Renderer> renderers, string shaderName) =>
        renderers.FindAll(renderer =>
            renderer != null
            && Array.Exists(GraphicsHelper.GetInstantiatedMaterials(renderer)!, material =>
                material != null && material!.Shader.Name == shaderName
            )
        );

    public static Transform? FindTransformForRenderer(Dictionary<Transform, List<Renderer>> nodes, Renderer renderer)
    {
        foreach ((Transform part, List<Renderer> attached) in nodes)
            if (attached.Contains(renderer))
                return part;
        return null;
    }

    /// <summary>Writes the part number to a copy of the mesh that only this filter uses.</summary>
    /// <param name="index">The part number as a fraction, from 0 for the first part to 1 for the sixteenth.</param>
    public static void SetPartIndex(MeshFilter filter, float index)
    {
        if (filter.Mesh is not { } mesh)
            return;
        var numbers = new Vector2[mesh.VertexCount];
        Array.Fill(numbers, new Vector2(index, 0f));
        mesh.SetUv(_IndexUvChannel, numbers);
    }

    /// <summary>Removes the meshes of merged objects. The objects stay.</summary>
    public static void RemoveMeshFiltersAndRenderers(List<SceneObject> objects)
    {
        foreach (SceneObject part in objects)
        {
            if (part.GetComponent<MeshRenderer>() is { } renderer)
                EngineObject.DestroyNow(renderer);
            if (part.GetComponent<MeshFilter>() is { } filter)
                EngineObject.DestroyNow(filter);
        }
    }

    internal static Matrix4x4 GetMatrixBelow(Transform transform, Transform root)
    {
        Matrix4x4 place = Matrix4x4.Identity;
        for (Transform? at = transform; at is not null && !ReferenceEquals(at, root); at = at.Parent)
            place = Matrix4x4.Compose(at.LocalPosition, at.LocalRotation, at.LocalScale) * place;
        return place;
    }
}
