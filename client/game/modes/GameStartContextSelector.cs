using Zorvik.Kivo.Tutorial;

/// <summary>Chooses where the game begins, anew each time it is asked.</summary>
public class GameStartContextSelector : Component
{
    [Authored] internal GameStartContext _defaultStartContext = new();

    public virtual GameStartContext EvaluateStartContext() =>
        TutorialManager.TryGetInstance is { } tutorial && tutorial.ShouldLaunchOnboardingRace()
            ? tutorial.OnBoardingStartContext : _defaultStartContext;
}
