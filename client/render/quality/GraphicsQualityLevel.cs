namespace Zorvik.Graphics;

/// <summary>Stands in each level with a 3D picture: gives it the machine's quality, and tells what may be laid over its pictures.</summary>
public sealed class GraphicsQualityLevel : SingletonForLevel<GraphicsQualityLevel>
{
    [Authored] internal GraphicsQualityMode _selectedGraphicsQualityMode;
    [Authored] internal GraphicsLevelType _levelType = GraphicsLevelType.Track;

    public static IGraphicsQualityProfile? QualityProfile => HasInstance ? GraphicsQualityManager.QualityProfile : null;
    public static bool HasQualityProfile => QualityProfile is not null;

    /// <summary>The effects for the kind of level that is shown; null without a profile.</summary>
    public static PostEffectsGraphicsSettings? PostEffectsSettings =>
        GraphicsQualityManager.QualityProfile?.GetPostEffectsProfile()!.GetSettings(Instance.LevelType);

    /// <summary>A new value applies the machine's mode again.</summary>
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
        if (GraphicsQualityManager.TryGetInstance is not { } manager) return;
        manager.ApplyLevelGraphicsQualityMode(manager.CurrentGraphicsQualityMode);
        manager.ApplyLevelResolution(_levelType);
    }

    protected override void OnEnable() => ApplyGraphicsSettings();

    protected override void OnFrame() => CurrentQualityProfile?.Update();
}
