/*
 * Works out how a scene object is deformed from words in its name and from its components, in two
 * stages. CreateCache ignores the parent and leaves location or part Undefined if the name doesn't
 * tell. Create starts from such a cached result and merges it with the parent model, so that
 * children inherit what their own names leave open. Both stages call MakeRigid after the steps
 * that set location and part, because it overrides them.
 */
namespace Zorvik.TrackNetwork;

public partial class BlockData
{
    /// <summary>
    /// Reads from an object's name and components how it is deformed. The order of the checks matters, because some words contain others.
    /// </summary>
    public void CreateCache(BlockDeformers deformers, SceneObject sceneObject)
    {
        _SetSceneObject(sceneObject);
        IsLocator = NoChildren = Has("LOCATOR") || Has("locator");
        if (Has("ShadowMesh"))
            SetFlag(DeformFlags.AmbiantOccluder | DeformFlags.NotMergeable);
        if (Has("LOCKWATER"))
            LocWater = true;
        if (Has("OBJECTS"))
            Objects = true;
        // Has to come before ReadPart, which replaces the side for plain road names: ROAD_LEFT
        // ends up as LeftRight, while ROADSIDE_LEFT stays Left.
        DeformLocation =
            Has("LEFT") ? DeformLocation.Left
            : Has("RIGHT") ? DeformLocation.Right
            : DeformLocation.Undefined;
        ReadPart();
        ReadPivot();
        if (Name.EndsWith("_COL", StringComparison.Ordinal))
            Collision = true;
        // INDEFORMABLE also contains DEFORM, so ReadPivot has just cleared Pivot. MakeRigid must
        // run afterwards to set it again.
        if (Has("INDEFORMABLE"))
            MakeRigid();

        if (sceneObject.GetComponent<TrackAnimationTrigger>() is not null)
            SetFlag(DeformFlags.NotMergeable | DeformFlags.NoChildren | DeformFlags.Animated);
        ReadRenderer(deformers);
        if (IsLocator && BlockLocators.GetBankName(Name, out string? bankName))
            BankName = bankName;
        if (sceneObject.GetComponentInChildren<LodGroup>(includeInactive: true) is not null)
            SetFlag(DeformFlags.NotMergeable | DeformFlags.NoChildren | DeformFlags.LodGroup);
    }

    /// <summary>Sets the data from an object and its parent model. Returns false for locators that aren't displayed.</summary>
    public bool Create(BlockDeformers deformers, SceneObject sceneObject, BlockModel? parentModel)
    {
        BlockData cache = deformers.GetCache(sceneObject);
        _SetSceneObject(sceneObject);
        // The union passes on all of the parent's flags. NoChildren and IsLocator are then
        // overwritten with the object's own values, so a locator's child isn't itself a locator.
        DeformFlags = cache.DeformFlags | (parentModel?.DeformFlags ?? DeformFlags.None);
        NoChildren = cache.NoChildren;
        IsLocator = cache.IsLocator;
        // On this exit, location, part, bank name and renderer still have their previous values.
        if (IsLocator && (!TrackTools.EditorMode || deformers.Context.CalculateLightmaps))
            return false;
        if (parentModel is { IsLocator: true } or { IsLocatorChild: true })
            IsLocatorChild = true;

        DeformLocation =
            cache.DeformLocation != DeformLocation.Undefined || parentModel is null ? cache.DeformLocation : parentModel.DeformLocation;
        DeformPart = cache.DeformPart != DeformPart.Undefined ? cache.DeformPart : parentModel?.DeformPart ?? DeformPart.Side;
        // The merged flags already contain NotDeformable. The call is needed for location and
        // part: a child named LEFT below a rigid parent still becomes LeftRight and Road.
        if (cache.NotDeformable || parentModel is { NotDeformable: true })
            MakeRigid();
        BankName = IsLocator || parentModel is null ? cache.BankName : parentModel.BankName;
        _renderer = cache._renderer;
        _rendererMaterials = cache._rendererMaterials;
        return true;
    }

    /// <summary>Sets the object's materials, with the replacement textures of the track's environment. Doesn't change the given array.</summary>
    public void SetRendererMaterials(BlockDeformers deformers, Material?[] materials)
    {
        _rendererMaterials = materials;
        for (int i = 0; i < materials.Length; i++)
        {
            if (!deformers.GetPatchedMaterial(materials[i], out Material? patched))
                continue;
            // Copies the array at the first replacement only. If just the second of three
            // materials is patched, one copy is made and its index 1 changed; if none is, the
            // given array itself is kept.
            if (ReferenceEquals(_rendererMaterials, materials))
                _rendererMaterials = [.. materials];
            _rendererMaterials[i] = patched;
        }
    }

    public void ReadRenderer(BlockDeformers deformers)
    {
        _renderer = GetComponent<Renderer>();
        if (_renderer is not null)
            SetRendererMaterials(deformers, _renderer.SharedMaterials);
    }

    private void ReadPart()
    {
        if (Has("ROADSIDE"))
        {
            DeformPart = DeformPart.RoadSide;
            Scale = Has("SCALE_ROADSIDE");
        }
        else if (Has("ROAD_TRANSITION"))
        {
            // Unlike plain ROAD, a transition keeps the side that was read from its name.
            DeformPart = DeformPart.Road;
            Transition = true;
        }
        else if (Has("ROAD"))
        {
            DeformPart = DeformPart.Road;
            DeformLocation = DeformLocation.LeftRight;
        }
        else
            DeformPart = Has("EXTRA") ? DeformPart.Extra : DeformPart.Undefined;
    }

    private void ReadPivot()
    {
        if (Has("DEFORM"))
            Pivot = false;
        else if (Has("PIVOT"))
            Pivot = true;
        else
        {
            // LOCKY is only looked for in names with neither DEFORM nor PIVOT. It implies Pivot,
            // even for a road.
            LockY = Has("LOCKY");
            if (LockY)
                Pivot = true;
            else if (Has("ROAD"))
                Pivot = false;
        }
    }

    /// <summary>Makes an object rigid, regardless of its name.</summary>
    public void MakeRigid()
    {
        DeformLocation = DeformLocation.LeftRight;
        DeformPart = DeformPart.Road;
        SetFlag(DeformFlags.NotDeformable | DeformFlags.Pivot);
    }

    /// <summary>
    /// Case-sensitive, so "Left" doesn't count as LEFT. Without an object the name is empty and no
    /// word is found.
    /// </summary>
    private bool Has(string word) => Name.Contains(word, StringComparison.Ordinal);
}
