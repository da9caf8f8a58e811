/// <summary>
/// Base class of the network managers in the scene. Unlike other managers, they are only registered when their level is activated, and don't call
/// <see cref="StaticConstructorAttribute.Initialize"/>.
/// </summary>
public abstract class NetworkSingleton<T> : BaseSceneSingleton<T, SingletonNotAutoCreatable>
    where T : NetworkSingleton<T>
{
    protected sealed override void OnLevelPreLoad() { }

    private protected sealed override void RunStartUp() { }
}
