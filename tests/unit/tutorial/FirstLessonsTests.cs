using System.Text.Json.Nodes;
using Analytics;
using Database;
using SDL;
using Zorvik.Driving;
using Zorvik.Kivo.Analytics;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Catalogs.GameSettings;
using Zorvik.Kivo.Catalogs.OnBoardingSettings;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Race;
using Zorvik.Kivo.Race.UI;
using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Kivo.ResearchAndDevelopment.UI;
using Zorvik.Kivo.Tutorial;
using Zorvik.Kivo.UI;
using Zorvik.Race;
using Zorvik.Servers;
using Zorvik.Tests.Analytics;
using Zorvik.Tests.Game;
using Zorvik.UI;
using Zorvik.UI.RaceHUD;
using Zorvik.Vehicle;
using static GameManager;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Tests.Tutorial;

/// <summary>A new player's path from the terms of use to the menu.</summary>
public sealed class FirstLessonsTests : ShippedGameTest
{
    [Fact]
    public void FirstDuelExplainsDrivingAndTheMenuThenAsksForAName()
    {
        Launch();
        AwaitMode(DunvikGameModes.EULA);
        int own = KivoPlayerProfile.Current!.Car.ModelDescriptionUID;
        Scenes.FindComponent<EULAPanel>()!.AcceptTermAndConditions();
        AwaitMode(DunvikGameModes.Duel);
        var duel = (DuelRaceMode)Manager.CurrentGameMode!;
        Await(() => Scenes.FindComponent<Tuto_ExplainTopBottomText>() is not null, "the first explanation");
        AwaitGreenLights(duel);
        UnplugAPadDuringTheExplanation();
        ReadAllExplanations(duel);
        Await(
            () => TutorialManager.Instance.GetDynamicTutorial(1)!.TutorialSequence.Count(static step => !step.IsStepValidated()) == 2,
            "all but the questions to be done"
        );
        duel.OnGoToMainMenu();
        AwaitMode(DunvikGameModes.MainMenu);
        Await(() => Scenes.FindComponent<Tuto_ProfilePanel>() is not null, "the name dialog");
        // Players who close the game at the name dialog needn't drive the first lesson again.
        Kill();
        Launch();
        AwaitMode(DunvikGameModes.MainMenu);
        Await(() => Scenes.FindComponent<Tuto_ProfilePanel>() is not null, "the same question");
        EnterName();
        Assert.Equal(own, KivoPlayerProfile.Current.Car.ModelDescriptionUID);
        Assert.True(TutorialManager.Instance.IsOnboardingInProgress());
        CheckFriendsHintAfterTheLessons();
        CheckDiscoveryIsReportedOnce();
        ResearchAndFitTheFirstPart();
    }

    /// <summary>Checks that the lights don't turn green before the start, however long the explanations take.</summary>
    private static void AwaitGreenLights(DuelRaceMode duel)
    {
        CanvasGroup go = duel.MainRacer!.View!.RaceHud!.GetComponentInChildren<UIRaceLights>(includeInactive: true)!._imageSequence[^1];
        Await(
            () =>
            {
                bool isCountingDown = duel.Sequencer!.CurrentSequence is IIntroSequence { CurrentCountDownValue: > 0f };
                Assert.False(isCountingDown && go.SceneObject.ActiveInHierarchy);
                return duel.IsRaceStarted;
            },
            "the start"
        );
    }

    /// <summary>Unplugs the gamepad, which pauses the race. The lesson's text must not cover the pause menu.</summary>
    private void UnplugAPadDuringTheExplanation()
    {
        InputDriver.PlugIn(1);
        StepFrames(2);
        OneDevice.Tap(SDL_GamepadButton.SDL_GAMEPAD_BUTTON_SOUTH);
        InputDriver.Unplug(1);
        StepFrames(30);
        Assert.True(Manager.IsPaused());
        Assert.Equal(0f, Scenes.FindComponent<Tuto_ExplainTopBottomText>()!._group.Alpha);
        Manager.ResumeGame();
        StepFrames(30);
        Assert.False(Manager.IsPaused());
        Assert.Equal(1f, Scenes.FindComponent<Tuto_ExplainTopBottomText>()!._group.Alpha);
    }

