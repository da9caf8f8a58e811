using Zorvik.Vehicle;

namespace Zorvik.Tests.Vehicle;

/// <summary>The end of a drivetrain: a disc that the engine turns, and that the ground or a brake may hold. It has no tyre.</summary>
internal sealed class Roller : Hub
{
    /// <summary>In metres.</summary>
    public const float DiscRadius = 0.5f;

    /// <summary>Its velocity goes up to the engine, whatever the engine does.</summary>
    public bool IsHeld;

    public Roller(Dynamics dynamics, float inertia) : base(dynamics)
    {
        SetDirection(true);
        DrivenCoefficient = 1f;
        Mass = 2f * inertia / DiscRadius.Square();
        Radius = DiscRadius;
        IsValid = true;
    }

    public void Turn(float velocity) => SetAngularVelocity(velocity, IsHeld);

    public override void Simulate(float deltaTime)
    {
        SimulateEngine(deltaTime);
        Turn(AngularVelocity);
    }

    public override void UpdateRec(float deltaTime)
    {
    }

    public override void PostDeserializeVariablesRec()
    {
    }
}
