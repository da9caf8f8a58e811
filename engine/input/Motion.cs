namespace Engine;

/// <summary>The orientation of the device. Without a sensor, the device is assumed to be held like a tablet.</summary>
public static class Motion
{
    /// <summary>The default angle in degrees, in which a tablet is usually held.</summary>
    private const float RestingAngle = 45f;

    private static readonly Vector3 _resting = At(0f);

    /// <summary>Direction of gravity, in g: x to the right, y up along the screen, z towards the player.</summary>
    public static Vector3 Gravity { get; set; } = _resting;

    /// <summary>Whether a sensor has reported the orientation.</summary>
    public static bool HasReading { get; private set; }

    /// <summary>Simulates a device that is turned like a steering wheel, in degrees. Positive values steer right.</summary>
    public static void SetRoll(float degrees) => Gravity = At(degrees);

    internal static void Handle(in InputEvent what)
    {
        if (what.Kind == InputKind.Tilt)
        {
            Gravity = what.Place;
            HasReading = true;
        }
    }

    internal static void Reset()
    {
        Gravity = _resting;
        HasReading = false;
    }

    private static Vector3 At(float roll)
    {
        (float side, float down) = MathF.SinCos(roll * MathF.PI / 180f);
        (float away, float along) = MathF.SinCos(RestingAngle * MathF.PI / 180f);
        return new Vector3(side, -down * along, -down * away);
    }
}
