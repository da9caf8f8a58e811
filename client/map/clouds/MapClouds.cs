/*
 * Shows, hides, fades and highlights the clouds of the map, and finds the zone whose cloud a ray
 * hits. Callers name a zone by its UniqueID, which the catalog turns into a ZoneId, the one-based
 * place of the cloud in _clouds. Fades are coroutines that FadeCloudObject starts and keeps in a
 * list, while highlights are objects that OnFrame updates and removes once they are hidden.
 * OnDestroy ends both. Both also rely on UseAlphaShader to make the materials transparent first.
 */
using System.Collections;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Common.Player;

namespace Map;

/// <summary>The clouds over undiscovered zones, and two more at the edge of the map.</summary>
public sealed class MapClouds : Component
{
    internal const string OpaqueShaderName = "Zorvik/Legacy/Common/UnlitOpaqueScroller";
    internal const string AlphaShaderName = "Zorvik/Legacy/Common/UnlitAlphaBlendScroller";

    /// <summary>Render queue of the clouds, after opaque objects and before glowing ones.</summary>
    internal const int CloudQueue = 3003;

    internal static readonly PropertyId Fade = "_Fade";

    /// <summary>The clouds of the zones. The first cloud belongs to zone 1.</summary>
    [Authored]
    internal List<SceneObject> _clouds = [];

    [Authored]
    internal SceneObject? _borderCloudLimit;

    [Authored]
    internal SceneObject? _borderCloudMask;

    /// <summary>
    /// Has to be assigned before the first fade or highlight, since both read their curve and
    /// durations from it.
    /// </summary>
    [Authored]
    internal MapParameters _mapParameters = null!;

    private static Listeners<Action<int>> _cloudsDisappearedEvent;

    private readonly List<IAsyncOperation> _fadeRoutineList = [];
    private readonly List<MapCloudHighlight> _cloudHighlights = [];

    /// <summary>
    /// The event is static and so isn't tied to the life of one map. Its listeners are dropped when
    /// the game loop ends.
    /// </summary>
    static MapClouds() => GameLoop.Ended += static () => _cloudsDisappearedEvent = default;

    /// <summary>
    /// Raised when the cloud of a single zone has faded in or out, if the fade was started with `sendEvent`. The argument is the zone's `UniqueID`.
    /// </summary>
    public static event Action<int> CloudsDisappearedEvent
    {
        add => _cloudsDisappearedEvent.Add(value);
        remove => _cloudsDisappearedEvent.Remove(value);
    }

    public List<SceneObject> Clouds => _clouds;
    public SceneObject? BorderCloudLimit => _borderCloudLimit;
    public SceneObject? BorderCloudMask => _borderCloudMask;
    public MapParameters MapParameters => _mapParameters;

    public void ShowAllClouds() => ShowOrFadeAllClouds(fade: false, fadeDuration: 0f);

    public void FadeInAllClouds(float fadeDuration) => ShowOrFadeAllClouds(fade: true, fadeDuration);

    public void ShowOrFadeAllClouds(bool fade, float fadeDuration)
    {
        // Discovered zones are skipped, not cleared: a cloud that is already visible there stays
        // until HideAllClouds or FadeOutCloud.
        foreach (Zone zone in MapElementCatalog.Current?.ConstructZonesArray() ?? [])
        {
            if (QuorPlayerProgressionHelper.IsZoneDiscovered(zone.UniqueID) || GetCloud(zone.ZoneId) is not { } cloud)
                continue;
            if (fade)
                FadeCloudObject(cloud, zoneUniqueId: -1, fadeIn: true, fadeDuration, sendEvent: true);
            else
                cloud.SetActive(true);
        }
    }

    public void FadeOutCloud(int zoneUniqueId, float fadeDuration, bool sendEvent)
    {
        if (GetCloudSceneObject(zoneUniqueId) is { } cloud)
            FadeCloudObject(cloud, zoneUniqueId, fadeIn: false, fadeDuration, sendEvent);
    }

