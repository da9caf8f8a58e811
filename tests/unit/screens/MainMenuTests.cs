/*
 * Builds a main menu with three panels and a bar of three page buttons, then checks navigation,
 * popups and slide animations. The constructor wires the parts under an inactive root and
 * activates it last, and tests call ShowInitialPanel(), directly or through AddSlide(), before
 * they use the pages. Shown() reads the visible panel and also checks that the menu agrees. Popup
 * tests add their own windows under a separate holder, and slide tests advance time with Run().
 */
using Zorvik.Common.MainMenu;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.UI;

namespace Zorvik.Tests.Screens;

/// <summary>Panels, pages and popups of the main menu, without the game around them.</summary>
public sealed class MainMenuTests : EngineTest
{
    private sealed class Panel : MainMenuPanel
    {
        public int Initialized;

        public override void InitializePanel(UIMainMenu parentMenu)
        {
            // The count rises after the base call, so it shows how often the menu really
            // initialized this panel.
            base.InitializePanel(parentMenu);
            Initialized++;
        }
    }

    private sealed class TypedIn : PopupWidget
    {
        public string Text = "";

        /// <summary>
        /// Runs when the popup is opened, not when it reappears after a more important one. The
        /// priority test uses this to tell the two apart.
        /// </summary>
        protected override void OnOpened() => Text = "stored";
    }

    private readonly SceneObject _root = new("Menu");
    private readonly UIMainMenu _menu;
    private readonly Panel _home;
    private readonly Panel _single;
    private readonly Panel _other;
    private readonly MainMenuNavigator _bar;
    /// <summary>
    /// Counts how often the Shop button's open action ran. Showing the Shop page alone must not
    /// change it.
    /// </summary>
    private int _opened;

    public MainMenuTests()
    {
        // Nothing starts until the references between menu, bar and buttons are complete. The last
        // line of the constructor activates the root.
        _root.SetActive(false);
        _menu = _root.AddComponent<UIMainMenu>();
        _home = Make<Panel>("Home");
        _single = Make<Panel>("Single");
        _other = Make<Panel>("Other");
        _menu._initialPanel = _home;
        _menu._singlePlayerPreviewPanel = _single;
        _bar = Make<MainMenuNavigator>("Bar");
        _menu._navigator = _bar;
        _bar._mainMenu = _menu;
        // The grid must exist before the first AddPage(), which puts its button there.
        _bar._grid = Make<UiRect>("Grid", _bar.Transform);
        _bar._buttonNormalSize = Vector2.One;
        _bar._buttonExpandSize = new Vector2(1.2f, 1.2f);
        _bar._defaultFocusButton = AddPage(MainMenuPage.Single, _single);
        AddPage(MainMenuPage.Duel, _home);
        AddPage(MainMenuPage.Shop, _other)._openAction.AddListener(() => _opened++);
        _root.SetActive(true);
    }

    [Fact]
    public void BackReturnsThroughTheOpenedPanels()
    {
        // Shows the single player panel but puts the home panel under it, which is why the second
        // Back() below ends at _home.
        _menu.ShowInitialPanel();
        Assert.Same(_single, Shown());
        _menu.ShowMenuPanel(_other);
        Assert.Same(_other, Shown());
        // The home panel is shown but stays at the bottom of the stack. The top is still _other, so Back() removes _other and shows _single.
        _menu.ShowMenuPanel(_home);
        Assert.Same(_home, Shown());
        _menu.Back();
        Assert.Same(_single, Shown());
        _menu.Back();
        Assert.Same(_home, Shown());
        // At the bottom of the stack Back() changes nothing, and the unchanged count shows that
        // the home panel is not initialized again.
        int before = _home.Initialized;
        _menu.Back();
        Assert.Equal((_home, before), (Shown(), _home.Initialized));

        _menu.ShowMenuPanel(_other);
        _menu.HideNavigator();
        // The panel's own Back() is different from the menu's. It leads to the single player page
        // although _home was shown before _other, and it brings back the hidden bar.
        _other.Back();
        Assert.Same(_single, Shown());
        Assert.True(_bar.SceneObject.ActiveSelf);
    }

