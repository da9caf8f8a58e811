/*
 * Builds the lessons for new players and the screen that runs them. AddTo creates the canvas, a
 * spinner that locks the screen and the TutorialManager, then gives the manager the data that the
 * Make methods fill in. Each Make method creates a TutorialBuilder with an ID, adds steps in the
 * order in which players meet them and returns the finished data; GetRace fetches the races for
 * the three duels. Lessons refer to each other by ID through After and StartAutomaticallyAfter:
 * the duels form a chain, and the other lessons branch off it.
 */
using Zorvik.Assets.Screens;
using Zorvik.Assets.Startup;
using Zorvik.Assets.Ui;
using Zorvik.Kivo.Analytics;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Tutorial;
using Zorvik.Localization;
using Zorvik.Notifications;
using Zorvik.UI;
using static GameManager;

namespace Zorvik.Assets.Tutorial;

/// <summary>The tutorials for new players. Players' devices store the IDs of tutorials, so never reuse an ID.</summary>
internal sealed class Tutorials : IStartManagers
{
    /// <summary>
    /// Besides identifying lessons, the values 1 to 3 go to GetRace, which uses them to find each
    /// duel's race, so changing one also changes the path that is looked up.
    /// TutorialManager.NameTutorialId identifies another lesson in the same list, so a new ID must
    /// differ from that as well.
    /// </summary>
    private const int FirstDuel = 1;
    private const int SecondDuel = 2;
    private const int ThirdDuel = 3;
    private const int FirstResearch = 4;
    private const int Leagues = 5;
    private const int FewerAids = 6;
    private const int FirstImprovement = 7;

    /// <summary>Reminders for players who quit during the tutorials.</summary>
    public static PushContent[] Reminders =>
        new[] { TutorialManager.FIRST_RACE_NOTIFY_KEY, TutorialManager.SECOND_RACE_NOTIFY_KEY, TutorialManager.THIRD_RACE_NOTIFY_KEY }
            .Select(static id => new PushContent { _pushUID = id, _localizedMessage = new LocalizedString("LESSON_REMINDER") })
            .ToArray();

    public static int Order => -10;

    public static void AddTo(StartParts start)
    {
        Canvas screen = start.Screen("Lessons", ScreenOrders.Tutorials);
        Image locker = UiKit.Shape(screen, null, Color.Black.WithAlpha(0.4f), "Locker").Fill();
        locker.BlocksPointers = true;
        UiKit.Spinner(locker).At(UiAnchor.MiddleCenter, 0f, 0f, 72f, 72f);
        // While active, the locker covers the screen, darkens it and blocks pointers, so it has to
        // start inactive.
        locker.SceneObject.SetActive(false);
        var manager = screen.SceneObject.AddComponent<TutorialManager>();
        manager._locker = locker;
        manager._onBoardingStartContext._startScene = SceneNames.TermsOfUse;
        manager._onBoardingStartContext._startMode = DunvikGameModes.EULA;
        manager._tutorialRaceSelector = screen.SceneObject.AddComponent<TutorialRaceSelector>();
        // The list isn't in order of ID: the first improvement, ID 7, comes before leagues, ID 5.
        manager._tutorialData = start.Content.Data<TutorialData>("Lessons", data =>
            data._dynamicTutorials = [
                MakeFirstDuel(start),
                MakeSecondDuel(start),
                MakeThirdDuel(start),
                MakeFirstResearch(start),
                MakeFirstImprovement(start),
                MakeLeagues(start),
                MakeFewerAids(start),
                MakeName(start),
            ]
        );
    }

    /// <summary>
    /// Explains clutch, steering, brakes and positions. Then asks for the player's name and, on touch screens, how they want to steer.
    /// </summary>
    private static DynamicTutorialData MakeFirstDuel(StartParts start)
    {
        var lesson = new TutorialBuilder(start.Content, FirstDuel, "First duel");
        // The two conditions say when a text appears and when it is done, and longest limits how
        // long it stays. This text waits for a countdown of 7 and is done at 2 percent of the lap.
        lesson.AddText("LESSON_CLUTCH", lesson.Countdown(7f), lesson.PartOfLap(0.02f), longest: 4f);
        // TrackProgress names no step, so its place among the calls matters: keep it directly
        // after the step it reports on.
        lesson.TrackProgress(OnboardingStepTracking.ClutchComplete);
        // With null, the text has no start condition of its own and follows the clutch text. It is
        // done at 0.15 of the lap, and the brake text then lasts until 0.4.
        lesson.AddText("LESSON_STEER", null, lesson.PartOfLap(0.15f), longest: 25f);
        lesson.AddText("LESSON_BRAKE", null, lesson.PartOfLap(0.4f), longest: 40f);
        lesson.TrackProgress(OnboardingStepTracking.BrakesActivation);
        lesson.AddText("LESSON_PLACE", lesson.PartOfLap(0.5f), lesson.PartOfLap(0.65f), longest: 25f);
        lesson.Add("Finish", TutorialStepType.WinOrResetRace, null, lesson.Condition<FinishLineCheckData>());
        lesson.TrackProgress(OnboardingStepTracking.FirstRaceEnd);
        // The name panel waits until a game mode starts. The hands panel has no condition and
        // follows it.
        lesson.Panel(TutorialPanels.Name, lesson.Condition<StartGameModeCheckData>());
        lesson.Panel(TutorialPanels.Hands, null);
        return lesson.WithRace(GetRace(start, FirstDuel));
    }

