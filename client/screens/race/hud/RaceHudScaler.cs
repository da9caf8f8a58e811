/// <summary>Doubles the reference width of the HUD in local multiplayer, where each HUD has half of the screen's width.</summary>
public sealed class RaceHudScaler : Component
{
    [Authored]
    internal CanvasScaler _scaler = null!;

    [Authored]
    internal UiRect _speedometer = null!;

    private Vector2 _referenceResolution;
    private Quaternion _referenceSpeedometerRotation = Quaternion.Identity;

    public void SaveOriginalParameters()
    {
        _referenceResolution = _scaler.ReferenceResolution;
        _referenceSpeedometerRotation = _speedometer.Rotation;
    }

    public void CheckScale()
    {
        if (GameManager.TryGetInstance?.CurrentGameMode is not IRaceMode race)
            return;
        bool isShared = race.IsLocalMultiplayer;
        _scaler.ReferenceResolution = isShared ? _referenceResolution with { X = _referenceResolution.X * 2f } : _referenceResolution;
        _speedometer.Rotation = isShared ? Quaternion.Identity : _referenceSpeedometerRotation;
    }

    protected override void OnWake() => SaveOriginalParameters();

    protected override void OnEnable() => CheckScale();
}
