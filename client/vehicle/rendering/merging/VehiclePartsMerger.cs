/*
 * Merges the renderers of a car for each shader and level of detail, once the actor has been
 * created or when MergeActorRoutine is run from outside. Merge assigns every mesh to the closest
 * moving node above it, measures common bounds and has VehiclePartsShaderMerger build the new
 * renderers. Those that follow moving nodes get a VehiclePartsMergerRenderer, which supplies the
 * nodes' transforms at draw time. At the end the new renderers join the LodGroup, and _isMerged
 * blocks a second pass.
 */
using System.Collections;
using Vehicle;
using Zorvik.Graphics;
using Zorvik.Rendering;

namespace Zorvik.Racing.Rendering.VehiclePartsMerger;

/// <summary>Merges meshes of a car that use the same shader, to reduce draw calls. The merged parts can still move.</summary>
public sealed class VehiclePartsMerger : GraphicsComponent, IActorExternalMerger
{
    /// <summary>The names of the shaders whose parts are merged, in this order. Other parts stay unchanged.</summary>
    [Authored]
    internal List<string> _shaders = [];

    /// <summary>The nodes of a car that move, each with all its children.</summary>
    [Authored]
    internal ActorMergeSettings? _mergeSettings;

    /// <summary>The size of the merged mesh's bounds relative to the car. Parts may move beyond the car.</summary>
    [Authored]
    internal Vector3 _meshBoundsCoefficient = new(1.5f, 1f, 1.1f);

    private Actor? _actor;
    private bool _isMerged;

    public List<string> Shaders
    {
        get => _shaders;
        set => _shaders = value;
    }

    public ActorMergeSettings? MergeSettings
    {
        get => _mergeSettings;
        set => _mergeSettings = value;
    }

    public Vector3 MeshBoundsCoefficient
    {
        get => _meshBoundsCoefficient;
        set => _meshBoundsCoefficient = value;
    }

    public override GraphicParadigm GetParadigm() => GraphicParadigm.Legacy;

    /// <summary>Merges the parts of a car within one frame.</summary>
    public IEnumerator MergeActorRoutine(Actor actor)
    {
        // This is an iterator, so the check and the merge run when the routine is first advanced,
        // not when the method is called. Without a hierarchy object, _isMerged stays false and a
        // later call can try again.
        if (!_isMerged && actor.HierarchyObject is { } car)
            Merge(actor, car);
        yield break;
    }

    // The next two methods do nothing, because merging can't be prevented or undone.

    public void AddMergePreventer(object preventer) { }

    public void RemoveMergePreventer(object preventer) { }

    protected override void OnEnable()
    {
        base.OnEnable();
        // Leaves before subscribing, so with another paradigm the car is not merged on creation.
        if (!MatchParadigm())
        {
            DisableGraphicsComponent(this);
            return;
        }
        _actor = GetComponent<Actor>();
        if (_actor != null)
            _actor.CreationCompleted += OnCreationCompleted;
    }

    protected override void OnDisable()
    {
        if (_actor != null)
            _actor.CreationCompleted -= OnCreationCompleted;
        _actor = null;
        base.OnDisable();
    }

    protected override void OnDestroy()
    {
        _mergeSettings = null;
        _shaders = [];
        base.OnDestroy();
    }

    private void OnCreationCompleted(Actor actor)
    {
        if (!_isMerged)
            RoutineManager.Start(MergeActorRoutine(actor));
    }

