namespace Zorvik.Common;

/// <summary>Draws random indices by their weights.</summary>
public class WeightedList
{
    /// <summary>The cumulative weights.</summary>
    private float[] _probabilities = [];

    public int Count => _probabilities.Length;

    public void SetWeights(IReadOnlyList<int> weights) => SetWeights(weights.Select(weight => (float)weight).ToArray());

    public void SetWeights(IReadOnlyList<float> weights)
    {
        _probabilities = new float[weights.Count];
        float sum = 0f;
        for (int i = 0; i < _probabilities.Length; i++)
        {
            sum += weights[i];
            _probabilities[i] = sum;
        }
    }

    /// <summary>Returns a random index. The list must not be empty.</summary>
    public int DrawIndex()
    {
        float draw = SharedRandom.Range(0f, _probabilities[^1]);
        int index = 0;
        while (index < Count - 1 && !(draw <= _probabilities[index]))
            index++;
        return index;
    }
}
