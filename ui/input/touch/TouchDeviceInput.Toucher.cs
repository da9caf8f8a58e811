namespace Zorvik.Inputs;

/// <summary>Interprets touches and the orientation of the device.</summary>
public static partial class TouchDeviceInput
{
    private static int CountTouches(TouchKind kind, out Touch last)
    {
        int count = 0;
        last = default;
        for (int i = 0; i < Touches.Count; i++)
        {
            if (Touches.Get(i).Kind != kind)
                continue;
            last = Touches.Get(i);
            count++;
        }
        return count;
    }

    /// <summary>Reports each finger in each frame, and detects taps, double taps and holds. Distances are in inches.</summary>
    [Storable]
    public sealed class Toucher
    {
        private const string Tag = nameof(Toucher);
        private const int MULTI_TOUCH_COUNT = 5;
        private const TouchPhase DEFAULT_TOUCH_PHASE = TouchPhase.Canceled;

        /// <summary>Maximum duration and movement of a tap.</summary>
        [Authored]
        internal float _tapMaxDuration = 0.2f;

        [Authored]
        internal float _tapMaxMove = 0.2f;

        /// <summary>Maximum time between the releases of a double tap.</summary>
        [Authored]
        internal float _doubleTapMaxDelay = 0.4f;

        [Authored]
        internal float _doubleTapMaxMove = 0.2f;

        [Authored]
        internal float _holdDuration = 0.4f;

        private readonly TouchData _touchData = new();

        /// <summary>State of each finger by its id. Ids are reused, so both taps of a double tap have the same id.</summary>
        private readonly List<SamplerRuntimeValues> _samplerValuesByFingerId = new(MULTI_TOUCH_COUNT);

        private Action<TouchData>? _onTouchCallback;
        private Action<Vector2>? _onPotentialTapStartCallback;
        private Action<Vector2>? _onTapCallback;
        private Action<Vector2>? _onDoubleTapCallback;
        private Action<Vector2>? _onHoldCallback;

        private sealed class SamplerRuntimeValues
        {
            public bool _tapStarted;
            public bool _holdStarted = true;
            public Vector2 _tapStartPosition;
            public Vector2 _lastGoodTapPosition;
            public float _tapStartTime;
            public float _lastGoodTapTime = float.NegativeInfinity;
        }

        /// <summary>The type of surface whose touches are read.</summary>
        public TouchKind Kind { get; init; }
        public float TapMaxDuration => _tapMaxDuration;
        public float TapMaxMove => _tapMaxMove;
        public float DoubleTapMaxDelay => _doubleTapMaxDelay;
        public float DoubleTapMaxMove => _doubleTapMaxMove;
        public float HoldDuration => _holdDuration;

        public void SetTouchCallback(Action<TouchData>? callback) => _onTouchCallback = callback;

        public void SetPotentialTapStartCallback(Action<Vector2>? callback) => _onPotentialTapStartCallback = callback;

        public void SetTapCallback(Action<Vector2>? callback) => _onTapCallback = callback;

        public void SetDoubleTapCallback(Action<Vector2>? callback) => _onDoubleTapCallback = callback;

        public void SetHoldCallback(Action<Vector2>? callback) => _onHoldCallback = callback;

        public int GetTouchCount() => CountTouches(Kind, out _);

        // For a missing touch, the positions are 0, the phase is `Canceled` and the id is -1.
        public Vector2 GetTouchPosition(int touchIndex) => Find(touchIndex, "touch position for index")?.Position ?? default;

        public Vector2 GetTouchDeltaPosition(int touchIndex) => Find(touchIndex, "touch delta position for index")?.Delta ?? default;

        public TouchPhase GetTouchPhase(int touchIndex) =>
            Find(touchIndex, "touch phase, No toucher Sampler for index")?.Phase ?? DEFAULT_TOUCH_PHASE;

        public int GetTouchFingerId(int touchIndex) => Find(touchIndex, "touch finger Id for index")?.FingerId ?? -1;

