using Zorvik.Kivo.Race.UI;
using Zorvik.Vehicle;

namespace Zorvik.Kivo.Race;

/// <summary>A car's drag reduction system (DRS). The player or an AI driver activates it.</summary>
public sealed class DRS
{
    private UIKivoSpecialCommand? _specialCommand;
    private IRaceMode? _raceMode;
    private Racer? _racer;
    private Listeners<Action> _drsEngagedEvent;
    private Listeners<Action> _drsDisengagedEvent;

    /// <summary>Raised when the player activates DRS.</summary>
    public event Action DrsEngagedEvent
    {
        add => _drsEngagedEvent.Add(value);
        remove => _drsEngagedEvent.Remove(value);
    }

    public event Action DrsDisengagedEvent
    {
        add => _drsDisengagedEvent.Add(value);
        remove => _drsDisengagedEvent.Remove(value);
    }

    public CarDynamics? VehicleDynamics { get; private set; }

    /// <summary>Whether an AI driver has activated DRS.</summary>
    public bool IsDRSEngaged { get; private set; }

    /// <summary>The drag scale that was last set for an AI driver.</summary>
    public float ExtraAeroDampingScale { get; private set; }

    /// <summary>Sets up DRS for the player's car.</summary>
    public void Initialize(IKivoRaceMode raceMode, UIKivoSpecialCommand specialCommand)
    {
        _raceMode = raceMode;
        _racer = raceMode.MainRacer;
        VehicleDynamics = _racer?.Actor is { HasDynamics: true } car ? car.Dynamics as CarDynamics : null;
        specialCommand.EngageDRSEvent += OnEngageDRS;
        specialCommand.DisengageDRSEvent += OnDisengageDRS;
        _specialCommand = specialCommand;
    }

    /// <summary>Sets up DRS for an AI car.</summary>
    public void Initialize(Dynamics dynamics) => VehicleDynamics = dynamics as CarDynamics;

    /// <param name="drsCoef">Fraction of the effect that the car gets.</param>
    public void ApplyDRS(DRSSettings drsSettings, float drsCoef)
    {
        ExtraAeroDampingScale = drsSettings.AeroDampingCoefficient * drsCoef;
        SetScales(ExtraAeroDampingScale, drsSettings.AeroLoadCoefficient * drsCoef, drsSettings.ExtraTorqueScale * drsCoef);
        IsDRSEngaged = true;
    }

    public void StopApplyDRS(DRSSettings drsSettings)
    {
        if (!IsDRSEngaged)
            return;
        SetScales(0f, 0f, 0f);
        IsDRSEngaged = false;
    }

    public void Destroy()
    {
        _racer = null;
        VehicleDynamics = null;
        _raceMode = null;
        IsDRSEngaged = false;
        if (_specialCommand != null)
        {
            _specialCommand.EngageDRSEvent -= OnEngageDRS;
            _specialCommand.DisengageDRSEvent -= OnDisengageDRS;
        }
        _specialCommand = null;
    }

    private void OnEngageDRS()
    {
        DRSSettings settings = DRSSettings.Instance;
        SetScales(settings.AeroDampingCoefficient, settings.AeroLoadCoefficient, settings.ExtraTorqueScale);
        _drsEngagedEvent.Alive?.Invoke();
    }

    private void OnDisengageDRS()
    {
        SetScales(0f, 0f, 0f);
        _drsDisengagedEvent.Alive?.Invoke();
    }

    private void SetScales(float aeroDamping, float aeroLoad, float torque)
    {
        if (VehicleDynamics is not { } car)
            return;
        car.FourWheelElement.ExtraAeroDampingScale = aeroDamping;
        car.FourWheelElement.ExtraAeroLoadScale = aeroLoad;
        car.Engine.ExtraTorqueScale = torque;
    }
}
