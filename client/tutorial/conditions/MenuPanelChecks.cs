/*
 * Turns events of the back button and of main menu panels into met conditions. Each condition
 * subscribes Latch, or a small handler that calls it, and Delete removes it again. Panels are kept
 * in fields, because the menu may hold other instances by the time of Delete. The league change
 * condition differs: it waits for the main menu to start before it looks for its panel.
 */
using Zorvik.Kivo.Event.UI;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.ResearchAndDevelopment.UI;

namespace Zorvik.Kivo.Tutorial;

// Conditions that use events of main menu panels. They have no settings.

public sealed class BackButtonPressedCheckData : TutorialConditionData
{
    public override TutorialConditionType ConditionType => TutorialConditionType.BackButtonPressed;

    public override TutorialCondition CreateTutorialCondition() => new BackButtonPressedCheck();
}

/// <summary>Met when the player presses the back button, or closes the parts list or the league overview.</summary>
public sealed class BackButtonPressedCheck() : TutorialCondition(TutorialConditionType.BackButtonPressed)
{
    private RnDMenu? _research;
    private LeagueInfosWidget? _leagues;

    public override void RegisterCondition()
    {
        if (BackButton.TryGetInstance is { } back)
            back.BackButtonPressedEvent += Latch;
        UIMainMenu? menu = Common.MainMenu.MainMenu.Current?.UIMainMenu;
        _research = menu?.RndPanel;
        if (_research is { } research)
            research.InventoryTabClosedEvent += Latch;
        // The league overview is watched only if it is open at registration. One opened later
        // doesn't meet the condition when it closes.
        _leagues = menu?.LeagueInfosPanel is { IsShown: true } shown ? shown : null;
        if (_leagues is { } leagues)
            leagues.WindowClosedEvent += OnLeaguesClosed;
        base.RegisterCondition();
    }

    public override void Delete()
    {
        if (BackButton.TryGetInstance is { } back)
            back.BackButtonPressedEvent -= Latch;
        if (_research != null)
            _research.InventoryTabClosedEvent -= Latch;
        if (_leagues != null)
            _leagues.WindowClosedEvent -= OnLeaguesClosed;
        _research = null;
        _leagues = null;
    }

    /// <summary>
    /// The event passes the closed window, which Latch doesn't take.
    /// </summary>
    private void OnLeaguesClosed(IModalWindow leagues) => Latch();
}

public sealed class CloseLeagueChangePanelCheckData : TutorialConditionData
{
    public override TutorialConditionType ConditionType => TutorialConditionType.CloseLeagueChangeWidget;

    public override TutorialCondition CreateTutorialCondition() => new CloseLeagueChangePanelCheck();
}

/// <summary>Met when the player has closed the panel about their change of league. This panel appears only when the main menu starts.</summary>
public sealed class CloseLeagueChangePanelCheck() : TutorialCondition(TutorialConditionType.CloseLeagueChangeWidget)
{
    private LeagueChangeWidget? _widget;

    /// <summary>
    /// Leaves out the base call on purpose: the condition counts as registered only once the main
    /// menu starts. Even if the menu is already running, it waits for the next start.
    /// </summary>
    public override void RegisterCondition()
    {
        if (TutorialManager.TryGetInstance is { } manager)
            manager.GameModeStartedEvent += OnGameModeStarted;
    }

    public override void Delete()
    {
        if (TutorialManager.TryGetInstance is { } manager)
            manager.GameModeStartedEvent -= OnGameModeStarted;
        ClearWidget();
    }

    private void OnGameModeStarted(IGameMode mode)
    {
        if (mode is not Common.MainMenu.MainMenu menu)
            return;
        base.RegisterCondition();
        // The menu can start several times before Delete. Letting go of the previous panel first
        // means that only the panel of the newest menu can meet the condition.
        ClearWidget();
        _widget = menu.UIMainMenu?.LeagueChangeWidget;
        if (_widget is { } widget)
            widget.ClosePanelEvent += Latch;
    }

    /// <summary>
    /// Used both when the menu starts again and on Delete; does nothing if no panel is held.
    /// </summary>
    private void ClearWidget()
    {
        if (_widget != null)
            _widget.ClosePanelEvent -= Latch;
        _widget = null;
    }
}

public sealed class OpenGPEventSeriesPanelCheckData : TutorialConditionData
{
    public override TutorialConditionType ConditionType => TutorialConditionType.OpenGPEventSeriesPanel;

    public override TutorialCondition CreateTutorialCondition() => new OpenGPEventSeriesPanelCheck();
}

/// <summary>Met when the player opens a grand prix.</summary>
public sealed class OpenGPEventSeriesPanelCheck() : TutorialCondition(TutorialConditionType.OpenGPEventSeriesPanel)
{
    /// <summary>
    /// The event is static, so it keeps a reference to this condition until Delete is called,
    /// whatever happens to the panel or the menu.
    /// </summary>
    public override void RegisterCondition()
    {
        GPEventUISeriesSubPanel.OpenSeriesPanelEvent += Latch;
        base.RegisterCondition();
    }

    public override void Delete() => GPEventUISeriesSubPanel.OpenSeriesPanelEvent -= Latch;
}
