using Zorvik.Kivo.Tutorial;

/// <summary>Selects where the game begins: at the start of the tutorial for new players, otherwise in the default mode.</summary>
public class GameStartContextSelector : Component
{
    [Authored]
    internal GameStartContext _defaultStartContext = new();

    public virtual GameStartContext EvaluateStartContext() =>
        TutorialManager.TryGetInstance is { } tutorial && tutorial.ShouldLaunchOnboardingRace()
            ? tutorial.OnBoardingStartContext
            : _defaultStartContext;
}
