/*
 * Holds the effects that one circuit or event defines for its surfaces, and combines them with
 * those of the other active managers. On waking, a manager turns its authored lists into
 * dictionaries by material name and then joins a static list sorted by specialization level; Stop
 * or destruction takes it out. The static methods search that list from the highest level down, so
 * a value missing in one manager is supplied by the next. Broken-part effects are gathered from
 * all managers instead, and the dirt setting comes from the last. Lists and level are read on
 * waking, so they must be set before it.
 */
using Vehicle;
using Zorvik.Common;
using Zorvik.Graphics;
using Zorvik.Racing.Rendering;

/// <summary>
/// Effects of cars on surfaces, and the look of the racing line. A circuit or an event can have its own manager, which takes precedence.
/// </summary>
public sealed class RaceFxManager : Component
{
    // Sorted by specialization level, highest first.
    private static readonly List<RaceFxManager> _currentManagers = [];

    /// <summary>Entries of managers with a higher level take precedence.</summary>
    [Authored]
    internal int _specializationLevel;

    /// <summary>
    /// Copied into _materialMap on waking. Lookups read only the map, so replacing this list later
    /// doesn't change them.
    /// </summary>
    [Authored]
    internal List<MaterialFxPair> _listMaterialFx = [];

    /// <summary>
    /// Copied into _materialToWheelTexture on waking, like the list above.
    /// </summary>
    [Authored]
    internal List<MaterialTexturePair> _listMaterialWheelTexture = [];

    /// <summary>
    /// Counts only in the last manager of the list: with levels 10 and 0, the one at 0 decides,
    /// even if the one at 10 has another value.
    /// </summary>
    [Authored]
    internal bool _wheelDirtyTexture = true;

    /// <summary>
    /// Adds to the systems of other managers and doesn't replace them. If null, this manager adds
    /// none.
    /// </summary>
    [Authored]
    internal ParticleSystem? _brokenPartParticleSystem;

    /// <summary>
    /// May be null; the next manager that has a renderer then supplies it. The same holds for the
    /// off-road renderer, the opacity interpolator and the racing line options, each on its own.
    /// </summary>
    [Authored]
    internal SkidmarksRenderer? _skidmarksRenderer;

    [Authored]
    internal SkidmarksRenderer? _offRoadSkidmarksRenderer;

    [Authored]
    internal Interpolator? _MarksAlphaByDriftCoefInterpolator;

    [Authored]
    internal float _minLateralSlippingCoefficient = 0.2f; // Stored; nothing reads it.

    [Authored]
    internal float _minLongitudinalSlippingCoefficient = 0.2f;

    [Authored]
    internal RacingLineDrawOptions? _racingLineDrawOptions;

    // By the name of the material.
    private readonly Dictionary<string, MaterialFxDescriptor> _materialMap = [];
    /// <summary>
    /// Holds the whole pair, while _materialMap holds only the descriptor from its pair.
    /// </summary>
    private readonly Dictionary<string, MaterialTexturePair> _materialToWheelTexture = [];

    public int SpecializationLevel
    {
        get => _specializationLevel;
        // Doesn't move a manager that is already in the list, because its place is chosen only
        // when it is added.
        set => _specializationLevel = value;
    }

    public List<MaterialFxPair> Materials
    {
        get => _listMaterialFx;
        set => _listMaterialFx = value;
    }

    public List<MaterialTexturePair> MaterialWheelTexture
    {
        get => _listMaterialWheelTexture;
        set => _listMaterialWheelTexture = value;
    }

    /// <summary>Whether wheels get dirty.</summary>
    public bool WheelDirtyTexture
    {
        get => _wheelDirtyTexture;
        set => _wheelDirtyTexture = value;
    }

    public ParticleSystem? BrokenPartParticleSystem
    {
        get => _brokenPartParticleSystem;
        set => _brokenPartParticleSystem = value;
    }

