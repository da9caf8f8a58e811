using Zorvik.Assets.Cars;
using Zorvik.TrackNetwork;

namespace Zorvik.Assets.Circuits;

/// <summary>
/// How fast a car can follow a line: its tyres hold it in the bends, engine and brakes do the rest. The car is a point, so it is a little
/// quicker than a real one.
/// </summary>
internal sealed class Pace
{
    private const float DownforceVelocity = 100f * Constants.KmphToMps;

    /// <summary>The share of the tyres' grip that a good driver uses.</summary>
    private const float Skill = 0.94f;

    /// <summary>Rounds until the speeds at the end of the lap fit those at its start.</summary>
    private const int Rounds = 2;

    private readonly RacingLineItem[] _items;
    private readonly float[] _velocities;
    private readonly float _grip, _downforce, _drag, _power;

    public Pace(RacingLine line, CarNumbers car)
    {
        float mass = car.Mass.Start, square = DownforceVelocity * DownforceVelocity;
        _grip = MathF.Min(car.FrontGrip.Start, car.RearGrip.Start) * Constants.G * Skill;
        _downforce = car.Downforce.Start / mass / square;
        _drag = car.Drag.Start * Constants.G / mass / square;
        _power = car.Power.Start / Constants.WattToHp / mass;
        _items = line.Items;
        _velocities = Array.ConvertAll(_items, item =>
            MathF.Min(HoldingVelocity(RadiusAt(item)), car.TopGearVelocity * Constants.KmphToMps));
        for (int i = 0; i < _items.Length * Rounds; i++) Accelerate(Wrap(i));
        for (int i = _items.Length * Rounds; i > 0; i--) Brake(Wrap(i));
    }

    /// <summary>In m/s, by item.</summary>
    public IReadOnlyList<float> Velocities => _velocities;

    public float LapTime => _items.Select((item, i) =>
        item.PositionOffsetToNextItemMagnitude * 2f / (_velocities[i] + _velocities[Wrap(i + 1)])).Sum();

    /// <summary>As the line runs, before its radii are smoothed for the drivers.</summary>
    public static float RadiusAt(RacingLineItem item) => MathF.Abs(
        RacingLineItem.GetCurvatureRadius(item.PositionOffsetFromPreviousItem, item.Up, item.PositionOffsetToNextItem));

    private int Wrap(int i) => i % _items.Length;

    private float HoldingVelocity(float radius)
    {
        float left = 1f - _grip * _downforce * radius;
        return left <= 0f ? float.MaxValue : MathF.Sqrt(_grip * radius / left);
    }

    /// <summary>What the tyres have left to push or brake with, in m/s².</summary>
    private float GripAlong(int i)
    {
        float square = _velocities[i] * _velocities[i];
        float all = _grip * (1f + _downforce * square), across = square / MathF.Max(1f, RadiusAt(_items[i]));
        return MathF.Sqrt(MathF.Max(0f, all * all - across * across));
    }

    private void Accelerate(int i)
    {
        float velocity = _velocities[i], square = velocity * velocity;
        float push = MathF.Min(_power / MathF.Max(velocity, 10f), GripAlong(i) * 0.5f) - _drag * square;
        Limit(Wrap(i + 1), square + 2f * push * _items[i].PositionOffsetToNextItemMagnitude);
    }

    private void Brake(int i)
    {
        float velocity = _velocities[i], brake = GripAlong(i) + _drag * velocity * velocity;
        Limit(Wrap(i + _items.Length - 1), velocity * velocity + 2f * brake * _items[i].PositionOffsetFromPreviousItemMagnitude);
    }

    private void Limit(int i, float square) => _velocities[i] = MathF.Min(_velocities[i], MathF.Sqrt(MathF.Max(1f, square)));
}
