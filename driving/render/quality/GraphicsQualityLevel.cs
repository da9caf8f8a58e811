namespace Zorvik.Graphics;

/// <summary>Applies the device's graphics quality to a 3D level, and provides the settings of the level's post effects.</summary>
public sealed class GraphicsQualityLevel : SingletonForLevel<GraphicsQualityLevel>
{
    [Authored]
    internal GraphicsQualityMode _selectedGraphicsQualityMode;

    [Authored]
    internal GraphicsLevelType _levelType = GraphicsLevelType.Track;

    public static IGraphicsQualityProfile? QualityProfile => HasInstance ? GraphicsQualityManager.QualityProfile : null;
    public static bool HasQualityProfile => QualityProfile is not null;

    /// <summary>The effect settings for the current kind of level; null without a profile.</summary>
    public static PostEffectsGraphicsSettings? PostEffectsSettings =>
        GraphicsQualityManager.QualityProfile?.GetPostEffectsProfile()!.GetSettings(Instance.LevelType);

    /// <summary>Stored; nothing reads it. Setting it applies the device's quality mode again.</summary>
    public GraphicsQualityMode SelectedGraphicsQualityMode
    {
        get => _selectedGraphicsQualityMode;
        set
        {
            _selectedGraphicsQualityMode = value;
            ApplyGraphicsSettings();
        }
    }

    public GraphicsLevelType LevelType => _levelType;
    public IGraphicsQualityProfile? CurrentQualityProfile => GraphicsQualityManager.QualityProfile;

    public bool ArePostEffectsAllowed() => GraphicsQualityManager.QualityProfile?.HasPostEffect(_levelType) ?? true;

    public void ApplyGraphicsSettings()
    {
        if (GraphicsQualityManager.TryGetInstance is not { } manager)
            return;
        manager.ApplyLevelGraphicsQualityMode(manager.CurrentGraphicsQualityMode);
        manager.ApplyLevelResolution(_levelType);
    }

    protected override void OnEnable() => ApplyGraphicsSettings();

    protected override void OnFrame() => CurrentQualityProfile?.Update();
}
