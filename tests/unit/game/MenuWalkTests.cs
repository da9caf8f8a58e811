using SDL;
using Zorvik.Graphics;
using Zorvik.Kivo.Customization.UI;
using Zorvik.Kivo.Event.UI;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Tools;
using Zorvik.Localization;
using Zorvik.UI;
using static GameManager;

namespace Zorvik.Tests.Game;

/// <summary>Walks through the real menus without a mouse.</summary>
public sealed class MenuWalkTests : ShippedGameTest
{
    private const int Pad = 1;

    /// <summary>Whether the player has a gamepad instead of keys.</summary>
    private bool _hasPad;
    private UIMainMenu _menu = null!;

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void PlayerCanUseMenuAndSettingsWithOnlyKeysOrOnlyAGamepad(bool hasPad)
    {
        OpenMenu(hasPad);
        SceneObject question = Scenes.FindComponent<QuitGamePopup>()!._root;
        OpenAndLeaveTheQuitQuestion(question);
        SettingsMenuPanel settings = GoToTheSettings();
        WalkThrough(settings);
        settings.ShowControlPanel();
        settings.GetComponentInChildren<ControlCell>()!._button.Clicked.Invoke();
        StepFrames(2);
        InputDriver.Tap(Key.Escape);
        StepFrames(4);
        Assert.True(settings.SceneObject.ActiveSelf, "the press has only left the key as it was");
        GoBack();
        Assert.False(settings.SceneObject.ActiveSelf);
        Assert.False(question.ActiveSelf, "one press closes one thing");
        Assert.NotNull(EventSystem.Current!.Selected!.GetComponent<Button>());
    }

