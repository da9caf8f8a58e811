namespace Zorvik.Ai;

/// <summary>What a driver knows of one other car. The largest number stands for what he doesn't know.</summary>
public sealed class OpponentAvoidanceData
{
    /// <summary>Seconds until he has closed the gap.</summary>
    public float TTC { get; set; } = float.MaxValue;

    /// <summary>In m/s: how fast the gap closes.</summary>
    public float CLR { get; set; }

    /// <summary>In metres; below 0 for a car behind.</summary>
    public float NoseToTail { get; set; } = float.MaxValue;
}
