/// <summary>The network's manager in the scene. It knows no levels and leaves the game's start-up to others.</summary>
public abstract class NetworkSingleton<T> : BaseSceneSingleton<T, SingletonNotAutoCreatable> where T : NetworkSingleton<T>
{
    protected sealed override void OnLevelPreLoad()
    {
    }

    private protected sealed override void RunStartUp()
    {
    }
}
