/*
 * Sizes a scrollable text to its content and moves it between both ends with a coroutine.
 * OnFirstFrame fills in the text and stretches the content; OnEnable resets the state for each
 * showing. OnFrame then counts a wait, and once it has elapsed starts Glide, which writes the
 * scroll position each frame. Starting a drag or scrolling stops Glide through StopGlide, and the
 * wait begins again when the drag ends or at the scroll event.
 */
using System.Collections;
using Database;
using Zorvik.Kivo.Catalogs.CreditsSettings;
using Zorvik.Kivo.Catalogs.GameSettings;

namespace Zorvik.Kivo.UI.Credits;

/// <summary>The credits. They scroll up and down automatically, except while the player drags them.</summary>
public sealed class KivoCredits : Component, IBeginDragHandler, IDragHandler, IEndDragHandler, IScrollHandler
{
    [Authored]
    internal UiRect _contentRect = null!;

    [Authored]
    internal Label _text = null!;

    /// <summary>Fraction of the whole scroll range per second.</summary>
    [Authored]
    internal float _animationSpeed = 0.1f;

    // In seconds.
    [Authored]
    internal float _delayBeforeAnimation = 1f;

    [Authored]
    internal float _timeToReachAnimationSpeed = 2f;

    private ScrollView? _scrollRect;
    private Routine? _animationRoutine;
    private bool _isDragged;

    // Positions are from 1 (top) to 0 (bottom).
    private float _previousVerticalNormalizedPosition;
    /// <summary>
    /// Seconds waited since the last drag, scroll or activation. It stops growing once it exceeds
    /// the delay, so each wait starts one glide; setting it to 0 arms the next.
    /// </summary>
    private float _latestDragTimer;
    private float _currentAnimationSpeed;
    private float _currentAnimationValue = 1f;
    private float _targetAnimationValue;

    public void Show() => SceneObject.SetActive(true);

    public void Hide() => SceneObject.SetActive(false);

    public void OnBeginDrag(PointerEventData data)
    {
        _isDragged = true;
        StopGlide();
    }

    public void OnDrag(PointerEventData data) { }

    public void OnEndDrag(PointerEventData data)
    {
        _isDragged = false;
        _latestDragTimer = 0f;
    }

    /// <summary>Interrupts the automatic scrolling for a moment.</summary>
    public void OnScroll(PointerEventData data)
    {
        StopGlide();
        _latestDragTimer = 0f;
    }

    protected override void OnWake() => _scrollRect = GetComponent<ScrollView>();

    protected override void OnEnable()
    {
        StopGlide();
        _previousVerticalNormalizedPosition = 0f;
        // A drag cut short by hiding the object may never report its end, and a flag left set
        // would block the wait in OnFrame.
        _isDragged = false;
        _latestDragTimer = 0f;
        _currentAnimationSpeed = 0f;
        _currentAnimationValue = 1f;
        _targetAnimationValue = 0f;
        if (_scrollRect != null)
            _scrollRect.VerticalNormalizedPosition = 1f;
    }

    protected override void OnFirstFrame()
    {
        // Without settings in the database, the authored text, speed and times stay in use.
        if (DatabaseManager.TryGetInstance?.GetCatalog<KivoGameSettingsCatalog>()?.Description is { CreditsSettings: { } settings })
        {
            _text.Text = settings.GenerateCreditsText();
            _animationSpeed = settings.AnimationSpeed;
            _delayBeforeAnimation = settings.DelayBeforeAnimation;
            _timeToReachAnimationSpeed = settings.TimeToReachAnimationSpeed;
        }
        // Measured after the text is set, since the preferred height depends on it. A text of 3000
        // in a rect of 1000 gives 2, so the bottom anchor moves to -2, two heights lower. A text
        // that fits leaves the content as it is.
        float room = _text.UiRect.Rect.Height;
        float more = room > 0f ? _text.PreferredHeight / room - 1f : 0f;
        if (more <= 0f)
            return;
        _contentRect.AnchorMin = new Vector2(0f, -more);
        _contentRect.OffsetMin = Vector2.Zero;
        _scrollRect!.VerticalNormalizedPosition = 1f;
    }

    protected override void OnFrame()
    {
        if (_scrollRect == null)
            return;
        float place = _scrollRect.VerticalNormalizedPosition;
        if (!_isDragged && _latestDragTimer <= _delayBeforeAnimation)
        {
            _latestDragTimer += Clock.FrameTime;
            if (_latestDragTimer > _delayBeforeAnimation)
            {
                StopGlide();
                // The movement of the last frame decides the way: 0.40 to 0.42 gives 0.02 and
                // continues upwards, while a view at rest gives 0 and goes down.
                _animationRoutine = StartRoutine(Glide(place - _previousVerticalNormalizedPosition));
            }
        }
        _previousVerticalNormalizedPosition = place;
    }

    protected override void OnDestroy()
    {
        _animationRoutine = null;
        _text = null!;
        _scrollRect = null;
        _contentRect = null!;
    }

    private void StopGlide()
    {
        _animationRoutine?.Stop();
        _animationRoutine = null;
    }

    /// <param name="direction">Change of the scroll position since the previous frame.</param>
    private IEnumerator Glide(float direction)
    {
        _currentAnimationSpeed = 0f;
        yield return null;
        // Read after the yield, so the glide continues from where the view is by then.
        _currentAnimationValue = _scrollRect!.VerticalNormalizedPosition;
        _targetAnimationValue = direction > 0f ? 1f : 0f;
        while (true)
        {
            float seconds = Clock.UnscaledFrameTime;
            // Speeds up linearly: with 0.1 and 2 seconds it gains 0.05 per second. A time of zero
            // or less gives full speed at once and avoids the division.
            _currentAnimationSpeed =
                _timeToReachAnimationSpeed <= 0f
                    ? _animationSpeed
                    : MathF.Min(_animationSpeed, _currentAnimationSpeed + seconds / _timeToReachAnimationSpeed * _animationSpeed);
            float way = seconds * _currentAnimationSpeed;
            bool isUp = _targetAnimationValue > 0.5f;
            // The clamp returns exactly 0 or 1 at the ends, which the equality test below relies
            // on to turn round.
            _currentAnimationValue = Math.Clamp(_currentAnimationValue + (isUp ? way : -way), 0f, 1f);
            // Change direction without slowing down.
            if (_currentAnimationValue == _targetAnimationValue)
                _targetAnimationValue = isUp ? 0f : 1f;
            _scrollRect.VerticalNormalizedPosition = _currentAnimationValue;
            yield return null;
        }
    }
}