    public SkidmarksRenderer? SkidmarksRenderer
    {
        get => _skidmarksRenderer;
        set => _skidmarksRenderer = value;
    }

    public SkidmarksRenderer? OffRoadSkidmarksRenderer
    {
        get => _offRoadSkidmarksRenderer;
        set => _offRoadSkidmarksRenderer = value;
    }

    /// <summary>Opacity of skid marks, by how much the tyre slides.</summary>
    public Interpolator? SkidMarksAlphaByDriftCoef
    {
        get => _MarksAlphaByDriftCoefInterpolator;
        set => _MarksAlphaByDriftCoefInterpolator = value;
    }

    /// <summary>Stored; nothing reads it.</summary>
    public float MinLateralSlippingCoefficient
    {
        get => _minLateralSlippingCoefficient;
        set => _minLateralSlippingCoefficient = value;
    }

    /// <inheritdoc cref="MinLateralSlippingCoefficient"/>
    public float MinLongitudinalSlippingCoefficient
    {
        get => _minLongitudinalSlippingCoefficient;
        set => _minLongitudinalSlippingCoefficient = value;
    }

    public RacingLineDrawOptions? RacingLineDrawOptions
    {
        get => _racingLineDrawOptions;
        set => _racingLineDrawOptions = value;
    }

    /// <summary>Removes this manager's effects. The other managers stay active.</summary>
    public void Stop() => RemoveFromCurrentManagers(this);

    public static void AddToCurrentManagers(RaceFxManager manager)
    {
        if (_currentManagers.Contains(manager))
            Log.Info($"Trying to add same RaceFxManager ({manager}) two times. That shouldn't happen.");
        // Looks for the first strictly lower level, so a manager goes behind those of its own
        // level and the earlier one keeps precedence. Adding level 3 to 7, 3, 1 gives index 2;
        // adding level 1 finds nothing, returns -1 and appends.
        int place = _currentManagers.FindIndex(other => other._specializationLevel < manager._specializationLevel);
        _currentManagers.Insert(place < 0 ? _currentManagers.Count : place, manager);
    }

    /// <summary>
    /// Does nothing if the manager isn't in the list, so Stop may be called before destruction.
    /// </summary>
    public static void RemoveFromCurrentManagers(RaceFxManager manager) => _currentManagers.Remove(manager);

    /// <summary>
    /// Relies on the sort order: index 0 has the highest level, and among equals it is the one
    /// added first.
    /// </summary>
    public static RaceFxManager? GetMostSpecialized() => _currentManagers.Count > 0 ? _currentManagers[0] : null;

    // The next three methods add missing entries to a map from materials to effect templates.

    public static void FillMaterialGroundFxMap(Dictionary<string, ParticleSystem> map) =>
        Fill(map, static effects => effects.FxGroundParticles);

    public static void FillMaterialDriftFxMap(Dictionary<string, ParticleSystem> map) =>
        Fill(map, static effects => effects.FxGroundDriftParticles);

    public static void FillMaterialCollisionFxMap(Dictionary<string, ParticleSystem> map) =>
        Fill(map, static effects => effects.FxCollisionParticles);

    /// <summary>
    /// Existing entries of the list are kept, and the new ones follow from the highest level to the
    /// lowest.
    /// </summary>
    public static void FillBrokenPartParticleSystems(List<ParticleSystem> list)
    {
        foreach (RaceFxManager manager in _currentManagers)
            if (manager._brokenPartParticleSystem != null)
                list.Add(manager._brokenPartParticleSystem);
    }

    public static ParticleSystem? GetGroundParticleSystemByMaterialType(string? material) =>
        Find(material, static effects => effects.FxGroundParticles);

    /// <summary>
    /// The search is made for this effect alone. If the highest manager knows the material but has
    /// only a ground effect for it, the drift effect comes from a lower one.
    /// </summary>
    public static ParticleSystem? GetDriftParticleSystemByMaterialType(string? material) =>
        Find(material, static effects => effects.FxGroundDriftParticles);

