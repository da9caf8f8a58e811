namespace Zorvik.UI.Animation;

public enum CurveType
{
    Linear = 0,
    EaseIn = 1,
    EaseOut = 2,
    EaseInOut = 3,
    EaseBackIn = 4,
    EaseBackOut = 5,
    EaseBackInOut = 6,
    ElasticIn = 7,
    ElasticOut = 8,
    BounceIn = 9,
    BounceOut = 10,
    CUSTOM = 11,
}

/// <summary>
/// An animated property of an element. Its number is the index of its settings in <see cref="GeneratedAnimation.AnimatedProperties"/>.
/// </summary>
public enum GeneratedAnimationProperty
{
    AnchoredPosition = 0,
    LocalRotation = 1,
    LocalScale = 2,
    Color = 3,
    Sprite = 4,
}

public enum GeneratedAnimationTrigger
{
    None = 0,
    OnClick = 1,
    OnEnable = 2,
    OnUpdate = 3,
    ScriptCalled = 4,
}

/// <summary>Target value, timing and easing of one property.</summary>
[Storable]
public sealed class AnimatedProperty
{
    [Authored]
    internal bool _enabled;

    [Authored]
    internal CurveType _curve;

    [Authored]
    internal AnimationCurve? _customCurve;

    // In seconds.
    [Authored]
    internal float _animationDelay;

    [Authored]
    internal float _animationDuration;

    [Authored]
    internal Vector3 _endValue;

    [Authored]
    internal bool _affectX = true;

    [Authored]
    internal bool _affectY = true;

    [Authored]
    internal bool _affectZ = true;

    /// <summary>Whether to play from the end value to the current one.</summary>
    [Authored]
    internal bool _revert;

    /// <summary>Whether to return to the start within the duration.</summary>
    [Authored]
    internal bool _pingPong;

    /// <summary>Whether to rotate in the shorter direction.</summary>
    [Authored]
    internal bool _useDeltaAngle;

    [Authored]
    internal Color _endColor = new(1f, 0f, 1f);

    [Authored]
    internal Sprite? _endSprite;

    public bool Enabled
    {
        get => _enabled;
        set => _enabled = value;
    }

    public CurveType Curve => _curve;
    public AnimationCurve? CustomCurve => _customCurve;
    public float AnimationDelay => _animationDelay;
    public float AnimationDuration => _animationDuration;
    public Vector3 EndValue => _endValue;
    public bool AffectX => _affectX;
    public bool AffectY => _affectY;
    public bool AffectZ => _affectZ;
    public bool Revert => _revert;
    public bool PingPong => _pingPong;
    public bool UseDeltaAngle => _useDeltaAngle;
    public Color EndColor => _endColor;
    public Sprite? EndSprite => _endSprite;

    public void Delete()
    {
        _customCurve = null;
        _endSprite = null;
    }
}

/// <summary>A small animation of an element with its trigger.</summary>
[Storable]
public sealed class GeneratedAnimation
{
    public const int PropertyCount = 5;

    [Authored]
    internal GeneratedAnimationTrigger _trigger;

    /// <summary>Not 0 if any property is animated.</summary>
    [Authored]
    internal int _animatedPropertiesFlag;

    [Authored]
    internal AnimatedProperty?[] _animatedProperties = new AnimatedProperty?[PropertyCount];

    [Authored]
    internal WrapMode _wrapMode;

    // In seconds.
    [Authored]
    internal float _globalDelay;

    [Authored]
    internal float _globalDuration; // Stored; nothing reads it.

    [Authored]
    internal string _animationName = "";

    [Authored]
    internal int _numbeOfObjectsToToggle;

    [Authored]
    internal SceneObject?[] _objectsToToggle = [];

    [Authored(isOptional: false)]
    internal EngineEvent? _event = new();

    [Authored]
    internal SoundClip? _clip;

    [Authored]
    internal float _volume = 1f;

    [Authored]
    internal Sprite? _startSprite;

    public GeneratedAnimationTrigger Trigger => _trigger;
    public int AnimatedPropertiesFlag => _animatedPropertiesFlag;
    public AnimatedProperty?[] AnimatedProperties => _animatedProperties;
    public WrapMode WrapMode => _wrapMode;
    public float GlobalDelay => _globalDelay;
    public float GlobalDuration => _globalDuration;
    public string AnimationName => _animationName;
    public SceneObject?[] ObjectsToToggle => _objectsToToggle;
    public EngineEvent? Event => _event;
    public SoundClip? Clip => _clip;
    public float Volume => _volume;
    public Sprite? StartSprite
    {
        get => _startSprite;
        set => _startSprite = value;
    }

    /// <summary>Returns the settings of a property; null if it isn't animated.</summary>
    public AnimatedProperty? Find(GeneratedAnimationProperty property) =>
        (int)property < _animatedProperties.Length && _animatedProperties[(int)property] is { Enabled: true } found ? found : null;

    /// <summary>Returns the name for the generated animation clip. It depends only on the trigger, and is empty without a trigger.</summary>
    public string GetAnimationName() =>
        _trigger switch
        {
            GeneratedAnimationTrigger.None => "",
            GeneratedAnimationTrigger.OnClick
            or GeneratedAnimationTrigger.OnEnable
            or GeneratedAnimationTrigger.OnUpdate
            or GeneratedAnimationTrigger.ScriptCalled => $"{_trigger}_Animation",
            _ => throw new NotImplementedException("Animation trigger type not recogized"),
        };

    public void RepairScriptedBehaviour()
    {
        Array.Resize(ref _animatedProperties, PropertyCount);
        for (int i = 0; i < PropertyCount; i++)
            _animatedProperties[i] ??= new AnimatedProperty();
    }

    public void Delete()
    {
        foreach (AnimatedProperty? property in _animatedProperties)
            property?.Delete();
        Array.Clear(_animatedProperties);
        Array.Clear(_objectsToToggle);
        _startSprite = null;
        _event = null;
        _clip = null;
    }
}
