namespace Zorvik.Graphics;

/// <summary>Selects the one lamp that lights the scene in addition to the sun.</summary>
public sealed class LocalLightManager : SingletonForLevel<LocalLightManager>
{
    public const string LocalLightColorProperty = "_LocalLightColor0";
    public const string LocalLightFallOff0Property = "_LocalLightFallOff0";
    public const string LocalLightPositionProperty = "_LocalLightPosition0";
    public const string LocalLightDirectionProperty = "_LocalLightDirection0";
    public const string LocalLightPointKeyword = "LOCALLIGHT_POINT";
    public const string LocalLightSpotKeyword = "LOCALLIGHT_SPOT";

    private static readonly Comparison<LocalLight> _nearestFirst = static (one, other) =>
        one.SqrDistanceToMainCamera.CompareTo(other.SqrDistanceToMainCamera);

    public PropertyId LocalLightColorPropertyID { get; private set; } = -1;
    public PropertyId LocalLightPositionPropertyID { get; private set; } = -1;
    public PropertyId LocalLightDirectionPropertyID { get; private set; } = -1;
    public PropertyId LocalLightFallOff0PropertyID { get; private set; } = -1;

    public List<LocalLight> LocalLights { get; set; } = [];

    /// <summary>The lamp for this frame.</summary>
    public LocalLight? ActiveLocalLight { get; set; }

    public void Register(LocalLight light) => LocalLights.Add(light);

    public void Unregister(LocalLight light) => LocalLights.Remove(light);

    /// <summary>Returns the type of the active lamp, or Directional if there is none.</summary>
    public LightType GetCurrentLightType() => ActiveLocalLight != null ? ActiveLocalLight.LightType : LightType.Directional;

    protected override void Initialize()
    {
        LocalLightColorPropertyID = LocalLightColorProperty;
        LocalLightPositionPropertyID = LocalLightPositionProperty;
        LocalLightDirectionPropertyID = LocalLightDirectionProperty;
        LocalLightFallOff0PropertyID = LocalLightFallOff0Property;
    }

    protected override void OnFrame()
    {
        LocalLights.Sort(_nearestFirst);
        ActiveLocalLight = LocalLights.Count > 0 ? LocalLights[0] : null;
        if (ActiveLocalLight != null)
            ActiveLocalLight._SendToGPU();
        SetKeywords(GetCurrentLightType());
    }

    /// <summary>Resets the shader keywords, so that the next level starts without a lamp.</summary>
    protected override void OnDisable() => SetKeywords(LightType.Directional);

    /// <summary>Sets the shader keywords for a type of lamp. Setting a keyword is expensive, so unchanged ones are skipped.</summary>
    private static void SetKeywords(LightType type)
    {
        KeywordSet keywords = Shader.GlobalKeywords;
        bool isSpot = type is LightType.Spot;
        bool isPoint = type is LightType.Point;
        if (keywords[LocalLightSpotKeyword] != isSpot)
            keywords[LocalLightSpotKeyword] = isSpot;
        if (keywords[LocalLightPointKeyword] != isPoint)
            keywords[LocalLightPointKeyword] = isPoint;
    }
}