    public static SkidmarksRenderer? GetSkidmarksRenderer() => First(static manager => manager._skidmarksRenderer);

    public static SkidmarksRenderer? GetOffRoadSkidmarksRenderer() => First(static manager => manager._offRoadSkidmarksRenderer);

    public static Interpolator? GetSkidmarksAlphaByDriftCoefInterpolator() =>
        First(static manager => manager._MarksAlphaByDriftCoefInterpolator);

    public static RacingLineDrawOptions? GetRacingLineDrawOptions() => First(static manager => manager._racingLineDrawOptions);

    public static MaterialTexturePair? GetWheelTextureByMaterialType(string? material)
    {
        // Null gives null without an error in the log, unlike in the lookups of particle systems.
        if (material is null)
            return null;
        // The first manager that has an entry for the material decides.
        foreach (RaceFxManager manager in _currentManagers)
            if (manager._materialToWheelTexture.TryGetValue(material, out MaterialTexturePair? pair))
                return pair;
        return null;
    }

    /// <summary>Returns whether wheels get dirty. The manager with the lowest specialization level decides.</summary>
    public static bool GetWheelDirtyTextureEnable() => _currentManagers.Count > 0 && _currentManagers[^1]._wheelDirtyTexture;

    protected override void OnWake()
    {
        // The maps are filled before the manager is added, so that lookups don't find it half
        // filled. Material names must not be null, since a dictionary throws on a null key.
        foreach (MaterialFxPair pair in _listMaterialFx)
            Map(_materialMap, pair.Material, pair.MaterialFxDescriptor);
        foreach (MaterialTexturePair pair in _listMaterialWheelTexture)
            Map(_materialToWheelTexture, pair.Material, pair);
        AddToCurrentManagers(this);
    }

    /// <summary>
    /// The static list outlives the component, so a destroyed manager must leave it, or lookups
    /// would still visit it.
    /// </summary>
    protected override void OnDestroy() => Stop();

    /// <summary>
    /// Keeps the first entry for a material and only warns about later ones, so the order of the
    /// authored list matters.
    /// </summary>
    private void Map<T>(Dictionary<string, T> map, string material, T entry)
    {
        if (!map.TryAdd(material, entry))
            Logger.LogWarning(nameof(RaceFxManager), $"{Name} contains {material} twice; the first entry is used");
    }

    private static void Fill(Dictionary<string, ParticleSystem> map, Func<MaterialFxDescriptor, ParticleSystem?> choose)
    {
        foreach (RaceFxManager manager in _currentManagers)
        {
            // Higher levels come first and TryAdd doesn't overwrite, so they win. If level 10 has
            // gravel and level 0 has gravel and grass, the map gets gravel from 10 and grass from
            // 0. Entries that the caller already put in stay.
            foreach ((string material, MaterialFxDescriptor effects) in manager._materialMap)
                if (choose(effects).Alive is { } template)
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
            // A manager that lists the material without a usable template doesn't end the search.
            if (choose(effects).Alive is not { } template)
                continue;
            // Works on the shared template, inactive children included, so the layer stays changed
            // after the call. The caller gets this same object and not a copy.
            foreach (ParticleSystem part in template.GetComponentsInChildren<ParticleSystem>(includeInactive: true))
                part.SceneObject.Layer = SceneLayers.IgnoreReflection;
            return template;
        }
        return null;
    }

    /// <summary>
    /// Returns the first usable value from the highest level down, or null if no manager has one.
    /// Callers must handle null, which is also the result while no manager is active.
    /// </summary>
    private static T? First<T>(Func<RaceFxManager, T?> choose)
        where T : EngineObject
    {
        foreach (RaceFxManager manager in _currentManagers)
            if (choose(manager).Alive is { } found)
                return found;
        return null;
    }
}
