using Zorvik.Kivo.Catalogs.GameSettings;
using Zorvik.Serialization;

namespace Zorvik.Kivo.Race;

/// <summary>The safety of the player's driving in recent races, stored on this device. Newer values have more weight.</summary>
internal sealed class SafenessHistory
{
    private readonly KivoSafetyRatingSettingsDescription _settings;
    private readonly Queue<float> _values;

    public SafenessHistory(KivoSafetyRatingSettingsDescription settings)
    {
        _settings = settings;
        _values = new Queue<float>(Read() ?? Enumerable.Repeat(settings.SafenessDefaultValue, settings.MaxSafenessValueCount));
    }

    /// <summary>A copy of the values, the oldest first.</summary>
    public float[] Values => [.. _values];

    public void Add(float value, int times)
    {
        for (int i = 0; i < times; i++)
        {
            if (_values.Count == _settings.MaxSafenessValueCount)
                _values.Dequeue();
            _values.Enqueue(value);
        }
    }

    public void Store()
    {
        using var stream = new MemoryStream();
        using var writer = new SerializationWriter(stream, allowUpdateHeader: true, length: -1);
        writer.Write(Values);
        writer.UpdateHeader();
        StoredPrefsHelper.SetString(SafetyRating.SafenessValuesKey, Convert.ToBase64String(stream.ToArray()));
    }

    /// <summary>Returns the safety rating, from 0 to 1; null if there are no values.</summary>
    public float? Rate()
    {
        if (ComputeWeightedMean() is not { } safeness)
            return null;
        float third = _settings.MaxSafenessValue / 3f;
        if (safeness >= 2f * third)
            return InTier(2, _settings.MinSafetyRatingTier3, _settings.MaxSafetyRatingTier3);
        return safeness >= third
            ? InTier(1, _settings.MinSafetyRatingTier2, _settings.MaxSafetyRatingTier2)
            : InTier(0, _settings.MinSafetyRatingTier1, _settings.MaxSafetyRatingTier1);

        float InTier(int tier, float least, float most) =>
            Utils.ClampedIntervalLerp(safeness, tier * third, (tier + 1) * third, least, most);
    }

    private float? ComputeWeightedMean()
    {
        float[] newestFirst = [.. _values.Reverse()];
        float sum = 0f;
        float weights = 0f;
        int next = 0;
        foreach ((float share, float weight) in GetSections())
        {
            int last = Math.Max(0, (int)MathF.Ceiling(share * newestFirst.Length) - 1);
            for (; next <= last && next < newestFirst.Length; next++)
            {
                sum += weight * newestFirst[next];
                weights += weight;
            }
        }
        return weights > 0f ? sum / weights : null;
    }

    private IEnumerable<(float Share, float Weight)> GetSections()
    {
        Vector2[] sections =
        [
            _settings.SafenessValueCoefficientSection1,
            _settings.SafenessValueCoefficientSection2,
            _settings.SafenessValueCoefficientSection3,
            _settings.SafenessValueCoefficientSection4,
            _settings.SafenessValueCoefficientSection5,
            _settings.SafenessValueCoefficientSection6,
            _settings.SafenessValueCoefficientSection7,
            _settings.SafenessValueCoefficientSection8,
            _settings.SafenessValueCoefficientSection9,
            _settings.SafenessValueCoefficientSection10,
            _settings.SafenessValueCoefficientSection11,
            _settings.SafenessValueCoefficientSection12,
            _settings.SafenessValueCoefficientSection13,
            _settings.SafenessValueCoefficientSection14,
            _settings.SafenessValueCoefficientSection15,
            _settings.SafenessValueCoefficientSection16,
        ];
        return sections.Select(static section => (section.X, section.Y));
    }

    /// <summary>Returns the stored values; null if there are none or they are invalid.</summary>
    private static float[]? Read()
    {
        if (!StoredPrefsHelper.TryGetString(SafetyRating.SafenessValuesKey, out string stored))
            return null;
        try
        {
            using var reader = new SerializationReader(new MemoryStream(Convert.FromBase64String(stored)), length: -1);
            return reader.ReadSingleArray() is { } values && values.All(float.IsFinite) ? values : null;
        }
        catch (Exception error)
        {
            Logger.LogWarning(nameof(SafetyRating), $"Can't read the safety history, starting a new one: {error.Message}", error);
            return null;
        }
    }
}
