namespace Zorvik.Common.Player;

/// <summary>What the player has set on this device. It belongs to the device, whoever plays on it.</summary>
public sealed class PreferencesProfile
{
    public const string SpeedUnitStoredPrefKey = "SpeedUnit";

    private SpeedUnit? _speedUnitPreference;
    private Action<SpeedUnit>? _speedUnitChangedEvent;

    public event Action<SpeedUnit> SpeedUnitChangedEvent
    {
        add => _speedUnitChangedEvent = _speedUnitChangedEvent - value + value;
        remove => _speedUnitChangedEvent -= value;
    }

    public SpeedUnit SpeedUnitValue
    {
        get => _speedUnitPreference ??= StoredPrefsHelper.TryGetInt(SpeedUnitStoredPrefKey, out int unit) ? (SpeedUnit)unit : SpeedUnit.KMH;
        set
        {
            if (SpeedUnitValue == value) return;
            _speedUnitPreference = value;
            StoredPrefsHelper.SetInt(SpeedUnitStoredPrefKey, (int)value);
            if (Utils.IsActionValid(ref _speedUnitChangedEvent)) _speedUnitChangedEvent(value);
        }
    }
}
