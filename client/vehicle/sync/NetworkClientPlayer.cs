using Zorvik.Network;

namespace Zorvik.Vehicle;

/// <summary>A player of a race over the network, with the vehicle that shows him here.</summary>
public abstract class NetworkClientPlayer(int id, bool isHero, bool isSimulatedLocally) : ClientPlayer(id, isHero, isSimulatedLocally)
{
    public abstract Dynamics? Dynamics { get; }
    public abstract float MotionDamperPositionLerpCoefficient { set; }
    public abstract float MotionDamperRotationLerpCoefficient { set; }
    public abstract float MotionDamperCorrectionDeltaTime { set; }
}

/// <summary>Where another player's driver wants to go.</summary>
public class NetworkClientPlayerTargetCommandMessage;
