namespace Zorvik.Assets.Screens;

/// <summary>Sorting orders of the canvases. Game modes use orders below 100, so that the loading screen covers them.</summary>
internal static class ScreenOrders
{
    public const int BehindMenus = -1;
    public const int DownloadBanner = 30;
    public const int Help = 80;
    public const int Messages = 90;
    public const int Levels = 91;
    public const int Tutorials = 92;
    public const int Achievements = 93;
    public const int Downloads = 94;
    public const int Connection = 95;
    public const int CashShop = 97;
    public const int Invitations = 96;
    public const int Accounts = 98;
    public const int Loading = 100;
    public const int Decks = 110;
    public const int RewardedVideos = 120;
    public const int HelpPages = 130;
    public const int Fades = 200;
    public const int Splash = 300;
    public const int Restart = 400;
    public const int Waiting = 450;
    public const int Club = 460;
    public const int OnScreenKeyboard = 480;
    public const int Dialogs = 500;
    public const int Focus = 600;
}