    private void Merge(Actor actor, SceneObject car)
    {
        // Part 0 is the car itself. Meshes that lie below no moving node belong to it.
        var parts = new List<Transform> { car.Transform };
        var nodes = new Dictionary<Transform, List<Renderer>>(ReferenceEqualityComparer.Instance);
        foreach (Transform child in car.Transform)
            Collect(child, 0, parts, nodes);
        // All merged meshes share these bounds, whichever parts they contain.
        Bounds bounds = Measure(car.Transform, nodes.Values.SelectMany(static attached => attached));

        var merged = new Dictionary<Renderer, List<Transform>>(ReferenceEqualityComparer.Instance);
        var created = new Dictionary<int, List<Renderer>>();
        Dictionary<int, List<Renderer>> levels = VehiclePartsLODMerger.GetRenderersByLODs(SceneObject);
        foreach (string shader in _shaders)
        {
            foreach ((int level, List<Renderer> renderers) in levels)
            {
                // The lists outlive the loop over the shaders, so each collects the renderers of
                // its level for all of them. Two shaders and three levels make six calls but three
                // lists.
                if (!created.TryGetValue(level, out List<Renderer>? made))
                {
                    made = [];
                    created.Add(level, made);
                }
                VehiclePartsShaderMerger.Merge(car, shader, renderers, nodes, merged, made, bounds);
            }
        }
        foreach ((int level, List<Renderer> made) in created)
        {
            foreach (Renderer renderer in made)
                renderer.SceneObject.Name += $"{LODHelper.LODName}{level}";
        }
        foreach ((Renderer renderer, List<Transform> followed) in merged)
        {
            renderer.SceneObject.SetLayerRecursively(car.Layer);
            // A mesh that follows only the car has no parts that move on their own, so it needs
            // neither the keyword nor matrices for each part.
            if (followed is [var only] && ReferenceEquals(only, car.Transform))
                continue;
            // The keyword is set on instances of the materials, so that parts which use the same
            // shared material without merging aren't affected.
            foreach (Material? material in GraphicsHelper.GetInstantiatedMaterials(renderer) ?? [])
                if (material != null)
                    material.EnableKeyword(GameShaders.MergedPartsKeyword);
            // The order of this list must stay as it is, because the index of a node is its part
            // number in the mesh.
            renderer.SceneObject.AddComponent<VehiclePartsMergerRenderer>().AttachedTransforms = followed;
        }
        // The levels are updated before the actor is told, so that whatever reacts to
        // UpdateChildrenGraphics finds the final renderers.
        UpdateLODGroup(created);
        actor.UpdateChildrenGraphics();
        _isMerged = true;
    }

    /// <summary>Returns the bounds of all renderers in the car's local space, enlarged for moving parts.</summary>
    private Bounds Measure(Transform car, IEnumerable<Renderer> renderers)
    {
        // Starts as null and not as empty bounds, which would pull the car's origin into the
        // result.
        Bounds? all = null;
        foreach (Renderer renderer in renderers)
        {
            if (renderer.GetComponent<MeshFilter>()?.SharedMesh is not { } mesh)
                continue;
            // Mesh bounds are in the space of their own node, so they are converted to the car's
            // space before they are joined.
            Bounds bounds = mesh.Bounds.Transformed(VehiclePartsShaderMerger.GetMatrixBelow(renderer.Transform, car));
            if (all is { } some)
                bounds.Encapsulate(some);
            all = bounds;
        }
        // Only the size is scaled, so the bounds grow evenly around their centre. With the default
        // coefficients, a size of (2, 1.5, 4) becomes (3, 1.5, 4.4). Without any mesh the result
        // is the default bounds.
        return all is { } whole ? new Bounds(whole.Center, Vector3.Scale(whole.Size, _meshBoundsCoefficient)) : default;
    }

    /// <summary>Determines the moving part that each mesh belongs to.</summary>
    private void Collect(Transform child, int part, List<Transform> parts, Dictionary<Transform, List<Renderer>> nodes)
    {
        // A node matches if its name contains the name of a chunk anywhere, with case. It then
        // starts a new part, even inside another one, and its children inherit that number. As the
        // number is passed by value, siblings keep the old one. Without settings everything stays
        // in part 0.
        if (
            _mergeSettings?.OrderedMergeChunks.Exists(chunk => child.Name.Contains(chunk.RootTransformName, StringComparison.Ordinal))
            == true
        )
        {
            part = parts.Count;
            parts.Add(child);
        }
        if (child.SceneObject.GetComponent<MeshRenderer>() is { } renderer)
        {
            // A node gets an entry only when a mesh is found for it, so moving nodes without
            // meshes don't appear in the dictionary.
            if (!nodes.TryGetValue(parts[part], out List<Renderer>? attached))
            {
                attached = [];
                nodes.Add(parts[part], attached);
            }
            attached.Add(renderer);
        }
        foreach (Transform below in child)
            Collect(below, part, parts, nodes);
    }

    private void UpdateLODGroup(Dictionary<int, List<Renderer>> created)
    {
        // Without a group there is only level 0, and nothing has to be switched.
        if (GetComponent<LodGroup>() is not { } group)
            return;
        Lod[] levels = group.GetLods();
        for (int level = 0; level < levels.Length; level++)
        {
            // Keeps the switching height, drops renderers that have been destroyed and adds the
            // merged ones. A level for which nothing was created just keeps its remaining
            // renderers.
            levels[level] = new Lod(
                levels[level].ScreenHeight,
                [.. levels[level].Renderers.Where(static renderer => renderer != null), .. created.GetValueOrDefault(level) ?? []]
            );
        }
        group.SetLods(levels);
    }
}
