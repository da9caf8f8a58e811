using Zorvik.Kivo.Catalogs.HapticFeedback;

namespace Zorvik.Common.Haptics.Internal;

/// <summary>The motor of an Android phone. Times are in milliseconds, strengths from 0 to 255.</summary>
public interface IAndroidVibrator
{
    void Vibrate(long duration);
    void Vibrate(long duration, int amplitude);

    /// <summary>Rests and shakes in turn.</summary>
    /// <param name="repeat">-1 plays it once.</param>
    void Vibrate(long[] timings, int repeat);
    void Vibrate(long[] timings, int[] amplitudes, int repeat);
}

/// <param name="systemName">As the system calls itself; its level follows the first dash.</param>
/// <param name="findVibrator">None on a device without one.</param>
public sealed class HapticFeedbackManager_android(string systemName, string deviceModel, Func<IAndroidVibrator?> findVibrator)
    : IHapticFeedbackManager
{
    /// <summary>From this level on the strength can be chosen.</summary>
    private const int SDK_VERSION = 26;
    private const int PLAY_ONCE = -1;

    private static readonly Dictionary<HapticTypes, (long[] Timings, int[] Amplitudes)> _patterns = new()
    {
        [HapticTypes.Selection] = ([20], [40]),
        [HapticTypes.LightImpact] = ([20], [40]),
        [HapticTypes.MediumImpact] = ([40], [120]),
        [HapticTypes.HeavyImpact] = ([80], [255]),
        [HapticTypes.Success] = ([0, 20, 20, 80], [0, 40, 0, 255]),
        [HapticTypes.Warning] = ([0, 80, 20, 40], [0, 255, 0, 120]),
        [HapticTypes.Failure] = ([0, 40, 20, 40, 20, 80, 20, 20], [0, 120, 0, 120, 0, 255, 0, 40]),
    };

    private IAndroidVibrator? _androidVibrator;
    private int _sdkVersion = -1;

    public bool IsHapticFeedbackSupported(KivoHapticFeedbackDescription hapticFeedbacks) =>
        !hapticFeedbacks.DisableAllAndroidDevices && !hapticFeedbacks.AndroidUnsupportedDevices.Contains(deviceModel);

    public bool Initialize()
    {
        _androidVibrator = findVibrator();
        return _androidVibrator is not null;
    }

    public void Delete() => _androidVibrator = null;

    public void Haptic(HapticFeedback? hapticFeedback)
    {
        if (_androidVibrator is not { } motor || hapticFeedback is null
            || !_patterns.TryGetValue(hapticFeedback.Type, out var pattern)) return;
        bool hasStrength = AndroidSDKVersion() >= SDK_VERSION;
        if (pattern.Timings.Length > 1 && hasStrength) motor.Vibrate(pattern.Timings, pattern.Amplitudes, PLAY_ONCE);
        else if (pattern.Timings.Length > 1) motor.Vibrate(pattern.Timings, PLAY_ONCE);
        else if (hasStrength) motor.Vibrate(pattern.Timings[0], pattern.Amplitudes[0]);
        else motor.Vibrate(pattern.Timings[0]);
    }

    /// <summary>0 for a system that doesn't say.</summary>
    public int AndroidSDKVersion()
    {
        if (_sdkVersion >= 0) return _sdkVersion;
        int dash = systemName.IndexOf('-');
        string level = dash < 0 ? "" : systemName.Substring(dash + 1, Math.Min(3, systemName.Length - dash - 1));
        return _sdkVersion = int.TryParse(level, out int found) ? found : 0;
    }
}
