using MessageBoard;
using Social;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Network;

namespace Zorvik.UI;

/// <summary>Closing the window ends the game for friends who play in it as well, so the player is asked first.</summary>
public static class ClosingQuestion
{
    /// <summary>So many real seconds later another click doesn't belong to the first. It ends the game, whether the question can be seen or not.</summary>
    private const double LongestDoubleClick = 1.0;

    private const string InRace = "QUIT_HOSTEDRACE", InMenu = "QUIT_GUESTS";

    private static double _askedAt;

    private static void StaticConstructor() => (GameLoop.Closing, _askedAt) = (Ask, 0.0);

    /// <summary>Answers whether the window stays open.</summary>
    private static bool Ask()
    {
        if (!Club.HasGuests || ConfirmDialogManager.TryGetInstance is not { } dialogs) return false;
        // "Quit" asks the same.
        if (dialogs.TopMessage?.DialogUID is InRace or InMenu || Scenes.FindComponent<QuitGamePopup>() is { IsOpen: true })
            return Clock.RealTimeExact - _askedAt < LongestDoubleClick;
        _askedAt = Clock.RealTimeExact;
        return dialogs.AskFirst(GameManager.TryGetInstance?.CurrentGameMode is IRaceMode { IsFinished: false } ? InRace : InMenu, OnAnswer) is not null;
    }

    private static void OnAnswer(MessageBoardButton answer)
    {
        if (answer.Result == DialogButtonResult.Confirm) NetworkErrorHelper.QuitGame();
    }
}
