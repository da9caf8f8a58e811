using System.Collections;
using MessageBoard;
using Social;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Race;
using Zorvik.Network;

namespace Zorvik.UI;

/// <summary>Asks for confirmation before the window closes if the player would lose progress or disconnect guests.</summary>
public static class QuitConfirmation
{
    /// <summary>Real seconds in which a second click on the window's close button is ignored. A later click ends the game.</summary>
    private const double MaxDoubleClickSeconds = 1.0;

    /// <summary>Real seconds to answer while the window has no focus. Then the game ends, so that it doesn't block the system's logout.</summary>
    private const float AnswerTimeout = 5f;

    private static readonly string[] _dialogs =
    [
        "QUIT_RACE",
        "QUIT_ATTEMPT",
        "QUIT_SHARED",
        "QUIT_LAST",
        "QUIT_HOSTEDRACE",
        "QUIT_GUESTS",
        "QUIT_CHAMPIONSHIP",
        "QUIT_RACE_CHAMPIONSHIP",
    ];

    private static double _shownAt;
    private static ConfirmDialogData? _unanswered;

    private static void StaticConstructor()
    {
        GameLoop.Closing = TryShow;
        _shownAt = 0.0;
        _unanswered = null;
    }

    /// <summary>Returns the dialog that says what would be lost, or null if nothing would be lost.</summary>
    public static string? Find()
    {
        var race = GameManager.TryGetInstance?.CurrentGameMode as IRaceMode;
        string? question = race is { CurrentState: IGameMode.State.Active, IsOver: false } ? FindForRace(race) : null;
        bool isRaceLost = question is not (null or "QUIT_LAST");
        if (Club.HasGuests)
            return isRaceLost ? "QUIT_HOSTEDRACE" : "QUIT_GUESTS";
        // A championship may also be in progress while one of its players races alone.
        IGameModeData? menuData = race?.SharedScreenData
            ?? GameManager.TryGetInstance?.GetStackedGameModeOfType(GameManager.DunvikGameModes.MainMenu)?.RuntimeData;
        if (menuData is not MainMenuData { ChampionshipRacesDone: > 0, IsChampionshipOver: false })
            return question;
        return isRaceLost ? "QUIT_RACE_CHAMPIONSHIP" : "QUIT_CHAMPIONSHIP";
    }

    private static string? FindForRace(IRaceMode race) =>
        race switch
        {
            DuelRaceMode { IsBeforeLights: true } => null,
            DuelRaceMode { CannotLose: true } => "QUIT_LAST",
            { IsLocalMultiplayer: true } => "QUIT_SHARED",
            // There is no rival to lose to, or the result of an earlier attempt still counts.
            { Opponents: not OpponentsMode.AI } or GrandPrixRaceMode => "QUIT_ATTEMPT",
            _ => "QUIT_RACE",
        };

    /// <summary>Asks for confirmation if anything would be lost. Returns whether the window stays open.</summary>
    private static bool TryShow()
    {
        if (Find() is not { } question || ConfirmDialogManager.TryGetInstance is not { } dialogs)
            return false;
        // The question is already open, or the "Quit" popup, which asks the same.
        if (_dialogs.Contains(dialogs.TopMessage?.DialogUID) || Scenes.FindComponent<QuitGamePopup>() is { IsOpen: true })
            return Clock.RealTimeExact - _shownAt < MaxDoubleClickSeconds;
        _shownAt = Clock.RealTimeExact;
        if (dialogs.ShowBeforeQueue(question, OnAnswer) is not { } message)
            return false;
        _unanswered = message;
        if (GameManager.TryGetInstance?.CurrentGameMode is IRaceMode race)
            race.RaceFinishedEvent += End;
        if (!GameLoop.IsFocused)
            RoutineManager.Start(QuitAfterTimeout(message));
        return true;
    }

    /// <summary>Closes the question when the race has ended, because closing the window would no longer interrupt the race.</summary>
    private static void End(FinishState state)
    {
        if (ConfirmDialogManager.TryGetInstance is { TopMessage: { } message } dialogs && _dialogs.Contains(message.DialogUID))
            dialogs.DiscardTopDialog();
    }

    /// <summary>Quits if the player hasn't answered, even if the race has ended meanwhile and closed the question.</summary>
    private static IEnumerator QuitAfterTimeout(ConfirmDialogData question)
    {
        yield return new WaitSeconds(AnswerTimeout, real: true);
        if (!GameLoop.IsFocused && ReferenceEquals(_unanswered, question))
            NetworkErrorHelper.QuitGame();
    }

    private static void OnAnswer(MessageBoardButton answer)
    {
        _unanswered = null;
        if (answer.Result == DialogButtonResult.Confirm)
            NetworkErrorHelper.QuitGame();
    }
}
