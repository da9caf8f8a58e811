using Zorvik.Brenik.Catalogs.MapElement;

namespace Zorvik.Brenik.Catalogs;

/// <summary>A race that starts from the world map.</summary>
public class Race : Element
{
    /// <summary>What an event may change.</summary>
    [Flags]
    public enum OverrideTarget
    {
        None = 0,
        IPRequirement = 1,
        LapCount = 2,
        OpponentCount = 4,
        DerbyMinIP = 8,
        DerbyMaxIP = 16,
        DifficultyUID = 32,
        Rewards = 64,
        AiSetup = 128,
        All = -1,
    }

    private readonly Dictionary<OverrideTarget, object?> _currentOverrides = [];

    public void SetOverride(OverrideTarget overrideTarget, object? value) => _currentOverrides[overrideTarget] = value;
    public bool TryGetOverride(OverrideTarget overrideTarget, out object? value) => _currentOverrides.TryGetValue(overrideTarget, out value);
    public void RemoveOverrides() => _currentOverrides.Clear();
}
