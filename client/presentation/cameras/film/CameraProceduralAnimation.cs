using Zorvik.Kivo.Race;

namespace Zorvik.Kivo.Cameras;

/// <summary>A shot that goes from one car to another.</summary>
public sealed class CameraProceduralAnimation : Component
{
    /// <summary>The shot is made for a second car on the right; for one on the left it is turned around.</summary>
    [Authored] internal bool _xRelativeToRight = true;

    /// <summary>The ends of the camera's way. The first two count.</summary>
    [Authored] internal DynamicAnimationWayPoint[] _dynamicPoints = [];

    /// <summary>The first one says how far the camera is from the first place to the second.</summary>
    [Authored] internal AnimationCurve[] _interpolations = [];

    // In seconds.
    [Authored] internal float _animTime = 4f;
    [Authored] internal float _crossFadeTime = 0.6f;

    /// <summary>The segments of a race that the shot fits.</summary>
    [Authored] internal List<SegmentType> _availableSegments = [];

    private bool _playing, _fadeOut, _revert;
    private float _currentAnimTime;
    private Listeners<Action> _onAnimationFinished;

    public event Action OnAnimationFinished { add => _onAnimationFinished.Add(value); remove => _onAnimationFinished.Remove(value); }

    public List<SegmentType> AvailableSegments => _availableSegments;

    public void SetDynamicEntity(int index, Transform car)
    {
        foreach (DynamicAnimationWayPoint point in _dynamicPoints)
            if (point.EntityIndex == index) point.SetEntity(car);
    }

    public void Play(bool backward, bool reset)
    {
        (_revert, _playing) = (backward, true);
        if (reset)
        {
            (_currentAnimTime, _fadeOut) = (0f, false);
            GetComponent<CameraFadeAnimation>()?.TryFadeIn(_crossFadeTime * 0.5f);
        }
        // Not a single picture from where the last shot ended.
        Interpolate(_currentAnimTime / _animTime);
    }

    protected override void OnLateFrame()
    {
        if (!_playing) return;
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
        (_currentAnimTime, _fadeOut, _playing) = (0f, false, false);
        _onAnimationFinished.Alive?.Invoke();
    }

    protected override void OnDestroy() => _onAnimationFinished = default;

    private void Interpolate(float progress)
    {
        if (_revert) progress = 1f - progress;
        DynamicAnimationWayPoint from = _dynamicPoints[0], to = _dynamicPoints[1];
        bool isTurned = _xRelativeToRight && from.Entity!.InverseTransformPoint(to.GetEntityPos()).X < 0f;
        float share = _interpolations[0].Evaluate(progress), time = progress * _animTime;
        Transform.Position = Vector3.Lerp(from.GetPosition(time, isTurned), to.GetPosition(time, isTurned), share);
        Transform.LookAt(Vector3.Lerp(from.GetLookAt(time, isTurned), to.GetLookAt(time, isTurned), share));
    }
}
