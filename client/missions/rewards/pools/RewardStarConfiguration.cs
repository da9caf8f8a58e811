using Purchase;
using Keys = Zorvik.Network.QuorServer.Parameters;

/// <summary>Coefficients of a race's rewards for each star and currency.</summary>
public sealed class RewardStarConfiguration
{
    private readonly ConsumableDictionary _chocolatCoefficients = new();
    private readonly ConsumableDictionary _repeatCoefficients = new();
    private readonly ConsumableDictionary _oneStarCoefficients = new();
    private readonly ConsumableDictionary _twoStarsCoefficients = new();
    private readonly ConsumableDictionary _threeStarsCoefficients = new();

    /// <summary>Not used in any calculation.</summary>
    public ConsumableDictionary ChocolatCoefficients => _chocolatCoefficients;

    /// <summary>Coefficients for winning a star again.</summary>
    public ConsumableDictionary RepeatCoefficients => _repeatCoefficients;
    public ConsumableDictionary OneStarCoefficients => _oneStarCoefficients;
    public ConsumableDictionary TwoStarsCoefficients => _twoStarsCoefficients;
    public ConsumableDictionary ThreeStarsCoefficients => _threeStarsCoefficients;

    // Tables in the order of the servers' star numbers, which start at -1.
    private ConsumableDictionary[] Tables =>
        [_chocolatCoefficients, _repeatCoefficients, _oneStarCoefficients, _twoStarsCoefficients, _threeStarsCoefficients];

    public void Clear()
    {
        foreach (ConsumableDictionary table in Tables)
            table.Clear();
    }

    /// <summary>Reads the coefficients up to the first invalid entry.</summary>
    public bool SetFromJSON(JSONNode? json)
    {
        Clear();
        foreach (JSONNode? entry in json.AsArray)
        {
            if (entry?[Keys.Star.Value] is not { } star || entry[Keys.ValueList.Value] is not { } values)
                return false;
            foreach (JSONNode? value in values.AsArray)
            {
                if (!Enum.TryParse(value?[Keys.Currency.Value].AsText, ignoreCase: true, out Consumable currency))
                    return false;
                AddRewardCoefficient(star.AsInt, currency, value[Keys.Value.Value].AsFloat);
            }
        }
        return true;
    }

    /// <summary>Adds a coefficient. If a currency has several, the first one is used.</summary>
    public bool AddRewardCoefficient(int star, Consumable currency, float value)
    {
        ConsumableDictionary[] tables = Tables;
        if (star < -1 || star > tables.Length - 2)
        {
            Logger.LogError(nameof(RewardStarConfiguration), $"Cannot set reward coefficient for star {star}");
            return false;
        }
        if (tables[star + 1].ContainsKey(currency))
        {
            Logger.LogError(nameof(RewardStarConfiguration), $"The currency {currency} is already contained in star {star}");
            return false;
        }
        tables[star + 1].Add(currency, value);
        return true;
    }
}
