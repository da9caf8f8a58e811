namespace Zorvik.Inputs;

public static partial class TouchDeviceInput
{
    /// <summary>Detects swipes of a single finger. During a swipe, the finger may only stop briefly.</summary>
    [Storable]
    public sealed class Swiper
    {
        /// <summary>Seconds for which the finger may stop during a swipe.</summary>
        private const float _lowSpeedMaxToleranceTime = 0.3f;

        /// <summary>Seconds between two reports of a touch screen. The speed is measured over at least this time.</summary>
        private const float ReportTime = 1f / 60f;

        /// <summary>Minimum speed in inches per second, and minimum distance in inches.</summary>
        [Authored]
        internal float _swipeMinimalSpeed = 1f;

        [Authored]
        internal float _swipeMinimalDistance = 0.2f;

        private Action<Vector2, Vector2, float>? _onSwipeCallback;
        private bool _swipeStarted;
        private Vector2 _swipeStartPosition;
        private float _swipeStartTime;
        private float _lowSpeedToleranceCounter;
        private float _measuredDistance;
        private float _measuredTime;

        /// <inheritdoc cref="Toucher.Kind"/>
        public TouchKind Kind { get; init; }
        public float MinimalSpeed => _swipeMinimalSpeed;
        public float MinimalDistance => _swipeMinimalDistance;
        public float SwipeStartTime => _swipeStartTime;

        /// <summary>Sets the callback for swipes. It receives the start, the movement and the duration in seconds.</summary>
        public void SetSwipeCallback(Action<Vector2, Vector2, float>? callback) => _onSwipeCallback = callback;

        public void Update()
        {
            if (CountTouches(Kind, out Touch finger) != 1)
            {
                PotentialSwipeAbort();
                return;
            }
            if (finger.Phase == TouchPhase.Began)
                PotentialSwipeStarted(finger.Position);
            else if (finger.Phase == TouchPhase.Ended)
                PotentialSwipeEnded(finger.Position);
            else if (finger.Phase == TouchPhase.Canceled)
                PotentialSwipeAbort();
            else
                Measure(finger.Delta.Length);
        }

        private void PotentialSwipeStarted(Vector2 position)
        {
            _swipeStarted = true;
            _swipeStartPosition = position;
            _swipeStartTime = Clock.GameTime;
            _lowSpeedToleranceCounter = 0f;
            _measuredDistance = 0f;
            _measuredTime = 0f;
        }

        private void PotentialSwipeAbort() => _swipeStarted = false;

        /// <summary>
        /// Measures for how long the finger stops. Here, `_swipeMinimalSpeed` is in pixels per sixtieth of a second, not in inches per second.
        /// </summary>
        private void Measure(float pixels)
        {
            _measuredDistance += pixels;
            _measuredTime += Clock.FrameTime;
            if (_measuredTime < ReportTime * 0.99f)
                return;
            if (_measuredDistance < _swipeMinimalSpeed * _measuredTime / ReportTime)
                _lowSpeedToleranceCounter += _measuredTime;
            _measuredDistance = 0f;
            _measuredTime = 0f;
        }

        private void PotentialSwipeEnded(Vector2 position)
        {
            if (!_swipeStarted)
                return;
            PotentialSwipeAbort();
            Vector2 movement = position - _swipeStartPosition;
            float duration = Clock.GameTime - _swipeStartTime;
            float length = movement.Length;
            if (
                _lowSpeedToleranceCounter <= _lowSpeedMaxToleranceTime
                && length >= ScreenUtils.InchesToPixels(_swipeMinimalDistance)
                && length >= ScreenUtils.InchesToPixels(_swipeMinimalSpeed) * duration
            )
                _onSwipeCallback?.Invoke(_swipeStartPosition, movement, duration);
        }
    }
}
