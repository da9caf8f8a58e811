namespace Zorvik.Assets.Screens;

/// <summary>Sorting orders of the canvases. Game modes use orders below 100, so that the loading screen covers them.</summary>
internal static class ScreenOrders
{
    public const int
        BehindMenus = -1, DownloadBanner = 30, Help = 80, Messages = 90, Levels = 91, Tutorials = 92, Achievements = 93, Downloads = 94, Connection = 95, CashShop = 97, Invitations = 96, Accounts = 98, Loading = 100, Decks = 110, RewardedVideos = 120, HelpPages = 130, Fades = 200, Splash = 300, Restart = 400, Waiting = 450, Club = 460, OnScreenKeyboard = 480, Dialogs = 500,
        Focus = 600;
}
