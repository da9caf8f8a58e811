using Zorvik.Kivo.MainMenu.UI;

namespace Support;

/// <summary>The page on which the game is offered and rated. There is none until the game's operator has entered one.</summary>
public static class GamePage
{
    private const string NoAddress = ".invalid";

    public static bool IsAvailable => Uri.TryCreate(ExternalLinksHelper.GetGamePageUrl(), UriKind.Absolute, out Uri? page)
        && !page.Host.EndsWith(NoAddress, StringComparison.OrdinalIgnoreCase);

    /// <summary>Opens the page. Returns whether this was possible.</summary>
    public static bool Open() => IsAvailable && Device.OpenPage(ExternalLinksHelper.GetGamePageUrl());
}
