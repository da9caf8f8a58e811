/*
 * Supplies the actions that bring a freshly cloned screen into a presentable state. AllScreens
 * asks Of for the states of a bundle path, and for each one clones the screen, activates it and
 * runs the action. Screens that need sample data, such as a race, a dialog or a rank, have entries
 * in a table; the others are simply shown. The helpers set up shared game state before showing a
 * screen and fill in its content afterwards.
 */
using MessageBoard;
using RaceData;
using Transitions;
using Zorvik.Assets.Screens;
using Zorvik.Assets.Series;
using Zorvik.Kivo.Race;
using Zorvik.Race;
using Zorvik.UI;
using static GameManager;

namespace Zorvik.Visual;

/// <summary>Prepares the screens that need data before they are shown. Some screens are shown in several states.</summary>
internal static class ScreenSamples
{
    private const string Pause = "gui/templates/common/pause/pausemenubundle";

    /// <summary>
    /// Several entries with the same path give several states, visited in this order. A path must
    /// equal the one found on disk, including case, or the screen silently falls back to plain
    /// Show.
    /// </summary>
    private static readonly (string Path, string State, Action<SceneObject> Open)[] _openings =
    [
        ("gui/kivo/transitions/singlerace", "", static screen =>
            Load(screen, DunvikGameModes.Single, SeriesIds.SingleRaces + 2, SegmentType.RaceStart)
        ),
        ("gui/kivo/transitions/duel", "", static screen => Load(screen, DunvikGameModes.Duel, SeriesIds.DuelRaces, SegmentType.Overtaking)),
        ("gui/kivo/transitions/grandprix", "", static screen =>
            Load(screen, DunvikGameModes.GrandPrix, SeriesIds.GrandPrixRaces, SegmentType.Qualifying)
        ),
        ("gui/prefabs/common/messageboard/messageboardmenubundle", "question", static screen =>
            ShowDialog(screen, "NETWORKERROR_OBSOLETEHARDWARE")
        ),
        ("gui/prefabs/common/messageboard/messageboardmenubundle", "waiting", static screen =>
            ShowDialog(screen, "NETWORKERROR_RECONNECTING")
        ),
        ("gui/prefabs/common/messageboard/messageboardmenubundle", "icon", static screen => ShowDialog(screen, "SOCIAL_HEADERDISCLAIMER")),
        ("gui/prefabs/common/option/optionmenubundle", "", static screen =>
            screen.GetComponent<UIOptionMenu>()!.DisplayOptionMenu(UIOptionMenu.DisplayMode.Complete)
        ),
        ("gui/prefabs/common/option/optionmenubundle", "flags", static screen =>
        {
            screen.GetComponent<UIOptionMenu>()!.DisplayOptionMenu(UIOptionMenu.DisplayMode.Complete);
            screen.GetComponent<UIOptionMenu>()!.ShowFlags();
        }),
        ("gui/templates/league/leaguecompetitionendmenubundle", "", static screen =>
        {
            // The menu is shown first, then given its sample rank.
            Show(screen);
            screen.GetComponent<LeagueCompetitionEndMenu>()!.ShowRank(12);
        }),
        (Pause, "single race", PauseIn<SingleRaceMode>),
        (Pause, "duel", PauseIn<DuelRaceMode>),
        (Pause, "grand prix", PauseIn<GrandPrixRaceMode>),
        (Pause, "alone", PauseIn<TimeAttackMode>),
        (Pause, "settings", static screen =>
        {
            Show(screen);
            screen.GetComponent<UIPauseMenu>()!.ShowGameParametersMenu();
        }),
    ];

    /// <summary>
    /// The pause menu's path gives five states. A path without an entry gives one with an empty
    /// name, so each screen is opened at least once.
    /// </summary>
    public static IEnumerable<(string State, Action<SceneObject> Open)> Of(string path) =>
        _openings.Where(opening => opening.Path == path).Select(static opening => (opening.State, opening.Open)).DefaultIfEmpty(("", Show));

    /// <summary>
    /// Either component may be absent. A screen with neither stays as it was cloned.
    /// </summary>
    private static void Show(SceneObject screen)
    {
        screen.GetComponent<IMenu>()?.Show();
        screen.GetComponent<ISubMenu>()?.Show(null);
    }

    /// <summary>Opens the pause menu in a race of this mode. The mode determines the menu's buttons.</summary>
    private static void PauseIn<T>(SceneObject screen)
        where T : IRaceMode, new()
    {
        var menu = screen.GetComponent<UIPauseMenu>()!;
        // A race mode is a component, so it needs a scene object to live on. That object isn't a
        // child of the screen's place and wouldn't be cleaned up with it, so it is destroyed here
        // as soon as the menu has been shown. Clearing the property keeps the menu from holding a
        // destroyed component.
        menu.RaceMode = new SceneObject("Race").AddComponent<T>();
        menu.Show();
        EngineObject.DestroyNow(menu.RaceMode.SceneObject);
        menu.RaceMode = null;
    }

    private static void Load(SceneObject screen, DunvikGameModes mode, int race, SegmentType segment)
    {
        // The game manager is shared by all screens, so modes stacked earlier are removed before
        // this race is prepared.
        GameManager.Instance._stackedGameModes.Clear();
        // The race has to be prepared before the screen is shown, and the content is initialized
        // last.
        RaceLoadingScreen.Prepare(mode, race, segment);
        Show(screen);
        screen.GetComponent<TransitionContent>()!.Initialize();
    }

    private static void ShowDialog(SceneObject screen, string dialog)
    {
        Show(screen);
        // First throws if the database has no dialog with this identifier, so a wrong name in the
        // table is noticed at once.
        var data = new ConfirmDialogData(
            Dialogs.MakeDatabase()._messageBoardDialogs.First(candidate => candidate._dialogUID == dialog),
            null
        );
        // The replacements must be added before Fill writes the texts. Every sample dialog gets
        // the same set.
        data.AddReplacementString(DialogTextPart.Body, "%%socialNetwork%%", TextIcon.GOOGLE_PLAY);
        data.AddReplacementString(DialogTextPart.Buttons, "%%facebookSocialAction%%", $"{TextIcon.FACEBOOK} +5");
        data.AddReplacementString(DialogTextPart.Buttons, "%%googlePlaySocialAction%%", $"{TextIcon.GOOGLE_PLAY} +5");
        var board = screen.GetComponent<UIMessageBoard>()!;
        var container = new ConfirmDialogManager.MessageBoardDialogContainer(data);
        // The board and Fill get the same container, so both work on one dialog.
        board.OnTopDialogChanged(container);
        ConfirmDialogManager.Fill(board, container);
    }
}
