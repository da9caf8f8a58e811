/*
 * Connects three events of the tutorial manager to conditions: the start of the league
 * explanation, the launch of a tutorial race and the end of the victory animation. The data
 * classes create the conditions, which pass the event straight to Latch. Registration subscribes
 * and Delete unsubscribes, so the two calls belong together.
 */
namespace Zorvik.Kivo.Tutorial;

// Conditions that use events of the tutorial manager. They have no settings.

public sealed class StartExplainLeagueCheckData : TutorialConditionData
{
    public override TutorialConditionType ConditionType => TutorialConditionType.StartExplainLeague;

    public override TutorialCondition CreateTutorialCondition() => new StartExplainLeagueCheck();
}

/// <summary>Met when the explanation of the leagues starts.</summary>
public sealed class StartExplainLeagueCheck() : TutorialCondition(TutorialConditionType.StartExplainLeague)
{
    /// <summary>
    /// Only an event raised after this call counts, so register before the explanation starts.
    /// Without a manager, the condition is registered but has no event that could meet it.
    /// </summary>
    public override void RegisterCondition()
    {
        if (TutorialManager.TryGetInstance is { } manager)
            manager.StartExplainLeagueEvent += Latch;
        base.RegisterCondition();
    }

    public override void Delete()
    {
        if (TutorialManager.TryGetInstance is { } manager)
            manager.StartExplainLeagueEvent -= Latch;
    }
}

public sealed class StartOnboardingRaceCheckData : TutorialConditionData
{
    public override TutorialConditionType ConditionType => TutorialConditionType.StartOnboardingRace;

    public override TutorialCondition CreateTutorialCondition() => new StartOnboardingRaceCheck();
}

/// <summary>Met when a tutorial race starts loading.</summary>
public sealed class StartOnboardingRaceCheck() : TutorialCondition(TutorialConditionType.StartOnboardingRace)
{
    public override void RegisterCondition()
    {
        if (TutorialManager.TryGetInstance is { } manager)
            manager.LaunchOnBoardingRaceEvent += Latch;
        base.RegisterCondition();
    }

    /// <summary>
    /// Removing a handler that was never added does nothing, so Delete may also run on an
    /// unregistered condition or twice.
    /// </summary>
    public override void Delete()
    {
        if (TutorialManager.TryGetInstance is { } manager)
            manager.LaunchOnBoardingRaceEvent -= Latch;
    }
}

public sealed class EndRaceWinSeriesDisplayedCheckData : TutorialConditionData
{
    public override TutorialConditionType ConditionType => TutorialConditionType.EndRaceWinSeriesDisplayed;

    public override TutorialCondition CreateTutorialCondition() => new EndRaceWinSeriesDisplayedCheck();
}

/// <summary>Met when the victory animation after a duel has been shown.</summary>
public sealed class EndRaceWinSeriesDisplayedCheck() : TutorialCondition(TutorialConditionType.EndRaceWinSeriesDisplayed)
{
    /// <summary>
    /// The step doesn't treat this as a race condition, so a decided race doesn't end the step
    /// before the animation has been shown.
    /// </summary>
    public override void RegisterCondition()
    {
        if (TutorialManager.TryGetInstance is { } manager)
            manager.DuelWinSeriesDisplayedEvent += Latch;
        base.RegisterCondition();
    }

    public override void Delete()
    {
        if (TutorialManager.TryGetInstance is { } manager)
            manager.DuelWinSeriesDisplayedEvent -= Latch;
    }
}