    [Theory]
    [InlineData(InitialPanelType.Default, MainMenuPage.Single)]
    [InlineData(InitialPanelType.Single, MainMenuPage.Single)]
    [InlineData(InitialPanelType.Duel, MainMenuPage.Duel)]
    [InlineData(InitialPanelType.Missions, MainMenuPage.Single)]
    [InlineData((InitialPanelType)9, MainMenuPage.Single)]
    public void MenuOpensThePageThatStartedTheRace(InitialPanelType type, MainMenuPage page)
    {
        // The choice is set before the menu opens and is used up by ShowInitialPanel(), which
        // returns it to Default. Missions and the unknown value 9 both end at Single, but only 9
        // logs an error.
        UIMainMenu.SetInitialPanelToDisplay(type);
        _menu.ShowInitialPanel();
        Assert.Equal(page, _bar.FocusedButton!.Page);
        Assert.Same(_bar.FocusedButton.PreviewPanel, Shown());
        Assert.Equal(InitialPanelType.Default, _menu.CurrentInitialPanelType);
        if ((int)type == 9)
            ExpectError("Unmanaged panel type : 9");
    }

    [Fact]
    public void PageButtonFirstShowsItsPageAndThenEntersIt()
    {
        _menu.ShowInitialPanel();
        MainMenuNavigatorButton shop = _bar.GetButton(MainMenuPage.Shop);
        MainMenuNavigatorButton single = _bar.GetButton(MainMenuPage.Single);
        // The place is kept to prove that the focused button grows without moving.
        float place = shop.Transform.LocalPosition.X;
        shop.Button!.Clicked.Invoke();
        Assert.Equal((_other, 0), (Shown(), _opened));
        shop.Button.Clicked.Invoke();
        Assert.Equal((_other, 1), (Shown(), _opened));
        for (int i = 0; i < 70; i++)
            GameLoop.Step();
        // The focused button has reached the expanded size of 1.2, and the button that lost the
        // focus is back at 1.
        Assert.Equal(1.2f, shop.Transform.LocalScale.X);
        Assert.Equal(1f, single.Transform.LocalScale.X);
        Assert.Equal(place, shop.Transform.LocalPosition.X);

        _bar.LockAllPagesExcept([MainMenuPage.Single, MainMenuPage.Shop]);
        // The order is Single, Duel, Shop. Duel is locked, so the previous neighbour of Shop is
        // Single.
        Assert.Same(single, _bar.FindNeighbour(next: false));
        // The bar has no button for this page. Moving the focus there is ignored, but opening the
        // page directly throws.
        _bar.SwapNavigatorFocus(MainMenuPage.RnD);
        Assert.Same(_other, Shown());
        Assert.Throws<NotImplementedException>(() => _menu.OpenPage(MainMenuPage.RnD));
    }

    [Fact]
    public void PopupsAppearByPriorityAndRestoreThePage()
    {
        var holder = new SceneObject("Popups");
        // The manager is added after the popups, and the holder is activated last, so everything
        // starts together.
        holder.SetActive(false);
        PopupWidget low = AddPopup<PopupWidget>(1);
        PopupWidget top = AddPopup<PopupWidget>(5);
        TypedIn typed = AddPopup<TypedIn>(3);
        typed._type = PopupType.PlayerProfile;
        PopupManager manager = holder.AddComponent<PopupManager>();
        holder.SetActive(true);
        _menu.ShowInitialPanel();
        _menu.HideNavigator();
        MainMenu.Current = new SceneObject("Mode").AddComponent<MainMenu>();
        MainMenu.Current._mainMenu = _menu;

        // Finds the popup by its type instead of a reference, which is why _type is set above.
        manager.ShowPopup(PopupType.PlayerProfile);
        // Stands for input by the player. It must survive while the popup with priority 5 covers
        // this one.
        typed.Text = "typed";
        // Priority 1 is below the open popup's 3, so this one waits. Priority 5 then covers both.
        low.Show();
        top.Show();
        Assert.False(low.ModalPanel.ActiveSelf);
        Assert.False(typed.ModalPanel.ActiveSelf);
        Assert.True(top.ModalPanel.ActiveSelf);
        Assert.Equal((false, false), (_single.SceneObject.ActiveSelf, _bar.SceneObject.ActiveSelf));
        top.Hide();
        Assert.False(low.ModalPanel.ActiveSelf);
        Assert.True(typed.ModalPanel.ActiveSelf);
        // The popup came back without another OnOpened(), which would have replaced the text with
        // "stored".
        Assert.Equal("typed", typed.Text);
        typed.Hide();
        Assert.True(low.ModalPanel.ActiveSelf);
        low.Hide();
        Assert.Null(manager.CurrentPopupWidget);
        // The bar was already hidden before the popups opened, so it stays hidden.
        Assert.Equal((true, false), (_single.SceneObject.ActiveSelf, _bar.SceneObject.ActiveSelf));
        // After a real Hide(), showing the popup counts as opening, so OnOpened() runs again.
        typed.Show();
        Assert.Equal("stored", typed.Text);

        T AddPopup<T>(int priority)
            where T : PopupWidget, new()
        {
            var popup = Make<T>("Popup", holder.Transform);
            popup._popupPriority = priority;
            popup._modalPanel = Make<UiRect>("Modal", popup.Transform).SceneObject;
            // Hidden at first, so an active panel means that the manager has let the popup appear.
            popup._modalPanel.SetActive(false);
            return popup;
        }
    }

