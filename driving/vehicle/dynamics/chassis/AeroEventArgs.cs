/*
 * One event object carries the speed and the levels, and Clear resets them to zero so that it can
 * be filled again.
 */
namespace Zorvik.Vehicle;

/// <summary>Speed of a vehicle, and the levels of its aerodynamic settings.</summary>
public sealed class AeroEventArgs() : BaseEventArgs(EventType.Aero)
{
    private const float MaxVelocityInKmph = 399f;

    private float _absVelocityInKmph;

    public Vector3 Position { get; private set; }
    public float DampingLevel { get; set; }
    public float LateralDampingLevel { get; set; }
    public float LoadLevel { get; set; }
    public float GroundLoadLevel { get; set; }

    public float AbsVelocityInKmph
    {
        get => _absVelocityInKmph;
        // 450 is stored as 399 and -20 as 0, so a signed speed must be made absolute before it is
        // set.
        set => _absVelocityInKmph = Maths.Clamp(value, 0f, MaxVelocityInKmph);
    }

    public override void Clear()
    {
        base.Clear();
        Position = Vector3.Zero;
        _absVelocityInKmph = 0f;
        GroundLoadLevel = 0f;
        LoadLevel = 0f;
        LateralDampingLevel = 0f;
        DampingLevel = 0f;
    }
}
