namespace Zorvik.Assets.Startup;

/// <summary>
/// An area's managers and canvases that live as long as the game. The start level collects them: they wake after those of the screens, and
/// before the game manager if their order is below 0, else after it.
/// </summary>
internal interface IStartManagers
{
    static virtual int Order => 0;

    static abstract void AddTo(StartParts start);
}
