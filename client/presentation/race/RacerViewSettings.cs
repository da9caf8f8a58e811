/// <summary>What racers are shown with. Each part may be missing.</summary>
[Storable]
public sealed class RacerViewSettings
{
    [Authored(Optional = true)] internal ICameraRacing? _racingCameraTemplate, _racingCameraFarTemplate;
    [Authored(Optional = true)] internal ICameraRacing? _bumperCameraTemplate, _hoodCameraTemplate, _internalCameraTemplate;
    [Authored(Optional = true)] internal ICameraRacing? _cockpitCameraTemplate, _rearCameraTemplate;
    [Authored(Optional = true)] internal SceneObject? _raceUITemplate, _noRacerUITemplate;

    public ICameraRacing? RacingCameraTemplate => _racingCameraTemplate;
    public ICameraRacing? RacingCameraFarTemplate => _racingCameraFarTemplate;
    public ICameraRacing? BumperCameraTemplate => _bumperCameraTemplate;
    public ICameraRacing? HoodCameraTemplate => _hoodCameraTemplate;
    public ICameraRacing? InternalCameraTemplate => _internalCameraTemplate;
    public ICameraRacing? CockpitCameraTemplate => _cockpitCameraTemplate;
    public ICameraRacing? RearCameraTemplate => _rearCameraTemplate;
    public SceneObject? RaceUITemplate => _raceUITemplate;

    /// <summary>Fills the part of the screen that three players leave free.</summary>
    public SceneObject? NoRacerUITemplate => _noRacerUITemplate;
}
