/*
 * Puts a car in front of the snapshot camera in a uniform look and undoes this afterwards.
 * InitSnapshotParameters moves the car and its shadow to the camera's layer, places the camera,
 * closes open parts and changes the materials. TerminateSnasphotParameters restores these from the
 * values saved in the fields. There is one set of saved values, so the calls must come in pairs
 * for the same car. A second preparation in between would save the changed state as the original.
 */
using Vehicle;
using Zorvik.Racing.Rendering;
using Zorvik.Vehicle;

// Prepares the car for a snapshot, and restores it afterwards.
public sealed partial class VehicleSnapshotMaker
{
    /// <summary>
    /// A float because it is written with SetFloat.
    /// </summary>
    private const float AllChannels = 15f;

    private static readonly PropertyId _colorMask = "_ColorMask";
    private static readonly PropertyId _baseAlpha = "_baseAlpha";
    private static readonly PropertyId _cubeMap = ReflectionManager.CubeMapProperty;

    /// <summary>
    /// One entry per distinct material, in the order found. Filled by ApplyMaterialsSettings and
    /// emptied after the restoration.
    /// </summary>
    private readonly List<MaterialSettings> _actorMaterialsSettings = [];
    /// <summary>
    /// States in the order of the car's PartOpeners. RestorePartOpeners matches them by position,
    /// so that order must not change in between.
    /// </summary>
    private readonly List<PartOpener.State> _partOpenersStates = [];
    private int _currentActorLayer;
    private int _currentShadowLayer;

    /// <summary>Original values of a material.</summary>
    private readonly record struct MaterialSettings(Material Material, float ColorMask, float BaseAlpha, Texture? Reflection);

    public void InitSnapshotParameters(Actor actor)
    {
        int layer = _snapshotCamera.SceneObject.Layer;
        _currentActorLayer = MoveTo(layer, actor.HierarchyObject);
        _currentShadowLayer = MoveTo(layer, actor.ShadowObject);
        // Only the car's yaw counts, so a car standing on a slope doesn't tilt the camera. A yaw
        // of 90 and a CarYRotation of 30 turn the offset by 120 degrees around the car.
        Quaternion around = Quaternion.Euler(0f, actor.Transform.EulerAngles.Y + _cameraSettings.CarYRotation, 0f);
        Vector3 place = actor.Transform.Position + around * _cameraSettings.OffsetPosition;
        // The camera's own rotation is applied after the turn around the car, so OffsetRotation is
        // relative to that direction.
        _snapshotCamera.Transform.SetPositionAndRotation(place, around * Quaternion.Euler(_cameraSettings.OffsetRotation));
        _snapshotCamera.SceneObject.SetActive(true);
        ClosePartOpeners(actor);
        ApplyMaterialsSettings(actor);
    }

    public void TerminateSnasphotParameters(Actor actor)
    {
        // Switched off first, so that the camera doesn't show the car while it is being restored.
        _snapshotCamera.SceneObject.SetActive(false);
        MoveTo(_currentActorLayer, actor.HierarchyObject);
        MoveTo(_currentShadowLayer, actor.ShadowObject);
        RestorePartOpeners(actor);
        RestoreMaterialsSettings();
    }

    /// <summary>Closes the car's doors and bonnet for the snapshot.</summary>
    public void ClosePartOpeners(Actor actor)
    {
        _partOpenersStates.Clear();
        foreach (PartOpener opener in actor.PartOpeners)
        {
            // Recorded for every part, even those that aren't open, because the restoration pairs
            // states and parts by position.
            _partOpenersStates.Add(opener.CurrentOpenState);
            if (opener.CurrentOpenState == PartOpener.State.Opened)
                opener.ClosePart(stopCurrentMotion: false);
        }
    }

    public void RestorePartOpeners(Actor actor)
    {
        // Opens only what was fully open before. Parts in another state were not closed and are
        // left alone.
        foreach ((PartOpener opener, PartOpener.State state) in actor.PartOpeners.Zip(_partOpenersStates))
            if (state == PartOpener.State.Opened)
                opener.OpenPart(stopCurrentMotion: false);
    }

    /// <summary>Makes the car opaque, and gives it the same reflection in all snapshots.</summary>
    public void ApplyMaterialsSettings(Actor actor)
    {
        _actorMaterialsSettings.Clear();
        // Inactive parts are included, so their materials are changed and restored as well.
        foreach (Renderer renderer in actor.GetComponentsInChildren<Renderer>(includeInactive: true))
        {
            foreach (Material? material in renderer.SharedMaterials)
            {
                // Parts may share a material.
                if (material == null || _actorMaterialsSettings.Exists(settings => ReferenceEquals(settings.Material, material)))
                    continue;
                // Shaders differ in their properties, so each one is checked before it is read or
                // written.
                bool hasMask = material.HasProperty(_colorMask);
                bool hasAlpha = material.HasProperty(_baseAlpha);
                bool hasReflection = material.HasProperty(_cubeMap);
                // Saved before the changes below. A second entry for a shared material would
                // record the snapshot values, and restoring it last would make them permanent. The
                // zeros for missing properties are never written back, because the restoration
                // checks the properties again.
                _actorMaterialsSettings.Add(
                    new MaterialSettings(
                        material,
                        hasMask ? material.GetFloat(_colorMask) : 0f,
                        hasAlpha ? material.GetFloat(_baseAlpha) : 0f,
                        hasReflection ? material.GetTexture(_cubeMap) : null
                    )
                );
                if (hasMask)
                    material.SetFloat(_colorMask, AllChannels);
                if (hasAlpha)
                    material.SetFloat(_baseAlpha, 1f);
                if (hasReflection)
                    material.SetTexture(_cubeMap, _vehicleRenderSettings.Reflection);
            }
        }
    }

    public void RestoreMaterialsSettings()
    {
        foreach ((Material material, float colorMask, float baseAlpha, Texture? reflection) in _actorMaterialsSettings)
        {
            // A material can be destroyed between the two calls.
            if (material == null)
                continue;
            if (material.HasProperty(_colorMask))
                material.SetFloat(_colorMask, colorMask);
            if (material.HasProperty(_baseAlpha))
                material.SetFloat(_baseAlpha, baseAlpha);
            // Null means that the material had no reflection texture or no such property, so there
            // is nothing to put back.
            if (reflection is null)
                material.Remove(_cubeMap);
            else
                material.SetTexture(_cubeMap, reflection);
        }
        _actorMaterialsSettings.Clear();
    }

    /// <summary>Moves an object to a layer. Returns its previous layer.</summary>
    private static int MoveTo(int layer, SceneObject? part)
    {
        // A car may lack this object. The returned 0 has no effect later, as the restoring call
        // also stops here while the object is missing.
        if (part == null)
            return 0;
        int before = part.Layer;
        part.SetLayerRecursively(layer);
        return before;
    }
}
