namespace Zorvik.GameManagement;

/// <summary>An image displayed while the game starts.</summary>
[Storable]
public sealed class CustomSplashElement
{
    [Authored]
    internal SceneObject _container = null!;

    /// <summary>Seconds.</summary>
    [Authored]
    internal float _displayTime = 2f;

    public SceneObject Container => _container;
    public float DisplayTime => _displayTime;
}
