namespace Engine;

/// <summary>
/// How the device is held. A desktop has no such sensor, so whoever steers by keys, stick or mouse sets the tilt here before the game
/// reads it.
/// </summary>
public static class Motion
{
    /// <summary>Half upright, as one holds a tablet.</summary>
    private const float RestingAngle = 45f;

    private static readonly Vector3 _resting = At(0f);

    /// <summary>The direction of the ground, in g: x to the right, y up along the screen, z towards the player.</summary>
    public static Vector3 Gravity { get; set; } = _resting;

    /// <summary>A sensor has told how the device is held.</summary>
    public static bool HasReading { get; private set; }

    /// <summary>Turns the device like a steering wheel: degrees, to the right when positive.</summary>
    public static void SetRoll(float degrees) => Gravity = At(degrees);

    internal static void Handle(in InputEvent what)
    {
        if (what.Kind == InputKind.Tilt) (Gravity, HasReading) = (what.Place, true);
    }

    internal static void Reset() => (Gravity, HasReading) = (_resting, false);

    private static Vector3 At(float roll)
    {
        (float side, float down) = MathF.SinCos(roll * MathF.PI / 180f);
        (float away, float along) = MathF.SinCos(RestingAngle * MathF.PI / 180f);
        return new Vector3(side, -down * along, -down * away);
    }
}
