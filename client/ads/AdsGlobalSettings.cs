namespace Zorvik.Common.Ads;

/// <summary>A device that only receives test ads.</summary>
[Storable]
public struct TestDevice(string id, string name) : IEquatable<TestDevice>
{
    [Authored]
    internal string _id = id;

    [Authored]
    internal string _name = name;

    public readonly string ID => _id;
    public readonly string Name => _name;

    public static bool operator ==(TestDevice one, TestDevice other) => one.Equals(other);

    public static bool operator !=(TestDevice one, TestDevice other) => !one.Equals(other);

    public readonly bool Equals(TestDevice other) => _id == other._id && _name == other._name;

    public override readonly bool Equals(object? other) => other is TestDevice device && Equals(device);

    public override readonly int GetHashCode() => HashCode.Combine(_id, _name);
}

/// <summary>The game's app ids at external ad networks. The game's own video ads need no ids.</summary>
public sealed class AdsGlobalSettings : SingletonDataAsset<AdsGlobalSettings>
{
    // Ids of the ad placements at the mobile ad network. Builds that use such a network need the ids of their own account here.
    public const string MAIN_MENU_UNIT_ID = "main-menu";
    public const string BOOST_DUEL_UNIT_ID = "boost-duel";
    public const string DAILY_GIFT_UNIT_ID = "daily-gift";
    public const string SKIP_CHALLENGE_UNIT_ID = "skip-challenge";
    public const string INTERSTITIAL_SINGLE_UNIT_ID = "interstitial-single";

    /// <summary>Devices of the developers.</summary>
    public static readonly List<TestDevice> KNOWN_TEST_DEVICES = [];

    [Authored]
    internal string _engineAdsIOSAppID = "";

    [Authored]
    internal string _engineAdsAndroidAppID = "";

    [Authored]
    internal string _mobileAdsIOSAppID = "";

    [Authored]
    internal string _mobileAdsAndroidAppID = "";

    [Authored]
    internal string _secondAdsIOSAppID = "";

    [Authored]
    internal string _secondAdsAndroidAppID = "";

    [Authored]
    internal List<TestDevice> _testDevicesLabeled = [];

    private List<string>? _testDevices;

    public string EngineAdsIOSAppID => _engineAdsIOSAppID;
    public string EngineAdsAndroidAppID => _engineAdsAndroidAppID;
    public string MobileAdsIOSAppID => _mobileAdsIOSAppID;
    public string MobileAdsAndroidAppID => _mobileAdsAndroidAppID;
    public string SecondAdsIOSAppID => _secondAdsIOSAppID;
    public string SecondAdsAndroidAppID => _secondAdsAndroidAppID;
    public List<TestDevice> TestDevicesLabeled => _testDevicesLabeled;

    /// <summary>Ids of the test devices, cached on first use.</summary>
    public List<string> TestDevices => _testDevices ??= [.. _testDevicesLabeled.Select(static device => device.ID)];

    /// <summary>Copies all values from other settings. Both share the same list of devices afterwards.</summary>
    public void Refresh(AdsGlobalSettings other)
    {
        _engineAdsIOSAppID = other._engineAdsIOSAppID;
        _engineAdsAndroidAppID = other._engineAdsAndroidAppID;
        _mobileAdsIOSAppID = other._mobileAdsIOSAppID;
        _mobileAdsAndroidAppID = other._mobileAdsAndroidAppID;
        _secondAdsIOSAppID = other._secondAdsIOSAppID;
        _secondAdsAndroidAppID = other._secondAdsAndroidAppID;
        _testDevicesLabeled = other._testDevicesLabeled;
        RefreshTestDevices();
    }

    public void RefreshTestDevices() => _testDevicesLabeled.AddRange(KNOWN_TEST_DEVICES.Except(_testDevicesLabeled).ToArray());
}