        public Vector2 GetTouchPositionByFingerId(int fingerId) => FindFinger(fingerId, "touch position")?.Position ?? default;

        public Vector2 GetTouchDeltaPositionByFingerId(int fingerId) => FindFinger(fingerId, "touch delta position")?.Delta ?? default;

        public TouchPhase GetTouchPhaseByFingerId(int fingerId) =>
            FindFinger(fingerId, "touch phase position")?.Phase ?? DEFAULT_TOUCH_PHASE;

        public void Update()
        {
            for (int i = 0; i < Touches.Count; i++)
            {
                Touch touch = Touches.Get(i);
                if (touch.Kind != Kind)
                    continue;
                while (_samplerValuesByFingerId.Count <= touch.FingerId)
                    _samplerValuesByFingerId.Add(new SamplerRuntimeValues());
                SamplerRuntimeValues finger = _samplerValuesByFingerId[touch.FingerId];
                if (touch.Phase == TouchPhase.Began)
                    PotentialTapStarted(finger, touch.Position);
                else if (touch.Phase.IsOver())
                    PotentialTapEnded(finger, touch);
                else if (finger._holdStarted)
                    DetectHold(finger, touch.Position);
                _touchData.Set(touch.FingerId, touch.Position, touch.Delta, touch.Phase, pressure: 1f);
                _onTouchCallback?.Invoke(_touchData);
            }
        }

        private void PotentialTapStarted(SamplerRuntimeValues finger, Vector2 position)
        {
            finger._tapStartPosition = position;
            finger._tapStartTime = Clock.GameTime;
            finger._tapStarted = true;
            finger._holdStarted = true;
            _onPotentialTapStartCallback?.Invoke(position);
        }

        private void DetectHold(SamplerRuntimeValues finger, Vector2 position)
        {
            if (!IsNear(position, finger._tapStartPosition, _tapMaxMove))
                finger._holdStarted = false;
            else if (Clock.GameTime - finger._tapStartTime >= _holdDuration)
            {
                PotentialTapAbort(finger);
                finger._holdStarted = false;
                _onHoldCallback?.Invoke(position);
            }
        }

        private static void PotentialTapAbort(SamplerRuntimeValues finger) => finger._tapStarted = false;

        private void PotentialTapEnded(SamplerRuntimeValues finger, Touch touch)
        {
            bool isTap = finger._tapStarted && touch.Phase == TouchPhase.Ended;
            PotentialTapAbort(finger);
            float now = Clock.GameTime;
            if (!isTap || now - finger._tapStartTime > _tapMaxDuration || !IsNear(touch.Position, finger._tapStartPosition, _tapMaxMove))
                return;
            _onTapCallback?.Invoke(touch.Position);
            if (
                now - finger._lastGoodTapTime <= _doubleTapMaxDelay
                && IsNear(touch.Position, finger._lastGoodTapPosition, _doubleTapMaxMove)
            )
            {
                _onDoubleTapCallback?.Invoke(touch.Position);
                finger._lastGoodTapTime = float.NegativeInfinity;
            }
            else
            {
                finger._lastGoodTapTime = now;
                finger._lastGoodTapPosition = touch.Position;
            }
        }

        private static bool IsNear(Vector2 one, Vector2 other, float inches)
        {
            float most = ScreenUtils.InchesToPixels(inches);
            return (one - other).SquareLength <= most * most;
        }

        private static Touch? Find(int index, string what)
        {
            if ((uint)index < (uint)Touches.Count)
                return Touches.Get(index);
            Logger.LogWarning(Tag, $"Can't get {what} {index}");
            return null;
        }

        private static Touch? FindFinger(int fingerId, string what)
        {
            for (int i = 0; i < Touches.Count; i++)
                if (Touches.Get(i) is { } touch && touch.FingerId == fingerId)
                    return touch;
            Logger.LogWarning(Tag, $"Can't get {what} by finger Id {fingerId}");
            return null;
        }
    }
}
