/*
 * Computes, frame by frame, the distance of the corners from the centre as a base distance plus an
 * idle pulse plus a passing bonus while they move in or out. AnimationIn and AnimationOut only
 * restart a timer, and OnFrame does the rest. The pulse's phase is also readable through
 * GetAnimCoef, so that other code can keep time with it.
 */
namespace Map;

/// <summary>Animates four corners around the selected icon: they move in from outside, pulsate, and move out again.</summary>
public sealed class MapCursorAnimation : Component
{
    /// <summary>
    /// Entry i belongs to image i of _imageList. A distance of 25 puts the first corner at (-25,
    /// 25).
    /// </summary>
    private static readonly Vector2[] _directionList = [new(-1f, 1f), new(1f, 1f), new(-1f, -1f), new(1f, -1f)];

    /// <summary>Top left, top right, bottom left, bottom right.</summary>
    [Authored]
    internal List<Image> _imageList = [];

    // Distances from the centre on each axis. The animations' distances are added to the base distance. Durations are in seconds.
    [Authored]
    internal float _baseDistance = 25f;

    /// <summary>
    /// The time for one rise or one fall, so a full pulse takes twice as long. At zero or less
    /// OnFrame does nothing, not even moving in or out.
    /// </summary>
    [Authored]
    internal float _idleDuration = 0.5f;

    [Authored]
    internal float _animIdleDistance = 100f;

    [Authored]
    internal AnimationCurve _animIdleOutCurve = new();

    [Authored]
    internal AnimationCurve _animOutCurve = new();

    [Authored]
    internal AnimationCurve _animInCurve = new();

    [Authored]
    internal float _animOutDuration = 0.5f;

    [Authored]
    internal float _animOutDistance = 300f;

    [Authored]
    internal float _animInDuration = 0.5f;

    [Authored]
    internal float _animInDistance = 300f;

    [Authored]
    internal Color _color1;

    [Authored]
    internal Color _color2;

    private float _idleTimer;
    private float _animTimer;
    private bool _isCoefFalling = true;
    private bool _animIn;

    public void AnimationIn()
    {
        _animIn = true;
        _animTimer = _animInDuration;
    }

    public void AnimationOut()
    {
        _animIn = false;
        _animTimer = _animOutDuration;
    }

    /// <summary>Returns a value that rises and falls steadily between 0 and 1.</summary>
    public float GetAnimCoef()
    {
        if (_idleDuration <= 0f)
            return 0f;
        float left = _idleTimer / _idleDuration;
        return _isCoefFalling ? left : 1f - left;
    }

    public void ApplyColor(float coef)
    {
        foreach (Image image in _imageList)
            image.Color = Color.Lerp(_color1, _color2, coef);
    }

    public void ApplyAnim(float bonusDistance)
    {
        for (int i = 0; i < _directionList.Length && i < _imageList.Count; i++)
            _imageList[i].Transform.LocalPosition = _directionList[i] * (_baseDistance + bonusDistance);
    }

    protected override void OnFrame()
    {
        if (_idleDuration <= 0f)
            return;
        _idleTimer -= Clock.FrameTime;
        // The direction flips as the timer refills, which keeps the coefficient continuous: a rise
        // ends at 1 and the fall starts at 1. The first frame flips to rising, from 0.
        if (_idleTimer <= 0f)
        {
            _idleTimer = _idleDuration;
            _isCoefFalling = !_isCoefFalling;
        }
        float coef = GetAnimCoef();
        float bonus = _animIdleDistance * _animIdleOutCurve.Evaluate(coef);
        ApplyColor(coef);
        if (_animTimer > 0f)
        {
            _animTimer = MathF.Max(0f, _animTimer - Clock.FrameTime);
            float duration = _animIn ? _animInDuration : _animOutDuration;
            if (duration <= 0f)
                return;
            float left = _animTimer / duration;
            // Moving in reads its curve from 1 down to 0, moving out from 0 up to 1, so a rising
            // curve suits both. Halfway in, with a straight curve and a distance of 300, the bonus
            // is 150.
            bonus += _animIn ? _animInCurve.Evaluate(left) * _animInDistance : _animOutCurve.Evaluate(1f - left) * _animOutDistance;
        }
        ApplyAnim(bonus);
    }
}