    /// <summary>Explains the penalty for contact, and the meaning of sector times.</summary>
    private static DynamicTutorialData MakeSecondDuel(StartParts start)
    {
        var lesson = new TutorialBuilder(start.Content, SecondDuel, "Second duel");
        // The two texts don't overlap: this one runs from 0.1 to 0.25 of the lap and the next from
        // 0.4 to 0.55, which leaves 0.15 of a lap without text.
        lesson.AddText("LESSON_CONTACT", lesson.PartOfLap(0.1f), lesson.PartOfLap(0.25f), longest: 25f);
        lesson.AddText("LESSON_SECTORS", lesson.PartOfLap(0.4f), lesson.PartOfLap(0.55f), longest: 25f);
        lesson.Add("Finish", TutorialStepType.WinOrResetRace, null, lesson.Condition<FinishLineCheckData>());
        lesson.TrackProgress(OnboardingStepTracking.SecondRaceEnd);
        // WithRace comes last because it gives the data that the method returns, while After gives
        // the builder again.
        return lesson.After(FirstDuel).WithRace(GetRace(start, SecondDuel));
    }

    /// <summary>Explains the adjustable rear wing, and then unlocks the whole menu.</summary>
    private static DynamicTutorialData MakeThirdDuel(StartParts start)
    {
        var lesson = new TutorialBuilder(start.Content, ThirdDuel, "Third duel");
        // This text depends on commands and not on the position in the lap: it appears when the
        // wing is enabled and is done when the player presses for it, or when longest runs out.
        lesson.AddText(
            "LESSON_WING",
            lesson.Command(SpecialCommandType.DRSCommandEnabled),
            lesson.Command(SpecialCommandType.DRSPress),
            longest: 8f
        );
        lesson.TrackProgress(OnboardingStepTracking.DRSActivation);
        lesson.Add("Finish", TutorialStepType.WinOrResetRace, null, lesson.Condition<FinishLineCheckData>());
        lesson.TrackProgress(OnboardingStepTracking.ThirdRaceEnd);
        lesson.Panel(TutorialPanels.End, lesson.Condition<StartGameModeCheckData>());
        return lesson.After(SecondDuel).WithRace(GetRace(start, ThirdDuel));
    }

    /// <summary>
    /// Explains the blueprint from the first duel, and how to fit its part to the car. Players may leave this tutorial at any time.
    /// </summary>
    private static DynamicTutorialData MakeFirstResearch(StartParts start)
    {
        // The lesson starts by itself once the first duel is done, so it has no StartOn condition,
        // unlike the lessons for leagues, aids and the name.
        TutorialBuilder lesson = new TutorialBuilder(start.Content, FirstResearch, "First research").StartAutomaticallyAfter(FirstDuel);
        // Players who leave the tutorial league skip all onboarding tutorials, but they may still need this one.
        lesson.Data._isOnBoardingTutorial = false;
        lesson.AddText(
            "LESSON_BLUEPRINT",
            lesson.Condition<StartGameModeCheckData>(),
            lesson.Condition<ResearchBlueprintCheckData>(),
            TutorialHighlightAnchorType.firstResearchSlot,
            isBelow: true,
            before: lesson.Condition<ResearchFinishedCheckData>()
        );
        lesson.TrackProgress(OnboardingStepTracking.blueprintOpen);
        // The callback narrows the condition to one page, so that opening another page of the main
        // menu doesn't complete the step.
        lesson.AddText(
            "LESSON_PARTS",
            null,
            lesson.Condition<OpenMainMenuPageCheckData>(data => data._mainMenuPage = MainMenuPage.RnD),
            TutorialHighlightAnchorType.RnDNavButton,
            isBelow: true
        );
        // Opens the research tab without the player's help, before the next text points at the
        // first deck slot.
        lesson.AddAutomaticStep(TutorialStepType.OpenResearchTab);
        lesson.AddText(
            "LESSON_FIT",
            null,
            lesson.Condition<EquipPartCheckData>(),
            TutorialHighlightAnchorType.firstDeckSlot,
            path: TutorialPanels.Fitting
        );
        lesson.TrackProgress(OnboardingStepTracking.RnDPartEquip);
        lesson.AddText("LESSON_FITTED", null, lesson.Condition<BackButtonPressedCheckData>(), path: TutorialPanels.Aside);
        // The runtime is a component of an object that TutorialPanels provides, so the path and
        // the component type here must match what is built there.
        lesson.Data._tutorialRuntime = start
            .Content.From<TutorialPanels, SceneObject>(TutorialPanels.FirstResearch)
            .GetComponent<FirstTimeResearchRuntime>();
        return lesson.Data;
    }

