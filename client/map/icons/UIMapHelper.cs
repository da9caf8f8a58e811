namespace Zorvik.UI;

/// <summary>Has the pictures of the world map's icons while the map is open.</summary>
public sealed class UIMapHelper : Singleton<UIMapHelper>
{
    [Authored] internal DaridIconParameters.MapDaridIconParameters _daridIconParameters = null!;

    public DaridIconParameters.MapDaridIconParameters DaridIconParameters => _daridIconParameters;
}
