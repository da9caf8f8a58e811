namespace Zorvik.Inputs;

public enum PinchPhase
{
    None = 0,
    Began = 1,
    Hold = 2,
    Ended = 3,
}

public static partial class TouchDeviceInput
{
    /// <summary>Two fingers that come together or part, in pixels.</summary>
    public struct Pinch
    {
        public PinchPhase phase;
        public Vector2 finger1Position, finger2Position;

        /// <summary>How far the fingers are apart, and how much further than in the last frame.</summary>
        public float magnitude, deltaMagnitude;

        /// <summary>Between the fingers.</summary>
        public Vector2 position, deltaPosition;
    }

    /// <summary>Follows two fingers while they are far enough apart.</summary>
    [Storable]
    public sealed class Pincher
    {
        /// <summary>In inches.</summary>
        [Authored] internal float _pinchMinimalDistance = 0.2f;

        private Action<Pinch>? _onPinch;
        private Pinch _pinch;

        public float MinimalDistance => _pinchMinimalDistance;
        public Pinch pinch => _pinch;

        public void SetPinchCallback(Action<Pinch>? callback) => _onPinch = callback;

        public void Update()
        {
            if (Touches.Count == 2) Follow(Touches.Get(0).Position, Touches.Get(1).Position);
            else End();
            if (_pinch.phase != PinchPhase.None) _onPinch?.Invoke(_pinch);
        }

        private void Follow(Vector2 one, Vector2 other)
        {
            float distance = (one - other).Length;
            if (distance < DeviceHelper.InchesToPixels(_pinchMinimalDistance))
            {
                End();
                return;
            }
            bool isNew = _pinch.phase is PinchPhase.None or PinchPhase.Ended;
            Vector2 middle = (one + other) * 0.5f;
            // Nothing has moved yet when a pinch begins.
            _pinch.deltaMagnitude = isNew ? 0f : distance - _pinch.magnitude;
            _pinch.deltaPosition = isNew ? Vector2.Zero : middle - _pinch.position;
            (_pinch.phase, _pinch.magnitude, _pinch.position) = (isNew ? PinchPhase.Began : PinchPhase.Hold, distance, middle);
            (_pinch.finger1Position, _pinch.finger2Position) = (one, other);
        }

        private void End() => _pinch.phase = _pinch.phase is PinchPhase.Began or PinchPhase.Hold ? PinchPhase.Ended : PinchPhase.None;
    }
}
