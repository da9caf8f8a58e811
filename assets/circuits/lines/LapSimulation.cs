using Zorvik.Assets.Cars;
using Zorvik.TrackNetwork;

namespace Zorvik.Assets.Circuits;

/// <summary>Simulates how fast a car can follow a line. The car is simplified to a point, which makes it slightly too fast.</summary>
internal sealed class LapSimulation
{
    private const float DownforceVelocity = 100f * Constants.KmphToMps;

    /// <summary>The share of the tyres' grip that a good driver uses.</summary>
    private const float Skill = 0.94f;

    private readonly RacingLineItem[] _items;
    private readonly float[] _velocities;
    private readonly float[] _radii;
    private readonly float[] _lengths;
    private readonly float[] _holding;
    private readonly float _grip;
    private readonly float _rollingGrip;
    private readonly float _downforce;
    private readonly float _drag;
    private readonly float _power;
    private readonly float _topVelocity;

    public LapSimulation(RacingLine line, CarNumbers car)
    {
        float mass = car.Mass.Bare;
        float square = DownforceVelocity * DownforceVelocity;
        _grip = MathF.Min(car.FrontGrip.Bare, car.RearGrip.Bare) * Constants.G * Skill;
        _rollingGrip = car.RollingGrip.Bare;
        _downforce = car.Downforce.Bare / mass / square;
        _drag = car.Drag.Bare * Constants.G / mass / square;
        _power = car.Power.Bare / Constants.WattToHp / mass;
        _topVelocity = car.TopGearVelocity.Bare * Constants.KmphToMps;
        _items = line.Items;
        _velocities = new float[_items.Length];
        _radii = new float[_items.Length];
        _lengths = new float[_items.Length];
        _holding = new float[_items.Length];
        UpdateItems(0, _items.Length);
        SimulateLap();
    }

    /// <summary>Speeds in m/s, by item.</summary>
    public IReadOnlyList<float> Velocities => _velocities;
    public float LapTime { get; private set; }

    /// <summary>Returns the actual radius of the line, before radii are smoothed for the AI drivers.</summary>
    public static float RadiusAt(RacingLineItem item) =>
        MathF.Abs(RacingLineItem.GetCurvatureRadius(item.PositionOffsetFromPreviousItem, item.Up, item.PositionOffsetToNextItem));

    /// <summary>Updates items that have moved, and their neighbours.</summary>
    /// <param name="from">May be negative.</param>
    public void UpdateItems(int from, int count)
    {
        for (int i = from - 1; i <= from + count; i++)
        {
            int at = (i + _items.Length) % _items.Length;
            _radii[at] = RadiusAt(_items[at]);
            _lengths[at] = _items[at].PositionOffsetToNextItemMagnitude;
            _holding[at] = MathF.Min(HoldingVelocity(_radii[at]), _topVelocity);
        }
    }

    /// <summary>Simulates the lap again. It starts at the slowest point, because the speed there doesn't depend on the rest of the lap.</summary>
    public void SimulateLap()
    {
        int count = _items.Length;
        int slowest = 0;
        _holding.CopyTo(_velocities, 0);
        for (int i = 0; i < count; i++)
            if (_velocities[i] < _velocities[slowest])
                slowest = i;
        for (int i = 0; i < count; i++)
            Accelerate((slowest + i) % count, (slowest + i + 1) % count);
        for (int i = count; i > 0; i--)
            Brake((slowest + i) % count, (slowest + i - 1) % count);
        LapTime = 0f;
        for (int i = 0; i < count; i++)
            LapTime += _lengths[i] * 2f / (_velocities[i] + _velocities[(i + 1) % count]);
    }

    private float HoldingVelocity(float radius)
    {
        float left = 1f - _grip * _downforce * radius;
        return left <= 0f ? float.MaxValue : MathF.Sqrt(_grip * radius / left);
    }

    /// <summary>Returns the grip that the tyres have left for accelerating or braking, in m/s².</summary>
    private float GripAlong(int i)
    {
        float square = _velocities[i] * _velocities[i];
        float all = _grip * (1f + _downforce * square);
        float across = square / MathF.Max(1f, _radii[i]);
        return _rollingGrip * MathF.Sqrt(MathF.Max(0f, all * all - across * across));
    }

    private void Accelerate(int i, int next)
    {
        float velocity = _velocities[i];
        float square = velocity * velocity;
        float push = MathF.Min(_power / MathF.Max(velocity, 10f), GripAlong(i) * 0.5f) - _drag * square;
        Limit(next, square + 2f * push * _lengths[i]);
    }

    private void Brake(int i, int previous)
    {
        float velocity = _velocities[i];
        float brake = GripAlong(i) + _drag * velocity * velocity;
        Limit(previous, velocity * velocity + 2f * brake * _lengths[previous]);
    }

    private void Limit(int i, float square) => _velocities[i] = MathF.Min(_velocities[i], MathF.Sqrt(MathF.Max(1f, square)));
}
