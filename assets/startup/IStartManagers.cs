namespace Zorvik.Assets.Startup;

/// <summary>
/// Adds an area's managers and canvases, which exist as long as the game runs. They are activated after the start level's own screens: before the
/// game manager if their order is below 0, otherwise after it.
/// </summary>
internal interface IStartManagers
{
    static virtual int Order => 0;

    static abstract void AddTo(StartParts start);
}
