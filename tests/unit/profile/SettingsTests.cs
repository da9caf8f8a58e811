/*
 * Checks how player settings are packed into one integer, stored on the device, sent through JSON
 * and repaired when stored values are invalid. For the profiles that use device preferences, Clear
 * loads the stored values, so a test writes them first and calls Clear afterwards. Several tests
 * collect change events in a list, which shows both the values after clamping and how often an
 * event is raised.
 */
using QuorProfile;
using RaceSettings;
using Vehicle;
using Zorvik.Common;
using Zorvik.Common.Player;
using Zorvik.Kivo.Player;
using static Zorvik.Common.Player.ISettingsProfile;
using Mode = AssistancesProfile.Mode;

namespace Zorvik.Tests.Profile;

public sealed class SettingsTests : GameTest
{
    /// <summary>Checks that the settings are packed into the same bits as in earlier versions of the game.</summary>
    [Theory]
    [InlineData(2, 0, new[] { 2, 3, 9, 12, 16, 18, 21, 26 })]
    [InlineData(0, 0, new[] { 2, 3, 9, 12, 16, 21, 26 })]
    [InlineData(0, 1, new[] { 2, 3, 9, 12, 16, 21, 26, 31 })]
    public void SettingsArePackedIntoTheExpectedBits(int sensitivity, int use3DTouch, int[] bits)
    {
        int word = 0;
        // The position in this array is the number of the mask that the value is packed with, so
        // the order must not change.
        int[] values = [4, 4, 4, 1, 0, 1, (int)RaceModeCameraType.Follow, sensitivity, (int)Mode.Novice, use3DTouch];
        for (int i = 0; i < values.Length; i++)
            Encode(ref word, (Mask)i, values[i]);
        // Bit 31 is the sign bit, and the shift copies it into the higher places. The & 1 leaves
        // just the bit that is asked for.
        Assert.Equal(bits, Enumerable.Range(0, 32).Where(bit => ((word >> bit) & 1) != 0));
        // The last setting is decoded as 0 or MaxEncodedValue, not as the 1 that was encoded.
        values[9] *= MaxEncodedValue;
        Assert.Equal(values, values.Select((_, i) => Decode(word, (Mask)i)));
    }

    /// <summary>
    /// Unknown numbers and Off fall back to Novice, while Pro and Custom are kept. Brake levels are
    /// quarters: 3 gives 0.75 for Novice and 2 gives 0.5 for Pro. Custom takes the stored 0.2 and
    /// ignores the description.
    /// </summary>
    [Theory]
    [InlineData(99, Mode.Novice, 0.75f)]
    [InlineData(-1, Mode.Novice, 0.75f)]
    [InlineData((int)Mode.Off, Mode.Novice, 0.75f)]
    [InlineData((int)Mode.Pro, Mode.Pro, 0.5f)]
    [InlineData((int)Mode.Custom, Mode.Custom, 0.2f)]
    public void InvalidStoredAssistanceModeBecomesNovice(int stored, Mode mode, float braking)
    {
        var settings = new KivoSettingsProfile();
        StoredPrefsHelper.SetInt("AssistanceMode", stored);
        StoredPrefsHelper.SetFloat("AssistanceCustomBrakes", 0.2f);
        // Adding 50 puts even a stored -1 out of range, at 49, so these three settings must take
        // their defaults in all cases.
        foreach (string key in new[] { "CameraViewChoice", "RacingLineDrawMode", "ControllerMode" })
            StoredPrefsHelper.SetInt(key, stored + 50);
        settings.Clear();
        AssistancesProfile.ApplyAssistancesProfileToPlayerSettings(
            settings,
            new AssistanceSettingsDescription
            {
                _assistancesProfiles = [new(), new(), new(), new(Mode.Pro) { _brakeAssistance = 2 }, new() { _brakeAssistance = 3 }],
            }
        );
        Assert.Equal((mode, braking), (settings.AssistancesMode, settings.BrakingAssistance));
        Assert.Equal(RaceModeCameraType.Follow, settings.CameraType);
        Assert.Equal(RacingLineDrawMode.Colored3d, settings.RacingLineDrawMode);
        Assert.Equal(ControllerMode.TiltA, settings.ControllerMode);
        // The fallback applies only in memory. The stored number must stay as it was, and a
        // missing key counts as 0.
        Assert.Equal(stored, StoredPrefsHelper.TryGetInt("AssistanceMode", out int storedMode) ? storedMode : 0);
    }

    [Fact]
    public void AssistanceLevelsAreClampedAndRaiseAChangeEvent()
    {
        var settings = new KivoSettingsProfile();
        List<(AssistanceType, float)> changes = [];
        settings.AssistanceChangedEvent += (type, value) => changes.Add((type, value));
        settings.BrakingAssistance = 1.7f;
        settings.AntiSkiddingAssistance = 0.5f;
        // The event carries the clamped value, 1 instead of 1.7. Anti-skidding and traction
        // control are one setting, so the second change is reported as TractionControl.
        Assert.Equal([(AssistanceType.Braking, 1f), (AssistanceType.TractionControl, 0.5f)], changes);
        Assert.Equal(0.5f, settings.TractionControlAssistance);
    }

    [Fact]
    public void MapPlayerSettingsAreReadBackFromJson()
    {
        var settings = new QuorSettingsProfile();
        List<GameDifficulty> changes = [];
        settings.GameDifficultyChangedEvent += changes.Add;
        settings.BrakingAssistance = 1f;
        settings.AccelerometerSensitivity = 0.9f;
        settings.Use3DTouch = true;
        Assert.True(settings.IsDirty());
        JSONNode json = settings.ToJSONString(ignoreDirty: false);
        // Use3DTouch occupies bit 31, so switching it on makes the packed number negative.
        Assert.StartsWith("{\"playerSettings\":\"-", $"{json}");
        // The difficulty is changed only in the JSON, so the profile that reads it has a change to
        // report.
        json["gameDifficulty"] = "2";

        var other = new QuorSettingsProfile();
        other.GameDifficultyChangedEvent += changes.Add;
        Assert.True(other.SetFromJSON(json));
        // Packing is lossy: 0.9 comes back as the lower step, 0.75.
        Assert.Equal(0.75f, other.AccelerometerSensitivity);
        Assert.True(other.Use3DTouch);
        Assert.True(other.ShowRacingLine);
        Assert.False(other.IsDirty());
        // Both profiles write to this list, so a single entry shows that writing the first profile
        // raised no event.
        Assert.Equal([GameDifficulty.Hard], changes);
        Assert.False(other.SetFromJSON(new JSONClass()));
    }

    [Fact]
    public void SpeedUnitIsStoredOnTheDevice()
    {
        var preferences = new PreferencesProfile();
        preferences.Clear();
        Assert.Equal(SpeedUnit.MPH, preferences.SpeedUnitValue);
        List<SpeedUnit> changes = [];
        preferences.SpeedUnitChangedEvent += changes.Add;
        preferences.SpeedUnitValue = SpeedUnit.KMH;
        // Setting the same unit again must not raise a second event.
        preferences.SpeedUnitValue = SpeedUnit.KMH;
        preferences.UseBatteryEconomy = true;
        Assert.Equal([SpeedUnit.KMH], changes);
        // A new object has only the device's storage to learn the values from. Haptic feedback was
        // never set, so it shows its default.
        preferences = new PreferencesProfile();
        preferences.Clear();
        Assert.Equal(SpeedUnit.KMH, preferences.SpeedUnitValue);
        Assert.True(preferences.UseBatteryEconomy);
        Assert.True(preferences.UseHapticFeedbacks);
    }
}
