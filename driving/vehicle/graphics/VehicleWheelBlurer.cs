using Zorvik.Common;
using Zorvik.Graphics;
using Zorvik.Vehicle;

namespace Zorvik.Racing.Rendering;

/// <summary>Replaces the spokes of a car's wheels by discs at high speed. The game's content doesn't use this component.</summary>
public sealed class VehicleWheelBlurer : LegacyGraphicsComponent, IPausable
{
    internal const string _highSpeedPropertyOn = "HIGH_SPEED_ON";
    private const string _shaderName = "Vehicle/Wheel";

    [Authored]
    internal int _blurSpeedInKmH = 70;

    private readonly List<Material> _wheelMaterials = [];
    private Dynamics? _dynamics;
    private bool _isGamePaused;
    private bool _isBlurred;

    public int BlurSpeedInKmH
    {
        get => _blurSpeedInKmH;
        set => _blurSpeedInKmH = value;
    }

    /// <summary>Collects the wheels after the car was rebuilt.</summary>
    public void UpdateGraphics()
    {
        _wheelMaterials.Clear();
        foreach (Renderer renderer in GetComponentsInChildren<Renderer>(includeInactive: true))
        {
            foreach (Material? material in renderer.SharedMaterials)
                if (material != null && material.Shader.Name.Contains(_shaderName, StringComparison.Ordinal))
                    _wheelMaterials.Add(material);
        }
        SetBlurred(false);
    }

    public void OnGamePaused() => _isGamePaused = true;

    public void OnGameResumed() => _isGamePaused = false;

    protected override void OnEnable()
    {
        if (!MatchParadigm())
        {
            DisableGraphicsComponent(this);
            return;
        }
        UpdateGraphics();
        this.RegisterToActor(UpdateGraphics);
    }

    protected override void OnDisable() => this.UnregisterToActor(UpdateGraphics);

    protected override void OnFirstFrame()
    {
        UpdateGraphics();
        _dynamics = GetComponent<Dynamics>();
        PauseManager.Instance.RegisterPausable(this);
    }

    protected override void OnFrame()
    {
        if (_isGamePaused || _dynamics is null)
            return;
        int speed = Math.Abs((int)(_dynamics.DisplayedLongitudinalVelocity * Constants.MpsToKmph));
        bool isFast = speed > _blurSpeedInKmH;
        if (speed != _blurSpeedInKmH && isFast != _isBlurred)
            SetBlurred(isFast);
    }

    protected override void OnDestroy()
    {
        if (PauseManager.HasInstance)
            PauseManager.Instance.UnregisterPausable(this);
    }

    private void SetBlurred(bool isBlurred)
    {
        _isBlurred = isBlurred;
        foreach (Material material in _wheelMaterials)
            GraphicsHelper.SetKeyword(_highSpeedPropertyOn, isBlurred, material);
    }
}
