/// <summary>An animated float property of the materials of one of the animator's descendants.</summary>
[Storable]
public sealed class ShaderPropertyAnimationDatas
{
    /// <summary>The name of the transform, or a part of that name.</summary>
    [Authored]
    internal string _transformName = "";

    [Authored]
    internal string _propertyName = "ShaderProperty";

    [Authored]
    internal float _startValue;

    [Authored]
    internal float _endValue = 1f;

    /// <summary>Whether to use copies of the materials. Otherwise all objects with these materials change.</summary>
    [Authored]
    internal bool _instantiateMaterials;

    public string TransformName
    {
        get => _transformName;
        set => _transformName = value;
    }

    public string PropertyName
    {
        get => _propertyName;
        set => _propertyName = value;
    }

    public float StartValue
    {
        get => _startValue;
        set => _startValue = value;
    }

    public float EndValue
    {
        get => _endValue;
        set => _endValue = value;
    }

    public bool InstantiateMaterials
    {
        get => _instantiateMaterials;
        set => _instantiateMaterials = value;
    }
}

/// <summary>Animates float properties of its descendants' materials, forwards and backwards.</summary>
public sealed class ShaderPropertiesAnimator : Component
{
    public enum StartBehaviour
    {
        PlayForward = 0,
        PlayBackward = 1,
        None = 2,
    }

    /// <summary>
    /// Real positions lie between 0 and 1, so a negative value marks that none has been set yet.
    /// </summary>
    private const float NothingApplied = -1f;

    [Authored]
    internal List<ShaderPropertyAnimationDatas> _animationDatas = [];

    /// <summary>In seconds.</summary>
    [Authored]
    internal float _animationDuration = 1f;

    [Authored]
    internal EasingType _animationEasing = EasingType.Cubic;

    [Authored]
    internal StartBehaviour _behaviourOnStart = StartBehaviour.None;

    /// <summary>
    /// Built from the animation data in the first frame, so entries added to that data later are
    /// not animated.
    /// </summary>
    private readonly List<RuntimeShaderProperty> _shaderProperties = [];
    private float _targetPosition;
    /// <summary>
    /// Linear progress before easing. OnFrame moves it towards _targetPosition.
    /// </summary>
    private float _currentPosition = NothingApplied;

    public List<ShaderPropertyAnimationDatas> AnimationDatas => _animationDatas;
    public float AnimationDuration
    {
        get => _animationDuration;
        // Negative durations become 0, which makes the animation jump straight to its target.
        set => _animationDuration = MathF.Max(value, 0f);
    }

    public EasingType AnimationEasing
    {
        get => _animationEasing;
        set => _animationEasing = value;
    }

    public StartBehaviour BehaviourOnStart
    {
        get => _behaviourOnStart;
        set => _behaviourOnStart = value;
    }

    public void PlayForward() => Play(1f);

    public void PlayBackward() => Play(0f);

    protected override void OnFirstFrame()
    {
        foreach (ShaderPropertyAnimationDatas data in _animationDatas)
            _shaderProperties.Add(new RuntimeShaderProperty(data, Transform));
        // A position set by a Play call before the first frame takes precedence over the start
        // behaviour.
        if (_currentPosition >= 0f)
            Apply(_currentPosition);
        else if (_behaviourOnStart == StartBehaviour.None)
            Apply(0f);
        else
        {
            bool isForward = _behaviourOnStart == StartBehaviour.PlayForward;
            // Starts at the end opposite to the target: forwards runs from 0 to 1, backwards from
            // 1 to 0.
            _currentPosition = isForward ? 0f : 1f;
            Play(1f - _currentPosition);
        }
    }

    protected override void OnFrame()
    {
        if (_currentPosition != _targetPosition && _currentPosition >= 0f)
        {
            // The duration covers the whole way from 0 to 1. With 2 seconds, a frame of 0.1
            // seconds moves the position by 0.05, and turning back at 0.3 takes 0.6 seconds.
            _currentPosition =
                _animationDuration > 0f
                    ? Maths.MoveTowards(_currentPosition, _targetPosition, Clock.FrameTime / _animationDuration)
                    : _targetPosition;
        }
        // Runs in every frame, also at rest, so the properties are set again even when the
        // position has not changed.
        Apply(_currentPosition);
    }

    protected override void OnDestroy()
    {
        foreach (RuntimeShaderProperty property in _shaderProperties)
            property.Release();
        _shaderProperties.Clear();
    }

    private void Play(float target)
    {
        _targetPosition = target;
        // A component that is inactive or has no duration cannot animate, so it takes the target
        // position at once. The materials follow at the next Apply.
        if (!IsActiveAndEnabled || _animationDuration == 0f)
            _currentPosition = target;
    }

    private void Apply(float position)
    {
        _currentPosition = Maths.Clamp01(position);
        // Only the value passed on is eased. The stored position stays linear, so the animation
        // can reverse midway without a jump in value.
        float share = Easing.EaseInOut(_currentPosition, _animationEasing);
        foreach (RuntimeShaderProperty property in _shaderProperties)
            property.SetValue(share);
    }
}
