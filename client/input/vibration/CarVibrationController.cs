using Zorvik.Vehicle;

namespace Zorvik.Inputs;

/// <summary>Lets a player feel what his car does.</summary>
public sealed class CarVibrationController : VibrationController
{
    private Dynamics? _dynamics;

    public void AddOnCollisionEvent(Dynamics dynamics) => _dynamics = dynamics;

    public void RemoveOnCollisionEvent(Dynamics dynamics)
    {
        if (ReferenceEquals(_dynamics, dynamics)) _dynamics = null;
    }
}
