/*
 * Answers requests for race effects from the registered managers, so that callers needn't know
 * which manager supplies an effect. Lookups walk one static list from the highest specialization
 * level down and take the first usable entry, so a special manager can override a few materials
 * and leave the rest to a general one. Broken-part effects are instead collected from all
 * managers, and wheel dirt is read from the last one. Fill, Find and First do the shared walks,
 * and their callers pass a function that picks the value. The results depend on
 * AddToCurrentManagers keeping the list sorted.
 */
using Vehicle;
using Zorvik.Common;
using Zorvik.Graphics;
using Zorvik.Racing.Rendering;

// Combined data of all managers. Materials are identified by name.
public sealed partial class RaceFxManager
{
    // Sorted by specialization level, highest first.
    private static readonly List<RaceFxManager> _currentManagers = [];

    public static void AddToCurrentManagers(RaceFxManager manager)
    {
        if (_currentManagers.Contains(manager))
            Log.Info($"Trying to add same RaceFxManager ({manager}) two times. That shouldn't happen.");
        // Finds the first manager with a strictly lower level, so equal levels stay in order of
        // registration and the earlier one wins. With levels 5, 2, 0, a new 2 goes to index 2; a
        // new 0 finds no place and goes to the end.
        int place = _currentManagers.FindIndex(other => other._specializationLevel < manager._specializationLevel);
        _currentManagers.Insert(place < 0 ? _currentManagers.Count : place, manager);
    }

    public static void RemoveFromCurrentManagers(RaceFxManager manager) => _currentManagers.Remove(manager);

    public static RaceFxManager? GetMostSpecialized() => _currentManagers.Count > 0 ? _currentManagers[0] : null;

    // The next three methods add missing entries to a map from materials to effect templates.

    public static void FillMaterialGroundFxMap(Dictionary<string, ParticleSystem> map) =>
        Fill(map, static effects => effects.FxGroundParticles);

    public static void FillMaterialDriftFxMap(Dictionary<string, ParticleSystem> map) =>
        Fill(map, static effects => effects.FxGroundDriftParticles);

    public static void FillMaterialCollisionFxMap(Dictionary<string, ParticleSystem> map) =>
        Fill(map, static effects => effects.FxCollisionParticles);

    /// <summary>
    /// Appends one system per manager that has one, without clearing the list or removing
    /// duplicates.
    /// </summary>
    public static void FillBrokenPartParticleSystems(List<ParticleSystem> list)
    {
        foreach (RaceFxManager manager in _currentManagers)
            if (manager._brokenPartParticleSystem != null)
                list.Add(manager._brokenPartParticleSystem);
    }

    public static ParticleSystem? GetGroundParticleSystemByMaterialType(string? material) =>
        Find(material, static effects => effects.FxGroundParticles);

    public static ParticleSystem? GetDriftParticleSystemByMaterialType(string? material) =>
        Find(material, static effects => effects.FxGroundDriftParticles);

    public static SkidmarksRenderer? GetSkidmarksRenderer() => First(static manager => manager._skidmarksRenderer);

    public static SkidmarksRenderer? GetOffRoadSkidmarksRenderer() => First(static manager => manager._offRoadSkidmarksRenderer);

    public static Interpolator? GetSkidmarksAlphaByDriftCoefInterpolator() =>
        First(static manager => manager._MarksAlphaByDriftCoefInterpolator);

    public static RacingLineDrawOptions? GetRacingLineDrawOptions() => First(static manager => manager._racingLineDrawOptions);

    public static MaterialTexturePair? GetWheelTextureByMaterialType(string? material)
    {
        // A dictionary throws on a null key, so an unknown material ends here.
        if (material is null)
            return null;
        foreach (RaceFxManager manager in _currentManagers)
            if (manager._materialToWheelTexture.TryGetValue(material, out MaterialTexturePair? pair))
                return pair;
        return null;
    }

    /// <summary>Returns whether wheels get dirty. The manager with the lowest specialization level decides.</summary>
    public static bool GetWheelDirtyTextureEnable() => _currentManagers.Count > 0 && _currentManagers[^1]._wheelDirtyTexture;

    private static void Fill(Dictionary<string, ParticleSystem> map, Func<MaterialFxDescriptor, ParticleSystem?> choose)
    {
        foreach (RaceFxManager manager in _currentManagers)
        {
            // TryAdd keeps what is already in the map, so entries of the caller and of higher
            // levels win. A material without this effect stays open for a lower level.
            foreach ((string material, MaterialFxDescriptor effects) in manager._materialMap)
                if (choose(effects) is { } template && template != null)
                    map.TryAdd(material, template);
        }
    }

    private static ParticleSystem? Find(string? material, Func<MaterialFxDescriptor, ParticleSystem?> choose)
    {
        if (material is null)
        {
            Log.Error("Don't ask this will a null material !");
            return null;
        }
        foreach (RaceFxManager manager in _currentManagers)
        {
            if (!manager._materialMap.TryGetValue(material, out MaterialFxDescriptor? effects))
                continue;
            // Having the material isn't enough: if this effect is missing, the search goes on at
            // lower levels. The pattern tests only the reference, while the comparison uses the
            // type's own operator if it has one.
            if (choose(effects) is not { } template || template == null)
                continue;
            // Changes the template itself and not a copy, on each lookup that finds it.
            foreach (ParticleSystem part in template.GetComponentsInChildren<ParticleSystem>(includeInactive: true))
                part.SceneObject.Layer = SceneLayers.IgnoreReflection;
            return template;
        }
        return null;
    }

    /// <summary>
    /// Chooses each value separately, so the skid marks and the racing line can come from different
    /// managers.
    /// </summary>
    private static T? First<T>(Func<RaceFxManager, T?> choose)
        where T : EngineObject
    {
        foreach (RaceFxManager manager in _currentManagers)
            if (choose(manager) is { } found && found != null)
                return found;
        return null;
    }
}
