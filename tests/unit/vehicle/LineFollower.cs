using Zorvik.Assets.Cars;
using Zorvik.Assets.Circuits;
using Zorvik.TrackNetwork;
using Zorvik.Vehicle;

namespace Zorvik.Tests.Vehicle;

/// <summary>The simplest driver: steers towards a point ahead on the line, and slows down for bends. The line is treated as flat.</summary>
internal sealed class LineFollower
{
    /// <summary>The share of the possible speed that the driver uses.</summary>
    private const float SpeedShare = 0.9f;

    // The driver looks ahead by MinLookAhead metres, plus the distance that the car covers in LookAheadSeconds.
    private const float MinLookAhead = 6f;
    private const float LookAheadSeconds = 0.35f;

    private readonly Vector3[] _places;
    private readonly float[] _lengths;
    private readonly IReadOnlyList<float> _velocities;

    public LineFollower(RacingLine line, CarNumbers car)
    {
        _velocities = new LapSimulation(line, car).Velocities;
        RacingLineItem first = line.FirstItem!;
        Quaternion turn = Quaternion.LookRotation(first.Forward with { Y = 0f }).Inverse;
        _places = [.. line.Items.Select(item => turn * (item.Position - first.Position) with { Y = 0f })];
        _lengths = [.. _places.Select((place, i) => Vector3.Distance(place, _places[(i + 1) % _places.Length]))];
    }

    /// <summary>Returns the time of a lap with a flying start, in seconds.</summary>
    /// <param name="farthest">The car's greatest distance from the line, in metres.</param>
    public float Drive(byte[] description, out float farthest)
    {
        using var bench = new CarTestBench(description, level: 0f);
        bench.Place(_velocities[0] * SpeedShare * Constants.MpsToKmph);
        CarDynamics car = bench.Car;
        Vector3 start = car.Position;
        float time = 0f;
        farthest = 0f;
        for (int at = 0; at < _places.Length && time < 300f; time += bench.TimeStep)
        {
            Vector3 place = (car.Position - start) with { Y = 0f };
            float share = ShareOf(at, place);
            while (share >= 1f)
                share = ShareOf(++at, place);
            farthest = MathF.Max(farthest, Vector3.Distance(place, PointAt(at, share * _lengths[Wrap(at)])));

            float velocity = car.LongitudinalVelocity;
            Vector3 target = PointAt(at, share * _lengths[Wrap(at)] + MinLookAhead + velocity * LookAheadSeconds);
            float missing = Maths.Lerp(_velocities[Wrap(at + 1)], _velocities[Wrap(at + 2)], share) * SpeedShare - velocity;
            bench.Step(
                Maths.Clamp01(missing * 0.5f + 0.1f),
                Maths.Clamp01((-missing - 0.3f) * 0.3f),
                car.GetSteeringControlPositionFromTarget(target + start)
            );
        }
        return time;
    }

    private int Wrap(int i) => i % _places.Length;

    private float ShareOf(int i, Vector3 place)
    {
        Vector3 way = _places[Wrap(i + 1)] - _places[Wrap(i)];
        return Vector3.Dot(place - _places[Wrap(i)], way) / way.SquareLength;
    }

    private Vector3 PointAt(int i, float distance)
    {
        for (; distance > _lengths[Wrap(i)]; i++)
            distance -= _lengths[Wrap(i)];
        return Vector3.Lerp(_places[Wrap(i)], _places[Wrap(i + 1)], distance / _lengths[Wrap(i)]);
    }
}
