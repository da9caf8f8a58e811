namespace Zorvik.Kivo.ResearchAndDevelopment.UI;

/// <summary>Caches the images of parts. Doesn't unload them, because other classes may use them, too.</summary>
public sealed class RnDIconCache : Singleton<RnDIconCache>
{
    private readonly Dictionary<string, Sprite?> _performancePartIconCache = [];

    /// <summary>Returns the image of a part, or null if there is none.</summary>
    public Sprite? GetPerformancePartIcon(string path)
    {
        if (!_performancePartIconCache.TryGetValue(path, out Sprite? icon))
        {
            icon = Resources.Load<Sprite>(path);
            _performancePartIconCache[path] = icon;
        }
        return icon;
    }

    protected override void OnDestroy()
    {
        _performancePartIconCache.Clear();
        base.OnDestroy();
    }
}
