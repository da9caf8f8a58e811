using Zorvik.Assets.Cars;
using Zorvik.TrackNetwork;

namespace Zorvik.Assets.Circuits;

/// <summary>Improves a racing line by shifting stretches of it to the side, wherever this saves time.</summary>
internal sealed class LapTimeSearch(RacingLine line, CarNumbers car)
{
    private const int Rounds = 8;

    /// <summary>Half the lengths of the shifted stretches, in items of the line. Shorter stretches would make the line wavy.</summary>
    private static readonly int[] _reaches = [40, 28, 20, 14, 10, 7];

    // The first and the smallest shift, as fractions of the width in which the car's centre can move.
    private const float FirstPush = 0.2f;
    private const float MinPush = 0.002f;

    /// <summary>In seconds.</summary>
    private const float MinGain = 1e-5f;

    private readonly RacingLineItem[] _items = line.Items;
    private readonly LapSimulation _simulation = new(line, car);
    private readonly float[] _previousOffsets = new float[2 * _reaches[0] + 1];
    private float _lapTime;

    public void Run()
    {
        _lapTime = _simulation.LapTime;

        // The shift to try next at each position. A successful shift is likely to work there again.
        float[][] pushes = Array.ConvertAll(_reaches, _ => Enumerable.Repeat(FirstPush, _items.Length).ToArray());
        for (int round = 0; round < Rounds; round++)
        {
            for (int i = 0; i < _reaches.Length; i++)
            {
                for (int middle = 0; middle < _items.Length; middle += _reaches[i] / 3)
                    pushes[i][middle] = Push(middle, _reaches[i], pushes[i][middle]);
            }
        }
    }

    /// <summary>
    /// Tries to shift a stretch to one side and, if this saves no time, to the other. Returns the shift for the next attempt at this position.
    /// </summary>
    private float Push(int middle, int reach, float push)
    {
        if (TryPush(middle, reach, push))
            return push * 1.5f;
        if (TryPush(middle, reach, -push))
            return push * -1.5f;
        return MathF.Max(MinPush, MathF.Abs(push) * 0.5f);
    }

    private bool TryPush(int middle, int reach, float push)
    {
        for (int i = -reach; i <= reach; i++)
        {
            RacingLineItem item = At(middle + i);
            _previousOffsets[i + reach] = item.Coefficient;
            float away = i / (float)reach;
            float share = 1f - away * away;
            item.ForceCoefficient(item.Coefficient + push * share * share);
        }
        _simulation.UpdateItems(middle - reach, 2 * reach + 1);
        _simulation.SimulateLap();
        if (_simulation.LapTime < _lapTime - MinGain)
        {
            _lapTime = _simulation.LapTime;
            return true;
        }
        for (int i = reach; i >= -reach; i--)
            At(middle + i).ForceCoefficient(_previousOffsets[i + reach]);
        _simulation.UpdateItems(middle - reach, 2 * reach + 1);
        return false;
    }

    private RacingLineItem At(int number) => _items[(number + _items.Length) % _items.Length];
}
