namespace Zorvik.Inputs;

public static partial class TouchDeviceInput
{
    /// <summary>Knows when a lone finger wipes over the screen without a rest.</summary>
    [Storable]
    public sealed class Swiper
    {
        /// <summary>Seconds in which the finger may rest on its way.</summary>
        private const float LongestRest = 0.3f;

        /// <summary>Screens report fingers about as often, so slowness is judged over this time at least.</summary>
        private const float ReportTime = 1f / 60f;

        /// <summary>In inches a second, and in inches.</summary>
        [Authored] internal float _swipeMinimalSpeed = 1f;
        [Authored] internal float _swipeMinimalDistance = 0.2f;

        private Action<Vector2, Vector2, float>? _onSwipe;
        private bool _swipeStarted;
        private Vector2 _swipeStartPosition;
        private float _rest, _way, _wayTime;

        /// <inheritdoc cref="Toucher.Kind"/>
        public TouchKind Kind { get; init; }
        public float MinimalSpeed => _swipeMinimalSpeed;
        public float MinimalDistance => _swipeMinimalDistance;
        public float SwipeStartTime { get; private set; }

        /// <summary>Told the start, the way from there, and the seconds it took.</summary>
        public void SetSwipeCallback(Action<Vector2, Vector2, float>? callback) => _onSwipe = callback;

        public void Update()
        {
            if (CountTouches(Kind, out Touch finger) != 1)
            {
                _swipeStarted = false;
                return;
            }
            if (finger.Phase == TouchPhase.Began) Begin(finger.Position);
            else if (finger.Phase == TouchPhase.Ended) End(finger.Position);
            else if (finger.Phase == TouchPhase.Canceled) _swipeStarted = false;
            else Measure(finger.Delta.Length);
        }

        private void Begin(Vector2 position)
        {
            (_swipeStarted, _swipeStartPosition, SwipeStartTime) = (true, position, Clock.GameTime);
            _rest = _way = _wayTime = 0f;
        }

        /// <summary>Less than a pixel in a sixtieth of a second is a rest.</summary>
        private void Measure(float pixels)
        {
            _way += pixels;
            _wayTime += Clock.FrameTime;
            if (_wayTime < ReportTime * 0.99f) return;
            if (_way < _swipeMinimalSpeed * _wayTime / ReportTime) _rest += _wayTime;
            _way = _wayTime = 0f;
        }

        private void End(Vector2 position)
        {
            if (!_swipeStarted) return;
            _swipeStarted = false;
            Vector2 movement = position - _swipeStartPosition;
            float duration = Clock.GameTime - SwipeStartTime, length = movement.Length;
            if (_rest <= LongestRest && length >= DeviceHelper.InchesToPixels(_swipeMinimalDistance)
                && length >= DeviceHelper.InchesToPixels(_swipeMinimalSpeed) * duration)
                _onSwipe?.Invoke(_swipeStartPosition, movement, duration);
        }
    }
}
