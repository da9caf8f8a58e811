/*
 * Sorts the car's renderers into levels of detail and hands them to the LOD group. OnEnable
 * already asks for an update, but the group is only looked up in OnFirstFrame, so an earlier
 * request is remembered and carried out there. Afterwards the actor calls UpdateGraphics through
 * the registration, which lasts while the component is enabled.
 */
using Zorvik.Rendering;

namespace Zorvik.Racing.Rendering;

/// <summary>Fills the LOD group on the same object with the car's renderers.</summary>
public sealed class DynamicLODGroup : Component
{
    /// <summary>Minimum height of the car on the screen for each level, as a fraction of the screen's height.</summary>
    [Authored]
    internal List<float> _lods = [];

    private LodGroup? _selfLodGroup;
    private bool _updateAskedBeforeStart;

    public void UpdateGraphics()
    {
        if (_selfLodGroup is not { } own)
        {
            _updateAskedBeforeStart = true;
            return;
        }
        foreach (LodGroup other in GetComponentsInChildren<LodGroup>(includeInactive: true))
        {
            // The search also returns the group on this object, which must survive.
            if (ReferenceEquals(other, own))
                continue;
            Logger.LogWarning(
                nameof(DynamicLODGroup),
                $"{other.Name} has levels of detail of its own. Please verify that parts have no level-of-detail transforms holding renderers."
            );
            DestroyNow(other);
        }
        // Without heights the group keeps the levels it has, but nested groups are already gone by
        // now.
        if (_lods.Count == 0)
            return;
        Dictionary<int, List<SceneObject>> levels = LODHelper.SplitLODs([
            .. GetComponentsInChildren<Renderer>(includeInactive: true).Select(static renderer => renderer.SceneObject),
        ]);
        // The position in _lods is the number of the level. A level without renderers still gets
        // an empty entry, so that later ones keep their numbers; levels beyond the end of _lods
        // are left out.
        own.SetLods([
            .. _lods.Select(
                (height, level) =>
                    levels.TryGetValue(level, out List<SceneObject>? shown)
                        ? new Lod(height, [.. shown.Select(static one => one.GetComponent<Renderer>()!)])
                        : new Lod(0f)
            ),
        ]);
        own.RecalculateBounds();
    }

    protected override void OnEnable()
    {
        UpdateGraphics();
        this.RegisterToActor(UpdateGraphics);
    }

    protected override void OnDisable() => this.UnregisterToActor(UpdateGraphics);

    protected override void OnFirstFrame()
    {
        _selfLodGroup = GetComponent<LodGroup>();
        if (_updateAskedBeforeStart)
            UpdateGraphics();
    }
}
