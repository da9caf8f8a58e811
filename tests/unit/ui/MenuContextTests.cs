/*
 * Opens and closes screens through the MenuContextManager and checks which contexts remain, in
 * which order, and which screen has the focus. Do translates short steps such as "A" or "b" into
 * calls, and _screens keeps the latest screen for each letter. A Screen notes its focus when the
 * manager sets up or tears down its callbacks, and its button shows where the selection goes.
 * Other tests cover blocked back steps, replacing the manager, screens that load late and contexts
 * that close twice.
 */
using Zorvik.UI;
using static MenuContext;

namespace Zorvik.Tests.Ui;

/// <summary>Which screen has the focus after a series of screens was opened and closed.</summary>
public sealed class MenuContextTests : GameTest
{
    /// <summary>
    /// Attribute arguments must be constants, so the flags used by the theories are named here.
    /// </summary>
    private const ContextFlags Modal = ContextFlags.Modal;
    private const ContextFlags ByGame = ContextFlags.Modal | ContextFlags.GameDriven;

    /// <summary>
    /// Taken once for each test. It still refers to the old manager after a test has put a new one
    /// into the container.
    /// </summary>
    private readonly MenuContextManager _menus = MenuContextContainer.Instance.MenuContextManager;
    private readonly Dictionary<string, Screen> _screens = [];
    private readonly List<string> _received = [];

    /// <summary>
    /// A capital letter opens a screen, and the small letter closes it. With "-", it closes as soon as no other screen covers it. M, N and W are
    /// modal, and W stays above the others. F begins a branch, and "/" switches to the next branch.
    /// </summary>
    /// <param name="open">The open screens of the current branch, from bottom to top.</param>
    [Theory]
    [InlineData("A B C", "A B C", "C")]
    [InlineData("A B b", "A", "A")]
    [InlineData("A M B", "A B M", "M")]
    [InlineData("A M B m", "A B", "B")]
    [InlineData("A M B b", "A M", "M")]
    [InlineData("A W M", "A M W", "W")]
    [InlineData("A W M w", "A M", "M")]
    [InlineData("A M W m w", "A", "A")]
    [InlineData("A M N n", "A M", "M")]
    [InlineData("A M N m", "A N", "N")]
    [InlineData("A M N m n", "A", "A")]
    [InlineData("A B C b-", "A B C", "C")]
    [InlineData("A B C b- c", "A", "A")]
    [InlineData("A F", "F", "F")]
    [InlineData("A B F /", "A B", "B")]
    [InlineData("A B F / /", "F", "F")]
    [InlineData("A F f", "A", "A")]
    [InlineData("A F M /", "A M", "M")]
    public void FocusIsOnTheTopmostScreen(string steps, string open, string focused)
    {
        foreach (string step in steps.Split(' '))
            Do(step);
        Assert.Equal(open, string.Join(' ', _menus.ContextList.Select(static context => context.Handler!.Name)));
        Assert.Equal(focused, _menus.GetLastContext()!.Handler!.Name);
        // Looks at all screens, including covered ones and those of other branches, so a screen
        // that wasn't told about losing the focus fails the test.
        Assert.Equal([focused], _screens.Values.Where(static screen => screen.HasFocus).Select(static screen => screen.Name));
        Assert.Same(_screens[focused].Control, EventSystem.Current!.Selected);
    }

    [Fact]
    public void DialogKeepsItsSelectionWhenScreensBelowChange()
    {
        Do("A");
        Do("M");
        SceneObject second = _screens["M"].AddControl();
        EventSystem.Current!.Select(second);
        // B is opened below the modal M, so neither its opening nor its closing may take the
        // selection away from the second control.
        Do("B");
        Assert.Same(second, EventSystem.Current.Selected);
        Do("b");
        Assert.Same(second, EventSystem.Current.Selected);
        // Navigation stays confined to the dialog.
        Assert.Same(_screens["M"].Transform, EventSystem.Current.NavigationRoot);
    }

    [Fact]
    public void BackDoesNothingUntilItsPreventerIsRemoved()
    {
        Do("A");
        Do("B");
        _menus.ContextCancelled += context => _received.Add(context.Handler?.Name ?? "gone");
        _menus.AddNonBackableContextPreventer(typeof(MenuContext), this);
        // The same preventer is added twice, but a single removal below is enough to allow going
        // back again.
        _menus.AddNonBackableContextPreventer(typeof(MenuContext), this);
        _menus.Back();
        Assert.Equal("B", _menus.GetLastContext()!.Handler!.Name);
        _menus.RemoveNonBackableContextPreventer(typeof(MenuContext), this);
        _menus.Back();
        Assert.Equal("A", _menus.GetLastContext()!.Handler!.Name);
        // The blocked attempt must not report a cancelled context; only the successful one does.
        Assert.Single(_received);
    }

