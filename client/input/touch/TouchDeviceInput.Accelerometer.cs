namespace Zorvik.Inputs;

public static partial class TouchDeviceInput
{
    /// <summary>How the device is held, in degrees.</summary>
    [Storable]
    public sealed class Accelerometer
    {
        [Authored] internal float _sensitivity = 1f;

        /// <summary>The player's choice: how much a tilt counts, and how quickly wheels answer.</summary>
        public float Sensitivity
        {
            get => _sensitivity;
            set => _sensitivity = value;
        }

        /// <summary>Turned like a steering wheel, to the right when positive.</summary>
        public float Roll { get; private set; }
        public float Pitch { get; private set; }
        public float Yaw { get; private set; }

        public void Sample()
        {
            Vector3 down = Motion.Gravity;
            Roll = Angle(MathF.Asin, down.X);
            Yaw = -Angle(MathF.Asin, down.Y);
            Pitch = Angle(MathF.Acos, -down.Z);
        }

        private static float Angle(Func<float, float> find, float share) => find(Maths.Clamp(share, -1f, 1f)) * Maths.ToDegrees;
    }
}
