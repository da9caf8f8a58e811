using System.Collections;
using MessageBoard;
using Social;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Race;
using Zorvik.Network;

namespace Zorvik.UI;

/// <summary>Whoever closes the window is asked first where that costs him something, or ends the game for friends who play in it as well.</summary>
public static class QuitConfirmation
{
    /// <summary>So many real seconds later another click doesn't belong to the first. It ends the game, whether the question can be seen or not.</summary>
    private const double MaxDoubleClickSeconds = 1.0;

    /// <summary>Real seconds. A system that logs out closes windows, too, and waits for them.</summary>
    private const float AnswerTimeout = 5f;

    private static readonly string[] _dialogs = ["QUIT_RACE", "QUIT_LAST", "QUIT_HOSTEDRACE", "QUIT_GUESTS", "QUIT_CHAMPIONSHIP", "QUIT_RACE_CHAMPIONSHIP"];

    private static double _shownAt;

    private static void StaticConstructor() => (GameLoop.Closing, _shownAt) = (TryShow, 0.0);

    /// <summary>The dialog that says what ends with the game; none where nothing is lost.</summary>
    public static string? Find()
    {
        IRaceMode? race = GameManager.TryGetInstance?.CurrentGameMode as IRaceMode;
        bool isLost = race is { IsFinished: false } and not DuelRaceMode { IsBeforeLights: true };
        if (Club.HasGuests) return isLost ? "QUIT_HOSTEDRACE" : "QUIT_GUESTS";
        string? question = !isLost || race is not DuelRaceMode duel ? null : duel.CannotLose ? "QUIT_LAST" : "QUIT_RACE";
        // It also waits while one of its players races alone.
        bool hasChampionship = (race?.SharedScreenData ?? GameManager.TryGetInstance?.GetStackedGameModeOfType(GameManager.DunvikGameModes.MainMenu)?.RuntimeData)
            is MainMenuData { ChampionshipRacesDone: > 0, IsChampionshipOver: false };
        return !hasChampionship ? question : question is "QUIT_RACE" ? "QUIT_RACE_CHAMPIONSHIP" : "QUIT_CHAMPIONSHIP";
    }

    /// <summary>Answers whether the window stays open.</summary>
    private static bool TryShow()
    {
        if (Find() is not { } question || ConfirmDialogManager.TryGetInstance is not { } dialogs) return false;
        // "Quit" asks the same.
        if (_dialogs.Contains(dialogs.TopMessage?.DialogUID) || Scenes.FindComponent<QuitGamePopup>() is { IsOpen: true })
            return Clock.RealTimeExact - _shownAt < MaxDoubleClickSeconds;
        _shownAt = Clock.RealTimeExact;
        if (dialogs.ShowBeforeQueue(question, OnAnswer) is not { } asked) return false;
        if (GameManager.TryGetInstance?.CurrentGameMode is IRaceMode race) race.RaceFinishedEvent += End;
        if (!GameLoop.IsFocused) RoutineManager.Start(QuitAfterTimeout(asked.Dialog));
        return true;
    }

    /// <summary>The race can't be lost any more, and shows its results.</summary>
    private static void End(FinishState state)
    {
        if (ConfirmDialogManager.TryGetInstance is { TopMessage: { } asked } dialogs && _dialogs.Contains(asked.DialogUID)) dialogs.DiscardTopDialog();
    }

    private static IEnumerator QuitAfterTimeout(MessageBoardDialog question)
    {
        yield return new WaitSeconds(AnswerTimeout, real: true);
        if (!GameLoop.IsFocused && ReferenceEquals(ConfirmDialogManager.TryGetInstance?.TopMessage, question)) NetworkErrorHelper.QuitGame();
    }

    private static void OnAnswer(MessageBoardButton answer)
    {
        if (answer.Result == DialogButtonResult.Confirm) NetworkErrorHelper.QuitGame();
    }
}
