using Zorvik.Kivo.Tutorial;

/// <summary>Selects where the game begins. Evaluated again on each call.</summary>
public class GameStartContextSelector : Component
{
    [Authored] internal GameStartContext _defaultStartContext = new();

    public virtual GameStartContext EvaluateStartContext() =>
        TutorialManager.TryGetInstance is { } tutorial && tutorial.ShouldLaunchOnboardingRace()
            ? tutorial.OnBoardingStartContext : _defaultStartContext;
}
