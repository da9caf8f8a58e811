namespace Zorvik.Kivo.ResearchAndDevelopment.UI;

/// <summary>The pictures of parts, each searched for once. They belong to the engine, so others may show them as well.</summary>
public sealed class RnDIconCache : Singleton<RnDIconCache>
{
    private readonly Dictionary<string, Sprite?> _performancePartIconCache = [];

    /// <summary>Null where there is no picture.</summary>
    public Sprite? GetPerformancePartIcon(string path)
    {
        if (!_performancePartIconCache.TryGetValue(path, out Sprite? icon)) _performancePartIconCache[path] = icon = Resources.Load<Sprite>(path);
        return icon;
    }

    protected override void OnDestroy()
    {
        _performancePartIconCache.Clear();
        base.OnDestroy();
    }
}