    private void OpenMenu(bool hasPad)
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        _hasPad = hasPad;
        if (hasPad)
            InputDriver.PlugIn(Pad);
        StepFrames(70);
        _menu = Scenes.FindComponent<UIMainMenu>()!;
    }

    /// <summary>
    /// Checks when the back button asks whether to quit the game, and that the arrows don't leave the question. Newcomers are only asked after they
    /// have pressed the quit button itself.
    /// </summary>
    private void OpenAndLeaveTheQuitQuestion(SceneObject question)
    {
        SceneObject race = EventSystem.Current!.Selected!;
        Assert.NotNull(race.GetComponent<Button>());
        Assert.False(question.ActiveSelf);
        GoBack();
        Assert.False(question.ActiveSelf, "newcomers aren't asked");
        Scenes.FindComponent<MainMenuHeader>()!.GetComponentsInChildren<Button>()[^1].Clicked.Invoke();
        StepFrames(2);
        Assert.True(question.ActiveSelf, "the button may have been hit by mistake");
        GoBack();
        Assert.False(question.ActiveSelf);
        ((KivoPlayerProfile)Manager.PlayerProfile!).Ranking.LeagueTier = KivoConstants.TUTORIAL_LEAGUE - 1;
        GoBack();
        Assert.True(question.ActiveSelf);
        Assert.True(EventSystem.Current.Selected!.Transform.IsChildOf(question.Transform));
        for (int i = 0; i < 4; i++)
            Press(Key.RightArrow, SDL_GamepadButton.SDL_GAMEPAD_BUTTON_DPAD_RIGHT);
        Assert.True(EventSystem.Current.Selected!.Transform.IsChildOf(question.Transform));
        GoBack();
        Assert.False(question.ActiveSelf);
        Assert.Same(race, EventSystem.Current.Selected);
    }

    private SettingsMenuPanel GoToTheSettings()
    {
        for (int i = 0; i < 4; i++)
            Press(Key.UpArrow, SDL_GamepadButton.SDL_GAMEPAD_BUTTON_DPAD_UP);
        SceneObject cog = Scenes.FindComponent<MainMenuHeader>()!.GetComponentsInChildren<Button>()[^2].SceneObject;
        for (int i = 0; i < 8 && EventSystem.Current!.Selected != cog; i++)
            Press(Key.RightArrow, SDL_GamepadButton.SDL_GAMEPAD_BUTTON_DPAD_RIGHT);
        Press(Key.Return, SDL_GamepadButton.SDL_GAMEPAD_BUTTON_SOUTH);
        SettingsMenuPanel? settings = Scenes.FindComponent<SettingsMenuPanel>();
        Assert.True(settings is not null, $"{EventSystem.Current!.Selected} is no way to the settings");
        return settings;
    }

    /// <summary>Opens each page of the settings, and checks that the arrows lead to all its controls.</summary>
    private void WalkThrough(SettingsMenuPanel panel)
    {
        for (int page = 0; page < panel._panels.Length; page++)
        {
            Assert.Equal(page, (int)panel.LastPanel);
            Assert.Same(panel._buttons[page].SceneObject, EventSystem.Current!.Selected);
            HashSet<Selectable> reached = FindReachable(panel._buttons[page].GetComponent<Selectable>()!);
            Assert.DoesNotContain(panel.GetComponentsInChildren<Selectable>(), control =>
                control.IsInteractable() && !reached.Contains(control)
            );
            if (page == (int)SettingsMenuCategory.AssistTab)
                GoToTheAids(panel);
            Press(Key.PageDown, SDL_GamepadButton.SDL_GAMEPAD_BUTTON_RIGHT_SHOULDER);
        }
    }

    /// <summary>Goes to the driving aids, which are to the left of the racing line's settings.</summary>
    private void GoToTheAids(SettingsMenuPanel panel)
    {
        Press(Key.DownArrow, SDL_GamepadButton.SDL_GAMEPAD_BUTTON_DPAD_DOWN);
        Press(Key.LeftArrow, SDL_GamepadButton.SDL_GAMEPAD_BUTTON_DPAD_LEFT);
        Assert.Same(panel.GetComponentInChildren<KivoUIAssistanceMenu>()!._unifiedAssistSlider!.Slider, OneDevice.Selected);
    }

    /// <summary>On each page, the arrows lead from the header back to all controls of the page.</summary>
    [Fact]
    public void ArrowKeysLeadFromTheHeaderToEveryPageControl()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        StepFrames(70);
        var menu = Scenes.FindComponent<UIMainMenu>()!;
        MainMenuNavigatorButton[] pages = MainMenuNavigator.Instance.GetComponentsInChildren<MainMenuNavigatorButton>();
        for (int i = 0; i < pages.Length; i++)
        {
            string page = $"{MainMenuNavigator.Instance.FocusedButton!.Page}";
            for (int up = 0; up < 8; up++)
                PressKey(Key.UpArrow);
            Selectable top = EventSystem.Current!.Selected!.GetComponent<Selectable>()!;
            Assert.True(top.Transform.IsChildOf(menu._header!.Transform), page);
            AssertReached(top, menu.CurrentPanel!, page);
            Assert.Empty(pages.Select(static other => (Selectable)other._button!).Except(FindReachable(top)));
            PressKey(Key.PageDown);
        }

        static void PressKey(Key key)
        {
            InputDriver.Press(key);
            StepFrames(3);
            InputDriver.Release(key);
            StepFrames(key == Key.PageDown ? 30 : 3);
        }
    }

    /// <summary>Only the duel page shows blueprints, and only the page for single races hides the car.</summary>
    [Fact]
    public void OnlyDuelPageShowsBlueprintsAndOnlySingleRacePageHidesTheCar()
    {
        Launch(termsAreAccepted: true);
        UIMainMenu.SetInitialPanelToDisplay(InitialPanelType.Single);
        AwaitMode(DunvikGameModes.MainMenu);
        var menu = Scenes.FindComponent<UIMainMenu>()!;
        List<MainMenuPage> pages = [];
        List<MainMenuPage> covered = [];
        foreach (MainMenuPage page in new[] { MainMenuPage.Single, MainMenuPage.Challenges, MainMenuPage.Duel, MainMenuPage.Custo })
        {
            if (page != MainMenuPage.Single)
                menu.OpenPage(page);
            // Show the page again, as when the player goes back to it.
            menu.PopMenuPanelToInitialPanel();
            StepFrames(2);
            if (menu.ResearchSlots!.SceneObject.ActiveInHierarchy)
                pages.Add(page);
            if ((menu.CarCamera!._camera.CullingMask & (1 << SceneLayers.Car)) == 0)
                covered.Add(page);
        }
        Assert.Equal([MainMenuPage.Duel], pages);
        // The page for single races covers the car completely, so the car isn't drawn there.
        Assert.Equal([MainMenuPage.Single], covered);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void EveryControlOfAPageIsReachedWithKeysOrAGamepad(bool hasPad)
    {
        OpenMenu(hasPad);
        MainMenuPage[] pages = [MainMenuPage.Duel, MainMenuPage.Single, MainMenuPage.Event, MainMenuPage.RnD, MainMenuPage.Custo];
        foreach (MainMenuPage page in pages)
        {
            Assert.Equal(page, MainMenuNavigator.Instance.FocusedButton!.Page);
            if (page == MainMenuPage.Event)
                Await(() => EventSystem.Current!.Selected?.Transform.IsChildOf(_menu.CurrentPanel!.Transform) == true, "the seasons");
            AssertPageReached($"{page}");
            if (page == MainMenuPage.Event)
                GoThroughAGrandPrix();
            if (page == MainMenuPage.Custo)
                WalkThroughTheCars();
            Press(Key.PageDown, SDL_GamepadButton.SDL_GAMEPAD_BUTTON_RIGHT_SHOULDER, pause: 20);
        }
    }

    private void WalkThroughTheCars()
    {
        var cars = (CustoPanelPreviewer)_menu.CurrentPanel!;
        int first = cars.DisplayedModelDescUID;
        EventSystem.Current!.Select(cars._leftArrowButton.SceneObject);
        for (int i = 0; i < 3; i++)
            Press(Key.RightArrow, SDL_GamepadButton.SDL_GAMEPAD_BUTTON_DPAD_RIGHT, pause: 20);
        Assert.Equal(2, EventSystem.Current.Selected!.GetComponent<GarageCarItem>()?.ItemIndex);
        Assert.NotEqual(first, cars.DisplayedModelDescUID);
    }

    /// <summary>Opens a season and its second grand prix, and returns to the seasons.</summary>
    private void GoThroughAGrandPrix()
    {
        var page = (GPEventMainMenuPanel)_menu.CurrentPanel!;
        Confirm();
        Await(() => page.PeekSubPanel() is GPEventUISeasonSubPanel, "the season");
        AssertPageReached("a season");
        Assert.Equal(0, PlaceOf(EventSystem.Current!.Selected!));
        foreach ((string language, string country) in new[] { ("ger", "Norwegen"), ("eng", "Norway") })
        {
            LanguageManager.Instance.ChangeLanguage(language, save: false);
            StepFrames(2);
            Assert.Contains(page.Season.Calendar.Items, item => item._location._locationText!.Text == country);
        }
        Press(Key.RightArrow, SDL_GamepadButton.SDL_GAMEPAD_BUTTON_DPAD_RIGHT, pause: 20);
        SceneObject card = EventSystem.Current.Selected!;
        Assert.Equal(1, PlaceOf(card));
        Confirm();
        Await(() => page.PeekSubPanel() is GPEventUISeriesSubPanel, "the grand prix");
        AssertPageReached("a grand prix");
        Assert.True(HelpBarHelpers.MustShowBack());
        GoBack(pause: 20);
        Assert.Same(card, EventSystem.Current.Selected);
        // Move up across the card's rewards to the tabs, and then select the card again.
        for (int i = 0; i < 2; i++)
            Press(Key.UpArrow, SDL_GamepadButton.SDL_GAMEPAD_BUTTON_DPAD_UP, pause: 20);
        Assert.NotNull(EventSystem.Current.Selected!.GetComponent<TabPanelButton>());
        EventSystem.Current.Select(card);

        Confirm();
        var header = Scenes.FindComponent<MainMenuHeader>()!;
        CoverPage(header.GetComponentsInChildren<Button>()[^2].SceneObject);
        GoBack(pause: 20);
        GoBack(pause: 20);
        Assert.False(HelpBarHelpers.MustShowBack());
        Assert.NotNull(EventSystem.Current.Selected!.GetComponentInParent<GPEventUISeasonOverviewItem>());
        CoverPage(header._playerNameText.Transform.Parent!.SceneObject);

        static int? PlaceOf(SceneObject button)
        {
            if (button.GetComponentInParent<GPEventUISeasonCalendarItem>() is not { } item)
                return null;
            return item.Transform.SiblingIndex - item.CalendarTab!.Items.First().Transform.SiblingIndex;
        }
    }

    /// <summary>Opens and closes the screen behind a button of the header. The page below stays unchanged.</summary>
    private void CoverPage(SceneObject button)
    {
        SceneObject selected = EventSystem.Current!.Selected!;
        EventSystem.Current.Select(button);
        StepFrames(20);
        Confirm();
        Assert.False(selected.ActiveInHierarchy);
        GoBack(pause: 20);
        Assert.True(selected.ActiveInHierarchy);
        Assert.Same(button, EventSystem.Current.Selected);
        EventSystem.Current.Select(selected);
    }

    private void AssertPageReached(string name)
    {
        Selectable start = EventSystem.Current!.Selected!.GetComponent<Selectable>()!;
        Assert.True(start.Transform.IsChildOf(_menu.CurrentPanel!.Transform), $"{name}: {start} is selected");
        AssertReached(start, _menu.CurrentPanel!, name);
    }

    private void Confirm() => Press(Key.Return, SDL_GamepadButton.SDL_GAMEPAD_BUTTON_SOUTH, pause: 20);

    private void GoBack(int pause = 4) => Press(Key.Escape, SDL_GamepadButton.SDL_GAMEPAD_BUTTON_EAST, pause);

    /// <summary>Presses the key or the gamepad's button, depending on the player's device.</summary>
    /// <param name="pause">Number of frames to wait afterwards.</param>
    private void Press(Key key, SDL_GamepadButton button, int pause = 4)
    {
        if (_hasPad)
            InputDriver.Press(Pad, button);
        else
            InputDriver.Press(key);
        StepFrames(4);
        if (_hasPad)
            InputDriver.Release(Pad, button);
        else
            InputDriver.Release(key);
        StepFrames(pause);
    }

    /// <summary>Checks that the arrow keys lead to every control of a panel, except controls for the mouse and the cells of lists.</summary>
    private static void AssertReached(Selectable start, MainMenuPanel panel, string name)
    {
        HashSet<Selectable> reached = FindReachable(start);
        IEnumerable<Selectable> missed = panel
            .GetComponentsInChildren<Selectable>()
            .Where(control => control.IsInteractable() && IsMeantForKeys(control) && !reached.Contains(control));
        Assert.Empty(missed.Select(control => $"{name}: {control.Name} {control.GetComponentInChildren<Label>()?.Text}"));

        static bool IsMeantForKeys(Selectable control) =>
            control is not (BaseGridLayoutItem or ScrollBar)
            && control.GetComponent<TooltipBubble>() is null
            && control.Navigation.Mode != NavigationMode.None;
    }

    /// <summary>Returns all controls that can be reached with the arrow keys. On a slider, left and right change the value instead.</summary>
    private static HashSet<Selectable> FindReachable(Selectable start)
    {
        HashSet<Selectable> reached = [start];
        var open = new Queue<Selectable>(reached);
        while (open.TryDequeue(out Selectable? at))
        {
            Selectable?[] next = at switch
            {
                Slider => [at.FindSelectableOnUp(), at.FindSelectableOnDown()],
                BaseGridLayoutItem =>
                [
                    at.FindSelectableOnUp(),
                    at.FindSelectableOnDown(),
                    at.FindSelectable(Vector3.Left),
                    at.FindSelectable(Vector3.Right),
                ],
                _ => [at.FindSelectableOnUp(), at.FindSelectableOnDown(), at.FindSelectableOnLeft(), at.FindSelectableOnRight()],
            };
            foreach (Selectable? control in next)
                if (control is not null && reached.Add(control))
                    open.Enqueue(control);
        }
        return reached;
    }
}
