using Zorvik.Inputs;

/// <summary>Information about the device for the user interface.</summary>
public static class DeviceHelper
{
    /// <summary>One bit per platform, with the engine's names.</summary>
    [Flags]
    public enum DevicePlatform
    {
        OSXEditor = 1 << 0,
        OSXPlayer = 1 << 1,
        WindowsPlayer = 1 << 2,
        OSXWebPlayer = 1 << 3,
        OSXDashboardPlayer = 1 << 4,
        WindowsWebPlayer = 1 << 5,
        WindowsEditor = 1 << 6,
        IPhonePlayer = 1 << 7,
        PS3 = 1 << 8,
        XBOX360 = 1 << 9,
        Android = 1 << 10,
        LinuxPlayer = 1 << 11,
        WebGLPlayer = 1 << 12,
        WSAPlayerX86 = 1 << 13,
        WSAPlayerX64 = 1 << 14,
        WSAPlayerARM = 1 << 15,
        WP8Player = 1 << 16,
        BlackBerryPlayer = 1 << 17,
        TizenPlayer = 1 << 18,
        PSP2 = 1 << 19,
        PS4 = 1 << 20,
        PSM = 1 << 21,
        XboxOne = 1 << 22,
        SamsungTVPlayer = 1 << 23,
        tvOS = 1 << 24,
        Switch = 1 << 25,
    }

    public static bool IsPremiumConsoleGamePlay() => false;

    public static bool IsAppleTV() => false;

    public static bool IsSwitch() => false;

    /// <summary>Returns whether navigation wraps around from the last item to the first.</summary>
    public static bool IsCyclicMenuNavigation() => false;

    public static bool IsTouchMainController() => true;

    public static bool IsGamePadConnected() => InputManager.HasMainDevice();

    public static DevicePlatform GetDevicePlatform() => Enum.Parse<DevicePlatform>(Device.Platform.ToString());

    public static bool MatchPlatform(DevicePlatform platformFlag) => (platformFlag & GetDevicePlatform()) != 0;
}