    public void FadeInCloud(int zoneUniqueId, float fadeDuration, bool sendEvent)
    {
        if (GetCloudSceneObject(zoneUniqueId) is { } cloud)
            FadeCloudObject(cloud, zoneUniqueId, fadeIn: true, fadeDuration, sendEvent);
    }

    public void HideAllClouds()
    {
        foreach (SceneObject cloud in _clouds)
            if (cloud != null)
                cloud.SetActive(false);
    }

    public void FadeInBorderClouds(float fadeDuration)
    {
        foreach (SceneObject? border in new SceneObject?[] { _borderCloudLimit, _borderCloudMask })
            if (border != null)
                FadeCloudObject(border, zoneUniqueId: -1, fadeIn: true, fadeDuration, sendEvent: true);
    }

    /// <summary>Highlights a cloud and shows what lies below it.</summary>
    /// <param name="forceAutoHide">Whether the highlight ends by itself.</param>
    public void HighlightCloud(int zoneUniqueId, Map map, bool forceAutoHide)
    {
        // Allows one highlight per zone until OnFrame removes it. A second one would take the
        // lifted position for the resting position and leave the cloud there.
        if (
            GetCloudSceneObject(zoneUniqueId) is not { } cloud
            || _cloudHighlights.Exists(highlight => highlight.ZoneUniqueId == zoneUniqueId)
        )
            return;
        var shown = new MapCloudHighlight(map, cloud, zoneUniqueId, _mapParameters);
        _cloudHighlights.Add(shown);
        if (forceAutoHide)
            shown.BeginAnimAutoHide();
        else
            shown.BeginAnim();
    }

    public void StopHighlightCloud(int zoneUniqueId) =>
        _cloudHighlights.Find(highlight => highlight.ZoneUniqueId == zoneUniqueId)?.ForceHide();

    internal static void NotifyDisappeared(int zoneUniqueId) => _cloudsDisappearedEvent.Alive?.Invoke(zoneUniqueId);

    public static Material? FindMaterial(IEnumerable<Material?> materials, string name) =>
        materials.FirstOrDefault(material => material?.Shader.Name == name);

    public SceneObject? GetCloudSceneObject(int zoneUniqueId) =>
        MapElementCatalog.Current is { } catalog && catalog.ContainsZone(zoneUniqueId)
            ? GetCloud(catalog.FindZone(zoneUniqueId)!.ZoneId)
            : null;

    /// <summary>Returns the ID of the zone whose cloud the ray hits, or 0.</summary>
    public int FindZone(Ray ray)
    {
        int nearest = 0;
        float best = 1f;
        for (int i = 0; i < _clouds.Count; i++)
        {
            if (_clouds[i] == null || !_clouds[i].ActiveInHierarchy || _clouds[i].GetComponentInChildren<Renderer>() is not { } renderer)
                continue;
            Bounds cloud = renderer.Bounds;
            // Follows the ray to the height of the cloud's centre. From height 10 to a centre at 2
            // with a direction Y of -0.8, that is (2 - 10) / -0.8 = 10 along the ray. A level ray
            // divides by zero, and the infinite or NaN part that results counts as no hit.
            Vector3 way = ray.GetPoint((cloud.Center.Y - ray.Origin.Y) / ray.Direction.Y) - cloud.Center;
            // 0 at the cloud's centre, 1 at its edge. Clouds are round.
            float part = new Vector2(way.X / cloud.Extents.X, way.Z / cloud.Extents.Z).Length;
            // `best` starts at 1, so hits on or beyond the edge don't count. Where clouds overlap,
            // the one hit closest to its centre, relative to its size, wins.
            if (part < best)
            {
                nearest = i + 1;
                best = part;
            }
        }
        // The place in the list is a ZoneId, which callers can't use, so it is turned into a
        // UniqueID.
        return nearest > 0 ? MapElementCatalog.Current?.FindZoneByZoneId(nearest)?.UniqueID ?? 0 : 0;
    }

