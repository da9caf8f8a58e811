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

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void PlayerCanUseMenuAndSettingsWithOnlyKeysOrOnlyAGamepad(bool hasPad)
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        if (hasPad)
            InputDriver.PlugIn(Pad);
        StepFrames(70);
        SceneObject race = EventSystem.Current!.Selected!;
        Assert.NotNull(race.GetComponent<Button>());

        SceneObject question = Scenes.FindComponent<QuitGamePopup>()!._root;
        Assert.False(question.ActiveSelf);
        Back();
        Assert.False(question.ActiveSelf, "newcomers aren't asked");
        Scenes.FindComponent<MainMenuHeader>()!.GetComponentsInChildren<Button>()[^1].Clicked.Invoke();
        StepFrames(2);
        Assert.True(question.ActiveSelf, "the button may have been hit by mistake");
        Back();
        Assert.False(question.ActiveSelf);
        ((KivoPlayerProfile)Manager.PlayerProfile!).Ranking.LeagueTier = KivoConstants.TUTORIAL_LEAGUE - 1;
        Back();
        Assert.True(question.ActiveSelf);
        Assert.True(EventSystem.Current.Selected!.Transform.IsChildOf(question.Transform));
        for (int i = 0; i < 4; i++)
            Press(Key.RightArrow, SDL_GamepadButton.SDL_GAMEPAD_BUTTON_DPAD_RIGHT);
        Assert.True(EventSystem.Current.Selected!.Transform.IsChildOf(question.Transform));
        Back();
        Assert.False(question.ActiveSelf);
        Assert.Same(race, EventSystem.Current.Selected);

        for (int i = 0; i < 4; i++)
            Press(Key.UpArrow, SDL_GamepadButton.SDL_GAMEPAD_BUTTON_DPAD_UP);
        SceneObject cog = Scenes.FindComponent<MainMenuHeader>()!.GetComponentsInChildren<Button>()[^2].SceneObject;
        for (int i = 0; i < 8 && EventSystem.Current.Selected != cog; i++)
            Press(Key.RightArrow, SDL_GamepadButton.SDL_GAMEPAD_BUTTON_DPAD_RIGHT);
        Press(Key.Return, SDL_GamepadButton.SDL_GAMEPAD_BUTTON_SOUTH);
        SettingsMenuPanel? settings = Scenes.FindComponent<SettingsMenuPanel>();
        Assert.True(settings is not null, $"{EventSystem.Current.Selected} is no way to the settings");
        WalkThrough(settings);
        settings.ShowControlPanel();
        settings.GetComponentInChildren<ControlCell>()!._button.Clicked.Invoke();
        StepFrames(2);
        InputDriver.Tap(Key.Escape);
        StepFrames(4);
        Assert.True(settings.SceneObject.ActiveSelf, "the press has only left the key as it was");
        Back();
        Assert.False(settings.SceneObject.ActiveSelf);
        Assert.False(question.ActiveSelf, "one press closes one thing");
        Assert.NotNull(EventSystem.Current.Selected!.GetComponent<Button>());

        void WalkThrough(SettingsMenuPanel panel)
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

        // The driving aids are to the left of the racing line's settings.
        void GoToTheAids(SettingsMenuPanel panel)
        {
            Press(Key.DownArrow, SDL_GamepadButton.SDL_GAMEPAD_BUTTON_DPAD_DOWN);
            Press(Key.LeftArrow, SDL_GamepadButton.SDL_GAMEPAD_BUTTON_DPAD_LEFT);
            Assert.Same(panel.GetComponentInChildren<KivoUIAssistanceMenu>()!._unifiedAssistSlider!.Slider, OneDevice.Selected);
        }

        void Back() => Press(Key.Escape, SDL_GamepadButton.SDL_GAMEPAD_BUTTON_EAST);

        void Press(Key key, SDL_GamepadButton button)
        {
            if (hasPad)
                InputDriver.Press(Pad, button);
            else
                InputDriver.Press(key);
            StepFrames(4);
            if (hasPad)
                InputDriver.Release(Pad, button);
            else
                InputDriver.Release(key);
            StepFrames(4);
        }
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
                Press(Key.UpArrow);
            Selectable top = EventSystem.Current!.Selected!.GetComponent<Selectable>()!;
            Assert.True(top.Transform.IsChildOf(menu._header!.Transform), page);
            AssertReached(top, menu.CurrentPanel!, page);
            Assert.Empty(pages.Select(static other => (Selectable)other._button!).Except(FindReachable(top)));
            Press(Key.PageDown);
        }

        static void Press(Key key)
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
            if ((menu.CarCamera!._camera.CullingMask & 1 << SceneLayers.Car) == 0)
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
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        if (hasPad)
            InputDriver.PlugIn(Pad);
        StepFrames(70);
        var menu = Scenes.FindComponent<UIMainMenu>()!;
        MainMenuPage[] pages = [MainMenuPage.Duel, MainMenuPage.Single, MainMenuPage.Event, MainMenuPage.RnD, MainMenuPage.Custo];
        foreach (MainMenuPage page in pages)
        {
            Assert.Equal(page, MainMenuNavigator.Instance.FocusedButton!.Page);
            if (page == MainMenuPage.Event)
                Await(() => EventSystem.Current!.Selected?.Transform.IsChildOf(menu.CurrentPanel!.Transform) == true, "the seasons");
            AssertPageReached($"{page}");
            if (page == MainMenuPage.Event)
                GoThroughAGrandPrix();
            if (page == MainMenuPage.Custo)
                WalkThroughTheCars();
            Press(Key.PageDown, SDL_GamepadButton.SDL_GAMEPAD_BUTTON_RIGHT_SHOULDER);
        }

        void WalkThroughTheCars()
        {
            var cars = (CustoPanelPreviewer)menu.CurrentPanel!;
            int first = cars.DisplayedModelDescUID;
            EventSystem.Current!.Select(cars._leftArrowButton.SceneObject);
            for (int i = 0; i < 3; i++)
                Press(Key.RightArrow, SDL_GamepadButton.SDL_GAMEPAD_BUTTON_DPAD_RIGHT);
            Assert.Equal(2, EventSystem.Current.Selected!.GetComponent<GarageCarItem>()?.ItemIndex);
            Assert.NotEqual(first, cars.DisplayedModelDescUID);
        }

        void GoThroughAGrandPrix()
        {
            var page = (GPEventMainMenuPanel)menu.CurrentPanel!;
            Press(Key.Return, SDL_GamepadButton.SDL_GAMEPAD_BUTTON_SOUTH);
            Await(() => page.PeekSubPanel() is GPEventUISeasonSubPanel, "the season");
            AssertPageReached("a season");
            SceneObject card = EventSystem.Current!.Selected!;
            Assert.Equal(0, PlaceOf(card));
            foreach ((string language, string country) in new[] { ("ger", "Norwegen"), ("eng", "Norway") })
            {
                LanguageManager.Instance.ChangeLanguage(language, save: false);
                StepFrames(2);
                Assert.Contains(page.Season.Calendar.Items, item => item._location._locationText!.Text == country);
            }
            Press(Key.RightArrow, SDL_GamepadButton.SDL_GAMEPAD_BUTTON_DPAD_RIGHT);
            Assert.Equal(1, PlaceOf(card = EventSystem.Current.Selected!));
            Press(Key.Return, SDL_GamepadButton.SDL_GAMEPAD_BUTTON_SOUTH);
            Await(() => page.PeekSubPanel() is GPEventUISeriesSubPanel, "the grand prix");
            AssertPageReached("a grand prix");
            Assert.True(HelpBarHelpers.MustShowBack());
            Press(Key.Escape, SDL_GamepadButton.SDL_GAMEPAD_BUTTON_EAST);
            Assert.Same(card, EventSystem.Current.Selected);
            // Move up across the card's rewards to the tabs, and then select the card again.
            for (int i = 0; i < 2; i++)
                Press(Key.UpArrow, SDL_GamepadButton.SDL_GAMEPAD_BUTTON_DPAD_UP);
            Assert.NotNull(EventSystem.Current.Selected!.GetComponent<TabPanelButton>());
            EventSystem.Current.Select(card);

            // A screen that covers the page for a while leaves it unchanged.
            Press(Key.Return, SDL_GamepadButton.SDL_GAMEPAD_BUTTON_SOUTH);
            SceneObject drive = EventSystem.Current.Selected!;
            var header = Scenes.FindComponent<MainMenuHeader>()!;
            Button settings = header.GetComponentsInChildren<Button>()[^2];
            EventSystem.Current.Select(settings.SceneObject);
            StepFrames(20);
            Press(Key.Return, SDL_GamepadButton.SDL_GAMEPAD_BUTTON_SOUTH);
            Assert.False(drive.ActiveInHierarchy);
            Press(Key.Escape, SDL_GamepadButton.SDL_GAMEPAD_BUTTON_EAST);
            Assert.True(drive.ActiveInHierarchy);
            Assert.Same(settings.SceneObject, EventSystem.Current.Selected);
            EventSystem.Current.Select(drive);
            Press(Key.Escape, SDL_GamepadButton.SDL_GAMEPAD_BUTTON_EAST);
            Press(Key.Escape, SDL_GamepadButton.SDL_GAMEPAD_BUTTON_EAST);
            Assert.False(HelpBarHelpers.MustShowBack());
            card = EventSystem.Current.Selected!;
            Assert.NotNull(card.GetComponentInParent<GPEventUISeasonOverviewItem>());
            SceneObject player = header._playerNameText.Transform.Parent!.SceneObject;
            EventSystem.Current.Select(player);
            StepFrames(20);
            Press(Key.Return, SDL_GamepadButton.SDL_GAMEPAD_BUTTON_SOUTH);
            Assert.False(card.ActiveInHierarchy);
            Press(Key.Escape, SDL_GamepadButton.SDL_GAMEPAD_BUTTON_EAST);
            Assert.True(card.ActiveInHierarchy);
            Assert.Same(player, EventSystem.Current.Selected);
            EventSystem.Current.Select(card);
        }

        static int? PlaceOf(SceneObject button) =>
            button.GetComponentInParent<GPEventUISeasonCalendarItem>() is { } item
                ? item.Transform.SiblingIndex - item.CalendarTab!.Items.First().Transform.SiblingIndex
                : null;

        void AssertPageReached(string name)
        {
            Selectable start = EventSystem.Current!.Selected!.GetComponent<Selectable>()!;
            Assert.True(start.Transform.IsChildOf(menu.CurrentPanel!.Transform), $"{name}: {start} is selected");
            AssertReached(start, menu.CurrentPanel!, name);
        }

        void Press(Key key, SDL_GamepadButton button)
        {
            if (hasPad)
                InputDriver.Press(Pad, button);
            else
                InputDriver.Press(key);
            StepFrames(4);
            if (hasPad)
                InputDriver.Release(Pad, button);
            else
                InputDriver.Release(key);
            StepFrames(20);
        }
    }

    /// <summary>Checks that the arrow keys lead to every control of a panel, except controls for the mouse and the cells of lists.</summary>
    private static void AssertReached(Selectable start, MainMenuPanel panel, string name)
    {
        HashSet<Selectable> reached = FindReachable(start);
        Assert.Empty(
            panel
                .GetComponentsInChildren<Selectable>()
                .Where(control =>
                    control.IsInteractable()
                    && control is not (BaseGridLayoutItem or ScrollBar)
                    && !reached.Contains(control)
                    && control.GetComponent<TooltipBubble>() is null
                    && control.Navigation.Mode != NavigationMode.None
                )
                .Select(control => $"{name}: {control.Name} {control.GetComponentInChildren<Label>()?.Text}")
        );
    }

    /// <summary>Returns all controls that can be reached with the arrow keys. On a slider, left and right change the value instead.</summary>
    private static HashSet<Selectable> FindReachable(Selectable start)
    {
        HashSet<Selectable> reached = [start];
        var open = new Queue<Selectable>(reached);
        while (open.TryDequeue(out Selectable? at))
        {
            Selectable?[] next =
                at is Slider ? [at.FindSelectableOnUp(), at.FindSelectableOnDown()]
                : at is BaseGridLayoutItem
                    ?
                    [
                        at.FindSelectableOnUp(),
                        at.FindSelectableOnDown(),
                        at.FindSelectable(Vector3.Left),
                        at.FindSelectable(Vector3.Right),
                    ]
                : [at.FindSelectableOnUp(), at.FindSelectableOnDown(), at.FindSelectableOnLeft(), at.FindSelectableOnRight()];
            foreach (Selectable? control in next)
                if (control is not null && reached.Add(control))
                    open.Enqueue(control);
        }
        return reached;
    }
}
