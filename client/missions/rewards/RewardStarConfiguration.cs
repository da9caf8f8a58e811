using Keys = Zorvik.Network.QuorServer.Parameters;

/// <summary>By how much stars change what a race brings, for each currency.</summary>
public sealed class RewardStarConfiguration
{
    /// <summary>Stands for a star that is won once more.</summary>
    public const int RepeatedStar = 0;

    private readonly Dictionary<(int Star, Consumable Currency), float> _coefficients = [];

    /// <summary>0 for what isn't listed.</summary>
    public float GetCoefficient(int star, Consumable currency) => _coefficients.GetValueOrDefault((star, currency));

    public void Clear() => _coefficients.Clear();

    /// <summary>Ends at the first entry that isn't whole.</summary>
    public bool SetFromJSON(JSONNode? json)
    {
        Clear();
        foreach (JSONNode? entry in json.AsArray)
        {
            if (entry?[Keys.Star.Value] is not { } star || entry[Keys.ValueList.Value] is not { } values) return false;
            foreach (JSONNode? value in values.AsArray)
            {
                if (!Enum.TryParse(value?[Keys.Currency.Value].AsText, out Consumable currency) || value![Keys.Value.Value] is not { } coefficient) return false;
                _coefficients[(star.AsInt, currency)] = coefficient.AsFloat;
            }
        }
        return true;
    }
}
