/*
 * Turns a haptic cue into calls on the phone's vibration motor. Initialize has to run before
 * Haptic: until then, and again after Delete, the motor field is null and cues are dropped
 * silently. Haptic picks a duration and strength, or a pair of pattern arrays, by the type of the
 * cue. Two private helpers then choose the motor's overload by the API level, which is parsed from
 * the system name and cached.
 */
using Zorvik.Kivo.Catalogs.HapticFeedback;

namespace Zorvik.Common.Haptics.Internal;

/// <summary>The vibration motor of an Android phone. Times are in milliseconds, strengths from 0 to 255.</summary>
public interface IAndroidVibrator
{
    void Vibrate(long duration);
    void Vibrate(long duration, int amplitude);

    /// <summary>Pauses and vibrates in turn.</summary>
    /// <param name="repeat">-1 plays the pattern once.</param>
    void Vibrate(long[] timings, int repeat);
    void Vibrate(long[] timings, int[] amplitudes, int repeat);
}

/// <param name="systemName">The name that the system reports. Its API level follows the first dash.</param>
/// <param name="findVibrator">Returns null on a device without a vibrator.</param>
public sealed class HapticFeedbackManager_android(string systemName, string deviceModel, Func<IAndroidVibrator?> findVibrator)
    : IHapticFeedbackManager
{
    /// <summary>API level from which the strength can be set.</summary>
    private const int SDK_VERSION = 26;
    private const int PLAY_ONCE = -1;
    private const long NULL_DURATION = 0;
    private const long LIGHT_DURATION = 20;
    private const long MEDIUM_DURATION = 40;
    private const long HEAVY_DURATION = 80;
    private const int NULL_AMPLITUDE = 0;
    private const int LIGHT_AMPLITUDE = 40;
    private const int MEDIUM_AMPLITUDE = 120;
    private const int HEAVY_AMPLITUDE = 255;

    // Alternating pauses and vibrations, each with its strength.
    private static readonly long[] SUCCESS_PATTERN = [NULL_DURATION, LIGHT_DURATION, LIGHT_DURATION, HEAVY_DURATION];
    /// <summary>
    /// Pairs with the timings by index, so both arrays need the same length. Success is 20 ms at
    /// strength 40, a pause of 20 ms, then 80 ms at 255. The leading pause of 0 makes the motor
    /// start at once.
    /// </summary>
    private static readonly int[] SUCCESS_PATTERN_AMPLITUDE = [NULL_AMPLITUDE, LIGHT_AMPLITUDE, NULL_AMPLITUDE, HEAVY_AMPLITUDE];
    private static readonly long[] WARNING_PATTERN = [NULL_DURATION, HEAVY_DURATION, LIGHT_DURATION, MEDIUM_DURATION];
    private static readonly int[] WARNING_PATTERN_AMPLITUDE = [NULL_AMPLITUDE, HEAVY_AMPLITUDE, NULL_AMPLITUDE, MEDIUM_AMPLITUDE];

    /// <summary>
    /// Three pulses of 40, 40 and 80 ms and a last one of 20 ms, with 20 ms between them: 240 ms in
    /// total.
    /// </summary>
    private static readonly long[] FAILURE_PATTERN =
    [
        NULL_DURATION,
        MEDIUM_DURATION,
        LIGHT_DURATION,
        MEDIUM_DURATION,
        LIGHT_DURATION,
        HEAVY_DURATION,
        LIGHT_DURATION,
        LIGHT_DURATION,
    ];

    private static readonly int[] FAILURE_PATTERN_AMPLITUDE =
    [
        NULL_AMPLITUDE,
        MEDIUM_AMPLITUDE,
        NULL_AMPLITUDE,
        MEDIUM_AMPLITUDE,
        NULL_AMPLITUDE,
        HEAVY_AMPLITUDE,
        NULL_AMPLITUDE,
        LIGHT_AMPLITUDE,
    ];

    private IAndroidVibrator? _androidVibrator;
    /// <summary>
    /// -1 means that the name hasn't been parsed yet. 0 is a valid cached result, so an unknown
    /// level isn't parsed again.
    /// </summary>
    private int _sdkVersion = -1;

    /// <summary>
    /// Looks only at the catalog and the model. Whether a motor exists is known from the result of
    /// Initialize.
    /// </summary>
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
        // A null cue has a null type, which matches no case, so nothing is played.
        switch (hapticFeedback?.Type)
        {
            case HapticTypes.Selection or HapticTypes.LightImpact:
                AndroidVibrate(LIGHT_DURATION, LIGHT_AMPLITUDE);
                break;
            case HapticTypes.MediumImpact:
                AndroidVibrate(MEDIUM_DURATION, MEDIUM_AMPLITUDE);
                break;
            case HapticTypes.HeavyImpact:
                AndroidVibrate(HEAVY_DURATION, HEAVY_AMPLITUDE);
                break;
            case HapticTypes.Success:
                AndroidVibrateRepeat(SUCCESS_PATTERN, SUCCESS_PATTERN_AMPLITUDE);
                break;
            case HapticTypes.Warning:
                AndroidVibrateRepeat(WARNING_PATTERN, WARNING_PATTERN_AMPLITUDE);
                break;
            case HapticTypes.Failure:
                AndroidVibrateRepeat(FAILURE_PATTERN, FAILURE_PATTERN_AMPLITUDE);
                break;
        }
    }

    /// <summary>Returns the system's API level, or 0 if the system doesn't report it.</summary>
    public int AndroidSDKVersion()
    {
        if (_sdkVersion >= 0)
            return _sdkVersion;
        int dash = systemName.IndexOf('-');
        // Takes up to three characters after the dash, fewer if the name ends sooner, so that
        // Substring can't run past the end. "API-33 (x)" gives "33 ", which still parses as 33
        // because TryParse accepts surrounding spaces. Without a dash, the empty text fails to
        // parse and the level becomes 0.
        string level = dash < 0 ? "" : systemName.Substring(dash + 1, Math.Min(3, systemName.Length - dash - 1));
        _sdkVersion = int.TryParse(level, out int found) ? found : 0;
        return _sdkVersion;
    }

    private void AndroidVibrate(long duration, int amplitude)
    {
        // An unknown level of 0 also takes the branch without a strength.
        if (AndroidSDKVersion() >= SDK_VERSION)
            _androidVibrator?.Vibrate(duration, amplitude);
        else
            _androidVibrator?.Vibrate(duration);
    }

    private void AndroidVibrateRepeat(long[] timings, int[] amplitudes)
    {
        // Below the required level the same timings are played, so the rhythm stays and only the
        // strengths are lost.
        if (AndroidSDKVersion() >= SDK_VERSION)
            _androidVibrator?.Vibrate(timings, amplitudes, PLAY_ONCE);
        else
            _androidVibrator?.Vibrate(timings, PLAY_ONCE);
    }
}
