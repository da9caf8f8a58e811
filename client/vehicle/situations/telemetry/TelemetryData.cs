/*
 * Keeps the samples of a run as four curves with the elapsed time as their common axis. Derived
 * classes extend Add and Clear with their own values and call these base versions first. After
 * Destroy the curves are null, so Add fails until Clear has created new ones.
 */
namespace Zorvik.Vehicle;

/// <summary>What a measured car did, over the seconds since it began.</summary>
public abstract class TelemetryData
{
    public AnimationCurve PowerInHpCurve { get; private set; } = new();
    public AnimationCurve VelocityInKmphCurve { get; private set; } = new();
    public AnimationCurve VelocityVariationCurve { get; private set; } = new();

    /// <summary>In metres.</summary>
    public AnimationCurve DistanceCurve { get; private set; } = new();

    public virtual void Add(float elapsedTime, float powerInHp, float velocityInKmph, float velocityVariation, float distance)
    {
        PowerInHpCurve.AddKey(elapsedTime, powerInHp);
        VelocityInKmphCurve.AddKey(elapsedTime, velocityInKmph);
        VelocityVariationCurve.AddKey(elapsedTime, velocityVariation);
        DistanceCurve.AddKey(elapsedTime, distance);
    }

    public virtual void Clear()
    {
        // New curves are created instead of emptying the old ones, so a curve that a reader
        // already holds keeps its keys.
        PowerInHpCurve = new AnimationCurve();
        VelocityInKmphCurve = new AnimationCurve();
        VelocityVariationCurve = new AnimationCurve();
        DistanceCurve = new AnimationCurve();
    }

    public virtual void Destroy() => PowerInHpCurve = VelocityInKmphCurve = VelocityVariationCurve = DistanceCurve = null!;

    /// <summary>To two decimals, halves to the even one.</summary>
    protected static float Round(float value) => MathF.Round(value * 100f) / 100f;
}
