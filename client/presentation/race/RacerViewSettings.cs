/// <summary>Templates of the cameras and HUD of a racer. Each may be missing.</summary>
[Storable]
public sealed class RacerViewSettings
{
    /// <summary>
    /// PrepareCameras clones each camera template under the racer; a null template leaves the
    /// matching camera field null.
    /// </summary>
    [Authored]
    internal CameraRacing? _racingCameraTemplate;

    [Authored]
    internal CameraRacing? _racingCameraFarTemplate;

    /// <summary>
    /// ChangeCamera passes over this camera if its clone reports no hotspot.
    /// </summary>
    [Authored]
    internal HotspotCameraRacing? _bumperCameraTemplate;

    [Authored]
    internal HotspotCameraRacing? _hoodCameraTemplate;

    [Authored]
    internal HotspotCameraRacing? _internalCameraTemplate;

    [Authored]
    internal HotspotCameraRacing? _cockpitCameraTemplate;

    /// <summary>
    /// Without this template ToggleRearCamera returns at once, so looking back has no effect.
    /// </summary>
    [Authored]
    internal HotspotCameraRacing? _rearCameraTemplate;

    /// <summary>
    /// PrepareUI clones it under the racer, looks for the RaceHud in it, inactive children
    /// included, and calls Init on its IRacerViewUI components.
    /// </summary>
    [Authored]
    internal SceneObject? _raceUITemplate;

    /// <summary>
    /// Used by SetupView only for a view without a racer.
    /// </summary>
    [Authored]
    internal SceneObject? _noRacerUITemplate;

    public CameraRacing? RacingCameraTemplate => _racingCameraTemplate;
    public CameraRacing? RacingCameraFarTemplate => _racingCameraFarTemplate;
    public HotspotCameraRacing? BumperCameraTemplate => _bumperCameraTemplate;
    public HotspotCameraRacing? HoodCameraTemplate => _hoodCameraTemplate;
    public HotspotCameraRacing? InternalCameraTemplate => _internalCameraTemplate;
    public HotspotCameraRacing? CockpitCameraTemplate => _cockpitCameraTemplate;
    public HotspotCameraRacing? RearCameraTemplate => _rearCameraTemplate;
    public SceneObject? RaceUITemplate => _raceUITemplate;

    /// <summary>Fills the free quarter of the split screen in a race with three players.</summary>
    public SceneObject? NoRacerUITemplate => _noRacerUITemplate;
}
