namespace Zorvik.Assets.Startup;

/// <summary>
/// An area's managers and canvases that exist as long as the game runs. They are added to the start level and activated after those of the screens:
/// before the game manager if their order is below 0, otherwise after it.
/// </summary>
internal interface IStartManagers
{
    static virtual int Order => 0;

    static abstract void AddTo(StartParts start);
}
