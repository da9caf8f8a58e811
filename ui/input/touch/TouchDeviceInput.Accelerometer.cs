namespace Zorvik.Inputs;

public static partial class TouchDeviceInput
{
    /// <summary>Orientation of the device, in degrees.</summary>
    [Storable]
    public sealed class Accelerometer
    {
        [Authored]
        internal float _sensitivity = 1f;

        private float _currentPitch;
        private float _currentRoll;
        private float _currentYaw;

        /// <summary>The player's sensitivity setting for steering, both by tilting and with other controls.</summary>
        public float Sensitivity
        {
            get => _sensitivity;
            set => _sensitivity = value;
        }

        /// <summary>Rotation like that of a steering wheel, positive to the right.</summary>
        public float Roll => _currentRoll;
        public float Pitch => _currentPitch;
        public float Yaw => _currentYaw;

        public void Sample()
        {
            Vector3 down = Motion.Gravity;
            _currentRoll = Angle(MathF.Asin, down.X);
            _currentYaw = -Angle(MathF.Asin, down.Y);
            _currentPitch = Angle(MathF.Acos, -down.Z);
        }

        private static float Angle(Func<float, float> find, float share) => find(Maths.Clamp(share, -1f, 1f)) * Maths.ToDegrees;
    }
}