    /// <summary>Drives to the finish, and checks that each explanation appears on the way.</summary>
    private static void ReadAllExplanations(DuelRaceMode duel)
    {
        var car = (CarDynamics)duel.MainRacer!.Actor!.Dynamics;
        var driver = new LineDriver(car);
        car.Inputs = driver;
        HashSet<string> read = ["LESSON_CLUTCH"];
        for (int i = 0; i < 60 * 200 && !duel.IsFinished; i++)
        {
            driver.UpdateInputs();
            GameLoop.Step();
            if (Scenes.FindComponent<Tuto_ExplainTopBottomText>() is { } words)
                read.Add(words._headerText.Identifier);
        }
        Assert.Equal(["LESSON_BRAKE", "LESSON_CLUTCH", "LESSON_PLACE", "LESSON_STEER"], read.Order());
    }

    private static void EnterName()
    {
        Tuto_ProfilePanel name = Scenes.FindComponent<Tuto_ProfilePanel>()!;
        name._nicknameInputField.Text = " ";
        Assert.True(name._fieldEmptyErrorMessage.ActiveSelf);
        Assert.False(name._submitButton.Interactable);
        name._nicknameInputField.Text = "Mr <X";
        name.OnSubmit();
        // Text that is entered while the services store the name isn't sent.
        name._nicknameInputField.Text = "Mr Xy";
        Await(() => TutorialManager.Instance.IsTutorialComplete(TutorialManager.NameTutorialId), "the player's name");
        Assert.True(TutorialManager.Instance.IsTutorialComplete(1));
        Assert.Equal("MR X", KivoPlayerProfile.Current!.Nickname);
        // The short name consists of the first three characters, "MR ", without the blank at the end.
        Assert.Equal("MR", KivoPlayerProfile.Current.ShortName);
    }

    /// <summary>
    /// Checks that the menu doesn't explain how to meet friends before the end of the tutorials. Until then, all rivals are AI drivers.
    /// </summary>
    private static void CheckFriendsHintAfterTheLessons()
    {
        UIMainMenu menu = Scenes.FindComponent<UIMainMenu>()!;
        var page = (MainMenuMainPanel)menu.InitialPanel;
        global::Social.Club.Invitation = new Network.ServerInvitation("10.0.0.1", 27750, "");
        Assert.Equal((false, true), Read());
        KivoPlayerProfile.Current!.Ranking.LeagueTier--;
        Assert.Equal((true, false), Read());
        KivoPlayerProfile.Current.Ranking.LeagueTier++;
        global::Social.Club.Invitation = null;

        (bool, bool) Read()
        {
            page.InitializePanel(menu);
            return (page._friendsHint.ActiveSelf, page._about.ActiveSelf);
        }
    }