    /// <summary>Explains how to upgrade a part with the copies from the second duel.</summary>
    private static DynamicTutorialData MakeFirstImprovement(StartParts start)
    {
        // Depends on two lessons: the first research, after which it starts, and the second duel,
        // which provides the copies.
        TutorialBuilder lesson = new TutorialBuilder(start.Content, FirstImprovement, "First improvement")
            .StartAutomaticallyAfter(FirstResearch)
            .After(SecondDuel);
        lesson.Add(
            "Copies",
            TutorialStepType.FastTrackBlueprint,
            null,
            lesson.Condition<ResearchFinishedCheckData>(static data => data._countsAll = true)
        );
        // The order matters from here: the page has to be open before the upgrade panel, and the
        // panel before the dialog about the stats. The last step takes the player back to the duel
        // page.
        lesson.Open(MainMenuPage.RnD);
        lesson.Add("Next level", TutorialStepType.OpenUpgradePanel, null, lesson.Condition<OpenUpgradePartMenuCheckData>());
        lesson.Dialog("LESSON_COPIES", TutorialHighlightAnchorType.RnDStats);
        lesson.Add("Improvement", TutorialStepType.AutoUpgradePart, null, lesson.Condition<PartUpgradedCheckData>());
        lesson.TrackProgress(OnboardingStepTracking.RnDLevelUpPart);
        lesson.Open(MainMenuPage.Duel);
        return lesson.Data;
    }

    /// <summary>Explains the path of leagues when the player first sees it.</summary>
    private static DynamicTutorialData MakeLeagues(StartParts start)
    {
        TutorialBuilder lesson = new TutorialBuilder(start.Content, Leagues, "Leagues").After(FirstDuel);
        lesson.AddText("LESSON_LEAGUES", null, lesson.Condition<BackButtonPressedCheckData>(), path: TutorialPanels.BesideLeagues);
        // Finishing the first duel only makes this lesson possible; the condition decides when it
        // starts.
        return lesson.StartOn(lesson.Condition<StartExplainLeagueCheckData>());
    }

    /// <summary>Suggests fewer driving aids to fast players, after their first duel outside the tutorials.</summary>
    private static DynamicTutorialData MakeFewerAids(StartParts start)
    {
        TutorialBuilder lesson = new TutorialBuilder(start.Content, FewerAids, "Fewer aids").After(ThirdDuel);
        lesson.Panel(TutorialPanels.Aids, null);
        return lesson.StartOn(lesson.Condition<RaceCountCheckData>());
    }

    /// <summary>Asks for the player's name if they don't have one yet, for example on a new host.</summary>
    private static DynamicTutorialData MakeName(StartParts start)
    {
        // The first duel ends with the same two panels, so requiring it keeps this lesson from
        // asking new players before that duel does.
        TutorialBuilder lesson = new TutorialBuilder(start.Content, TutorialManager.NameTutorialId, "Name").After(FirstDuel);
        lesson.Panel(TutorialPanels.Name, null);
        lesson.Panel(TutorialPanels.Hands, null);
        return lesson.StartOn(lesson.Condition<StartGameModeCheckData>());
    }

    /// <summary>
    /// The object at the lesson's path must have an OnBoardingTutorial, because the ! only quiets
    /// the compiler and checks nothing at run time.
    /// </summary>
    private static OnBoardingTutorial GetRace(StartParts start, int lesson) =>
        start.Content.From<TutorialPanels, SceneObject>(TutorialPanels.GetRacePath(lesson)).GetComponent<OnBoardingTutorial>()!;
}
