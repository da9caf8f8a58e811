using QuorProfile;
using SeasonalContent;
using Transitions;
using Zorvik.Localization;

namespace Zorvik.UI;

/// <summary>A screen of an event around one car. A button leads to it, which slides in beside the map while nothing else is open there.</summary>
public abstract class ICarEventMenu : BaseUIHandler
{
    [Authored] internal CarEventButton _menuButton = null!;
    [Authored] internal LocalizedRichText _eventTitleButton = null!;
    [Authored] internal Label _timeLeftButtonText = null!;

    private MenuContextManager? _contextMgr;
    private TimeSpan _lastSpan = TimeSpan.MinValue;

    public CarEventAgent Agent { get; private set; } = null!;
    public CarEventDescription CarEventDesc { get; private set; } = null!;
    public QuorCarEventProfile CarEventProfile { get; private set; } = null!;

    protected string CarName { get; private set; } = "";

    /// <summary>Before the screen wakes. The player has joined the event.</summary>
    public virtual void Bind(CarEventAgent agent)
    {
        (Agent, CarEventDesc, CarEventProfile) = (agent, agent.CarEventDescription!, agent.CarEventProfile!);
        CarName = CarEventHelpers.GetVehicleName(CarEventDesc, agent is CarEventAgentPreview ? SeasonalContentPhase.Preview : SeasonalContentPhase.Ongoing);
        _eventTitleButton.AddReplacementString("%%carName%%", CarName);
    }

    protected override void OnEnable()
    {
        _contextMgr = MenuContext.MenuContextManager;
        _contextMgr.ContextChange += OnContextChange;
        if (TransitionManager.TryGetInstance is { } transitions) transitions.TransitionFinishedEvent += CheckVisibility;
    }

    protected override void OnDisable()
    {
        if (_contextMgr is { } manager) manager.ContextChange -= OnContextChange;
        if (TransitionManager.TryGetInstance is { } transitions) transitions.TransitionFinishedEvent -= CheckVisibility;
        _contextMgr = null;
        base.OnDisable();
    }

    protected override void OnFirstFrame() => CheckVisibility();

    protected override void OnFrame()
    {
        TimeSpan span = Agent.UtcEnd - SeasonalManager.GetSeasonalUTCNow();
        if (span < TimeSpan.Zero) span = TimeSpan.Zero;
        if (IsSame(span, _lastSpan)) return;
        _lastSpan = span;
        ShowTimeLeft(LocalizationTools.FormatDDHHMMSS(span, LocalizationTools.TimeSeparator.Space));
    }

    protected virtual void ShowTimeLeft(string time) => _timeLeftButtonText.Text = time;

    /// <summary>In the smallest unit that is shown.</summary>
    private static bool IsSame(TimeSpan a, TimeSpan b) => a.Days == b.Days && a.Hours == b.Hours
        && (a.Days > 0 || a.Minutes == b.Minutes && (a.Hours > 0 || a.Seconds == b.Seconds));

    private void OnContextChange(MenuContext? context) => CheckVisibility();

    private void CheckVisibility()
    {
        if (_contextMgr?.GetLastNonModalContext() is not MapUIMenuContext) _menuButton.HideButton();
        else if (TransitionManager.TryGetInstance is { IsInTransition: false }) _menuButton.ShowButton();
    }
}

/// <summary>Waits beyond the edge of the screen.</summary>
public sealed class CarEventButton : RectTranslator
{
    public void ShowButton() => Play();
    public void HideButton() => PlayBack();
}
