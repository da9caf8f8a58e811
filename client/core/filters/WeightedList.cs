namespace Zorvik.Common;

/// <summary>Draws an index as often as its weight says.</summary>
public class WeightedList
{
    /// <summary>Each entry is the sum of the weights up to its own.</summary>
    private float[] _probabilities = [];

    public int Count => _probabilities.Length;

    public void SetWeights(IReadOnlyList<int> weights) => SetWeights(weights.Select(weight => (float)weight).ToArray());

    public void SetWeights(IReadOnlyList<float> weights)
    {
        _probabilities = new float[weights.Count];
        float sum = 0f;
        for (int i = 0; i < _probabilities.Length; i++) _probabilities[i] = sum += weights[i];
    }

    /// <summary>Draws an entry by its weight. There must be one.</summary>
    public int DrawIndex()
    {
        float draw = SharedRandom.Range(0f, _probabilities[^1]);
        int index = 0;
        while (index < Count - 1 && !(draw <= _probabilities[index])) index++;
        return index;
    }
}
