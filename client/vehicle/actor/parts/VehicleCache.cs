using Zorvik.Common;

namespace Zorvik.Vehicle;

/// <summary>
/// Caches the bundles of parts and liveries that were shown on cars, so that they can be shown again immediately. Cleared after each game mode.
/// </summary>
public sealed class VehicleCache : TrueSingleton<VehicleCache>
{
    private static readonly Dictionary<string, IAsyncRef> _arefs = [];

    public void CacheVehicle(string path)
    {
        if (path.Length == 0 || _arefs.ContainsKey(path)) return;
        var reference = new IAsyncRef { FilePath = path };
        _arefs.Add(path, reference);
        RoutineManager.Start(reference.LoadAsync());
        if (GameManager.TryGetInstance is { } game) game.GameModeStopped += Empty;
    }

    protected override void OnNullify() => _arefs.Clear();

    private void Empty(IGameMode stopped) => _arefs.Clear();
}