    /// <summary>The player reaches a new level at the end of a lesson. If its window opened below the lesson's, it would react to the keys first.</summary>
    /// <param name="answer">Closes the last window of the lesson.</param>
    [Theory]
    [InlineData(3, "keys", "Next")]
    [InlineData(TutorialManager.NameTutorialId, "finger", "Arrows")]
    public void NewLevelWaitsForTheLastWindowOfALesson(int id, string device, string answer)
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        OneDevice hand = new(device);
        if (hand.IsPointer)
            hand.Point(Vector2.Zero);
        DynamicTutorial lesson = TutorialManager.Instance.GetDynamicTutorial(id)!;
        TutorialManager.Instance.RestartTutorial(lesson);
        TutorialManager.Instance.RegisterTutorial(lesson);
        // Don't start the lesson's duel.
        lesson.SetRuntime(null);
        if (lesson.State == TutorialState.Registered)
            lesson.StartTutorial();
        foreach (TutorialSequenceStep step in lesson.TutorialSequence.SkipLast(1))
            step.ValidateStep();
        Await(() => OneDevice.Describe(OneDevice.Selected) == answer && !FadeManager.Instance.IsFading, "the last window");
        KivoXpLevelUpRewardsWidget levels = KivoXpLevelUpRewardsWidget.Instance;
        levels.InitializeReward(3, default, [], []);
        StepFrames(60);
        Assert.Equal(answer, OneDevice.Describe(OneDevice.Selected));
        hand.Choose(answer);
        Await(() => levels.IsDisplaying, "the new level");
        StepFrames(60);
        hand.Choose("Collect");
        Await(() => !levels.IsDisplaying, "the menu");
    }

    /// <summary>Hosts up to version 1.3 end a duel that is paused for over 30 minutes, without a blueprint.</summary>
    [Fact]
    public void FirstDuelIsRepeatedIfTheHostEndsItByTimeout()
    {
        Launch();
        AwaitMode(DunvikGameModes.EULA);
        Scenes.FindComponent<EULAPanel>()!.AcceptTermAndConditions();
        AwaitMode(DunvikGameModes.Duel);
        var duel = (DuelRaceMode)Manager.CurrentGameMode!;
        Await(() => duel.IsRaceStarted, "the start");
        Manager.PauseGame();
        StepFrames(30);
        duel.DuelRewards!.MainQuestRewardsReceived(0, 0, PartRarity.None, FinishState.Timeout, 0, 0);
        duel.DuelRewards.SideQuestRewardsReceived(0, 0, 0);
        StepFrames(30);
        Manager.ResumeGame();
        var results = (DuelEndRacePanel)((KivoRaceModeUI)duel.RaceModeUI!).EndRacePanel;
        Await(() => results._resultsPanel._quitButton.SceneObject.ActiveInHierarchy, "the exit button");
        results._resultsPanel._quitButton.Clicked.Invoke();
        AwaitMode(DunvikGameModes.MainMenu);
        TutorialManager.Instance.LaunchNextOnBoardingTutorial();
        AwaitMode(DunvikGameModes.Duel);
        Assert.Equal(0, TutorialManager.Instance.CurrentOnBoardingRaceIndex);
    }

    /// <summary>The player is in their first league after the lessons.</summary>
    [Fact]
    public void FastPlayerIsOfferedFewerAssists()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        StepFrames(30);
        DynamicTutorial lesson = TutorialManager.Instance.GetDynamicTutorial(6)!;
        TutorialManager.Instance.RestartTutorial(lesson);
        TutorialManager.Instance.RegisterTutorial(lesson);
        KivoPlayerProfile player = KivoPlayerProfile.Current!;
        player.Ranking.LeagueTier = 8;
        KivoOnBoardingSettingsDescription races = DatabaseManager
            .Instance.GetCatalog<KivoGameSettingsCatalog>()!
            .Description!.KivoOnBoardingSettings;
        for (int race = 0; race < 2; race++)
        {
            int track = DatabaseManager.Instance.GetCatalog<KivoRacesCatalog>()!.FindRace(races.GetOnBoardingRaceUID(race))!.TrackUID;
            player.DrivingRecords.Add(new KivoTrackRecords(track, (int)(races.GetExpertTime(race) * 1000f) - 1, 300), 5000);
        }
        lesson.StartTutorial();
        Await(static () => Scenes.FindComponent<Tuto_ChangeAssists>() is not null, "the question");
        // The lessons are reset when the game restarts after a reconnection.
        TutorialManager.Instance.ResetManager();
        StepFrames(1);
        Assert.Null(Scenes.FindComponent<Tuto_ChangeAssists>());
        lesson = TutorialManager.Instance.GetDynamicTutorial(6)!;
        TutorialManager.Instance.RegisterTutorial(lesson);
        // The lesson waits for its turn among the windows that open by themselves.
        ModalWindowQueue.Instance.Pause();
        lesson.StartTutorial();
        Await(static () => Scenes.FindComponent<Tuto_ChangeAssists>() is not null, "the question once more");
        Tuto_ChangeAssists panel = Scenes.FindComponent<Tuto_ChangeAssists>()!;
        StepFrames(30);
        Assert.False(panel.Panel!.ActiveSelf);
        ModalWindowQueue.Instance.Unpause();
        Assert.True(panel.Panel.ActiveSelf);
        panel.OnLetsTryButtonPressed();
        StepFrames(30);
        OneDevice.Tap(Key.Return);
        Assert.Equal("Next", OneDevice.Describe(OneDevice.Selected));
        panel.GetComponentInChildren<KivoUIAssistanceMenu>()!._unifiedAssistSlider!.Slider.Value = (int)AssistancesProfile.Mode.Expert;
        panel.OnValidateButtonPressed();
        Assert.Equal(AssistancesProfile.Mode.Expert, ((KivoSettingsProfile)player.SettingsProfile).AssistancesMode);
        Assert.True(TutorialManager.Instance.IsTutorialComplete(6));
    }

    private static void CheckDiscoveryIsReportedOnce()
    {
        AnalyticsManager analytics = AnalyticsManager.Instance;
        IProductAnalytics former = analytics.ProductAnalytics;
        var analyticsLog = new RecordingAnalytics { IsStarted = true };
        analytics.ProductAnalytics = analyticsLog;
        analytics._debugMode = true;
        TutorialManager.Instance.TrackDiscovery(OnboardingStepTracking.ControlChosen);
        TutorialManager.Instance.TrackDiscovery(OnboardingStepTracking.ControlChosen);
        analytics.ProductAnalytics = former;
        analytics._debugMode = false;
        Assert.Equal(["onboarding_step {step:ControlChosen}"], analyticsLog.Events);
    }

    /// <summary>The player leaves the lesson and can then open all pages. The lesson restarts when the menu is loaded again.</summary>
    [Theory]
    [InlineData(MainMenuPage.Single, false)]
    [InlineData(MainMenuPage.Duel, true)]
    public void ResearchLessonCanBeLeftUntilTheMenuReloads(MainMenuPage page, bool hasOpenedResearch)
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        ChangePlayer(static player =>
        {
            JsonObject slot = Blueprints.SlotsOf(player)[0];
            slot[Keys.RnD.Rarity.Value] = 0;
            slot[Keys.RnD.ResearchState.Value] = 1;
            slot[Keys.Ranking.LeagueTier.Value] = 9;
        });
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        TutorialManager lessons = TutorialManager.Instance;
        DynamicTutorial research = lessons.GetDynamicTutorial(4)!;
        lessons.RestartTutorial(research);
        lessons.RegisterTutorial(research);
        AwaitWords("LESSON_BLUEPRINT");
        // The blueprint is selected, so that the next press opens it instead of starting a duel.
        Await(static () => OneDevice.Selected == ResearchManagerUI.Instance._slotUIs[0]._button, "the blueprint to be chosen");
        UIMainMenu menu = Zorvik.Common.MainMenu.MainMenu.Current!.UIMainMenu!;
        CoverTheLesson(menu);
        if (hasOpenedResearch)
        {
            menu.OpenPage(MainMenuPage.RnD);
            StepFrames(30);
            Assert.False(MainMenuNavigator.Instance.GetButton(MainMenuPage.Single).IsInteractable);
        }
        menu.OpenPage(page);
        StepFrames(3);
        Assert.Equal((TutorialState.Registered, false), (research.State, lessons.IsTutorialComplete(4)));
        Assert.Null(Words());
        Assert.Null(Scenes.FindComponent<FirstTimeResearchRuntime>());
        Assert.All(Enum.GetValues<MainMenuPage>().Where(menu._navigator.HasPage), each =>
            Assert.True(menu._navigator.GetButton(each).IsInteractable)
        );
        StepFrames(60);
        Assert.Null(Words());
        TestDriveHelper.LaunchTestDrive(new VehicleProfileGeneratorSettings().GenerateProfile()!, FindSingleRace("Larkmoor"));
        AwaitMode(DunvikGameModes.TimeAttack);
        UIMainMenu.SetInitialPanelToDisplay(InitialPanelType.Single);
        Manager.PopCurrentGameMode();
        AwaitMode(DunvikGameModes.MainMenu);
        // The lesson's text explains a blueprint, which the page for single races doesn't show. So the text stays hidden there.
        StepFrames(120);
        Assert.Null(Words());
        Scenes.FindComponent<UIMainMenu>()!.OpenPage(MainMenuPage.Duel);
        AwaitWords("LESSON_BLUEPRINT");
    }

    /// <summary>Checks that the settings, the search for a rival and cinematics of the car hide the lesson's text.</summary>
    private static void CoverTheLesson(UIMainMenu menu)
    {
        (Action Cover, Action Uncover)[] covers =
        [
            (menu.MenuOptionPanel!.ShowSettingsPanel, static () => OneDevice.Tap(Key.Escape)),
            (() => menu.ShowMenuPanel(menu.MatchMakerPanel), menu.PopMenuPanelToInitialPanel),
            (menu.CarCamera!.ForceActivateAttractMode, menu.CarCamera.ForceDeactivateAttractMode),
        ];
        foreach ((Action cover, Action uncover) in covers)
        {
            cover();
            StepFrames(3);
            Assert.Null(Words());
            uncover();
            AwaitWords("LESSON_BLUEPRINT");
        }
    }

    /// <summary>In higher leagues, the game still selects the slot for the player's first part, but not for later parts.</summary>
    [Fact]
    public void GameSelectsTheCarsSlotOnlyForTheFirstPart()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        ChangePlayer(static player =>
        {
            player["ranking"]!["leagueTier"] = 8;
            player["ranking"]!["highestLeagueReached"] = 8;
            JsonObject slot = Blueprints.SlotsOf(player)[0];
            slot[Keys.RnD.Rarity.Value] = 0;
            slot[Keys.RnD.ResearchState.Value] = 1;
            slot[Keys.Ranking.LeagueTier.Value] = 8;
            var parts = new PlayerParts(player);
            foreach (int part in RnDHelpers.Catalog!.PerformancePartDescs.Keys.Take(3))
                parts.Add(part);
            parts.Save(2);
        });
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        DynamicTutorial research = TutorialManager.Instance.GetDynamicTutorial(4)!;
        TutorialManager.Instance.RestartTutorial(research);
        TutorialManager.Instance.RegisterTutorial(research);
        AwaitWords("LESSON_BLUEPRINT");
        UIMainMenu menu = Scenes.FindComponent<UIMainMenu>()!;
        menu.OpenPage(MainMenuPage.RnD);
        StepFrames(60);
        foreach (bool isFirst in new[] { true, false })
        {
            menu.RndPanel!.OpenNoFilterInventory();
            Await(static () => OneDevice.Selected is PartCardControl, "the first card");
            StepFrames(30);
            Selectable card = OneDevice.Selected!;
            OneDevice.Tap(Key.Return);
            Assert.Equal(!isFirst, ReferenceEquals(card, OneDevice.Selected));
            if (isFirst)
                OneDevice.Tap(Key.Return);
            Assert.Equal(1, RnDHelpers.ComputeUsedSlots(RnDHelpers.GetRnDProfile()));
            menu.RndPanel.CloseInventory();
            StepFrames(30);
        }
    }

    /// <summary>Turns the blueprint of the first duel into a part of the car. The lesson's text names each step.</summary>
    private static void ResearchAndFitTheFirstPart()
    {
        const int lesson = 4;
        DynamicTutorial research = TutorialManager.Instance.GetDynamicTutorial(lesson)!;
        UIMainMenu menu = Zorvik.Common.MainMenu.MainMenu.Current!.UIMainMenu!;
        AwaitWords("LESSON_BLUEPRINT");
        Await(() => Scenes.FindComponent<Tuto_ExplainTopBottomText>()!._frame!.SceneObject.ActiveSelf, "a frame around the blueprint");
        ResearchManagerUI.Instance._slotUIs[0].OnButtonClicked();
        PackRewardFeedback pack = KivoRewardFeedbackManager.Instance.PackRewardFeedback;
        for (int i = 0; i < 6000 && Words() != "LESSON_PARTS"; i++)
        {
            if (i % 30 == 0)
                (i % 60 == 0 ? (Action)pack.OnClick : pack.OnCloseClick)();
            GameLoop.Step();
        }
        AwaitWords("LESSON_PARTS");
        menu.OpenPage(MainMenuPage.RnD);
        AwaitWords("LESSON_FIT");
        Assert.Equal(RnDMenu.Mode.Inventory, menu.RndPanel!.CurrentMode);
        Assert.False(MainMenuNavigator.Instance.GetButton(MainMenuPage.Single).IsInteractable);
        // The first press moves to the slot, and the second fits the part.
        Await(static () => OneDevice.Selected is PartCardControl, "the first card");
        StepFrames(30);
        OneDevice.Tap(Key.Return);
        Assert.Same(menu.RndPanel.Deck.Sockets[0]._selectable, OneDevice.Selected);
        OneDevice.Tap(Key.Return);
        AwaitWords("LESSON_FITTED");
        Assert.True(MainMenuNavigator.Instance.GetButton(MainMenuPage.Single).IsInteractable);
        BackButton.Instance.PerformBack();
        Await(() => research.State == TutorialState.Validated, "the research lesson to end");
        StepFrames(2);
        Assert.Null(Scenes.FindComponent<Tuto_ExplainTopBottomText>());
        Assert.Null(Scenes.FindComponent<FirstTimeResearchRuntime>());
        Assert.True(menu._navigator.SceneObject.ActiveSelf);
    }

    private static void AwaitWords(string text) => Await(() => Words() == text, text);

    /// <summary>Returns the identifier of the text that a lesson shows at the moment.</summary>
    private static string? Words()
    {
        if (Scenes.FindComponent<Tuto_ExplainTopBottomText>() is not { _group.Alpha: > 0f } words)
            return null;
        return words._headerSceneObject.ActiveSelf ? words._headerText.Identifier : words._footerText.Identifier;
    }
}
