using QuorProfile;
using SeasonalContent;
using Transitions;
using Zorvik.Localization;

namespace Zorvik.UI;

/// <summary>Base class for the screens of a car event. Each screen has a button beside the map.</summary>
public abstract class ICarEventMenu : BaseUIHandler
{
    [Authored]
    internal CarEventButton _menuButton = null!;

    private SeasonalContentPhase _menuPhase = SeasonalContentPhase.Unknown;
    private bool _isShown;
    private MenuContextManager? _contextMgr;
    private MenuContext? _currentContext;
    private TimeSpan _lastSpan = TimeSpan.MinValue;

    /// <summary>The event phase that the screen is for.</summary>
    public SeasonalContentPhase MenuPhase => _menuPhase;
    public bool IsShown => _isShown;
    public bool MenuButton => _menuButton != null;

    public CarEventAgent Agent { get; private set; } = null!;
    public CarEventDescription CarEventDesc { get; private set; } = null!;
    public QuorCarEventProfile CarEventProfile { get; private set; } = null!;

    protected string CarName { get; private set; } = "";

    /// <summary>Sets the event of the screen. Called before the screen is activated.</summary>
    public virtual void Bind(CarEventAgent agent)
    {
        Agent = agent;
        CarEventDesc = agent.CarEventDescription!;
        CarEventProfile = agent.CarEventProfile!;
        _menuPhase = agent is CarEventAgentPreview ? SeasonalContentPhase.Preview : SeasonalContentPhase.Ongoing;
        CarName = CarEventHelpers.GetVehicleName(CarEventDesc, _menuPhase);
    }

    /// <summary>Returns whether the event is still in the phase that the screen is for.</summary>
    public bool IsPhaseCurrent() => CarEventProfile.Phase == _menuPhase;

    /// <summary>Always returns true. If another screen needs the space, <see cref="EnableMenuButton"/> hides the button.</summary>
    public bool IsRightContext() => true;

    public void EnableMenuButton(bool enable) => _menuButton.SceneObject.SetActive(enable);

    protected override void OnEnable()
    {
        _contextMgr = MenuContext.MenuContextManager;
        _contextMgr.ContextChange += OnContextChange;
        if (SeasonalManager.TryGetInstance is { } seasons)
        {
            seasons.AgentStarted += OnAgentChanged;
            seasons.AgentEnded += OnAgentChanged;
        }
        if (TransitionManager.TryGetInstance is { } transitions)
            transitions.TransitionFinishedEvent += CheckVisibility;
    }

    protected override void OnDisable()
    {
        Unsubscribe();
        base.OnDisable();
    }

    protected override void OnDestroy()
    {
        Unsubscribe();
        _currentContext = null;
        base.OnDestroy();
    }

    protected override void OnFirstFrame()
    {
        _menuButton.Init(_menuPhase, CarEventDesc.UISettings);
        CheckVisibility();
    }

    /// <summary>Updates the remaining time when its smallest visible unit changes.</summary>
    protected override void OnFrame()
    {
        TimeSpan span = CarEventDesc.GetUtcDate(CarEventProfile.Phase, SeasonalPhaseEvent.End) - SeasonalManager.GetSeasonalUTCNow();
        if (span < TimeSpan.Zero)
            span = TimeSpan.Zero;
        if (IsSame(span, _lastSpan))
            return;
        _lastSpan = span;
        ShowTimeLeft(LocalizationTools.FormatDDHHMMSS(span, LocalizationTools.TimeSeparator.Space));
    }

    protected abstract void ShowTimeLeft(string time);

    private static bool IsSame(TimeSpan a, TimeSpan b)
    {
        if (a.Days != b.Days || a.Hours != b.Hours)
            return false;
        if (a.Days > 0)
            return true;
        if (a.Minutes != b.Minutes)
            return false;
        return a.Hours > 0 || a.Seconds == b.Seconds;
    }

    private void OnContextChange(MenuContext? context)
    {
        if (ReferenceEquals(context, _currentContext))
            return;
        _currentContext = context;
        // Other screens need the space of the button.
        EnableMenuButton(_contextMgr?.GetLastNonModalContext() is MapUIMenuContext or Map.MenuContextChampionship);
        CheckVisibility();
    }

    private void OnAgentChanged(SeasonalContentAgent agent) => CheckVisibility();

    /// <summary>Shows the button if no transition is running and the event is in the screen's phase.</summary>
    private void CheckVisibility()
    {
        if (TransitionManager.TryGetInstance is { IsInTransition: false } && IsPhaseCurrent() && IsRightContext())
            ShowButton();
    }

    private void ShowButton()
    {
        if (_isShown)
            return;
        _isShown = true;
        _menuButton.ShowButton();
    }

    private void Unsubscribe()
    {
        if (_contextMgr is { } manager)
            manager.ContextChange -= OnContextChange;
        if (SeasonalManager.TryGetInstance is { } seasons)
        {
            seasons.AgentStarted -= OnAgentChanged;
            seasons.AgentEnded -= OnAgentChanged;
        }
        if (TransitionManager.TryGetInstance is { } transitions)
            transitions.TransitionFinishedEvent -= CheckVisibility;
        _contextMgr = null;
    }
}
