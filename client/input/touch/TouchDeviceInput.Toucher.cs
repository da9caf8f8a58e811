/*
 * Turns the current fingers into touches, taps, double taps and holds, and reports them through
 * callbacks. Update expects to run in each frame: it picks the fingers of its Kind and, by their
 * phase, takes each one's Press through Begin, LookForHold and End. A Press outlives its touch, so
 * that a later tap can be paired with an earlier one. The getters don't depend on Update but read
 * the current fingers directly. CountTouches also serves the swipe recogniser.
 */
namespace Zorvik.Inputs;

/// <summary>What fingers on the screen and the way the device is held mean to the game.</summary>
public static partial class TouchDeviceInput
{
    /// <summary>
    /// With a count of 0 the finger handed out is only a default Touch, so callers must look at the
    /// count before they use it.
    /// </summary>
    private static int CountTouches(TouchKind kind, out Touch last)
    {
        (int count, last) = (0, default);
        for (int i = 0; i < Touches.Count; i++)
        {
            if (Touches.Get(i).Kind != kind) continue;
            last = Touches.Get(i);
            count++;
        }
        return count;
    }

    /// <summary>Tells each finger in each frame, and which presses are taps, double taps and holds. Distances are in inches.</summary>
    [Storable]
    public sealed class Toucher
    {
        private const string Tag = nameof(Toucher);
        private const int ExpectedFingers = 5;
        private const TouchPhase DefaultTouchPhase = TouchPhase.Canceled;

        /// <summary>The longest press, and the longest way of one, that is still a tap.</summary>
        [Authored] internal float _tapMaxDuration = 0.2f;
        [Authored] internal float _tapMaxMove = 0.2f;

        /// <summary>From one release to the next.</summary>
        [Authored] internal float _doubleTapMaxDelay = 0.4f;
        [Authored] internal float _doubleTapMaxMove = 0.2f;
        [Authored] internal float _holdDuration = 0.4f;

        private readonly TouchData _touchData = new();

        /// <summary>By the finger's number, which is the lowest free one: the second tap of a pair finds the first.</summary>
        private readonly List<Press> _presses = new(ExpectedFingers);

        private Action<TouchData>? _onTouch;
        private Action<Vector2>? _onPotentialTapStart, _onTap, _onDoubleTap, _onHold;

        private sealed class Press
        {
            public bool IsTap, CanBecomeHold = true;
            public Vector2 Start, LastTap;
            /// <summary>
            /// Minus infinity makes the time since the last tap infinite, so a first tap can't pass
            /// as the second of a pair.
            /// </summary>
            public float StartTime, LastTapTime = float.NegativeInfinity;
        }

        /// <summary>Which surface it watches.</summary>
        public TouchKind Kind { get; init; }
        public float TapMaxDuration => _tapMaxDuration;
        public float TapMaxMove => _tapMaxMove;
        public float DoubleTapMaxDelay => _doubleTapMaxDelay;
        public float DoubleTapMaxMove => _doubleTapMaxMove;
        public float HoldDuration => _holdDuration;

        /// <summary>
        /// Each setter holds one listener: a second call replaces the first, and null silences it.
        /// Listeners run inside Update.
        /// </summary>
        public void SetTouchCallback(Action<TouchData>? callback) => _onTouch = callback;
        public void SetPotentialTapStartCallback(Action<Vector2>? callback) => _onPotentialTapStart = callback;
        public void SetTapCallback(Action<Vector2>? callback) => _onTap = callback;
        public void SetDoubleTapCallback(Action<Vector2>? callback) => _onDoubleTap = callback;
        public void SetHoldCallback(Action<Vector2>? callback) => _onHold = callback;

        public int GetTouchCount() => CountTouches(Kind, out _);

        // By the finger's place among those on the screen. One that isn't there rests at the corner.
        public Vector2 GetTouchPosition(int index) => Find(index, "touch position")?.Position ?? default;
        public Vector2 GetTouchDeltaPosition(int index) => Find(index, "touch delta position")?.Delta ?? default;
        public TouchPhase GetTouchPhase(int index) => Find(index, "touch phase")?.Phase ?? DefaultTouchPhase;
        public int GetTouchFingerId(int index) => Find(index, "touch finger Id")?.FingerId ?? -1;

