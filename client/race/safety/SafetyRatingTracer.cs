using Zorvik.Vehicle;

namespace Zorvik.Kivo.Race;

/// <summary>Follows the penalties of a car that was pushed.</summary>
public sealed class SafetyRatingTracer(Dynamics dynamics, SafetyRating safetyRating)
{
    private readonly float _initialRacePenalty = safetyRating.TotalRacePenalty;

    public Dynamics Dynamics => dynamics;

    /// <summary>Seconds.</summary>
    public float ElapsedTime { get; private set; }

    /// <summary>The penalties that the car has got since this object was created.</summary>
    public float RacePenaltyOffset => safetyRating.TotalRacePenalty - _initialRacePenalty;

    public void Update(float timeStep) => ElapsedTime += timeStep;
}
