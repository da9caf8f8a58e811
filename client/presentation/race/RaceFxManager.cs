using Vehicle;
using Zorvik.Common;
using Zorvik.Racing.Rendering;

/// <summary>
/// Effects of cars on surfaces, and the look of the racing line. A circuit or an event can have its own manager, which takes precedence.
/// </summary>
public sealed partial class RaceFxManager : Component
{
    /// <summary>Entries of managers with a higher level take precedence.</summary>
    [Authored]
    internal int _specializationLevel;

    [Authored(Optional = true)]
    internal List<MaterialFxPair> _listMaterialFx = [];

    [Authored(Optional = true)]
    internal List<MaterialTexturePair> _listMaterialWheelTexture = [];

    [Authored]
    internal bool _wheelDirtyTexture = true;

    [Authored]
    internal ParticleSystem? _brokenPartParticleSystem;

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

    private readonly Dictionary<string, MaterialFxDescriptor> _materialMap = [];
    private readonly Dictionary<string, MaterialTexturePair> _materialToWheelTexture = [];

    public int SpecializationLevel
    {
        get => _specializationLevel;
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

    protected override void OnWake()
    {
        foreach (MaterialFxPair pair in _listMaterialFx)
            Map(_materialMap, pair.Material, pair.MaterialFxDescriptor);
        foreach (MaterialTexturePair pair in _listMaterialWheelTexture)
            Map(_materialToWheelTexture, pair.Material, pair);
        AddToCurrentManagers(this);
    }

    protected override void OnDestroy() => Stop();

    private void Map<T>(Dictionary<string, T> map, string material, T entry)
    {
        if (!map.TryAdd(material, entry))
            Logger.LogWarning(nameof(RaceFxManager), $"{Name} contains {material} twice; the first entry is used");
    }
}
