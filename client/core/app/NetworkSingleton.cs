/// <summary>Base of the network managers in the scene. Ignores levels and doesn't run the game's start-up.</summary>
public abstract class NetworkSingleton<T> : BaseSceneSingleton<T, SingletonNotAutoCreatable> where T : NetworkSingleton<T>
{
    protected sealed override void OnLevelPreLoad()
    {
    }

    private protected sealed override void RunStartUp()
    {
    }
}