    [Fact]
    public void QueuedPopupsWaitForOpenOnesAndAppearInTheirOrder()
    {
        var holder = new SceneObject("Popups");
        holder.SetActive(false);
        PopupWidget shop = Add("Shop");
        PopupWidget message = Add("Message");
        PopupWidget league = Add("League");
        PopupWidget gone = Add("Gone");
        PopupWidget level = Add("Level");
        holder.AddComponent<PopupManager>();
        holder.SetActive(true);

        shop.Show();
        // Queued first but shown last: the order value decides, not the order of the calls.
        message.ShowQueued(ModalWindowOrder.Message);
        league.ShowQueued(ModalWindowOrder.League);
        gone.ShowQueued(ModalWindowOrder.Season);
        // The action opens nothing, so this entry must give up its turn instead of blocking the
        // queue.
        level.ShowQueued(ModalWindowOrder.Level, static () => { });
        StepFrames(2);
        Assert.Equal("Shop", InSight());
        shop.Hide();
        // The window for the new level had nothing to show, so the league's window is next.
        StepFrames(1);
        Assert.Equal("League", InSight());
        // Windows that the player opens from the league's window don't end its turn.
        shop.Show();
        StepFrames(2);
        shop.Hide();
        StepFrames(2);
        Assert.Equal("League", InSight());
        // Destroyed while it still waits. The queue has to pass over it and go on to the next
        // window.
        EngineObject.DestroyNow(gone.SceneObject);
        league.Hide();
        StepFrames(1);
        Assert.Equal("Message", InSight());

        PopupWidget Add(string name)
        {
            var popup = Make<PopupWidget>(name, holder.Transform);
            popup._modalPanel = Make<UiRect>("Modal", popup.Transform).SceneObject;
            popup._modalPanel.SetActive(false);
            return popup;
        }

        // Fails when no window or more than one is visible, so a check of the name also proves
        // that the windows don't overlap.
        string InSight() => Assert.Single(Scenes.FindComponents<PopupWidget>(), static popup => popup.ModalPanel.ActiveSelf).Name;
    }

    /// <summary>A slide takes its full duration, wherever it starts.</summary>
    [Fact]
    public void GarageElementsSlideOutAndBackWithThePage()
    {
        Transform moved = new SceneObject("Board").Transform;
        AddSlide(moved);
        // Shop is not among the allowed buttons, so the board moves from 0 towards 10. Half of the
        // one second brings it to about 5.
        _bar.SwapNavigatorFocus(MainMenuPage.Shop);
        Run(0.5f);
        Assert.Equal(5f, moved.LocalPosition.X, 0.4f);
        _bar.SwapNavigatorFocus(MainMenuPage.Duel);
        Run(0.5f);
        // The way back from 5 to 0 also takes one second, so half of it leaves 2.5. At a constant
        // speed of 10 per second the board would already be at 0.
        Assert.Equal(2.5f, moved.LocalPosition.X, 0.4f);
        Run(0.6f);
        Assert.Equal(0f, moved.LocalPosition.X);
    }

