/*
 * Translates the engine's platform into this code's own enum and keeps it, with the game, as a
 * snapshot. Refresh takes the snapshot and OnEnable calls it; the properties only read the stored
 * values.
 */
namespace Zorvik.Defines;

/// <summary>Provides the platform and the game of this build.</summary>
public sealed class PlatformManager : TrueSingleton<PlatformManager>
{
    /// <summary>
    /// Holds PC, the enum's zero value, until the first Refresh.
    /// </summary>
    private Platform _currentPlatform;
    private Project _currentProject = Project.None;

    public Platform CurrentPlatform => _currentPlatform;
    public Project CurrentProject => _currentProject;

    /// <summary>
    /// An engine platform without a case counts as PC, so Unknown is never returned.
    /// </summary>
    public static Platform FindCurrentPlatform() =>
        Device.Platform switch
        {
            Engine.Platform.Android => Platform.Android,
            Engine.Platform.IPhonePlayer => Platform.IOS,
            Engine.Platform.tvOS => Platform.AppleTV,
            Engine.Platform.PS4 => Platform.PS4,
            Engine.Platform.XboxOne => Platform.XBoxOne,
            Engine.Platform.Switch => Platform.Switch,
            _ => Platform.PC,
        };

    public static Project FindCurrentProject() => Project.Kivo;

    public void Refresh()
    {
        _currentPlatform = FindCurrentPlatform();
        _currentProject = FindCurrentProject();
    }

    protected override void OnEnable() => Refresh();
}
