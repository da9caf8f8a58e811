using Zorvik.Kivo.Tutorial;

/// <summary>Chooses where the game begins, anew each time it is asked.</summary>
public class GameStartContextSelector : Component
{
    [Authored] internal GameStartContext _defaultStartContext = new();

    public virtual GameStartContext EvaluateStartContext() =>
        TutorialManager.TryGetInstance is { } tutorial && TutorialManager.ShouldLaunchOnboardingRace()
            ? tutorial.OnBoardingStartContext : _defaultStartContext;
}
