/*
 * Builds the hole surfaces and keeps them in step with the side models. CreateHoleMeshs makes one
 * inactive hole per block and side, UpdateHoleMesh rebuilds its mesh after a model change, and
 * DestroyHoles releases them together with the view that counts pixels. The mesh for a hole is
 * derived once per side mesh in straight form, then bent along each block. A second path,
 * DeformWithHolesRoutine, instead adds hole templates to the blocks as extra models, so the
 * track's own deformer bends them.
 */
using System.Collections;

namespace Zorvik.TrackNetwork.Generator;

// A hole is a vertical surface that marks the gap below the outer edge of a block's scenery. Each block has one on each side. Where a hole is visible
// from the road, players could see below the scenery.
public sealed partial class DecorTrackGenerator
{
    private const float ForwardEpsilon = 0.001f;
    private const float RightEpsilon = 0.1f;

    /// <summary>
    /// Both lists follow the order of _blocks and are read by block index, so the block at position
    /// i must have index i.
    /// </summary>
    private readonly List<SceneObject> _leftHoles = [];
    private readonly List<SceneObject> _rightHoles = [];

    /// <summary>The surfaces below the edges of side models, by the mesh of the side.</summary>
    private readonly Dictionary<Mesh, Mesh> _holesMeshes = new(ReferenceEqualityComparer.Instance);

    /// <summary>Templates for displaying the holes on the track, by the side model to which they belong.</summary>
    private readonly Dictionary<SceneObject, SceneObject> _holes = new(ReferenceEqualityComparer.Instance);
    private SceneObject? _rootSceneObject;

    /// <summary>Creates the surfaces below the edges of all blocks. They exist only during the search for visible edges.</summary>
    public void CreateHoleMeshs()
    {
        // Empties the lists first, because leftover holes would shift the new ones away from their
        // block indices.
        DestroyHoles();
        _rootSceneObject = new SceneObject("DecorGenerator") { Tag = DontSave.TagName };
        foreach (IDeformedBlock block in _blocks)
        {
            ReadOnlySpan<bool> leftThenRight = [true, false];
            foreach (bool left in leftThenRight)
            {
                SceneObject hole = CreateHoleSceneObject(block, _rootSceneObject, left);
                // Stays hidden until HoleVisibleCount activates it, so that a count covers only
                // the hole being checked.
                hole.SetActive(false);
                (left ? _leftHoles : _rightHoles).Add(hole);
                // Must follow the Add above, because UpdateHoleMesh looks the hole up in the list.
                UpdateHoleMesh(block, left);
            }
        }
    }

    /// <summary>Creates a vertical surface below the outer edge of a side. Ignores the shape of the side model.</summary>
    /// <param name="vertexWidth">The number of points along the block, at least 2.</param>
    public SceneObject CreateGenericHoleMesh(IDeformedBlock block, SceneObject root, bool leftLocation, int vertexWidth)
    {
        // The width of the side serves as the sideways distance of the outer edge.
        float aside = block.SubBlocks!.GetLocalBounds(DeformPart.Side, leftLocation ? DeformLocation.Left : DeformLocation.Right).Size.X;
        // Spreads the points evenly from the start to the end of the block. With 3 points and a
        // length of 10, they lie at 0, 5 and 10.
        Vector3[] edge = Enumerable
            .Range(0, vertexWidth)
            .Select(i => new Vector3(aside, 0f, block.LocalLength * i / (vertexWidth - 1)))
            .ToArray();
        Vector3[] bent = new Vector3[vertexWidth];
        GetSideDeformer(block, leftLocation).Deform(vertexWidth, DeformPart.Side, transition: false, scale: false, edge, bent, [], []);
        var mesh = new Mesh("Hole");
        // The first row is the bent edge and the second is the same row lowered by the hole
        // height, so point i + vertexWidth lies directly below point i.
        mesh.SetVertices([.. bent, .. bent.Select(at => at + Vector3.Down * _holesHeight)]);
        // Relies on that row order. For 3 points per row, the grid has two squares with the
        // triangles 0 1 3, 1 4 3, 1 2 4 and 2 5 4.
        mesh.SetTriangles(CreateGrid(vertexWidth, 2));
        mesh.RecalculateNormals();
        // This hole isn't added to the lists, so GetHole doesn't return it and the caller has to
        // look after it.
        SceneObject hole = CreateHoleSceneObject(block, root, leftLocation);
        hole.GetComponent<MeshFilter>()!.SharedMesh = mesh;
        return hole;
    }

    /// <summary>Returns the triangles between points that are arranged in rows.</summary>
    public static int[] CreateGrid(int vertexWidth, int vertexHeight) =>
        [
            .. from row in Enumerable.Range(0, vertexHeight - 1)
            from column in Enumerable.Range(row * vertexWidth, vertexWidth - 1)
            from corner in (int[])[column, column + 1, column + vertexWidth, column + 1, column + vertexWidth + 1, column + vertexWidth]
            select corner,
        ];

    /// <summary>
    /// Valid only between CreateHoleMeshs and DestroyHoles. Outside that span the lists are empty
    /// and the index is out of range.
    /// </summary>
    public SceneObject GetHole(int blockIndex, bool leftLocation) => (leftLocation ? _leftHoles : _rightHoles)[blockIndex];

