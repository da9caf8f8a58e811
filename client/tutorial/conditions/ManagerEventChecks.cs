namespace Zorvik.Kivo.Tutorial;

// Conditions that hear from the lessons' own manager. Each has nothing to be written with.

public sealed class StartExplainLeagueCheckData : TutorialConditionData
{
    public override TutorialConditionType ConditionType => TutorialConditionType.StartExplainLeague;
    public override TutorialCondition CreateTutorialCondition() => new StartExplainLeagueCheck();
}

/// <summary>Somebody begins to explain the leagues.</summary>
public sealed class StartExplainLeagueCheck() : TutorialCondition(TutorialConditionType.StartExplainLeague)
{
    public override void RegisterCondition()
    {
        if (TutorialManager.TryGetInstance is { } manager) manager.StartExplainLeagueEvent += Latch;
        base.RegisterCondition();
    }

    public override void Delete()
    {
        if (TutorialManager.TryGetInstance is { } manager) manager.StartExplainLeagueEvent -= Latch;
    }
}

public sealed class StartOnboardingRaceCheckData : TutorialConditionData
{
    public override TutorialConditionType ConditionType => TutorialConditionType.StartOnboardingRace;
    public override TutorialCondition CreateTutorialCondition() => new StartOnboardingRaceCheck();
}

/// <summary>The race of a lesson is being loaded.</summary>
public sealed class StartOnboardingRaceCheck() : TutorialCondition(TutorialConditionType.StartOnboardingRace)
{
    public override void RegisterCondition()
    {
        if (TutorialManager.TryGetInstance is { } manager) manager.LaunchOnBoardingRaceEvent += Latch;
        base.RegisterCondition();
    }

    public override void Delete()
    {
        if (TutorialManager.TryGetInstance is { } manager) manager.LaunchOnBoardingRaceEvent -= Latch;
    }
}

public sealed class EndRaceWinSeriesDisplayedCheckData : TutorialConditionData
{
    public override TutorialConditionType ConditionType => TutorialConditionType.EndRaceWinSeriesDisplayed;
    public override TutorialCondition CreateTutorialCondition() => new EndRaceWinSeriesDisplayedCheck();
}

/// <summary>After a duel the player has seen how many he won in a row.</summary>
public sealed class EndRaceWinSeriesDisplayedCheck() : TutorialCondition(TutorialConditionType.EndRaceWinSeriesDisplayed)
{
    public override void RegisterCondition()
    {
        if (TutorialManager.TryGetInstance is { } manager) manager.DuelWinSeriesDisplayedEvent += Latch;
        base.RegisterCondition();
    }

    public override void Delete()
    {
        if (TutorialManager.TryGetInstance is { } manager) manager.DuelWinSeriesDisplayedEvent -= Latch;
    }
}
