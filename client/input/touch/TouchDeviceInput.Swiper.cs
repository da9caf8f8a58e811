namespace Zorvik.Inputs;

public static partial class TouchDeviceInput
{
    /// <summary>Knows when a lone finger wipes over the screen without a rest.</summary>
    [Storable]
    public sealed class Swiper
    {
        /// <summary>Seconds in which the finger may rest on its way.</summary>
        private const float _lowSpeedMaxToleranceTime = 0.3f;

        /// <summary>Screens report fingers about as often, so slowness is judged over this time at least.</summary>
        private const float ReportTime = 1f / 60f;

        /// <summary>How fast and how far a finger must move to swipe, in inches a second and in inches.</summary>
        [Authored] internal float _swipeMinimalSpeed = 1f;
        [Authored] internal float _swipeMinimalDistance = 0.2f;

        private Action<Vector2, Vector2, float>? _onSwipeCallback;
        private bool _swipeStarted;
        private Vector2 _swipeStartPosition;
        private float _swipeStartTime;
        private float _lowSpeedToleranceCounter, _way, _wayTime;

        /// <inheritdoc cref="Toucher.Kind"/>
        public TouchKind Kind { get; init; }
        public float MinimalSpeed => _swipeMinimalSpeed;
        public float MinimalDistance => _swipeMinimalDistance;
        public float SwipeStartTime => _swipeStartTime;

        /// <summary>Sets who hears of a swipe: its start, the way from there, and the seconds it took.</summary>
        public void SetSwipeCallback(Action<Vector2, Vector2, float>? callback) => _onSwipeCallback = callback;

        public void Update()
        {
            if (CountTouches(Kind, out Touch finger) != 1)
            {
                PotentialSwipeAbort();
                return;
            }
            if (finger.Phase == TouchPhase.Began) PotentialSwipeStarted(finger.Position);
            else if (finger.Phase == TouchPhase.Ended) PotentialSwipeEnded(finger.Position);
            else if (finger.Phase == TouchPhase.Canceled) PotentialSwipeAbort();
            else Measure(finger.Delta.Length);
        }

        private void PotentialSwipeStarted(Vector2 position)
        {
            (_swipeStarted, _swipeStartPosition, _swipeStartTime) = (true, position, Clock.GameTime);
            _lowSpeedToleranceCounter = _way = _wayTime = 0f;
        }

        private void PotentialSwipeAbort() => _swipeStarted = false;

        /// <summary>Measures the finger's speed. Less than a pixel in a sixtieth of a second is a rest.</summary>
        private void Measure(float pixels)
        {
            _way += pixels;
            _wayTime += Clock.FrameTime;
            if (_wayTime < ReportTime * 0.99f) return;
            if (_way < _swipeMinimalSpeed * _wayTime / ReportTime) _lowSpeedToleranceCounter += _wayTime;
            _way = _wayTime = 0f;
        }

        private void PotentialSwipeEnded(Vector2 position)
        {
            if (!_swipeStarted) return;
            PotentialSwipeAbort();
            Vector2 movement = position - _swipeStartPosition;
            float duration = Clock.GameTime - _swipeStartTime, length = movement.Length;
            if (_lowSpeedToleranceCounter <= _lowSpeedMaxToleranceTime && length >= DeviceHelper.InchesToPixels(_swipeMinimalDistance)
                && length >= DeviceHelper.InchesToPixels(_swipeMinimalSpeed) * duration)
                _onSwipeCallback?.Invoke(_swipeStartPosition, movement, duration);
        }
    }
}
