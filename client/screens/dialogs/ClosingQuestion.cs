using MessageBoard;
using Social;
using Zorvik.Network;

namespace Zorvik.UI;

/// <summary>Closing the window ends the game for friends who play in it as well, so the player is asked first.</summary>
public static class ClosingQuestion
{
    /// <summary>So many real seconds later another click doesn't belong to the first. It ends the game, whether the question can be seen or not.</summary>
    private const double LongestDoubleClick = 1.0;

    private static ConfirmDialogData? _question;
    private static double _askedAt;

    private static void StaticConstructor() => GameLoop.Closing = Ask;

    /// <summary>Answers whether the window stays open.</summary>
    private static bool Ask()
    {
        if (!Club.HasGuests || ConfirmDialogManager.TryGetInstance is not { } dialogs) return false;
        if (_question is { } asked && dialogs.IsQueued(asked)) return Clock.RealTimeExact - _askedAt < LongestDoubleClick;
        bool isRacing = GameManager.TryGetInstance?.CurrentGameMode is IRaceMode { IsFinished: false };
        (_question, _askedAt) = (dialogs.AskFirst(isRacing ? "QUIT_HOSTEDRACE" : "QUIT_GUESTS", OnAnswer), Clock.RealTimeExact);
        return _question is not null;
    }

    private static void OnAnswer(MessageBoardButton answer)
    {
        if (answer.Result == DialogButtonResult.Confirm) NetworkErrorHelper.QuitGame();
    }
}