        public Vector2 GetTouchPositionByFingerId(int fingerId) => FindFinger(fingerId, "touch position")?.Position ?? default;
        public Vector2 GetTouchDeltaPositionByFingerId(int fingerId) => FindFinger(fingerId, "touch delta position")?.Delta ?? default;
        public TouchPhase GetTouchPhaseByFingerId(int fingerId) => FindFinger(fingerId, "touch phase")?.Phase ?? DefaultTouchPhase;

        public void Update()
        {
            for (int i = 0; i < Touches.Count; i++)
            {
                Touch touch = Touches.Get(i);
                if (touch.Kind != Kind) continue;
                while (_presses.Count <= touch.FingerId) _presses.Add(new Press());
                // The list has just been filled up to this number: finger 2 on an empty list
                // creates presses 0, 1 and 2.
                Press press = _presses[touch.FingerId];
                if (touch.Phase == TouchPhase.Began) Begin(press, touch.Position);
                else if (touch.Phase.IsOver()) End(press, touch);
                else if (press.CanBecomeHold) LookForHold(press, touch.Position);
                // Told after the finger's tap, double tap or hold, so in the frame of a release
                // the tap arrives before the touch.
                _touchData.Set(touch.FingerId, touch.Position, touch.Delta, touch.Phase, pressure: 1f);
                _onTouch?.Invoke(_touchData);
            }
        }

        private void Begin(Press press, Vector2 position)
        {
            (press.Start, press.StartTime) = (position, Clock.GameTime);
            // LastTap and LastTapTime stay as they are, because End needs them to pair this press
            // with the one before.
            press.IsTap = press.CanBecomeHold = true;
            _onPotentialTapStart?.Invoke(position);
        }

        private void LookForHold(Press press, Vector2 position)
        {
            // Straying too far rules out a hold for the rest of the press, even if the finger
            // comes back.
            if (!IsNear(position, press.Start, _tapMaxMove)) press.CanBecomeHold = false;
            else if (Clock.GameTime - press.StartTime >= _holdDuration)
            {
                // Clearing both lets the hold fire once, and keeps the release from being a tap
                // even where _tapMaxDuration is set longer than _holdDuration.
                press.IsTap = press.CanBecomeHold = false;
                _onHold?.Invoke(position);
            }
        }

        private void End(Press press, Touch touch)
        {
            // A canceled touch also ends the press, but doesn't count as a tap.
            bool isTap = press.IsTap && touch.Phase == TouchPhase.Ended;
            press.IsTap = false;
            float now = Clock.GameTime;
            if (!isTap || now - press.StartTime > _tapMaxDuration || !IsNear(touch.Position, press.Start, _tapMaxMove)) return;
            _onTap?.Invoke(touch.Position);
            // Take releases at 1.0, 1.3 and 1.6 s in one place. The second comes 0.3 s after the
            // first, so it is told as a tap and then as a double tap. Forgetting its time makes
            // the third a lone tap again, with which a fourth can pair.
            if (now - press.LastTapTime <= _doubleTapMaxDelay && IsNear(touch.Position, press.LastTap, _doubleTapMaxMove))
            {
                _onDoubleTap?.Invoke(touch.Position);
                press.LastTapTime = float.NegativeInfinity;
            }
            else (press.LastTapTime, press.LastTap) = (now, touch.Position);
        }

        private static bool IsNear(Vector2 one, Vector2 other, float inches)
        {
            // Comparing squares spares a root. If an inch had 160 pixels, 0.2 inches would be 32:
            // a way of (20, 20) gives 800, which is within 1024.
            float most = DeviceHelper.InchesToPixels(inches);
            return (one - other).SquareLength <= most * most;
        }

        private static Touch? Find(int index, string what)
        {
            // As a uint a negative index becomes a huge number, so one comparison guards both
            // ends.
            if ((uint)index < (uint)Touches.Count) return Touches.Get(index);
            Logger.LogWarning(Tag, $"Can't get {what} for index {index}");
            return null;
        }

        private static Touch? FindFinger(int fingerId, string what)
        {
            for (int i = 0; i < Touches.Count; i++)
                if (Touches.Get(i) is { } touch && touch.FingerId == fingerId) return touch;
            Logger.LogWarning(Tag, $"Can't get {what} by finger Id {fingerId}");
            return null;
        }
    }
}
