using Purchase;
using Keys = Zorvik.Network.QuorServer.Parameters;

/// <summary>By how much stars change what a race brings, for each currency.</summary>
public sealed class RewardStarConfiguration
{
    private readonly ConsumableDictionary _chocolatCoefficients = new(), _repeatCoefficients = new(),
        _oneStarCoefficients = new(), _twoStarsCoefficients = new(), _threeStarsCoefficients = new();

    /// <summary>Nothing is reckoned with them.</summary>
    public ConsumableDictionary ChocolatCoefficients => _chocolatCoefficients;

    /// <summary>Coefficients of a star that is won once more.</summary>
    public ConsumableDictionary RepeatCoefficients => _repeatCoefficients;
    public ConsumableDictionary OneStarCoefficients => _oneStarCoefficients;
    public ConsumableDictionary TwoStarsCoefficients => _twoStarsCoefficients;
    public ConsumableDictionary ThreeStarsCoefficients => _threeStarsCoefficients;

    // Tables as the servers count them, from -1 on.
    private ConsumableDictionary[] Tables => [_chocolatCoefficients, _repeatCoefficients, _oneStarCoefficients, _twoStarsCoefficients, _threeStarsCoefficients];

    public void Clear()
    {
        foreach (ConsumableDictionary table in Tables) table.Clear();
    }

    /// <summary>Ends at the first entry that isn't whole.</summary>
    public bool SetFromJSON(JSONNode? json)
    {
        Clear();
        foreach (JSONNode? entry in json.AsArray)
        {
            if (entry?[Keys.Star.Value] is not { } star || entry[Keys.ValueList.Value] is not { } values) return false;
            foreach (JSONNode? value in values.AsArray)
            {
                if (!Enum.TryParse(value?[Keys.Currency.Value].AsText, ignoreCase: true, out Consumable currency)) return false;
                AddRewardCoefficient(star.AsInt, currency, value[Keys.Value.Value].AsFloat);
            }
        }
        return true;
    }

    /// <summary>The first coefficient of a currency counts.</summary>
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
