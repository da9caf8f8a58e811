using Zorvik.Kivo.MainMenu.UI;

namespace Support;

/// <summary>The web page where players get and rate the game. Not available until the game's operator has entered its address.</summary>
public static class GamePage
{
    private const string NoAddress = ".invalid";

    public static bool IsAvailable =>
        Uri.TryCreate(ExternalLinksHelper.GetGamePageUrl(), UriKind.Absolute, out Uri? page)
        && !page.Host.EndsWith(NoAddress, StringComparison.OrdinalIgnoreCase);

    /// <summary>Opens the page. Returns whether this was possible.</summary>
    public static bool Open() => IsAvailable && Device.OpenPage(ExternalLinksHelper.GetGamePageUrl());
}