    /// <summary>Updates the surface below the edge of a side whose model has changed.</summary>
    public void UpdateHoleMesh(IDeformedBlock block, bool leftLocation)
    {
        MeshFilter holder = GetHole(block.Index, leftLocation).GetComponent<MeshFilter>()!;
        // Each hole has a bent mesh of its own, so the old one can be destroyed without affecting
        // other blocks. If the side has no mesh, the hole stays empty and nothing of it can be
        // seen.
        EngineObject.DestroyNow(holder.SharedMesh);
        holder.SharedMesh = null;
        if (FindMesh(GetSideModel(block, leftLocation)) is not { } side)
            return;
        // This mesh is shared by all blocks with the same side mesh, so it must stay unchanged.
        // The bent points go into a new mesh.
        Mesh hole = GetHoleMesh(side);
        Vector3[] straight = hole.Vertices;
        Vector3[] bent = new Vector3[straight.Length];
        GetSideDeformer(block, leftLocation)
            .Deform(straight.Length, DeformPart.Side, transition: false, scale: false, straight, bent, [], []);
        var mesh = new Mesh(hole.Name);
        mesh.SetVertices(bent);
        mesh.SetTriangles(hole.Triangles);
        mesh.RecalculateNormals();
        holder.SharedMesh = mesh;
    }

    public static SceneObject? GetSideModel(IDeformedBlock block, bool leftLocation) =>
        block.GetSlot(leftLocation ? BlockModels.LeftSideSlot : BlockModels.RightSideSlot);

    private static VerticesDeformer GetSideDeformer(IDeformedBlock block, bool leftLocation)
    {
        DeformLocation location = leftLocation ? DeformLocation.Left : DeformLocation.Right;
        var deformer = new VerticesDeformer();
        deformer.Create(block, location);
        deformer.SetTransform(block.SubBlocks!.GetTransform(Matrix4x4.Identity, DeformPart.Side, location), Vector3.Zero);
        return deformer;
    }

    private SceneObject CreateHoleSceneObject(IDeformedBlock block, SceneObject root, bool leftLocation)
    {
        var hole = new SceneObject($"{block.Name}{(leftLocation ? "_Left" : "_Right")}", typeof(MeshFilter), typeof(MeshRenderer));
        hole.Transform.SetParent(root.Transform);
        hole.GetComponent<MeshRenderer>()!.SharedMaterial = OccludeeMaterial;
        return hole;
    }

    /// <summary>
    /// Uses the first mesh filter found, even on an inactive object. Returns null if the template,
    /// its compiled object, the filter or the mesh is missing.
    /// </summary>
    private static Mesh? FindMesh(SceneObject? template) =>
        TrackTools.GetCompiledObject(template)?.GetComponentInChildren<MeshFilter>(includeInactive: true)?.SharedMesh;

    private Mesh GetHoleMesh(Mesh mesh)
    {
        // The hole height is built into the cached mesh, so a changed height takes effect only
        // after DestroyHoles has emptied the cache.
        if (!_holesMeshes.TryGetValue(mesh, out Mesh? hole))
        {
            hole = new MeshStructure(mesh).CreateHoleMesh(_holesHeight, ForwardEpsilon, RightEpsilon);
            _holesMeshes.Add(mesh, hole);
        }
        return hole;
    }

    private void DestroyHoles()
    {
        // The bent meshes are reached through the holes, so they must go before the root object
        // that holds them.
        foreach (SceneObject hole in _leftHoles.Concat(_rightHoles))
            EngineObject.DestroyNow(hole.GetComponent<MeshFilter>()!.SharedMesh);
        foreach (Mesh mesh in _holesMeshes.Values)
            EngineObject.DestroyNow(mesh);
        EngineObject.DestroyNow(_rootSceneObject);
        _rootSceneObject = null;
        _leftHoles.Clear();
        _rightHoles.Clear();
        _holesMeshes.Clear();
        _view?.Destroy();
        _view = null;
    }

    /// <summary>
    /// The callback gets each block just before it is deformed, so the added holes are bent in the
    /// same pass.
    /// </summary>
    private IEnumerator DeformWithHolesRoutine() =>
        _track.DeformInvalidBlocks(block =>
        {
            DeformHole(block, leftLocation: true);
            DeformHole(block, leftLocation: false);
        });

    private void DeformHole(IDeformedBlock block, bool leftLocation)
    {
        // A side without a model or mesh has no edge to mark and gets no hole.
        if (GetHoleModel(GetSideModel(block, leftLocation)) is not { } hole)
            return;
        var model = new BlockModel();
        model.Create(block.Track.BlockDeformers, hole, null);
        model.DeformPart = DeformPart.Side;
        model.DeformLocation = leftLocation ? DeformLocation.Left : DeformLocation.Right;
        model.Objects = true;
        block.DynamicSubBlocks!.AddModels(hole, model, Matrix4x4.Identity, null, null);
    }

    private SceneObject? GetHoleModel(SceneObject? template)
    {
        if (template is null || FindMesh(template) is not { } mesh)
            return null;
        if (_holes.TryGetValue(template, out SceneObject? hole))
            return hole;
        // The inactive parent keeps the template out of view, while the template's own active
        // state is left alone.
        var holder = new SceneObject("Holes") { Tag = DontSave.TagName };
        holder.SetActive(false);
        hole = new SceneObject($"{template.Name}_Hole", typeof(MeshFilter), typeof(MeshRenderer));
        hole.Transform.SetParent(holder.Transform);
        // Builds a separate mesh instead of calling GetHoleMesh, because DestroyHoles destroys the
        // cached meshes while these templates stay in use.
        hole.GetComponent<MeshFilter>()!.SharedMesh = new MeshStructure(mesh).CreateHoleMesh(_holesHeight, ForwardEpsilon, RightEpsilon);
        hole.GetComponent<MeshRenderer>()!.SharedMaterial = OccludeeMaterial;
        _holes.Add(template, hole);
        return hole;
    }
}
