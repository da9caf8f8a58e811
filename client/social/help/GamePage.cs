using Zorvik.Kivo.MainMenu.UI;

namespace Support;

/// <summary>The page on which the game is offered, and rated. Until whoever runs the game has entered one, there is none.</summary>
public static class GamePage
{
    private const string NoAddress = ".invalid";

    public static bool IsAvailable => Uri.TryCreate(ExternalLinksHelper.GetGamePageUrl(), UriKind.Absolute, out Uri? page)
        && !page.Host.EndsWith(NoAddress, StringComparison.OrdinalIgnoreCase);

    /// <summary>Answers whether it was opened.</summary>
    public static bool Open() => IsAvailable && Device.OpenPage(ExternalLinksHelper.GetGamePageUrl());
}
