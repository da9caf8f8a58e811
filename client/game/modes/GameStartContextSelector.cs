/// <summary>Chooses where the game begins, anew each time it is asked.</summary>
public class GameStartContextSelector : Component
{
    [Authored] internal GameStartContext _defaultStartContext = new();

    /// <summary>Comes first until the player has accepted the terms of use. Without a scene there are none to accept.</summary>
    [Authored] internal GameStartContext _termsContext = new();

    public virtual GameStartContext EvaluateStartContext() =>
        _termsContext.StartScene.Length > 0 && !EULAPanel.IsAccepted ? _termsContext : _defaultStartContext;
}
