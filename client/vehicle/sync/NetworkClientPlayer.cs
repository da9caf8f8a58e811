namespace Zorvik.Vehicle;

/// <summary>A player of a race over the network, with the vehicle that shows him here.</summary>
public abstract class NetworkClientPlayer
{
    /// <summary>The player's number in the session.</summary>
    public abstract int Id { get; }

    public abstract bool IsHero { get; }
    public abstract bool IsSimulatedLocally { get; }
    public abstract Dynamics? Dynamics { get; }
    public abstract float MotionDamperPositionLerpCoefficient { set; }
    public abstract float MotionDamperRotationLerpCoefficient { set; }
    public abstract float MotionDamperCorrectionDeltaTime { set; }
}

/// <summary>Where another player's driver wants to go.</summary>
public class NetworkClientPlayerTargetCommandMessage;