    [Fact]
    public void NewMenuContextManagerKeepsTheOpenScreens()
    {
        Do("A");
        Do("M");
        int changes = 0;
        _menus.ContextChange += _ => changes++;
        // The new manager takes over the open contexts and the subscribers of ContextChange. The
        // handler was added to the old manager, yet it counts the pop on the new one, while the
        // handover itself isn't counted.
        MenuContextContainer.Instance.MenuContextManager = new MenuContextManager();
        MenuContextManager next = MenuContextContainer.Instance.MenuContextManager;
        Assert.Equal(["A", "M"], next.ContextList.Select(static context => context.Handler!.Name));
        next.PopCurrentContext(ignoreModal: false);
        Assert.Equal((1, "A"), (changes, next.GetLastContext()!.Handler!.Name));
        next.Reset();
        next.PushContext(new MenuContext(null, null));
        // Reset also drops the subscribers, so the push isn't counted.
        Assert.Equal(1, changes);
    }

    [Fact]
    public void ScreenThatLoadsLateGetsTheFocusOfItsContext()
    {
        Do("A");
        var context = new MenuContext(null, null);
        _menus.PushContext(context);
        // The context has no handler yet, but already takes the selection away from the screen
        // below.
        Assert.Null(EventSystem.Current!.Selected);
        Screen late = Make("L");
        context.OnHandlerLoaded(late);
        Assert.True(late.HasFocus);
        Assert.Same(late.Control, EventSystem.Current.Selected);
        EngineObject.DestroyNow(late.SceneObject);
        // Destroying the screen also closes its context, so A is on top again.
        Assert.Equal("A", _menus.GetLastContext()!.Handler!.Name);
    }

    /// <summary>Some screens are unloaded when they close, which closes their context a second time.</summary>
    [Theory]
    [InlineData(DEFAULT_FLAGS)]
    [InlineData(Modal)]
    public void ContextThatClosesTwiceDoesntCloseTheOneBelow(ContextFlags flags)
    {
        Do("A");
        _menus.PushContext(new MenuContext(_screens["B"] = Make("B"), null, flags));
        // This context pops itself once more while it is being removed. The second pop must not
        // hit B, which is on top by then.
        _menus.PushContext(new SelfClosing(flags));
        _menus.PopCurrentContext(ignoreModal: false);
        Assert.Equal(["A", "B"], _menus.ContextList.Select(static context => context.Handler!.Name));
        Assert.True(_screens["B"].HasFocus);
    }

    /// <summary>
    /// Runs one step of the notation. The first letter, as a capital, is the key in _screens, so a
    /// step equal to its key opens a screen and a small letter closes one.
    /// </summary>
    private void Do(string step)
    {
        // The selection needs an event system, so it is made before the first screen opens.
        if (EventSystem.Current is null)
            new SceneObject("events").AddComponent<EventSystem>();
        string name = step[..1].ToUpperInvariant();
        // The slash is tested first, because it equals its own capital and would otherwise open a
        // screen. The "-" form pops the context itself, which waits while it is covered: in "A B C
        // b- c", B stays until C closes, and then both are gone. A plain small letter removes the
        // context wherever it is.
        if (step == "/")
            _menus.SwitchContextBranch(ignoreModal: true);
        else if (step.EndsWith('-'))
            _screens[name].MenuContext!.Pop();
        else if (step != name)
            _menus.RemoveContextInAllHierarchy(_screens[name].MenuContext!);
        else
        {
            ContextFlags flags = name switch
            {
                "M" or "N" => Modal,
                "W" => ByGame,
                _ => DEFAULT_FLAGS,
            };
            // Opening a letter again replaces its screen in the dictionary, so later steps refer
            // to the newest one.
            var context = new MenuContext(_screens[name] = Make(name), null, flags);
            if (name == "F")
                _menus.PushFirstLevelContext(context, null);
            else
                _menus.PushContext(context);
        }
    }

    private static Screen Make(string name)
    {
        var screen = new SceneObject(name, typeof(UiRect), typeof(CanvasGroup)).AddComponent<Screen>();
        screen.Control = screen.AddControl();
        return screen;
    }

    private sealed class SelfClosing(ContextFlags flags) : MenuContext(null, null, flags)
    {
        private bool _isClosing;

        public override void OnRemove()
        {
            if (!_isClosing)
            {
                // Set before Pop, because Pop can lead back into OnRemove and would otherwise
                // repeat without end.
                _isClosing = true;
                Pop();
            }
            base.OnRemove();
        }
    }

    private sealed class Screen : BaseUIHandler
    {
        public SceneObject Control = null!;

        /// <summary>
        /// Changes only through the two callbacks below, so it shows what the manager told the
        /// screen, not what is selected.
        /// </summary>
        public bool HasFocus { get; private set; }

        /// <summary>
        /// Adds a button as a child, so that the screen has something to select. Make stores the
        /// first one in Control, and a test can add more.
        /// </summary>
        public SceneObject AddControl()
        {
            var control = new SceneObject("control", typeof(UiRect), typeof(Button));
            control.Transform.SetParent(Transform);
            return control;
        }

        public override void SetupHandlerCallbacks() => HasFocus = true;

        public override void TearDownHandlerCallbacks() => HasFocus = false;
    }
}
