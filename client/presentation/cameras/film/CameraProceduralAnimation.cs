using Zorvik.Kivo.Race;

namespace Zorvik.Kivo.Cameras;

/// <summary>A camera shot of one or two cars.</summary>
public sealed class CameraProceduralAnimation : Component
{
    /// <summary>Whether to mirror the shot if the second car is on the left. The shot is authored for a car on the right.</summary>
    [Authored]
    internal bool _xRelativeToRight = true;

    /// <summary>Start and end of the camera's path. Only the first two are used.</summary>
    [Authored]
    internal DynamicAnimationWayPoint[] _dynamicPoints = [];

    /// <summary>The first curve is the progress from the start to the end.</summary>
    [Authored]
    internal AnimationCurve[] _interpolations = [];

    // In seconds.
    [Authored]
    internal float _animTime = 4f;

    [Authored]
    internal float _crossFadeTime = 0.6f;

    /// <summary>The race segments in which the shot can be used.</summary>
    [Authored]
    internal List<SegmentType> _availableSegments = [];

    private bool _playing;
    private bool _fadeOut;
    private bool _revert;
    private float _currentAnimTime;
    private Listeners<Action> _onAnimationFinished;

    public event Action OnAnimationFinished
    {
        add => _onAnimationFinished.Add(value);
        remove => _onAnimationFinished.Remove(value);
    }

    public List<SegmentType> AvailableSegments => _availableSegments;

    public void SetDynamicEntity(int index, Transform car)
    {
        foreach (DynamicAnimationWayPoint point in _dynamicPoints)
            if (point.EntityIndex == index)
                point.SetEntity(car);
    }

    public void Play(bool backward, bool reset)
    {
        _revert = backward;
        _playing = true;
        if (reset)
        {
            _currentAnimTime = 0f;
            _fadeOut = false;
            GetComponent<CameraFadeAnimation>()?.TryFadeIn(_crossFadeTime * 0.5f);
        }
        // Move immediately. Otherwise one frame would show where the last shot ended.
        Interpolate(_currentAnimTime / _animTime);
    }

    protected override void OnLateFrame()
    {
        if (!_playing)
            return;
        _currentAnimTime += Clock.FrameTime;
        if (!_fadeOut && _currentAnimTime >= _animTime - _crossFadeTime * 0.5f)
        {
            _fadeOut = true;
            GetComponent<CameraFadeAnimation>()?.Crossfade(_crossFadeTime);
        }
        if (_currentAnimTime < _animTime)
        {
            Interpolate(_currentAnimTime / _animTime);
            return;
        }
        _currentAnimTime = 0f;
        _fadeOut = false;
        _playing = false;
        _onAnimationFinished.Alive?.Invoke();
    }

    protected override void OnDestroy() => _onAnimationFinished = default;

    private void Interpolate(float progress)
    {
        if (_revert)
            progress = 1f - progress;
        DynamicAnimationWayPoint from = _dynamicPoints[0];
        DynamicAnimationWayPoint to = _dynamicPoints[1];
        bool isTurned = _xRelativeToRight && from.Entity!.InverseTransformPoint(to.GetEntityPos()).X < 0f;
        float share = _interpolations[0].Evaluate(progress);
        float time = progress * _animTime;
        Transform.Position = Vector3.Lerp(from.GetPosition(time, isTurned), to.GetPosition(time, isTurned), share);
        Transform.LookAt(Vector3.Lerp(from.GetLookAt(time, isTurned), to.GetLookAt(time, isTurned), share));
    }
}
