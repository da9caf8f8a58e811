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
    /// <summary>Two fingers that move towards or away from each other. Positions are in pixels.</summary>
    public struct Pinch
    {
        public PinchPhase phase;
        public Vector2 finger1Position;
        public Vector2 finger2Position;

        // Distance between the fingers, and its change since the last frame.
        public float magnitude;
        public float deltaMagnitude;

        // Point between the fingers, and its movement.
        public Vector2 position;
        public Vector2 deltaPosition;
    }

    /// <summary>Follows two fingers while they are far enough apart.</summary>
    [Storable]
    public sealed class Pincher
    {
        /// <summary>Smallest distance between the fingers for a pinch, in inches.</summary>
        [Authored]
        internal float _pinchMinimalDistance = 0.2f;

        private Action<Pinch>? _onPinchCallback;
        private Pinch _pinch;

        public float MinimalDistance => _pinchMinimalDistance;
        public Pinch pinch => _pinch;

        public void SetPinchCallback(Action<Pinch>? callback) => _onPinchCallback = callback;

        public void Update()
        {
            if (Touches.Count == 2)
                PotentialPinch(Touches.Get(0).Position, Touches.Get(1).Position);
            else
                PinchEnded();
            if (_pinch.phase != PinchPhase.None)
                _onPinchCallback?.Invoke(_pinch);
        }

        private void PotentialPinch(Vector2 position1, Vector2 position2)
        {
            float distance = (position1 - position2).Length;
            if (distance < ScreenUtils.InchesToPixels(_pinchMinimalDistance))
            {
                PinchEnded();
                return;
            }
            bool isNew = _pinch.phase is PinchPhase.None or PinchPhase.Ended;
            Vector2 middle = (position1 + position2) * 0.5f;
            // There is no movement yet when a pinch begins.
            _pinch.deltaMagnitude = isNew ? 0f : distance - _pinch.magnitude;
            _pinch.deltaPosition = isNew ? Vector2.Zero : middle - _pinch.position;
            _pinch.phase = isNew ? PinchPhase.Began : PinchPhase.Hold;
            _pinch.magnitude = distance;
            _pinch.position = middle;
            _pinch.finger1Position = position1;
            _pinch.finger2Position = position2;
        }

        private void PinchEnded() =>
            _pinch.phase = _pinch.phase is PinchPhase.Began or PinchPhase.Hold ? PinchPhase.Ended : PinchPhase.None;
    }
}
