using Zorvik.Common.Player;

namespace Zorvik.Network;

// What the buttons of error dialogs do.
public static partial class NetworkErrorHelper
{
    public enum SupportMailType
    {
        ObsoletHardware = 0,
        AccountDeactivated = 1,
    }

    private const string StorePage = "https://www.kivo.invalid/download";
    private const string DevicesPage = "https://www.kivo.invalid/devices";
    private const string SupportAddress = "support@kivo.invalid";

    public static string GetReadableDeviceModel() => Device.Model;

    public static void QuitGame()
    {
        Logger.Log(nameof(NetworkErrorHelper), "The game is gonna quit.");
        GameLoop.Quit();
    }

    /// <summary>Shows where the newest version of the game is.</summary>
    public static void OpenAppStore() => Device.OpenLink(StorePage);

    /// <summary>Shows which machines are good enough.</summary>
    public static void OpenCompatibleDeviceList() => Device.OpenLink(DevicesPage);

    /// <summary>Begins a mail in the player's own program.</summary>
    public static void SendSupportEmail(SupportMailType mailType) =>
        Device.OpenLink($"mailto:{SupportAddress}?subject={Uri.EscapeDataString(GetSupportEmailSubject(mailType))}");

    /// <summary>Support finds an account by its id on the server. The login stays on this device.</summary>
    internal static string GetSupportEmailSubject(SupportMailType mailType)
    {
        IPlayerProfile? player = GameManager.TryGetInstance?.PlayerProfile;
        return mailType == SupportMailType.AccountDeactivated
            ? $"Deactivated Account: [{player?.ServerUID}]" : $"Obsolete device model [{GetReadableDeviceModel()}]";
    }
}
