using Zorvik.Kivo.Tools;
using Zorvik.Vehicle;

namespace Zorvik.Driving;

/// <summary>Where a car stands among its rivals, by the way that each has come along the racing line.</summary>
public sealed class Standing(Dynamics car)
{
    /// <summary>From 1.</summary>
    public int Position { get; private set; } = 1;
    public int CarCount { get; private set; } = 1;

    /// <summary>Who is just ahead; for the first car, who is just behind.</summary>
    public Dynamics? Neighbour { get; private set; }

    /// <summary>Once a frame.</summary>
    public void Update()
    {
        (Position, Neighbour) = (1, null);
        List<Dynamics> cars = DynamicsManager.Instance.DynamicsList;
        CarCount = cars.Count;
        float least = 0f;
        foreach (Dynamics other in cars)
        {
            if (ReferenceEquals(other, car)) continue;
            float lead = other.RacingLineDistance - car.RacingLineDistance;
            if (lead > 0f) Position++;
            bool isNearer = lead > 0f ? least <= 0f || lead < least : least <= 0f && lead > least;
            if (Neighbour is null || isNearer) (Neighbour, least) = (other, lead);
        }
    }

    /// <summary>The seconds that another car is ahead, or behind when below 0. Whole laps between the two don't count.</summary>
    public float GetGap(Dynamics other)
    {
        float lap = car.RaceLapLength, half = lap * 0.5f;
        return (Maths.Repeat(other.RacingLineDistance - car.RacingLineDistance + half, lap) - half) / KivoConstants.METER_TO_SECONDS;
    }
}
