/*
 * Adds one flag that KivoAiDRS requires before it engages; a reset, a zone end or a stop clears
 * it, so engaging again takes a new OnDRSAvailable.
 */
using Zorvik.Ai;

namespace Zorvik.Kivo.Race.AI;

/// <summary>The driver's planning data, and whether DRS is available.</summary>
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
