/// <summary>Base of the network managers in the scene. They aren't registered when a level loads, and don't start the game's services.</summary>
public abstract class NetworkSingleton<T> : BaseSceneSingleton<T, SingletonNotAutoCreatable> where T : NetworkSingleton<T>
{
    protected sealed override void OnLevelPreLoad()
    {
    }

    private protected sealed override void RunStartUp()
    {
    }
}
