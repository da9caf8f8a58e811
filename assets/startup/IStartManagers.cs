namespace Zorvik.Assets.Startup;

/// <summary>
/// Adds an area's managers and canvases, which exist as long as the game runs. If the order is below 0, they are activated before the game manager.
/// </summary>
internal interface IStartManagers
{
    static virtual int Order => 0;

    static abstract void AddTo(StartParts start);
}
