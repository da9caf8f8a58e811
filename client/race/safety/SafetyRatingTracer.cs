using Zorvik.Vehicle;

namespace Zorvik.Kivo.Race;

/// <summary>
/// Measures the penalties that a car gets shortly after the player has pushed it. They are then added to the player's own penalties.
/// </summary>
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
