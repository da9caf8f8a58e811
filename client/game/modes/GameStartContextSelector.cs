/// <summary>Chooses where the game begins, anew each time it is asked.</summary>
public class GameStartContextSelector : Component
{
    [Authored] internal GameStartContext _defaultStartContext = new();

    public virtual GameStartContext EvaluateStartContext() => _defaultStartContext;
}
