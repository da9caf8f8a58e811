using Zorvik.Ai;

namespace Zorvik.Kivo.Race.AI;

/// <summary>Also knows whether the driver may lower the car's drag.</summary>
public sealed class KivoAiBehaviourData(float maxVelocity) : AiBehaviourData(maxVelocity)
{
    public bool IsDRSAvailable { get; private set; }

    public override void Reset()
    {
        base.Reset();
        IsDRSAvailable = false;
    }

    public void OnDRSAvailable() => IsDRSAvailable = true;
    public void OnDRSZoneEnd() => IsDRSAvailable = false;
    public void OnDRSStopped() => IsDRSAvailable = false;
}
