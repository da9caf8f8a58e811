using Zorvik.Vehicle;

namespace Zorvik.Tests.Vehicle;

/// <summary>The end of a drivetrain: a disc without a tyre, which the engine turns.</summary>
internal sealed class Roller : Hub
{
    /// <summary>In metres.</summary>
    public const float DiscRadius = 0.5f;

    /// <summary>Whether the roller's velocity determines the engine's velocity. Otherwise, the engine turns the roller.</summary>
    public bool IsHeld;

    public Roller(Dynamics dynamics, float inertia)
        : base(dynamics)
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

    public override void UpdateRec(float deltaTime) { }

    public override void PostDeserializeVariablesRec() { }
}