    protected override void OnFrame()
    {
        // Goes backwards, so that RemoveAt doesn't move a highlight that is still to be updated.
        for (int i = _cloudHighlights.Count - 1; i >= 0; i--)
        {
            _cloudHighlights[i].Update();
            if (_cloudHighlights[i].IsHidden())
                _cloudHighlights.RemoveAt(i);
        }
    }

    protected override void OnDestroy()
    {
        foreach (IAsyncOperation fade in _fadeRoutineList)
            fade.Abort();
        _fadeRoutineList.Clear();
        foreach (MapCloudHighlight highlight in _cloudHighlights)
            highlight.Delete();
        _cloudHighlights.Clear();
    }

    /// <summary>
    /// With five clouds, zone 1 gives index 0 and zone 5 index 4, while 0 and 6 give null.
    /// </summary>
    private SceneObject? GetCloud(int zoneNumber) => zoneNumber >= 1 && zoneNumber <= _clouds.Count ? _clouds[zoneNumber - 1] : null;

    private void FadeCloudObject(SceneObject cloud, int zoneUniqueId, bool fadeIn, float fadeDuration, bool sendEvent)
    {
        // Drops finished fades, so the list doesn't grow with each call. Running ones must stay in
        // it for OnDestroy to abort.
        _fadeRoutineList.RemoveAll(static fade => fade.IsDone);
        var operation = new IAsyncOperation(FadeRoutine(cloud, zoneUniqueId, fadeIn, fadeDuration, sendEvent), nameof(FadeRoutine));
        _fadeRoutineList.Add(operation);
        operation.Execute();
    }

    private IEnumerator FadeRoutine(SceneObject cloud, int zoneUniqueId, bool fadeIn, float duration, bool sendEvent)
    {
        if (cloud.GetComponentInChildren<Renderer>(includeInactive: true) is not { } renderer)
        {
            cloud.SetActive(false);
            Logger.LogError(nameof(FadeRoutine), $"no rendered on cloud {cloud.Name}");
            yield break;
        }
        // Zero or less means the default duration, not an instant change; ShowAllClouds and
        // HideAllClouds do that.
        if (duration <= 0f)
            duration = _mapParameters.CloudDefaultFadeDuration;
        cloud.SetActive(true);
        Material?[] materials = renderer.Materials;
        // Passes null because this routine doesn't turn the materials back: they keep the
        // transparent shader after the fade.
        UseAlphaShader(materials, nameof(MapClouds)[..^1], changed: null);
        float left = duration;
        while (left > 0f)
        {
            left -= Clock.FrameTime;
            float part = duration > 0f ? left / duration : 0f;
            // Both directions use the same curve from opposite ends. With 0.5 s left of 2 s, part
            // is 0.25, so a fade-out samples it at 0.25 and a fade-in at 0.75.
            float value = _mapParameters.CloudFadeCurve.Evaluate(fadeIn ? 1f - part : part);
            foreach (Material? material in materials)
                material?.SetFloat(Fade, value);
            yield return 1;
        }
        if (!fadeIn)
            cloud.SetActive(false);
        // Comes after SetActive, so listeners find the cloud in its final state.
        if (sendEvent && zoneUniqueId > 0)
            NotifyDisappeared(zoneUniqueId);
    }

    /// <summary>Gives all parts of a cloud the transparent shader, because the opaque shader can't fade.</summary>
    /// <param name="changed">Receives the changed materials.</param>
    internal static void UseAlphaShader(Material?[] materials, string who, List<Material>? changed)
    {
        // Borrows the shader from a material of the same cloud, so at least one must already have
        // it. Otherwise an error is logged, nothing changes and `changed` stays as it was.
        if (materials.LastOrDefault(static material => material?.Shader.Name == AlphaShaderName)?.Shader is not { } alpha)
        {
            Logger.LogError(who, $"Can't find shader {AlphaShaderName}");
            return;
        }
        foreach (Material? material in materials)
        {
            if (material is null || material.Shader.Name != OpaqueShaderName)
                continue;
            changed?.Add(material);
            material.Shader = alpha;
            material.Queue = CloudQueue;
        }
    }
}
