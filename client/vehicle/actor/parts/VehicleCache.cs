using Zorvik.Common;

namespace Zorvik.Vehicle;

/// <summary>Keeps the bundles of car parts and decals loaded for later use, until the game mode ends.</summary>
public sealed class VehicleCache : TrueSingleton<VehicleCache>
{
    private static readonly Dictionary<string, IAsyncRef> _arefs = [];

    public void CacheVehicle(string path)
    {
        if (path.Length == 0 || _arefs.ContainsKey(path))
            return;
        var reference = new IAsyncRef { FilePath = path };
        _arefs.Add(path, reference);
        RoutineManager.Start(reference.LoadAsync());
        if (GameManager.TryGetInstance is { } game)
            game.GameModeStopped += Empty;
    }

    protected override void OnNullify() => _arefs.Clear();

    private void Empty(IGameMode stopped) => _arefs.Clear();
}
