/// <summary>
/// Base class of the network managers in the scene. Unlike other managers, they aren't registered before their level is activated, and they don't
/// start the game's services.
/// </summary>
public abstract class NetworkSingleton<T> : BaseSceneSingleton<T, SingletonNotAutoCreatable> where T : NetworkSingleton<T>
{
    protected sealed override void OnLevelPreLoad()
    {
    }

    private protected sealed override void RunStartUp()
    {
    }
}