    /// <summary>The page closes immediately, and its image slides out while the next page is already open.</summary>
    [Fact]
    public void ClosedPageSlidesOutAsAnImage()
    {
        Afterimage image = _home.SceneObject.AddComponent<Afterimage>();
        AddSlide(_home.Transform)._page = image;
        _menu.ShowMenuPanel(_home);
        // Slightly longer than the slide of one second, so the page has arrived at 0.
        Run(1.1f);

        // Something else covers the page for a moment.
        _menu.HideCurrentPanel();
        Run(0.5f);
        Assert.True(image.IsShown);
        Assert.Equal(5f, _home.Transform.LocalPosition.X, 0.4f);
        // Returning to the page stops the slide out and brings the page back, and the image must
        // disappear.
        _menu.ShowCurrentPanel();
        Run(1.1f);
        Assert.Equal((false, 0f), (image.IsShown, _home.Transform.LocalPosition.X));

        _menu.ShowMenuPanel(_other);
        Run(0.5f);
        Assert.Equal((_other, true), (Shown(), image.IsShown));
        Run(0.6f);
        Assert.Equal((false, 10f), (image.IsShown, _home.Transform.LocalPosition.X));
        // The player opens another page when the home page has almost slid out.
        _menu.ShowMenuPanel(_home);
        Run(1.1f);
        _bar.SwapNavigatorFocus(MainMenuPage.Shop);
        // Steps frame by frame to the moment when the page reaches 10, because the next change of
        // page has to come right at the end of the slide.
        do GameLoop.Step(1.0 / 60);
        while (!Maths.Approximately(_home.Transform.LocalPosition.X, 10f));
        _bar.SwapNavigatorFocus(MainMenuPage.Single);
        Run(1.1f);
        Assert.False(image.IsShown);
        // A page that closes before it was visible has no image that slides out.
        _menu.ShowMenuPanel(_home);
        _menu.ShowMenuPanel(_single);
        Run(0.1f);
        Assert.False(image.IsShown);
    }

    /// <summary>Opens the menu with an animation that slides this element.</summary>
    private MainMenuGarageAnimation AddSlide(Transform moved)
    {
        var slide = new SceneObject("Slides").AddComponent<MainMenuGarageAnimation>();
        slide._mainMenu = _menu;
        // The element is in place while Duel has the focus, and slides out for other pages.
        slide._allowedButtons = [_bar.GetButton(MainMenuPage.Duel)];
        slide._maxTranslationDuration = 1f;
        slide._movableElements = [new() { _elementTransform = moved, _outElementLocalPosition = new Vector3(10f, 0f, 0f) }];
        // Linear, so the expected positions are simple fractions of the 10 units.
        slide._translationCurve = AnimationCurve.Linear((0f, 0f), (1f, 1f));
        _menu.ShowInitialPanel();
        GameLoop.Step();
        return slide;
    }

    private static void Run(float seconds)
    {
        // Advances in steps of 1/60 second, so 0.5 gives 30 steps. A fraction of a step counts as
        // a whole one.
        for (int i = 0; i < seconds * 60f; i++)
            GameLoop.Step(1.0 / 60);
    }

    private MainMenuPanel? Shown()
    {
        MainMenuPanel[] shown = [.. new MainMenuPanel[] { _home, _single, _other }.Where(static panel => panel.SceneObject.ActiveSelf)];
        // Exactly one of the three panels may be active, and it must be the menu's current one, so
        // a call is a check as well as a query.
        Assert.Same(_menu.CurrentPanel, Assert.Single(shown));
        return shown[0];
    }

    private MainMenuNavigatorButton AddPage(MainMenuPage page, MainMenuPanel panel)
    {
        // The button is already a child when its position is calculated, so the three buttons are
        // at 300, 600 and 900.
        var button = Make<MainMenuNavigatorButton>($"{page}", _bar._grid);
        ((UiRect)button.Transform).AnchoredPosition = new Vector2(300f * _bar._grid.ChildCount, 0f);
        button.SceneObject.AddComponent<Button>().TargetGraphic = button.SceneObject.AddComponent<Image>();
        button._buttonText = Make<UiRect>("Text", button.Transform).SceneObject.AddComponent<Label>();
        button._HighlightedAppearance = Make<UiRect>("Open", button.Transform);
        button._page = page;
        button._previewPanel = panel;
        return button;
    }

    private T Make<T>(string name, Transform? parent = null)
        where T : Component, new()
    {
        UiRect rect = new SceneObject(name).AddComponent<UiRect>();
        rect.SetParent(parent ?? _root.Transform, keepWorldPlace: false);
        // For a UiRect the existing component is returned, because the object already has one.
        // Other types are added beside it.
        return rect as T ?? rect.SceneObject.AddComponent<T>();
    }
}
